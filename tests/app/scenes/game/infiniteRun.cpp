#include "app/config/infiniteModeConfig.h"
#include "app/game/model/water.h"
#include "app/scenes/game/voyage.h"
#include "tests/app/scenes/game/levelTest.h"

namespace {

TEST(ExtraPath, RunsDownAcrossAndDownToTheNextMap) {
    const ExtraPath path = calculateExtraPath({9, 3}, {1, 7}, 0.25);
    EXPECT_THAT(path.grids, testing::ElementsAre(GridPos{10, 3}, GridPos{11, 3}, GridPos{11, 4},
                                                 GridPos{11, 5}, GridPos{11, 6}, GridPos{11, 7}));
    ASSERT_EQ(path.edges.size(), 10u);
    EXPECT_EQ(path.edges[2].direction, WaterDirection::RIGHT);
    EXPECT_EQ(path.edges[9].to, (GridPos{15, 7}));
    EXPECT_EQ(path.edges[9].depth, 9 * 0.25);
}

class InfiniteRunTest : public LevelTest {
protected:
    // Snow keeps the water from the exit, in the middle of the last row.
    static std::string map(const std::string& board, const std::string& more = "") {
        return R"({"id": 1, "size": [3, 3], "steps": 9, "stars": [1, 2, 3], "colors": ["RED"],
                   "goals": [{"type": "SCORE", "num": 1}],
                   "difficulty": {"expectedFailures": 0, "init": "1", "drop": "1"},
                   "legend": {"r": [{"type": "JEWEL", "color": "RED"}], "s": [{"type": "SNOW", "hp": 1}], "t": [{"type": "SNOW", "hp": 3}],
                              "g": [{"type": "BOX", "color": "RED"}]},
                   "stream": {"entries": ["1:2"], "exit": "3:2", "rewardSteps": 10}, )" +
               more + R"("board": [)" + board + "]}";
    }
    void layMaps() {
        lay(playerFolder / "levels/9001.json", map(R"("rrr", "rrr", "rsr")"));
        lay(playerFolder / "levels/9002.json",
            map(R"("rrr", "grr", "rtr")", R"("gifts": [{"type": "ADD_STEPS", "num": 4, "weight": 1}], )"));
    }
    static GameArgsPtr run(int steps) {
        auto config = std::make_shared<InfiniteModeConfig>();
        config->limit = steps;
        config->levels = {{9001}, {9002}, {9001}, {9001}};
        config->scores = {500, 0};
        config->rewardLevelLimits = {{9002, 1}};
        const GameArgsPtr args = makeInfiniteArgs();
        args->enterArgs.infiniteModeConfig = config;
        return args;
    }
};

TEST_F(InfiniteRunTest, GoesFromMapToMapWithTheStepsOfOneRun) {
    layMaps();
    openGameScene(run(1));
    waitForRound();
    EXPECT_EQ(scene().remainRound(), 1);
    tap(2, 2);
    waitFor([this] { return state() == "changeInfiniteLevel"; });
    const int score = scene().stats.totalScore;
    waitForRound();
    EXPECT_EQ(scene().stats.levelNo, 2);
    EXPECT_EQ(scene().stats.totalScore, score + 500);
    EXPECT_EQ(scene().remainRound(), 10) << "the last step has opened the way, and the map gives ten";
    EXPECT_EQ(shown("heart/count"), "1");

    tap(1, 1); // the only round of the reward map, and costs no step
    waitFor([this] { return state() == "winInfiniteReward"; });
    waitForRound();
    EXPECT_EQ(scene().stats.levelNo, 3);
    EXPECT_EQ(scene().remainRound(), 10 + 4 + 10) << "a box with four steps, and ten for the map";
    EXPECT_EQ(scene().display->world().children().size(), 1u) << "the old boards have gone";
}

TEST_F(InfiniteRunTest, AMapReachedWithoutAStepGivesOneLastTap) {
    layMaps();
    openGameScene(run(1));
    waitForRound();
    scene().stats.hasLastTap = true;
    scene().stats.usedSteps = 1;
    scene().level->getModel().water.pathToExit.clear();
    EXPECT_FALSE(scene().isGameOver().over);
    tap(2, 2);
    EXPECT_EQ(scene().remainRound(), 0);
    EXPECT_TRUE(scene().isGameOver().over);
}

} // namespace
