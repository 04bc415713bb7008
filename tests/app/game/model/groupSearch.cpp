/*
 * Checks what a tap would do, which bomb a group promises, which group the hint picks and which
 * cells a bomb's blast reaches. Each test writes a small board as rows of letters, with cells
 * numbered from 1 as {row, column}, and asks the model built from it; only LineTipsFlipEveryRound
 * plays a move. Kinds of tap go through kindOf(), which turns the answer of testClear() into one
 * short text, while tips are read from the text of a cell.
 */
#include "tests/app/game/board.h"

#include "app/game/model/damageAreas.h"
#include "app/game/model/groupSearch.h"

namespace {

using enum ElementType;

const Legend BOMBS{{'r', rowBomb(RED)},      {'c', columnBomb(BLUE)},    {'s', surroundBomb(GREEN)},
                   {'t', surroundBomb(RED)}, {'g', ghostBomb(PINK)},     {'h', ghostBomb(RED)},
                   {'x', box(RED)},          {'C', {jewel(RED), cage()}}};

// Gives the kind of move and the number of cells it takes, as in "MORE_JEWEL 2", or an empty text
// if the tap does nothing. The type is read only once the test has held.
std::string kindOf(const std::string& row, int column, const std::function<void(LevelDesign&)>& change = {}) {
    Board board({row}, BOMBS, change);
    const ClearTest test = board.model().testClear({1, column});
    return test ? std::string(keyOf(*test.type)) + " " + std::to_string(test.grids.size()) : "";
}

TEST(GroupSearch, TellsWhatATapWouldDo) {
    EXPECT_EQ(kindOf("R R", 1), "MORE_JEWEL 2");
    EXPECT_EQ(kindOf("R B", 1), "");
    EXPECT_EQ(kindOf("R x R", 1), "MORE_JEWEL 3");
    EXPECT_EQ(kindOf("R C R", 1), "") << "a covered jewel belongs to no group";
    EXPECT_EQ(kindOf("_ R", 1), "");
    EXPECT_EQ(kindOf("R R", 1,
                     [](LevelDesign& design) {
                         design.ropes = {{{1, 1}, DoorHeading::PORTRAIT}};
                     }),
              "");
    EXPECT_EQ(kindOf("r B", 1), "") << "a bomb alone is tapped like a jewel";
    EXPECT_EQ(kindOf("r R", 1), "MORE_JEWEL 2");
    EXPECT_EQ(kindOf("B g B", 2), "SINGLE_GHOST_BOMB 1");
    EXPECT_EQ(kindOf("K g K", 2), "SINGLE_GHOST_BOMB 3");
    // Two bombs side by side combine, and the colour of the tapped one decides what joins them. A
    // tap on the blue bomb takes the two bombs alone, while a tap on the red one also takes the
    // red jewel, which makes 3.
    EXPECT_EQ(kindOf("R r c", 3), "ONE_ROW_ONE_COLUMN_BOMB 2");
    EXPECT_EQ(kindOf("R r c", 2), "ONE_ROW_ONE_COLUMN_BOMB 3") << "with the tapped bomb's colour";
    EXPECT_EQ(kindOf("R r t", 1), "MORE_JEWEL 3") << "the finger is on a jewel";
    EXPECT_EQ(kindOf("s r B", 1), "THREE_ROW_BOMB 2");
    EXPECT_EQ(kindOf("s c R", 1), "THREE_COLUMN_BOMB 2");
    EXPECT_EQ(kindOf("s t B", 1), "FIVE_MULTIPLE_FIVE_BOMB 2");
    EXPECT_EQ(kindOf("s r c", 1), "THREE_ROW_THREE_COLUMN_BOMB 3");
    EXPECT_EQ(kindOf("g s r", 3), "GHOST_AND_ROW_COLUMN_BOMB 3");
    EXPECT_EQ(kindOf("g s B", 2), "GHOST_AND_SURROUND_BOMB 2");
    EXPECT_EQ(kindOf("g h r", 3), "MORE_GHOST_BOMB 3");
}

TEST(GroupSearch, TipsFollowTheSizeOfTheGroup) {
    const auto tipOf = [](int size) {
        std::string rows[3] = {"BBBBB", "BBBBB", "BBBBB"};
        // Filled row by row, the group hangs together at each size: 7 gives the whole first row
        // and two cells of the second. Cell {1, 1} belongs to it from size 1 on, and 15 is the
        // most that fits.
        for (int i = 0; i < size; ++i)
            rows[i / 5][i % 5] = 'R';
        Board board({rows[0], rows[1], rows[2]});
        return board.at(1, 1);
    };
    EXPECT_EQ(tipOf(4), "JEWEL/RED");
    EXPECT_THAT(tipOf(5), testing::AnyOf("JEWEL/RED*ROW_BOMB", "JEWEL/RED*COLUMN_BOMB"));
    EXPECT_THAT(tipOf(7), testing::AnyOf("JEWEL/RED*ROW_BOMB", "JEWEL/RED*COLUMN_BOMB"));
    EXPECT_EQ(tipOf(8), "JEWEL/RED*SURROUND_BOMB");
    EXPECT_EQ(tipOf(10), "JEWEL/RED*SURROUND_BOMB");
    EXPECT_EQ(tipOf(11), "JEWEL/RED*GHOST_BOMB");
}

TEST(GroupSearch, LineTipsFlipEveryRound) {
    const auto forced = [](LevelDesign& design) { design.forcedBombs = {{1, {ROW_BOMB, {1, 2}}}}; };
    Board board({"R R R R R", //
                 "B B G G Y", //
                 "G Y B Y B"},
                {}, forced);
    EXPECT_EQ(board.at(1, 5), "JEWEL/RED*ROW_BOMB") << "the design says so for this round";
    // Without the blue pair, the reds of columns 1 and 2 drop to row 2. Three are left in row 1,
    // too few for a tip.
    board.tap(2, 1);
    EXPECT_EQ(board.at(1, 3), "JEWEL/RED") << "two of five have fallen away";
    Board whole({"R R R R R", //
                 "G Y G Y G", //
                 "Y B B G Y"},
                {}, forced);
    findBombTips(whole.model(), true);
    EXPECT_EQ(whole.at(1, 5), "JEWEL/RED*COLUMN_BOMB");
    findBombTips(whole.model(), false);
    EXPECT_EQ(whole.at(1, 5), "JEWEL/RED*COLUMN_BOMB");
}

TEST(GroupSearch, HintsAtTheGroupThatIsWorthMost) {
    const auto hint = [](const std::vector<std::string>& rows, GoalSpec goal) {
        Board board(rows, {{'o', ball()}, {'r', rowBomb(RED)}, {'c', columnBomb(BLUE)}},
                    [&](LevelDesign& design) { design.goals = {goal}; });
        std::vector<GridPos> grids;
        for (const int id : board.player.findHintElementIds()) {
            for (const ElementPtr& element : getTopJewelsAndBombs(board.model().grids))
                if (element->getId() == id)
                    grids.push_back(element->getGrid());
        }
        return grids;
    };
    using Grids = std::vector<GridPos>;
    EXPECT_EQ(hint({"B B G G G"}, {GoalType::SCORE, 1}), (Grids{{1, 3}, {1, 4}, {1, 5}})) << "the larger one";
    EXPECT_EQ(hint({"B B G R R o"}, {GoalType::BALL, 1}), (Grids{{1, 4}, {1, 5}})) << "the one beside a goal";
    EXPECT_EQ(hint({"G G G G r c"}, {GoalType::SCORE, 1}), (Grids{{1, 5}, {1, 6}})) << "bombs that combine";
    EXPECT_EQ(hint({"B G"}, {GoalType::SCORE, 1}), Grids{});
}

TEST(DamageAreas, ListCellsThatHoldSomething) {
    Board board({"R r _ # B", //
                 "G B G B G", //
                 "G R R B s"},
                {{'r', rowBomb(RED)}, {'s', surroundBomb(BLUE)}});
    const ElementGrids& grids = board.model().grids;
    // The row bomb reaches along its whole row, past the empty cell 3 and the air cell 4, which
    // are left out.
    EXPECT_EQ(getBombDamagedGrids(grids, {1, 2}), (GridList{{1, 1}, {1, 2}, {1, 5}}));
    // Three by three cells around {3, 5}, cut off at the edges: rows 2 and 3, columns 4 and 5.
    EXPECT_EQ(getBombDamagedGrids(grids, {3, 5}), (GridList{{2, 4}, {2, 5}, {3, 4}, {3, 5}}));
    EXPECT_EQ(getBombDamagedGrids(grids, {0, 9}), GridList{});
    const SelectedGrids plain = selectElements(grids, {3, 2});
    EXPECT_EQ(plain.group.size(), 2);
    EXPECT_TRUE(plain.blast.empty());
    // The tapped jewel is plain, but the red row bomb beside it belongs to its group and brings
    // its blast along.
    EXPECT_EQ(selectElements(grids, {1, 1}).blast, (GridList{{1, 1}, {1, 2}, {1, 5}}));
    EXPECT_TRUE(selectElements(grids, {1, 5}).group.empty());
}

} // namespace
