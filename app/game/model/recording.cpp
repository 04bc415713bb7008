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
    explicit PassThrough(RulesEnvironment& environment) : environment_(environment) {}

    int random(int low, int high) override { return environment_.random(low, high); }
    GridPos click(GridPos grid) override { return grid; }
    void finish(bool, int) override {}

private:
    RulesEnvironment& environment_;
};

class Recorder final : public PassThrough {
public:
    Recorder(std::string path, RulesEnvironment& environment)
        : PassThrough(environment),
          path_(std::move(path)) {}

    int random(int low, int high) override {
        const int drawn = PassThrough::random(low, high);
        events_ += fmt::format("random {}\n", drawn);
        return drawn;
    }

    GridPos click(GridPos grid) override {
        events_ += fmt::format("click({},{})\n", grid.row, grid.column);
        return grid;
    }

    void finish(bool won, int rounds) override {
        std::ofstream file(path_, std::ios::binary);
        file << "result(" << (won ? "win" : "lose") << "," << rounds << ")\n" << events_ << "end\n";
        file.close();
        if (!file)
            throw std::runtime_error("can't write the recording " + path_);
    }

private:
    std::string path_;
    std::string events_;
};

class Replayer final : public Recording {
public:
    Replayer(const std::string& path, RulesEnvironment& environment) : file_(path) {
        const std::string line = readLine();
        const std::smatch result =
            match(line, R"(result\(([A-Za-z]+),([0-9]+)\))", path + " is no recording");
        environment.log(line);
        environment.log(fmt::format("{},{}", result.str(1), result.str(2)));
        totalRound_ = std::stoi(result.str(2));
    }

    int random(int, int) override {
        const std::string line = readLine();
        return std::stoi(match(line, "random (-?[0-9]+)", "Expect random!").str(1));
    }

    GridPos click(GridPos) override {
        const std::string line = readLine();
        const std::smatch cell = match(line, R"(click\(([0-9]+),([0-9]+)\))", "Expect click(row,column)!");
        return {std::stoi(cell.str(1)), std::stoi(cell.str(2))};
    }

    void finish(bool, int) override { file_.close(); }
    std::optional<int> getTotalRound() const override { return totalRound_; }

private:
    std::string readLine() {
        std::string line;
        std::getline(file_, line);
        return line;
    }

    // The answer points into the line.
    static std::smatch match(const std::string& line, const char* form, const std::string& complaint) {
        std::smatch parts;
        if (!std::regex_search(line, parts, std::regex(form)))
            throw std::runtime_error(complaint);
        return parts;
    }

    std::ifstream file_;
    int totalRound_ = 0;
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
