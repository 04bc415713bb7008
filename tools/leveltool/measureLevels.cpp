#include "tools/levelAssets/levelFiles.h"
#include "tools/levelPlayers/levelPlayers.h"
#include "tools/leveltool/commands.h"

#include <algorithm>
#include <iomanip>
#include <iostream>
#include <sstream>
#include <stdexcept>

namespace {

struct MeasureOptions {
    std::vector<std::filesystem::path> files;
    int plays = 100;
    int difficulty = 0;
};

MeasureOptions parse(const Words& words) {
    MeasureOptions options;
    for (auto word = words.begin(); word != words.end(); ++word) {
        if (*word == "--plays" || *word == "--difficulty") {
            int& number = *word == "--plays" ? options.plays : options.difficulty;
            if (++word == words.end())
                throw std::invalid_argument(words.back() + " needs a number");
            number = toNumber(*word);
        } else if (word->starts_with("--")) {
            throw std::invalid_argument(*word + " is not an option");
        } else {
            options.files.emplace_back(*word);
        }
    }
    if (options.plays < 1 || options.difficulty < 0)
        throw std::invalid_argument("one play or more, at difficulty 0 or above");
    if (options.files.empty())
        options.files = findLevelFiles(findAssets());
    return options;
}

int middleOf(std::vector<int> numbers) {
    std::ranges::sort(numbers);
    return numbers[numbers.size() / 2];
}

// "SNOW 4, PEAPOD 1": what was missing in the middle of the games that missed it.
std::string goalsLeftText(const LevelDesign& design, const std::vector<PlayResult>& results) {
    std::string text;
    for (size_t goal = 0; goal < design.goals.size(); ++goal) {
        std::vector<int> left;
        for (const PlayResult& result : results)
            if (!result.isWon && result.goalsLeft[goal] > 0)
                left.push_back(result.goalsLeft[goal]);
        if (!left.empty()) {
            text += (text.empty() ? "" : ", ") + std::string(keyOf(design.goals[goal].type)) + " " +
                    std::to_string(middleOf(left));
        }
    }
    return text;
}

constexpr auto HEADING =
    "                | the follower                                                           | the planner\n"
    "level steps exp | wins left     low  middle    high  missing when lost                   "
    "| wins left     low  middle    high\n";

// The scores of the wins; in a stream map, the moves that the water needed.
std::string playerText(PlayerKind player, const std::shared_ptr<const LevelDesign>& design,
                       const MeasureOptions& options) {
    std::vector<PlayResult> results;
    std::vector<int> stepsLeft, values;
    for (int play = 1; play <= options.plays; ++play) {
        const PlayResult& result =
            results.emplace_back(playLevel(player, design, options.difficulty, static_cast<unsigned>(play)));
        if (result.isWon) {
            stepsLeft.push_back(result.stepsLeft);
            values.push_back(design->stream ? result.moves : result.score);
        }
    }
    std::ostringstream text;
    text << " | " << std::setw(3) << values.size() * 100 / results.size() << "%" << std::setw(5);
    if (values.empty()) {
        text << "-" << std::string(24, ' ');
    } else {
        const auto [low, high] = std::ranges::minmax(values);
        text << (design->stream ? "" : std::to_string(middleOf(stepsLeft))) << std::setw(8) << low
             << std::setw(8) << middleOf(values) << std::setw(8) << high;
    }
    text << "  " << std::left << std::setw(35) << (design->stream ? "" : goalsLeftText(*design, results));
    return text.str();
}

std::string levelText(const std::shared_ptr<const LevelDesign>& design, const MeasureOptions& options) {
    std::ostringstream text;
    text << std::setw(5) << design->id << std::setw(6) << design->steps << std::setw(4)
         << (design->difficulty ? std::to_string(design->difficulty->expectedFailures) : "-")
         << playerText(PlayerKind::FOLLOWER, design, options)
         << playerText(PlayerKind::PLANNER, design, options);
    const std::string line = text.str();
    return line.substr(0, line.find_last_not_of(' ') + 1);
}

} // namespace

int measureLevels(const Words& words) {
    try {
        const MeasureOptions options = parse(words);
        std::cout << HEADING;
        bool isSound = true;
        for (const auto& file : options.files) {
            const LevelReading level = readLevelFile(file);
            for (const auto& fault : level.faults)
                std::cerr << fault << "\n";
            if (level.design)
                std::cout << levelText(level.design, options) << std::endl;
            else
                isSound = false;
        }
        return isSound ? 0 : 1;
    } catch (const std::invalid_argument& error) {
        std::cerr << error.what() << "\n";
        return 2;
    }
}
