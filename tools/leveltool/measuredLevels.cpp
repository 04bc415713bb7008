/*
 * Measures how often the two players win a design, and keeps the results as rows of a text table.
 * measureLevel turns played games into win odds for each difficulty and writes them into a row,
 * together with a checksum of the level file. MeasuredTable reads such rows back: parseOdds undoes
 * oddsText, and find compares the checksum, so that a row counts only while the file is unchanged.
 * The layout of the row is thus shared by measureLevel, the constructor, find and the heading, and
 * has to change in all of them together.
 */
#include "tools/leveltool/measuredLevels.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iomanip>
#include <iterator>
#include <sstream>

namespace fs = std::filesystem;

const char* const MEASURED_HEADING =
    "                | plays until the first win |"
    " the follower                                                       "
    "| the planner                                                        | wins of 100 from difficulty N "
    "on\n"
    "level steps exp | follower typical  planner |"
    " wins left     low  middle    high  missing when lost               "
    "| wins left     low  middle    high  missing when lost               | follower | planner | file\n";

namespace {

// A player who keeps failing reaches the last weights of a design, and stays there until he wins. Where one
// game in a hundred is won, fifty games can't tell whether he ever gets on, so they are played until enough
// are won.
constexpr int ENOUGH_WINS = 20;
constexpr int MORE_PLAYS = 50; // at a time
// Looked at before each further batch, so the last batch may go past it: 30 games grow by 50 to
// 2980, and then to 3030.
constexpr size_t MOST_EASED_PLAYS = 3000;

// The numbers mustn't be empty. For an even count, this is the upper one of the two in the middle:
// 4, 1, 3, 2 are sorted, and index 4 / 2 gives 3. The copy is sorted, so the caller's order stays.
int middleOf(std::vector<int> numbers) {
    std::ranges::sort(numbers);
    return numbers[numbers.size() / 2];
}

// For example "SNOW 4, PEAPOD 1": for each goal, the median of what was missing in the games that missed it.
std::string goalsLeftText(const LevelDesign& design, const std::vector<PlayResult>& results) {
    std::string text;
    for (size_t goal = 0; goal < design.goals.size(); ++goal) {
        std::vector<int> left;
        // goalsLeft has the same order as the goals of the design. Lost games that did reach this
        // goal are left out, or they would pull the median down.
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

// Describes the scores of the wins; for a map with water, the number of moves.
std::string resultsText(const LevelDesign& design, const std::vector<PlayResult>& results) {
    std::vector<int> stepsLeft, values;
    for (const PlayResult& result : results)
        if (result.isWon) {
            stepsLeft.push_back(result.stepsLeft);
            values.push_back(design.stream ? result.moves : result.score);
        }
    std::ostringstream text;
    // There must be at least one result to divide by. The share is rounded down, so 2 wins of 300
    // show as 0%. The last setw(5) applies to whatever is written next, which is the "-" or the
    // steps left.
    text << std::setw(4) << values.size() * 100 / results.size() << "%" << std::setw(5);
    if (values.empty()) {
        // The 24 spaces stand in for the three columns of 8 for low, middle and high, so that the
        // rest of the row stays in line.
        text << "-" << std::string(24, ' ');
    } else {
        const auto [low, high] = std::ranges::minmax(values);
        text << (design.stream ? "" : std::to_string(middleOf(stepsLeft))) << std::setw(8) << low
             << std::setw(8) << middleOf(values) << std::setw(8) << high;
    }
    text << "  " << std::left << std::setw(31) << (design.stream ? "" : goalsLeftText(design, results));
    return text.str();
}

auto countWins(const std::vector<PlayResult>& results) {
    return std::ranges::count_if(results, &PlayResult::isWon);
}

std::string playsText(const WinOdds& odds) {
    const double plays = odds.expectedPlays();
    std::ostringstream text;
    // Expected plays that come within one of WinOdds::MOST_PLAYS, or exceed it, are shown as a
    // word.
    if (plays > WinOdds::MOST_PLAYS - 1)
        text << "never";
    else
        text << std::fixed << std::setprecision(1) << plays;
    return text.str();
}

// For example "0:47 2:80": 47 wins of 100 at difficulty 0 and 1, and 80 from difficulty 2 on.
std::string oddsText(const WinOdds& odds) {
    std::ostringstream text;
    // Rounded to a tenth of a percent: 9 wins of 19 are 0.47368, which becomes 474 and then 47.4.
    // Odds read back from the table are that coarse, too.
    for (const auto& [difficulty, chance] : odds.getSteps())
        text << " " << difficulty << ":" << std::round(chance * 1000) / 10;
    return text.str();
}

WinOdds parseOdds(const std::string& text) {
    std::istringstream words(text);
    std::vector<WinOdds::Step> steps;
    char colon = ':';
    // Reads pairs such as "0:47 2:80" into chances of 0.47 and 0.8, and ends at the first text
    // that doesn't fit, or at the end.
    for (WinOdds::Step step; words >> step.difficulty >> colon >> step.chance;) {
        step.chance /= 100;
        steps.push_back(step);
    }
    return WinOdds(std::move(steps));
}

// A checksum that shows whether a design has changed since it was measured.
std::string markOf(const fs::path& file) {
    std::ifstream input(file, std::ios::binary);
    uint32_t mark = 2166136261;
    // Without the cast, a byte above 127 could be negative as a char and would change the upper
    // bits of the mark as well.
    for (auto byte = std::istreambuf_iterator<char>(input); byte != std::istreambuf_iterator<char>(); ++byte)
        mark = (mark ^ static_cast<unsigned char>(*byte)) * 16777619;
    std::ostringstream text;
    text << std::hex << std::setw(8) << std::setfill('0') << mark;
    return text.str();
}

} // namespace

MeasuredLevel measureLevel(const fs::path& file, const std::shared_ptr<const LevelDesign>& design, int plays,
                           int threads) {
    const std::vector<int> difficulties = findEasingSteps(*design);
    std::string firstPlays; // of both players
    int winsWithoutStar = 0;
    const auto measure = [&](PlayerKind player) {
        std::vector<WinOdds::Step> steps;
        for (const int difficulty : difficulties) {
            // All later steps are averaged, so half as many games are enough for each.
            std::vector<PlayResult> results =
                playOften(player, design, difficulty, difficulty == 0 ? plays : (plays + 1) / 2, threads);
            // Made before further games are added, so these columns describe just the first games,
            // while the odds below count all of them.
            if (difficulty == 0)
                firstPlays += " |" + resultsText(*design, results);
            while (difficulty == difficulties.back() && countWins(results) < ENOUGH_WINS &&
                   results.size() < MOST_EASED_PLAYS) {
                const auto played = static_cast<unsigned>(results.size());
                // The further games are numbered from played + 1, since playing the first ones
                // again would tell nothing new.
                std::ranges::copy(playOften(player, design, difficulty, MORE_PLAYS, threads, played + 1),
                                  std::back_inserter(results));
            }
            steps.push_back(
                {difficulty, static_cast<double>(countWins(results)) / static_cast<double>(results.size())});
            winsWithoutStar += static_cast<int>(std::ranges::count_if(results, [&](const PlayResult& result) {
                return result.isWon && !design->stream && result.score < design->stars.front();
            }));
        }
        return WinOdds(std::move(steps));
    };
    // A braced list is evaluated from left to right, so the follower's columns get into firstPlays
    // before the planner's, as the heading has them.
    MeasuredLevel level{measure(PlayerKind::FOLLOWER), measure(PlayerKind::PLANNER)};
    level.winsWithoutStar = winsWithoutStar;

    std::ostringstream row;
    // The design number has to come first and the checksum last, because that is where the
    // constructor and find look for them.
    row << std::setw(5) << design->id << std::setw(6) << design->steps << std::setw(4)
        << (design->difficulty ? std::to_string(design->difficulty->expectedFailures) : "-") << " |"
        << std::setw(9) << playsText(level.follower) << std::setw(8)
        << playsText(WinOdds::between(level.follower, level.planner)) << std::setw(9)
        << playsText(level.planner) << firstPlays << " |" << oddsText(level.follower) << " |"
        << oddsText(level.planner) << " | " << markOf(file);
    level.row = row.str();
    return level;
}

MeasuredTable::MeasuredTable(const fs::path& assets)
    : path((assets / "../../app/game/levels/measured.txt").lexically_normal()) {
    std::ifstream table(path);
    for (std::string row; std::getline(table, row);) {
        std::vector<std::string> fields;
        std::istringstream text(row);
        for (std::string field; std::getline(text, field, '|');)
            fields.push_back(field);
        // Heading lines don't begin with a number, so atoi gives 0 and they are skipped. The odds
        // are the third and second fields from the end, which leaves the columns before them free
        // to change. The row has no column for winsWithoutStar, so that stays 0.
        if (const int design = std::atoi(row.c_str()); design > 0 && fields.size() >= 3)
            set(design, {parseOdds(fields[fields.size() - 3]), parseOdds(fields[fields.size() - 2]), row});
    }
}

const MeasuredLevel* MeasuredTable::find(const fs::path& file) const {
    // The design number is taken from the file name: "12.json" looks up 12.
    const auto found = levels.find(std::atoi(file.stem().c_str()));
    return found != levels.end() && found->second.row.ends_with(" " + markOf(file)) ? &found->second
                                                                                    : nullptr;
}

// Replaces the whole file, with the rows in order of their design numbers. Outdated rows are
// written back, too, until set replaces them.
void MeasuredTable::save() const {
    std::ofstream table(path);
    table << MEASURED_HEADING;
    for (const auto& [design, level] : levels)
        table << level.row << "\n";
}
