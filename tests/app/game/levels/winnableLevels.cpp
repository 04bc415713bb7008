// Checks that the levels can be won by those who play them.
#include "tools/levelAssets/levelFiles.h"
#include "tools/levelPlayers/levelPlayers.h"

#include <limits>

namespace {

std::shared_ptr<const LevelDesign> readPackaged(int id) {
    return readLevelFile("assets/res/levels/" + std::to_string(id) + ".json").design;
}

// The first levels must be easy enough for beginners.
TEST(Levels, AreWonByABeginnerUpToTheTwentieth) {
    constexpr int PLAYS = 20;
    for (int level = 1; level <= 20; ++level) {
        const auto design = readPackaged(level);
        int wins = 0;
        for (unsigned seed = 1; seed <= PLAYS; ++seed)
            wins += playLevel(PlayerKind::FOLLOWER, design, 0, seed).isWon;
        EXPECT_GE(wins, level <= 10 ? 18 : 14) << "level " << level;
    }
}

// These are some of the hardest. `leveltool measure` plays all levels.
TEST(Levels, AreWonAtLastByThoseWhoKeepFailing) {
    constexpr int ALWAYS_FAILED = std::numeric_limits<int>::max();
    for (const int id : {143, 165, 260}) {
        const auto design = readPackaged(id);
        unsigned seed = 1;
        while (seed <= 60 && !playLevel(PlayerKind::PLANNER, design, ALWAYS_FAILED, seed).isWon)
            ++seed;
        EXPECT_LE(seed, 60u) << id;
    }
}

} // namespace
