/*
 * Checks elements that build up an effect while they are hit: satchel charges and eggs that
 * convert jewels, and butterflies that clear more cells. The first two tests hit the element
 * directly and then call the check that carries out its conversions, so the number of hits is
 * exact. The others tap a group and look at the board after the whole move.
 */
#include "app/game/model/conversions.h"

#include "tests/app/game/board.h"

#include <algorithm>

namespace {

using enum ElementType;
using Cells = std::vector<std::string>;

void hit(const ElementPtr& element, int times) {
    for (int i = 0; i < times; ++i)
        element->forceClear();
}

TEST(Conversions, SatchelChargesTurnAJewelIntoABombEverySecondHit) {
    Board board({"c R G B"}, {{'c', of(SATCHEL_CHARGE)}}, [](LevelDesign& design) {
        design.satchelWeights = {{{1, 2}, 0}};
    });
    // The charge is kept as a pointer because its status queue is read later, after the
    // conversions.
    const ElementPtr charge = board.model().getTopElement({1, 1});
    hit(charge, 5);
    // One call settles all five hits together. The second and the fourth each earn a bomb, so the
    // green and the blue jewel are converted.
    checkClearedSatchelCharges(board.model());
    EXPECT_EQ(board.at(1, 2), "JEWEL/RED") << "a cell of weight 0 is never picked";
    EXPECT_TRUE(board.at(1, 3).ends_with("BOMB/GREEN"));
    EXPECT_TRUE(board.at(1, 4).ends_with("BOMB/BLUE"));
    std::vector<size_t> converted;
    // The queue has one status per hit, so the list shows which hit brought a conversion, not just
    // how many there were.
    for (const EntityStatus& status : charge->getStatusQueue())
        converted.push_back(status.convertInfos.size());
    EXPECT_EQ(converted, (std::vector<size_t>{0, 1, 0, 1, 0}));
    // This is the sixth hit, so another conversion is due: the count runs on from the earlier
    // call. Only the red jewel is left, and its weight is 0.
    hit(charge, 1);
    checkClearedSatchelCharges(board.model());
    EXPECT_EQ(board.at(1, 2), "JEWEL/RED") << "nothing is left to convert";
}

TEST(Conversions, EggsTakeJewelsWithATipLast) {
    Board board({"e R G B P"}, {{'e', of(EGG)}});
    board.tip(1, 3, ROW_BOMB);
    const ElementPtr egg = board.model().getTopElement({1, 1});
    hit(egg, 3);
    checkClearedEgges(board.model());
    // The egg stands at 3 again after its third hit, ready for another round.
    EXPECT_EQ(board.row(1), (Cells{"EGG/3", "JEWEL/RED", "JEWEL/RED", "JEWEL/RED", "JEWEL/RED"}));
    const auto& infos = egg->getStatusQueue().back().convertInfos;
    // The red jewel isn't among the converted, since it has the egg's colour already. That leaves
    // green, blue and pink.
    ASSERT_EQ(infos.size(), 3) << "fewer than five are there";
    EXPECT_EQ(infos[2].jewelColumn, 3);
    EXPECT_EQ(board.played<AddEntity>().size(), 3);
}

TEST(Conversions, AMoveSetsThemOff) {
    Board board({"R R e # G B"}, {{'e', of(EGG)}});
    // Two hits bring the egg to the brink. The group beside it gives the third, and the move
    // itself must then run the conversion.
    hit(board.model().getTopElement({1, 3}), 2);
    board.tap(1, 1);
    EXPECT_EQ(board.at(1, 5), "JEWEL/RED");
    EXPECT_EQ(board.at(1, 6), "JEWEL/RED");
}

// Counts the cells that aren't empty. A `#` cell reads as "AIR" and would be counted too, so this
// suits only rows without one.
int countLeft(Board& board, int row) {
    const Cells cells = board.row(row);
    return static_cast<int>(cells.size() - std::ranges::count(cells, ""));
}

TEST(Conversions, ButterfliesClearOneCellOrThree) {
    const Legend legend{{'f', of(BUTTERFLY)}, {'r', rowBomb(RED)}};
    Board beside({"R R f #", //
                  "K G Y P"},
                 legend);
    // The group's collision kills the butterfly, which then clears one of the four cells: 4 - 1 =
    // 3.
    beside.tap(1, 1);
    EXPECT_EQ(countLeft(beside, 2), 3);
    Board blasted({"R r f #", //
                   "K G Y P"},
                  legend);
    // Here the row bomb's blast kills it, which is worth three cells: 4 - 3 = 1.
    blasted.tap(1, 1);
    EXPECT_EQ(countLeft(blasted, 2), 1);
}

struct ButterflyCase {
    GoalType goal;
    Cells rows;
    // The cell that the butterfly must choose. For a door it is the jewel beside it, and for a
    // peapod what lies below it.
    GridPos cleared;
};

TEST(Conversions, ButterfliesGoForTheGoals) {
    const Legend legend{{'f', of(BUTTERFLY)},
                        {'S', snow()},
                        {'p', of(PEAPOD)},
                        {'D', of(DOOR, NONE, 9)},
                        {'I', {ice(), jewel(PINK)}}};
    const std::vector<ButterflyCase> cases{
        {GoalType::SNOW, {"R R f # # #", "# # # B S G"}, {2, 5}},
        {GoalType::ICE, {"R R f # # #", "# # # B I G"}, {2, 5}},
        {GoalType::DOOR, {"R R f # B G", "# # # D Y _"}, {2, 5}},
        {GoalType::PEAPOD, {"R R f # p #", "# # # B S G"}, {2, 5}},
    };
    for (const ButterflyCase& play : cases) {
        Board board(play.rows, legend, [&play](LevelDesign& design) { design.goals = {{play.goal, 9}}; });
        const auto whole = board.model().getNotNullGrids().size();
        const int id = board.model().getTopElement(play.cleared)->getId();
        board.tap(1, 1);
        // Two jewels, the butterfly and its one target make four cells.
        EXPECT_EQ(board.model().getNotNullGrids().size(), whole - 4) << keyOf(play.goal);
        const ElementPtr left = board.model().getTopElement(play.cleared);
        // The ids are compared because the cell may be empty or hold another element by now. Only
        // the same element still being there is a failure.
        EXPECT_FALSE(left && left->getId() == id) << keyOf(play.goal);
    }
}

TEST(Conversions, ButterfliesHitVinesBeforeTheseGrow) {
    Board board({"R R f", //
                 "# # #", //
                 "# S #"},
                {{'f', of(BUTTERFLY)}, {'S', snow()}}, [](LevelDesign& design) {
                    design.goals = {{GoalType::SNOW, 9}};
                    // The vine starts below the last row, in the column of the snow that draws the
                    // butterfly.
                    design.vines = {{{4, 2}, 2}};
                });
    board.tap(1, 1);
    // One hit takes the length from 2 to 1. Growth in the same move would show here as a greater
    // length.
    EXPECT_EQ(board.model().vines[0]->getLength(), 1);
}

// The butterfly clears a bomb, whose blast kills another butterfly. That one then clears three cells.
TEST(Conversions, ButterfliesSetEachOtherOff) {
    Board board({"R R f #", //
                 "c # # #", //
                 "f K G Y"},
                {{'f', of(BUTTERFLY)}, {'c', columnBomb(BLUE)}}, [](LevelDesign& design) {
                    // This goal draws the first butterfly to the bomb rather than to a jewel.
                    design.goals = {{GoalType::ROW_COLUMN_BOMB, 1}};
                });
    board.tap(1, 1);
    // The column blast reaches only the first cell of this row. The other three fall to the second
    // butterfly, which died by a bomb.
    EXPECT_EQ(countLeft(board, 3), 0);
    EXPECT_TRUE(board.model().isGoalComplete());
    EXPECT_TRUE(board.player.isIdle());
}

} // namespace
