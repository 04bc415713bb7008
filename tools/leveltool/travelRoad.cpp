// Sends simulated players through all normal levels, one after another, as in the game.
#include "app/game/levels/startDifficulty.h"
#include "base/random.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/leveltool/commands.h"
#include "tools/leveltool/measuredLevels.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iomanip>
#include <iostream>
#include <span>
#include <stdexcept>

namespace {

constexpr int TRAVELLERS = 300; // of each kind
// After this many plays, a traveller goes on without a win, so that the later levels can be measured, too.
constexpr int MOST_PLAYS = 80;
// For a design without a valid row: 60 games at difficulty 0 and 30 at each later step, for each
// of the two players, before any extra ones.
constexpr int PLAYS_OF_UNKNOWN = 60;

// What every order of the levels keeps to.
constexpr int EASY_LEVELS = 154;    // none of the first levels is a peak
constexpr double PEAK = 5;          // plays of a typical player; after a peak he needs a rest
constexpr double HELD_UP = 1.0 / 3; // a level holds up beginners if more of them stay there
constexpr int LAST_LEVELS = 30;     // only these may do so, and at most two of them side by side

// The values are indexes into the arrays of Stop, so their order has to match the list of odds in
// readStop.
enum Traveller { BEGINNER, TYPICAL, PRACTISED }; // the follower, the average of both players, and the planner
constexpr auto ALL_TRAVELLERS = {BEGINNER, TYPICAL, PRACTISED};

// A level on the road, with the odds of its design. travel adds up plays and held, which therefore
// have to begin at zero.
struct Stop {
    int levelId = 0;
    int design = 0;
    bool isEased = false; // the design adapts to players who fail
    int expectedFailures = 0;
    std::array<WinOdds, 3> odds;
    std::array<double, 3> plays{}; // average number of plays until the first win
    std::array<double, 3> held{};  // the share of players who haven't won after MOST_PLAYS
};

using Road = std::vector<Stop>;

// Takes the odds from the table if its row fits the file, and plays the games now if not; such a
// result isn't written to the table. levelId stays 0, because several levels may share a design,
// and readRoad fills it in.
Stop readStop(const std::filesystem::path& file, const MeasuredTable& table, int threads) {
    const LevelReading level = readLevelFile(file);
    if (!level.design)
        throw std::invalid_argument(level.faults.front());
    const auto measure = [&] {
        std::cerr << "measuring " << level.design->id << ": its row in measured.txt is missing or old\n";
        return measureLevel(file, level.design, PLAYS_OF_UNKNOWN, threads);
    };
    const MeasuredLevel* const known = table.find(file);
    const MeasuredLevel measured = known ? *known : measure();
    const auto& difficulty = level.design->difficulty;
    return {
        .design = level.design->id,
        .isEased = difficulty.has_value(),
        .expectedFailures = difficulty ? difficulty->expectedFailures : 0,
        .odds = {measured.follower, WinOdds::between(measured.follower, measured.planner), measured.planner}};
}

// Returns the levels in order without a gap, so that level N is at index N - 1. printTroubles and
// travelRoad rely on that.
Road readRoad(const std::filesystem::path& assets, int threads) {
    const LevelTable levels = readLevelTables(assets);
    if (!levels.faults.empty())
        throw std::invalid_argument(levels.faults.front());
    const MeasuredTable measured(assets);
    std::map<int, Stop> stops; // by design
    Road road;
    for (int levelId = 1; levelId <= NORMAL_LEVEL_ID_END; ++levelId) {
        const int design = levels.levels.at(levelId).fileId;
        // A design that several levels use is read, and if need be measured, only once. Each level
        // gets a copy with its own levelId.
        if (!stops.contains(design)) {
            const auto file = assets / "levels" / (std::to_string(design) + ".json");
            stops.emplace(design, readStop(file, measured, threads));
        }
        road.push_back(stops.at(design));
        road.back().levelId = levelId;
    }
    return road;
}

// Adds the averages of one kind of traveller to the stops. Call it once for each kind, as a second
// call would add the same shares again.
void travel(Road& road, Traveller kind) {
    for (unsigned traveller = 1; traveller <= TRAVELLERS; ++traveller) {
        // Seeded with the traveller's number rather than the time, so that the results can be
        // repeated.
        Random random(traveller);
        std::vector<FaredLevel> before;
        for (Stop& stop : road) {
            // In a design that adapts, the start depends on how the traveller fared in the levels
            // before; in others it is 0.
            const int start = stop.isEased ? startDifficulty(stop.expectedFailures, skillValueOf(before)) : 0;
            int losses = 0;
            // Each turn is a lost play, and each loss raises the difficulty number by one: after a
            // start at 2 and two losses, the third play is won with the chance at 4.
            while (losses < MOST_PLAYS && random.real() >= stop.odds[kind].at(start + losses))
                ++losses;
            // A win after 3 losses took 4 plays and adds 4 / 300. Someone who gives up after 80
            // losses counts as 80 plays, not 81. As each share is divided at once, the sum ends up
            // as the average.
            stop.plays[kind] += std::min(losses + 1.0, 1.0 * MOST_PLAYS) / TRAVELLERS;
            if (losses == MOST_PLAYS)
                stop.held[kind] += 1.0 / TRAVELLERS;
            // Drops the oldest level, so that skillValueOf sees no more than the last
            // LEVELS_THAT_TELL.
            if (before.size() == LEVELS_THAT_TELL)
                before.erase(before.begin());
            before.push_back({start + losses, stop.expectedFailures});
        }
    }
}

constexpr auto HEADING =
    "          | typical player                        | practised     | beginner\n"
    "levels    | middle   most over 3 over 5  in all   | middle   most | middle   most\n";

// Prints one line under HEADING, with the kinds in the order of its columns, which isn't that of
// the enum. The part mustn't be empty.
void printPart(std::span<const Stop> part) {
    const auto playsOf = [&](Traveller kind) {
        std::vector<double> plays;
        for (const Stop& stop : part)
            plays.push_back(stop.plays[kind]);
        std::ranges::sort(plays);
        return plays;
    };
    const auto printRange = [&](Traveller kind) {
        const auto plays = playsOf(kind);
        // The plays are sorted, so the last one is the most; for an even count, the middle is the
        // upper of two.
        std::cout << " |" << std::setw(7) << plays[plays.size() / 2] << std::setw(7) << plays.back();
    };
    std::cout << std::setw(4) << part.front().levelId << "-" << std::left << std::setw(4)
              << part.back().levelId << std::right;
    printRange(TYPICAL);
    double sum = 0;
    std::array<size_t, 2> over{};
    for (const double plays : playsOf(TYPICAL)) {
        sum += plays;
        over[0] += plays > 3;
        over[1] += plays > 5;
    }
    for (const size_t levels : over)
        std::cout << std::setw(6) << levels * 100 / part.size() << "%";
    // The sum of the averages is how many plays a typical player needs for the whole part.
    std::cout << std::setw(8) << std::lround(sum) << "  ";
    printRange(PRACTISED);
    printRange(BEGINNER);
    std::cout << "\n";
}

void printLevels(std::span<const Stop> part) {
    std::cout << "level design | typical practised beginner   held\n";
    for (const Stop& stop : part) {
        std::cout << std::setw(5) << stop.levelId << std::setw(7) << stop.design << " |" << std::setw(8)
                  << stop.plays[TYPICAL] << std::setw(10) << stop.plays[PRACTISED] << std::setw(9)
                  << stop.plays[BEGINNER] << std::setw(6) << std::lround(stop.held[BEGINNER] * 100) << "%\n";
    }
    std::cout << "\n";
}

// Tells where the order of the levels breaks its rules, and returns whether it keeps to them.
bool printTroubles(const Road& road) {
    // A level with exactly 5 plays is no peak yet, and one where exactly a third stay doesn't hold
    // up.
    const auto isPeak = [](const Stop& stop) { return stop.plays[TYPICAL] > PEAK; };
    const auto holdsUp = [](const Stop& stop) { return stop.held[BEGINNER] > HELD_UP; };
    bool isSound = true;
    const auto tell = [&](const Stop& stop, const std::string& trouble) {
        std::cout << "level " << stop.levelId << " (design " << stop.design << ") " << trouble << "\n";
        isSound = false;
    };
    int heldInARow = 0;
    for (const Stop& stop : road) {
        if (stop.levelId <= EASY_LEVELS && isPeak(stop))
            tell(stop, "is a peak, which is too early");
        // The level before this one is at levelId - 2, since the road begins with level 1 at index
        // 0. The first level has none.
        if (stop.levelId > 1 && isPeak(stop) && isPeak(road[stop.levelId - 2]))
            tell(stop, "is a peak right after another one");
        if (stop.levelId <= NORMAL_LEVEL_ID_END - LAST_LEVELS && holdsUp(stop))
            tell(stop, "holds up " + std::to_string(std::lround(stop.held[BEGINNER] * 100)) +
                           " of 100 beginners, which only the last levels may do");
        // Begins again at 0 after a level that doesn't hold up, so the third in a row is named,
        // and so is each one that follows directly.
        heldInARow = holdsUp(stop) ? heldInARow + 1 : 0;
        if (heldInARow > 2)
            tell(stop, "holds up beginners, as do the two before it");
    }
    return isSound;
}

} // namespace

int travelRoad(const Words& words) {
    // A value of 0 means that --to wasn't given, which can't be mistaken for a level, as the
    // option begins at 1.
    int from = 1, to = 0, threads = USUAL_THREADS;
    const Words rest = parseOptions(words, {{"--from", from, 1}, {"--to", to, 1}, {"--threads", threads, 1}});
    if (!rest.empty() || from > NORMAL_LEVEL_ID_END || to > NORMAL_LEVEL_ID_END || (to && to < from))
        throw std::invalid_argument("road goes from a level to a later one");
    const auto assets = findAssets();
    Road road = readRoad(assets, threads);
    // The whole road is travelled even if --to asks for a part, because earlier levels decide at
    // which difficulty a later one starts.
    for (const Traveller kind : ALL_TRAVELLERS)
        travel(road, kind);

    // Both ends belong to the part: levels 5 to 8 begin at index 4 and are 4 stops. The span
    // points into road and copies nothing.
    const auto partOf = [&](int first, int last) { return std::span(&road.at(first - 1), last - first + 1); };
    std::cout << std::fixed << std::setprecision(1);
    if (to) {
        printLevels(partOf(from, to));
        std::cout << HEADING;
        printPart(partOf(from, to));
    } else {
        std::cout << HEADING;
        for (const CityLevels& city : readLevelTables(assets).cities)
            printPart(partOf(city.head, city.tail));
    }
    // The rules are checked for the whole road, whichever part was printed.
    return printTroubles(road) ? 0 : 1;
}
