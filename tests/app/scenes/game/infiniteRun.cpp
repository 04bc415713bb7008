/*
 * Plays runs through chains of tiny maps and checks what carries over from one map to the next:
 * steps, score and map number. A test writes its maps to the player's folder, opens the game scene
 * with a configuration that lists them, then alternates between tapping and waiting for a named
 * state. The maps have to be laid first, since opening the scene starts to load them. Snow decides
 * how a map goes: with one hit point it breaks at a tap beside it and opens the way, with three it
 * holds.
 */
#include "app/attempt/gameArgs.h"
#include "app/config/infiniteModeConfig.h"
#include "app/network/rpcService.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/voyage.h"
#include "messages/client2server.pb.h"
#include "tests/app/scenes/game/levelTest.h"

namespace {

TEST(ExtraPath, RunsDownAcrossAndDownToTheNextMap) {
    // The exit is at row 9, column 3, and the next entry in column 7. Two edges go down to row 11,
    // four go right to column 7 and four go down to row 15, which makes ten.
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
    // Snow keeps the water from the exit, which is in the middle of the last row.
    static std::string map(const std::string& board, const std::string& more = "", int rewardSteps = 10) {
        // Red is the only colour, so what drops after a tap doesn't depend on chance. `more` is
        // spliced in front of the board and has to end with a comma.
        return R"({"id": 1, "size": [3, 3], "steps": 9, "stars": [1, 2, 3], "colors": ["RED"],
                   "goals": [{"type": "SCORE", "num": 1}],
                   "difficulty": {"expectedFailures": 0, "init": "1", "drop": "1"},
                   "legend": {"r": [{"type": "JEWEL", "color": "RED"}], "s": [{"type": "SNOW", "hp": 1}], "t": [{"type": "SNOW", "hp": 3}],
                              "g": [{"type": "BOX", "color": "RED"}]},
                   "stream": {"entries": ["1:2"], "exit": "3:2", "rewardSteps": )" +
               std::to_string(rewardSteps) + "}, " + more + R"("board": [)" + board + "]}";
    }
    // The snow in 9001 gives way to one tap, that in 9002 and 9003 doesn't. In 9004 a row of #
    // parts the box from the taps above it. 9666 can't be parsed.
    void layMaps() {
        const auto* const gifts = R"("gifts": [{"type": "ADD_STEPS", "num": 4, "weight": 1}], )";
        lay(playerFolder / "levels/9001.json", map(R"("rrr", "rrr", "rsr")"));
        lay(playerFolder / "levels/9002.json", map(R"("rrr", "grr", "rtr")", gifts));
        lay(playerFolder / "levels/9003.json", map(R"("rrr", "rrr", "rtr")"));
        lay(playerFolder / "levels/9004.json", map(R"("rrr", "###", "rgr")", gifts));
        lay(playerFolder / "levels/9666.json", "{");
    }
    // An inner list holds the choices for one place in the run. By default a plain map comes
    // first, then a reward map, then two places with a map that holds.
    static GameArgsPtr run(int steps, std::vector<std::vector<int>> maps = {{9001}, {9002}, {9003}, {9003}}) {
        auto config = std::make_shared<InfiniteModeConfig>();
        config->limit = steps;
        config->levels = std::move(maps);
        config->scores = {500, 0};
        // A map named here is a reward map, and the number is how many rounds it grants. They are
        // counted apart from the steps of the run.
        config->rewardLevelLimits = {{9002, 1}, {9004, 1}, {9006, 3}};
        const GameArgsPtr args = makeInfiniteArgs();
        args->enterArgs.infiniteModeConfig = config;
        return args;
    }
};

TEST_F(InfiniteRunTest, GoesFromMapToMapWithTheStepsOfOneRun) {
    using Progress = std::pair<int, int>; // maps finished, and the score
    std::vector<Progress> reported;
    rpcService().standIn = [&](const RpcService::Question& question) {
        // The cast below is unchecked and fits only this message, so other questions have to be
        // dropped first.
        if (question.method.name != rpc::infiniteModeWinRequest.name)
            return;
        const auto& progress = static_cast<const clientToServerMsg::InfiniteModeWin&>(*question.request);
        reported.emplace_back(progress.level(), progress.score());
    };
    layMaps();
    openGameScene(run(1));
    waitForRound();
    EXPECT_EQ(scene().attempt->remainRound(), 1);
    tap(2, 2);
    waitFor([this] { return state() == "changeInfiniteLevel"; });
    // Read while the maps change, before the 500 points for the first map are added.
    const int score = scene().attempt->stats().totalScore;
    waitForRound();
    EXPECT_EQ(scene().attempt->stats().levelNo, 2);
    EXPECT_EQ(scene().attempt->stats().totalScore, score + 500);
    EXPECT_EQ(scene().attempt->remainRound(), 10)
        << "the last step has opened the way, and the map gives ten";
    EXPECT_EQ(shown("heart/count"), "1");

    tap(1, 1); // the only round of the reward map, which costs no step
    waitFor([this] { return state() == "winInfiniteReward"; });
    waitForRound();
    EXPECT_EQ(scene().attempt->stats().levelNo, 3);
    EXPECT_EQ(scene().attempt->remainRound(), 10 + 4 + 10) << "a box with four steps, and ten for the map";
    EXPECT_EQ(scene().display->world().children().size(), 1u) << "the old boards have gone";

    const int afterReward = scene().attempt->stats().totalScore;
    // Spends the 24 steps down to one without playing, so that the next tap ends the run.
    while (scene().attempt->remainRound() > 1)
        scene().attempt->takeStep();
    tap(2, 2); // this doesn't open the way
    waitFor([&] { return reported.size() >= 3; });
    // The last report comes from the end of the run, and still counts two maps because the third
    // wasn't finished.
    EXPECT_THAT(reported, testing::ElementsAre(Progress{1, score + 500}, Progress{2, afterReward},
                                               Progress{2, scene().attempt->stats().totalScore}));
}

TEST_F(InfiniteRunTest, ABoxCountsWhenItIsCaught) {
    const struct {
        std::string gift;
        std::string afterAWhile, atTheEnd;
    } cases[] = {{"ADD_STEPS", "x1", "x1"}, {"ROW_BOMB", "x0", "x0"}}; // a box with a bomb doesn't fly
    // The counter is read at four moments. With steps as a gift it shows x0, x1, x1, x1, and with
    // a bomb x0, x0, x1, x0.
    for (const auto& [gift, afterAWhile, atTheEnd] : cases) {
        SCOPED_TRACE(gift);
        layMaps();
        lay(playerFolder / "levels/9006.json",
            map(R"("rgr", "###", "rgr")", R"("supply": [{"cells": "1:1-3"}], "gifts": [{"type": ")" + gift +
                                              R"(", "num": 4, "weight": 1}], )"));
        openGameScene(run(5, {{9001}, {9006}, {9003}}));
        waitForRound();
        pass(0.5);
        tap(2, 2);
        waitFor([this] { return state() == "changeInfiniteLevel"; });
        waitForRound();
        pass(2);
        tap(1, 1);
        EXPECT_EQ(shown("heart/count"), "2");
        EXPECT_EQ(shown("top_bar/num_boxes"), "x0");
        pass(4);
        EXPECT_EQ(shown("top_bar/num_boxes"), afterAWhile);
        tap(3, 1);
        EXPECT_EQ(shown("top_bar/num_boxes"), "x1") << "without the box that opens now";
        waitFor([this] { return state() == "winInfiniteReward"; });
        pass(1);
        EXPECT_EQ(shown("top_bar/num_boxes"), atTheEnd) << "no box opens before all are caught";
    }
}

TEST_F(InfiniteRunTest, AMapIsEquallyHardForEverybody) {
    layMaps();
    std::string text = map(R"("rrr", "rrr", "rsr")"); // with a record for players who fail
    text.replace(text.find(R"(["RED"])"), 7, R"(["RED", "BLUE"])");
    lay(playerFolder / "levels/9001.json", text);
    openGameScene(run(5));
    waitForRound();
    // The map's own file says 1 for drops, so a 2 can't be that entry taken over as it stands.
    EXPECT_EQ(scene().attempt->level().getModel().colorDraw.dropWeight, 2);
}

TEST_F(InfiniteRunTest, PassesOverMapsThatCantBePlayed) {
    layMaps();
    // Without water, this design can't be used as a map.
    lay(playerFolder / "levels/9667.json", levelText(9, redGoal(9)));
    const struct {
        std::vector<std::vector<int>> maps;
        int first, second;
    } cases[] = {{{{9001}, {9666}, {9667}, {9003}}, 9001, 9003},
                 {{{9001}, {9666}}, 9001, 9001},
                 {{{9666, 9001, 9667}, {9003}}, 9001, 9003},
                 {{{9666}, {9001}}, 9001, 9001}};
    // A map that is passed over doesn't count: the second one played has number 2 even when two
    // were skipped. Where no other map can be used, 9001 comes again.
    for (const auto& [maps, first, second] : cases) {
        openGameScene(run(5, maps));
        waitForRound();
        EXPECT_EQ(scene().attempt->stats().levelMapId, first);
        pass(0.5);
        tap(2, 2);
        waitFor([this] { return state() == "changeInfiniteLevel"; });
        waitForRound();
        EXPECT_EQ(scene().attempt->stats().levelMapId, second);
        EXPECT_EQ(scene().attempt->stats().levelNo, 2);
    }
    EXPECT_THAT(logLines, testing::Contains(testing::HasSubstr("levels/9666.json")));
    EXPECT_THAT(logLines, testing::Contains("No water leads through 9667"));
}

TEST_F(InfiniteRunTest, SailsOnFromARewardMapWhoseWayNeverOpens) {
    layMaps();
    openGameScene(run(5, {{9001}, {9004}, {9003}}));
    waitForRound();
    tap(2, 2);
    waitFor([this] { return state() == "changeInfiniteLevel"; });
    waitForRound();
    tap(1, 1);
    waitFor([this] { return state() == "winInfiniteReward"; });
    waitForRound();
    EXPECT_EQ(scene().attempt->stats().levelMapId, 9003);
    EXPECT_THAT(logLines, testing::Contains("The water of map 9004 never gets through"));
}

TEST_F(InfiniteRunTest, AMapReachedWithoutAStepGivesOneLastTap) {
    layMaps();
    // Grants no steps, so a run of one step arrives at the next map with 1 - 1 + 0 = 0.
    lay(playerFolder / "levels/9005.json", map(R"("rrr", "rrr", "rsr")", "", 0));
    openGameScene(run(1, {{9005}, {9003}}));
    waitForRound();
    tap(2, 2);
    waitFor([this] { return state() == "changeInfiniteLevel"; });
    waitForRound();
    EXPECT_EQ(scene().attempt->remainRound(), 0);
    // Having no steps doesn't end the run yet. It ends once the tap on the new map has left the
    // way shut.
    EXPECT_FALSE(scene().isGameOver().over);
    tap(2, 2); // this doesn't open the way
    EXPECT_TRUE(scene().isGameOver().over);
}

} // namespace
