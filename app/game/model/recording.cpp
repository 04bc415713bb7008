/*
 * Implements the three kinds of recording behind the factory functions at the end. The recorder
 * builds on the pass-through kind, which asks the environment for numbers, and gathers the events
 * in memory until `finish` writes them. The replayer reads the result line when it is created and
 * then one line per call, so its calls must come in the recorded order. The first two keep a
 * reference to the environment, which must outlive them.
 */
#include "app/game/model/recording.h"

#include "app/game/define/rulesEnvironment.h"

#include <fmt/format.h>

#include <fstream>
#include <regex>
#include <stdexcept>
#include <utility>

namespace {

class PassThrough : public Recording {
public:
    explicit PassThrough(RulesEnvironment& usedEnvironment) : environment(usedEnvironment) {}

    int random(int low, int high) override { return environment.random(low, high); }
    GridPos click(GridPos grid) override { return grid; }
    void finish(bool, int) override {}

private:
    RulesEnvironment& environment;
};

class Recorder final : public PassThrough {
public:
    Recorder(std::string itsPath, RulesEnvironment& usedEnvironment)
        : PassThrough(usedEnvironment),
          path(std::move(itsPath)) {}

    int random(int low, int high) override {
        const int drawn = PassThrough::random(low, high);
        // Only the drawn number is written. The replayer returns it without looking at the range
        // it is asked for.
        events += fmt::format("random {}\n", drawn);
        return drawn;
    }

    GridPos click(GridPos grid) override {
        events += fmt::format("click({},{})\n", grid.row, grid.column);
        return grid;
    }

    // The result stands first in the file but is known last, so nothing is written before this
    // call. A level that is left earlier produces no file.
    void finish(bool won, int rounds) override {
        std::ofstream file(path, std::ios::binary);
        file << "result(" << (won ? "win" : "lose") << "," << rounds << ")\n" << events << "end\n";
        // Part of the text may still be in the buffer. Closing writes it out, so the check after
        // it also notices errors such as a full disk.
        file.close();
        if (!file)
            throw std::runtime_error("can't write the recording " + path);
    }

private:
    std::string path;
    std::string events;
};

class Replayer final : public Recording {
public:
    // A file that can't be opened gives an empty first line. That doesn't match, so it throws the
    // same error as a file with other content.
    Replayer(const std::string& path, RulesEnvironment& environment) : file(path) {
        const std::string line = readLine();
        const std::smatch result =
            match(line, R"(result\(([A-Za-z]+),([0-9]+)\))", path + " is no recording");
        environment.log(line);
        environment.log(fmt::format("{},{}", result.str(1), result.str(2)));
        totalRound = std::stoi(result.str(2));
    }

    // An event of another kind doesn't match and throws. So does the closing `end`, when more
    // events are asked for than were recorded.
    int random(int, int) override {
        const std::string line = readLine();
        return std::stoi(match(line, "random (-?[0-9]+)", "Expect random!").str(1));
    }

    // Ignores the given cell and returns the recorded one, so the caller must go on with the
    // returned cell.
    GridPos click(GridPos) override {
        const std::string line = readLine();
        const std::smatch cell = match(line, R"(click\(([0-9]+),([0-9]+)\))", "Expect click(row,column)!");
        return {std::stoi(cell.str(1)), std::stoi(cell.str(2))};
    }

    void finish(bool, int) override { file.close(); }
    std::optional<int> getTotalRound() const override { return totalRound; }

private:
    std::string readLine() {
        std::string line;
        std::getline(file, line);
        return line;
    }

    // The result refers to `line`, which must stay alive.
    static std::smatch match(const std::string& line, const char* form, const std::string& complaint) {
        std::smatch parts;
        // Searches within the line instead of matching all of it, so a carriage return at its end
        // does no harm.
        if (!std::regex_search(line, parts, std::regex(form)))
            throw std::runtime_error(complaint);
        return parts;
    }

    std::ifstream file;
    int totalRound = 0;
};

} // namespace

std::unique_ptr<Recording> createRecorder(const std::string& path, RulesEnvironment& environment) {
    return std::make_unique<Recorder>(path, environment);
}

std::unique_ptr<Recording> createReplayer(const std::string& path, RulesEnvironment& environment) {
    return std::make_unique<Replayer>(path, environment);
}

std::unique_ptr<Recording> disableRecording(RulesEnvironment& environment) {
    return std::make_unique<PassThrough>(environment);
}
