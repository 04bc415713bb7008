#include "tests/app/game/board.h"

#include "app/game/model/drops.h"

namespace {

using enum ElementType;
using Cells = std::vector<std::string>;

std::vector<DropPass> drop(Board& board) {
    const CommandPtr command = computeDrop(board.model());
    return dynamic_cast<ViewCommand<DropElements>&>(*command).arguments.dropData;
}

TEST(Drops, ColumnsFallStepByStepAndRefill) {
    Board board({"R", //
                 "G", //
                 "B", //
                 "_", //
                 "_"},
                {}, supplyTopRow);
    const auto passes = drop(board);
    ASSERT_EQ(passes.size(), 2);
    EXPECT_EQ(passes[0].size(), 4) << "three fall, one comes in";
    EXPECT_EQ(passes[0][0].type, DropType::NORMAL);
    EXPECT_EQ(passes[0][0].fromRow, 3);
    EXPECT_EQ(passes[0][3].type, DropType::SUPPLEMENT);
    EXPECT_EQ(passes[0][3].fromRow, 0);
    EXPECT_EQ(board.at(5, 1), "JEWEL/BLUE");
    EXPECT_TRUE(drop(board).empty());
}

// Nothing can fall straight below holes, so elements slide in from the side: first from the left, and only
// when everything else has fallen.
TEST(Drops, SlidesIntoWhatNothingFillsFromAbove) {
    Board board({"R # G", //
                 "B _ Y", //
                 "S S S"},
                {{'S', snow()}});
    drop(board);
    EXPECT_EQ(board.row(1), (Cells{"", "AIR", "JEWEL/GREEN"}));
    EXPECT_EQ(board.row(2), (Cells{"JEWEL/BLUE", "JEWEL/RED", "JEWEL/YELLOW"}));
}

TEST(Drops, RopesCloseTheWay) {
    const auto ropesAt = [](std::vector<RopeDesign> ropes) {
        return [ropes](LevelDesign& design) { design.ropes = ropes; };
    };
    const RopeDesign belowSource{{1, 1}, DoorHeading::LANDSCAPE};
    const RopeDesign besideSource{{1, 1}, DoorHeading::PORTRAIT};
    const std::vector<std::string> drawing{"R #", "S _"};
    Board open(drawing, {{'S', snow()}}, ropesAt({belowSource}));
    drop(open);
    EXPECT_EQ(open.at(2, 2), "JEWEL/RED") << "one rope leaves the other way round the corner";
    Board closed(drawing, {{'S', snow()}}, ropesAt({belowSource, besideSource}));
    drop(closed);
    EXPECT_EQ(closed.at(2, 2), "");
    Board straight({"R", //
                    "_"},
                   {}, ropesAt({belowSource}));
    drop(straight);
    EXPECT_EQ(straight.at(2, 1), "");
}

TEST(Drops, GatesCarryElementsOn) {
    Board board({"R _", //
                 "G _"},
                {}, [](LevelDesign& design) {
                    design.gates = {{{2, 1}, {1, 2}}};
                });
    const auto passes = drop(board);
    EXPECT_EQ(board.row(1), (Cells{"", "JEWEL/RED"}));
    EXPECT_EQ(board.row(2), (Cells{"", "JEWEL/GREEN"}));
    EXPECT_EQ(passes[0][0].type, DropType::TELEPORTATION);
    EXPECT_EQ(passes[0][0].fromRow, 0) << "shown as coming from above the gate's exit";
    EXPECT_EQ(passes[0][0].fromColumn, 2);
}

// Two gates that lead to each other would move the jewel around for ever. The drop gives up and logs that.
TEST(Drops, RingsOfGatesEnd) {
    Board board({"R _", //
                 "_ _"},
                {}, [](LevelDesign& design) {
                    design.gates = {{{2, 1}, {1, 2}}, {{2, 2}, {1, 1}}};
                });
    drop(board);
    EXPECT_THAT(board.environment.getLogged(), testing::ElementsAre(testing::HasSubstr("doesn't settle")));
    const ElementPtr jewel = board.model().getElementsByType(JEWEL).at(0);
    EXPECT_EQ(board.model().getDistanceToCollectionGrid(*jewel), 9);
}

TEST(Drops, PeapodsLeaveAtTheBottom) {
    const auto peapodLevel = [](LevelDesign& design) {
        design.gather = {{3, 1}, {3, 2}};
        design.goals = {{GoalType::PEAPOD, 2}};
    };
    Board board({"p S", //
                 "R c", //
                 "R S"},
                {{'p', of(PEAPOD)}, {'c', {of(PEAPOD), cage()}}, {'S', snow()}}, peapodLevel);
    EXPECT_EQ(board.model().getDistanceToCollectionGrid(*board.model().getTopElement({1, 1})), 2);
    board.tap(2, 1);
    EXPECT_EQ(board.model().stats.goals[0].remainNum(), 1);
    const auto passes = board.played<DropElements>().at(0).dropData;
    const DropRecord& last = passes.back().back();
    EXPECT_EQ(last.type, DropType::COLLECTION);
    EXPECT_EQ(last.toRow, 4);
    EXPECT_EQ(board.at(2, 2), "PEAPOD+ZHA_LAN") << "held by the cage";
}

TEST(Drops, SupplyPointsFollowTheirList) {
    const auto supply = [](LevelDesign& design) {
        design.goals = {{GoalType::PEAPOD, 1}};
        design.supply = {
            {{1, 1}, {jewel(RED), ball()}, {{of(PEAPOD), 5, 9, 100}, {pig(), 1, 2, 0}, {snow(), 0, 3, 100}}}};
    };
    Board board({"_", //
                 "_", //
                 "_", //
                 "_", //
                 "_", //
                 "_", //
                 "_", //
                 "p"},
                {{'p', of(PEAPOD)}}, supply);
    drop(board);
    // First the forced element came in, and then the pig, of which the board must have at least one. There is
    // already a peapod for the goal. The snow stays in the supply point's cell, and nothing can pass it.
    EXPECT_EQ(board.at(7, 1), "JEWEL/RED");
    EXPECT_EQ(board.at(6, 1), "BALL");
    EXPECT_EQ(board.at(5, 1), "PIG");
    EXPECT_EQ(board.at(1, 1), "SNOW");
    EXPECT_EQ(board.at(2, 1), "");
}

// After a blast, the drop is spread over frames. Meanwhile there are twice as many frames per second.
TEST(Drops, SpreadDropsSetTheFrameRateBackHoweverTheyEnd) {
    for (const bool leaves : {false, true}) {
        Board board({"R", //
                     "_"});
        bool isDone = false;
        computeDropOverFrames(board.model(), [&](const CommandPtr&) { isDone = true; });
        EXPECT_DOUBLE_EQ(board.environment.getFrameInterval(), 1.0 / 120);
        if (leaves)
            board.environment.dropFrames();
        board.environment.runFrames();
        EXPECT_EQ(isDone, !leaves);
        EXPECT_DOUBLE_EQ(board.environment.getFrameInterval(), 1.0 / 60);
    }
}

} // namespace
