// The first levels take a beginner along. The tutorial lights cells of theirs, so those cells must hold what
// it says, whatever chance puts around them; and a beginner must win.
#include "app/game/levels/levelReader.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/headlessPlayer.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/repeatableEnvironment.h"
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

class FirstLevel {
public:
    FirstLevel(int id, unsigned seed)
        : environment(seed),
          controler({readDesign(id), 0}, environment, view) {}

    const LevelModel& model() { return controler.getModel(); }
    size_t groupAt(GridPos grid) { return model().testClear(grid).grids.size(); }
    int left(size_t goal = 0) { return model().stats.goals[goal].remainNum(); }
    ElementType typeAt(GridPos grid) { return model().getTopElement(grid)->getType(); }
    void tap(GridPos grid) {
        controler.clear(grid);
        environment.runFrames();
    }

    RepeatableEnvironment environment;
    HeadlessPlayer view;
    LevelControler controler;
};

class Tutorial : public testing::TestWithParam<unsigned> {}; // the seed

TEST_P(Tutorial, FindsAGroupAndThenOneForTheGoal) {
    FirstLevel level(1, GetParam());
    EXPECT_EQ(level.groupAt({3, 4}), 4);
    level.tap({3, 4});
    const int left = level.left();
    EXPECT_EQ(level.groupAt({6, 4}), 4);
    level.tap({6, 4});
    EXPECT_EQ(level.left(), left - 4);
}

TEST_P(Tutorial, FiresTheBombThatAGroupOfFiveLeaves) {
    FirstLevel level(2, GetParam());
    EXPECT_EQ(level.groupAt({5, 4}), 5);
    level.tap({5, 4});
    EXPECT_EQ(level.typeAt({5, 4}), ElementType::ROW_BOMB);
    EXPECT_EQ(level.model().getTopElement({5, 3})->getColor(),
              level.model().getTopElement({5, 4})->getColor());
}

TEST_P(Tutorial, FiresTwoBombsTogether) {
    FirstLevel level(3, GetParam());
    EXPECT_EQ(level.model().testClear({6, 4}).type, ClearInfoType::ONE_ROW_ONE_COLUMN_BOMB);
}

TEST_P(Tutorial, ClearsBesideTheSnow) {
    FirstLevel level(4, GetParam());
    EXPECT_EQ(level.groupAt({4, 4}), 4);
    level.tap({4, 4});
    EXPECT_EQ(level.left(), 8);
}

TEST_P(Tutorial, BringsAPeapodDown) {
    FirstLevel level(5, GetParam());
    EXPECT_EQ(level.groupAt({5, 4}), 3);
    level.tap({5, 4});
    EXPECT_EQ(level.left(), 1);
}

TEST_P(Tutorial, UsesItemsWhereTheyHelp) {
    FirstLevel exchange(6, GetParam());
    exchange.controler.useSwitchProp({4, 4}, {4, 5}, [] {});
    EXPECT_EQ(exchange.groupAt({4, 4}), 5);

    FirstLevel hammer(7, GetParam());
    EXPECT_EQ(hammer.groupAt({7, 4}), 0);
    hammer.controler.useHammerProp({7, 4}, [] {});
    EXPECT_EQ(hammer.left(), 0);

    FirstLevel rocket(8, GetParam());
    rocket.controler.useColumnClearProp(3, [] {});
    EXPECT_EQ(rocket.left(), 3);
}

INSTANTIATE_TEST_SUITE_P(Seeds, Tutorial, testing::Range(1U, 6U));

TEST(FirstLevels, AreWonByABeginner) {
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
