#include "tests/app/game/board.h"

#include "app/game/elementModels/giftBox.h"

namespace {

using enum ElementType;

TEST(GroupClear, HitsWhatStandsBesideTheGroup) {
    Board board(
        {"Y S g B", //
         "q R R S", //
         "B o p Y"},
        {{'S', snow(2)}, {'g', colorSnow(GREEN)}, {'q', colorSnow(RED)}, {'o', ball()}, {'p', pig()}});
    board.tap(2, 2);
    EXPECT_EQ(board.score(), 1590);
    EXPECT_EQ(board.hp(1, 2), 1);
    EXPECT_EQ(board.at(1, 3), "COLOR_SNOW/GREEN");
    EXPECT_EQ(board.at(3, 3), "PIG");
}

TEST(GroupClear, ScoresLargeGroupsByACap) {
    for (const auto& [group, score] :
         std::vector<std::pair<std::string, int>>{{"RR", 80}, {"RRRRR", 500}, {"RRRRRRRRR", 1620}}) {
        Board board({group, "_"});
        board.tap(1, 1);
        EXPECT_EQ(board.score(), score) << group;
    }
    Board eleven({"RRRRRR", //
                  "BRRRRR"});
    eleven.tap(1, 1);
    EXPECT_EQ(eleven.score(), 2420);
    Board twelve({"RRRRRR", //
                  "RRRRRR"});
    twelve.tap(1, 1);
    EXPECT_EQ(twelve.score(), 2640);
}

TEST(GroupClear, LeavesABombWhereTheFingerWas) {
    Board board({"R R R R R"});
    board.tip(1, 1, ROW_BOMB);
    board.tap(1, 4);
    EXPECT_EQ(board.row(1), (std::vector<std::string>{"", "", "", "ROW_BOMB/RED", ""}));
    const LevelOneClear clear = board.played<LevelOneClear>().at(0);
    EXPECT_TRUE(clear.otherClearedElements.empty());
    EXPECT_EQ(clear.generatedBombInfo->jewels.size(), 5);
    EXPECT_EQ(clear.totalNum, 5);
}

// The row bomb will hit this row anyway. So the balls there aren't hit by the collision as well, and lose
// only one hit point.
TEST(GroupClear, SparesWhatABombOfTheGroupWillHit) {
    Board board({"B o B B", //
                 "o R r o", //
                 "B B o B"},
                {{'o', ball(3)}, {'r', rowBomb(RED)}});
    board.tap(2, 2);
    const ElementList balls = board.model().getElementsByType(BALL);
    EXPECT_EQ(balls.size(), 4);
    for (const ElementPtr& hit : balls)
        EXPECT_EQ(hit->getHp(), 2);
    // Two elements and two collisions with 80 each, and 150 extra for each ball. Then the two balls that the
    // blast hits, and 1200.
    EXPECT_EQ(board.score(), 4 * 80 + 2 * 150 + 2 * 50 + 2 * 150 + 1200);
}

TEST(GroupClear, CutsRopesAndStopsAtThem) {
    const auto ropes = [](LevelDesign& design) {
        design.ropes = {{{1, 2}, DoorHeading::PORTRAIT},
                        {{1, 1}, DoorHeading::LANDSCAPE},
                        {{1, 3}, DoorHeading::LANDSCAPE}};
    };
    Board board({"R R R R", //
                 "S B S B"},
                {{'S', snow(2)}}, ropes);
    board.tap(1, 1);
    EXPECT_EQ(board.row(1), (std::vector<std::string>{"", "", "JEWEL/RED", "JEWEL/RED"}));
    EXPECT_EQ(board.at(2, 1), "SNOW/2") << "behind the rope";
    EXPECT_EQ(board.played<NormalClear>().size(), 2) << "the two ropes on the group's cells";
    EXPECT_EQ(board.model().ropes.size(), 1);
    EXPECT_FALSE(board.model().grids.at({1, 3}).isBlocked(Direction::LEFT));
    board.tap(1, 3);
    EXPECT_EQ(board.at(2, 3), "SNOW/2") << "the rope held off the hit before it was cut";
    EXPECT_TRUE(board.model().ropes.empty());
}

// The bomb of the group takes the tapped cell, so the bomb from the box goes to a neighbouring cell of the
// group. The group's own jewel there is cleared later. Both bombs must stay.
TEST(GroupClear, KeepsTheBombOfAGiftBesideTheGroupsOwn) {
    const auto gifts = [](LevelDesign& design) { design.gifts = {{GiftType::GHOST_BOMB, 1, 0}}; };
    Board board({"R R R", //
                 "R x R"},
                {{'x', box(RED)}}, gifts);
    board.tip(1, 1, COLUMN_BOMB);
    board.tap(2, 2);
    EXPECT_THAT(board.row(2), testing::UnorderedElementsAre("COLUMN_BOMB/RED", "GHOST_BOMB/RED", ""));
    EXPECT_EQ(board.model().reward.colletedBoxes.size(), 1);

    Board boxes({"R R R", //
                 "R x x"},
                {{'x', box(RED)}}, gifts);
    boxes.tip(1, 1, COLUMN_BOMB);
    boxes.tap(2, 2);
    EXPECT_THAT(boxes.row(2), testing::ElementsAre("GHOST_BOMB/RED", "COLUMN_BOMB/RED", "GHOST_BOMB/RED"))
        << "each bomb has a cell of its own";

    Board withBomb({"R R R", //
                    "R x R", //
                    "G r B"},
                   {{'x', box(RED)}, {'r', rowBomb(RED)}}, gifts);
    withBomb.tip(1, 1, COLUMN_BOMB);
    withBomb.tap(2, 2);
    const auto added = withBomb.played<AddEntity>();
    ASSERT_FALSE(added.empty());
    EXPECT_EQ(added.front().row, 3) << "the cell below comes first, even that of a bomb which goes off";
}

TEST(GroupClear, DyingElementsLeaveSomethingBehind) {
    ElementSpec hedgehog = of(HEDGEHOG);
    hedgehog.drop = std::make_shared<ElementSpec>(ball());
    Board board({"R R L", //
                 "# # #", //
                 "r B h"},
                {{'L', of(LOTUS)}, {'r', rowBomb(BLUE)}, {'h', hedgehog}});
    board.tap(3, 1);
    EXPECT_EQ(board.at(3, 3), "BALL");
    board.tap(1, 2);
    EXPECT_EQ(board.at(1, 3), "JEWEL/RED") << "a lotus takes the colour of what killed it";
}

// The firecracker also clears its neighbours. If one is a bomb, it goes off when the firecracker's effect
// arrives in the view.
TEST(GroupClear, FirecrackersClearTheirNeighbours) {
    Board board({"R R G", //
                 "p f c", //
                 "B G S"},
                {{'p', pig()}, {'f', of(FIRECRACKER)}, {'c', columnBomb(BLUE)}, {'S', snow(2)}});
    board.tap(1, 2);
    EXPECT_EQ(board.model().getElementsByType(PIG).size(), 0);
    EXPECT_EQ(board.at(3, 3), "SNOW") << "hit by the column bomb";
    EXPECT_EQ(board.played<IgniteBomb>().size(), 1);
}

} // namespace
