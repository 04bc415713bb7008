/*
 * Checks how water enters a level, spreads through open cells to the exit and is cut off by
 * blockers. The timing is tested on its own with grids drawn as text, without any game around
 * them. The other tests play on a board whose design has a stream, then compare the wet cells in
 * the model with the flow and cut commands sent to the view. Water is looked for at the start,
 * after a clear and after a drop, so the tests change the board in each of these ways.
 */
#include "app/game/model/water.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/commands/waterCommands.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/waterFlowSearch.h"
#include "tests/app/game/board.h"

#include <sstream>

namespace {

using enum ElementType;

std::function<void(LevelDesign&)> stream(GridPos entry, GridPos exit) {
    // Captures by value, because the function is called after the arguments are gone.
    return [=](LevelDesign& design) {
        design.stream = StreamDesign{.entries = {entry}, .exit = exit, .nextLevel = 3001, .rewardSteps = 5};
        design.stream->special = {2, 7};
    };
}

// For example "1,2 RIGHT 0.25": the cell, the direction of the water, and the time.
std::vector<std::string> describe(const std::vector<WaterEdge>& edges) {
    std::vector<std::string> words;
    for (const WaterEdge& edge : edges) {
        std::ostringstream text;
        text << edge.to.row << "," << edge.to.column << " " << keyOf(edge.direction) << " " << edge.depth;
        words.push_back(text.str());
    }
    return words;
}

// Leaves out the exit flag of the steps, which needs a check of its own.
std::vector<std::string> describe(const WaterFlow& flow) {
    std::vector<WaterEdge> edges;
    for (const WaterStep& step : flow.path)
        edges.push_back(step.edge);
    return describe(edges);
}

// `w` held water before, `o` is reached now, and `#` is blocked.
std::vector<std::string> timeFlow(const std::vector<std::string>& rows) {
    // The first row gives the width, so the rows must be equally long.
    ElementGrids grids(static_cast<int>(rows.size()), static_cast<int>(rows[0].size()));
    const auto at = [&rows](GridPos grid) { return rows[grid.row - 1][grid.column - 1]; };
    WaterState water;
    std::vector<WaterReach> fresh;
    for (const ElementGrid& cell : grids.all()) {
        const GridPos grid = cell.getGrid();
        water.waters[grids.indexOf(grid)] = at(grid) == 'w';
        for (const Direction side : {Direction::LEFT, Direction::UP, Direction::RIGHT, Direction::DOWN}) {
            const GridPos next = neighbour(grid, side);
            // Each new cell is reported once for every open side, be it old water or another new
            // cell. Diagonal ways are not reported here; the timing has to find them itself. The
            // check for a valid cell must come first, as the text is indexed without one.
            if (at(grid) == 'o' && grids.isValidGrid(next) && at(next) != '#')
                fresh.push_back({next, grid});
        }
    }
    return describe(retimeNewWaters(grids, water, fresh));
}

TEST(WaterFlow, FillsCellAfterCell) {
    struct Case {
        std::vector<std::string> board;
        std::vector<std::string> flow;
        std::string rule;
    };
    // A cell passes water on after 0.25 if it was entered straight, and after 0.375 if entered
    // diagonally. In the second case the hole at 1,2 closes the corner, so the water runs 2,1 then
    // 2,2 then 2,3 then 1,3, at 0, 0.25, 0.5 and 0.75.
    const std::vector<Case> cases{
        {{"woo", "ooo"},
         {"1,2 RIGHT 0", "1,3 RIGHT 0.25", "2,1 DOWN 0", "2,2 DOWN_RIGHT 0", "2,3 DOWN_RIGHT 0.25"},
         "all eight ways, at once beside old water"},
        {{"w#o", "ooo"},
         {"1,3 UP 0.75", "2,1 DOWN 0", "2,2 RIGHT 0.25", "2,3 RIGHT 0.5"},
         "not round a closed corner"},
        {{"wo#", "ooo"},
         {"1,2 RIGHT 0", "2,1 DOWN 0", "2,2 DOWN_RIGHT 0", "2,3 RIGHT 0.375"},
         "a diagonal cell takes longer to fill"},
        {{"wow"},
         {"1,1 LEFT 0.25", "1,2 RIGHT 0", "1,3 RIGHT 0.25"},
         "the earlier source wins, and each one hears from the other"},
        {{"oo#w"}, {}, "no way from old water"},
    };
    for (const Case& flowCase : cases)
        EXPECT_EQ(timeFlow(flowCase.board), flowCase.flow) << flowCase.rule;
}

TEST(Water, EntersWhenTheLevelStarts) {
    Board board({"R g S", //
                 "B K G"},
                {{'g', of(GUN)}, {'S', snow()}}, stream({1, 1}, {2, 3}));
    HeadlessPlayer player;
    // Has to be set before the controler is made, since its constructor already pushes the first
    // water. The board has a player of its own, so the start is played again for this one.
    player.keepPushed();
    const LevelControler controler({board.model().design}, board.environment, player);
    JsonText json;
    writeCommand(json, *player.takePushed().at(0));
    // Water enters 2,2 diagonally from 1,1 at time 0, so 2,3 follows at 0.375. That cell is the
    // exit, but the first flow doesn't announce it.
    EXPECT_THAT(json.str(),
                testing::HasSubstr(R"({"from": {"row": 2, "column": 2}, "to": {"row": 2, "column": 3}, )"
                                   R"("depth": 0.375, "direction": "RIGHT"})"));
    EXPECT_THAT(json.str(), testing::Not(testing::HasSubstr("activationArgs")));
    EXPECT_THAT(json.str(), testing::Not(testing::HasSubstr(R"("isStreamExit": true)")));
    EXPECT_EQ(board.at(1, 2), "GUN") << "the first water sets nothing off";
}

TEST(Water, ReachesTheExitThroughAClearedCell) {
    Board board({"R S B", //
                 "R S G", //
                 "B S K"},
                {{'S', snow()}}, stream({1, 1}, {3, 3}));
    LevelModel& model = board.model();
    EXPECT_FALSE(isFindWaterExit(model));
    EXPECT_TRUE(getPathToExit(model).empty());
    // The snow closes column 2, and the hammer opens it in the middle. The corners at 1,2 and 3,2
    // stay closed, so the water must pass 2,3 before it turns up and down at 0.5.
    board.use(&LevelControler::useHammerProp, GridPos{2, 2});
    const auto flow = board.played<WaterFlow>().at(0);
    EXPECT_EQ(describe(flow),
              (std::vector<std::string>{"1,3 UP 0.5", "2,2 RIGHT 0", "2,3 RIGHT 0.25", "3,3 DOWN 0.5"}));
    // The steps are ordered by cell and not by time, which puts the exit at 3,3 last.
    EXPECT_TRUE(flow.path.back().isStreamExit && !flow.path.front().isStreamExit);
    EXPECT_TRUE(isFindWaterExit(model));
    EXPECT_EQ(getPathToExit(model), (std::vector<GridPos>{{3, 3}, {2, 3}, {2, 2}, {2, 1}, {1, 1}}));

    board.controler->clear({1, 1});
    EXPECT_EQ(model.stats.round, 1) << "the map is won, and takes no taps any more";
    EXPECT_EQ(getNextLevelMapId(model), 3001);
    EXPECT_EQ(getStreamLevelRewardSteps(model), 5);
    for (const auto& [round, steps] : {std::pair{2, 7}, std::pair{3, 0}}) {
        // Set by hand, because the won map takes no more moves. Only round 2 is listed as special,
        // so round 3 gives nothing.
        model.stats.round = round;
        EXPECT_EQ(getStreamLevelSpecialRewardSteps(model), steps);
    }
}

TEST(Water, RunsDryBehindANewBlocker) {
    Board board({"R G B Y", //
                 "S S S S", //
                 "K K R G"},
                {{'S', snow(9)}}, stream({1, 1}, {3, 4}));
    LevelModel& model = board.model();
    // Placed after the water has filled the first row. The tap below is two rows away and can't
    // hit this snow; it just lets a round end, which finds the cut. The blocked cell dries up
    // along with those behind it.
    model.grids.at({1, 2}).addElement(createElement(model, snow()));
    board.tap(3, 1);
    EXPECT_EQ(board.played<CutWaters>().at(0).cuttedWaters, (std::vector<GridPos>{{1, 2}, {1, 3}, {1, 4}}));
    EXPECT_EQ(getWaters(model), (std::vector<GridPos>{{1, 1}}));
}

// The butterfly falls and makes way for the water. Nothing was cleared there, so the drop itself must look
// for new water.
TEST(Water, FlowsWhereSomethingFellOutOfItsWay) {
    Board board({"R b K", //
                 "G G S"},
                {{'b', of(BUTTERFLY, NONE, 3)}, {'S', snow(9)}}, stream({1, 1}, {1, 3}));
    // The pair hurts the butterfly from 3 to 2, and it falls from 1,2 into the gap. That opens the
    // way from 1,1 to the exit at 1,3.
    board.tap(2, 1);
    EXPECT_EQ(board.at(2, 2), "BUTTERFLY/2");
    EXPECT_TRUE(isFindWaterExit(board.model()));
    bool isReported = false;
    // A round can send more than one flow, and the exit may be in any of them.
    for (const WaterFlow& flow : board.played<WaterFlow>())
        for (const WaterStep& step : flow.path)
            isReported = isReported || step.isStreamExit;
    EXPECT_TRUE(isReported);
}

} // namespace
