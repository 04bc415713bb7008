#include "tools/levelAssets/levelFiles.h"
#include "tools/levelPlayers/levelPlayers.h"
#include "tools/leveltool/commands.h"

#include <algorithm>
#include <iomanip>
#include <iostream>
#include <limits>
#include <sstream>

namespace {

struct MeasureOptions {
    int plays = 100;
    int difficulty = 0;
};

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
    "                      | the follower                                                           "
    "| the planner\n"
    "level steps exp eased | wins left     low  middle    high  missing when lost                   "
    "| wins left     low  middle    high\n";
constexpr int MOST_EASED_PLAYS = 300;

// The play that the planner wins first with the last weights of the design, where somebody ends who keeps
// failing. A design that is never won there can hold a player up for ever.
std::string easedText(const std::shared_ptr<const LevelDesign>& design) {
    if (design->stream)
        return "-"; // always the same
    constexpr int ALWAYS_FAILED = std::numeric_limits<int>::max();
    for (int play = 1; play <= MOST_EASED_PLAYS; ++play)
        if (playLevel(PlayerKind::PLANNER, design, ALWAYS_FAILED, static_cast<unsigned>(play)).isWon)
            return std::to_string(play);
    return "never";
}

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
         << (design->difficulty ? std::to_string(design->difficulty->expectedFailures) : "-") << std::setw(6)
         << easedText(design) << playerText(PlayerKind::FOLLOWER, design, options)
         << playerText(PlayerKind::PLANNER, design, options);
    const std::string line = text.str();
    return line.substr(0, line.find_last_not_of(' ') + 1);
}

} // namespace

int measureLevels(const Words& words) {
    MeasureOptions options;
    const auto files =
        parseFiles(words, {{"--plays", options.plays, 1}, {"--difficulty", options.difficulty, 0}});
    std::cout << HEADING;
    bool isSound = true;
    for (const auto& file : files) {
        const LevelReading level = readLevelFile(file);
        for (const auto& fault : level.faults)
            std::cerr << fault << "\n";
        if (level.design)
            std::cout << levelText(level.design, options) << std::endl;
        else
            isSound = false;
    }
    return isSound ? 0 : 1;
}
