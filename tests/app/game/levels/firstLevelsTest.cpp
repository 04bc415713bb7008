// The first levels take a beginner along, and he must win them.
#include "app/game/levels/levelReader.h"
#include "tools/levelPlayers/levelPlayers.h"

#include <fstream>
#include <sstream>

namespace {

std::shared_ptr<const LevelDesign> readDesign(int id) {
    const std::string name = std::to_string(id) + ".json";
    std::ifstream file("assets/res/levels/" + name);
    std::ostringstream text;
    text << file.rdbuf();
    return readLevelDesign(text.str(), name).design;
}

TEST(FirstLevels, AreWonByABeginner) {
    // The seeds 1 to 20 are the same in each run. Of the 20 plays, the levels up to 10 need 18
    // wins, or 90 %, and those from 11 to 20 need 14, or 70 %.
    constexpr int PLAYS = 20;
    for (int level = 1; level <= 20; ++level) {
        const auto design = readDesign(level);
        int wins = 0;
        for (unsigned seed = 1; seed <= PLAYS; ++seed)
            wins += playLevel(PlayerKind::FOLLOWER, design, 0, seed).isWon;
        EXPECT_GE(wins, level <= 10 ? 18 : 14) << "level " << level;
    }
}

} // namespace
