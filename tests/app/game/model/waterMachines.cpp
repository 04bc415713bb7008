/*
 * Lets water run over small boards drawn as text and checks how keys, locks, guns and cannons
 * answer when it reaches them. A test builds a Board from rows, a legend and a stream, and takes
 * away the snow in the water's way with the hammer. Then it looks at the moves that were played,
 * by type and in their order, and at the elements left in the cells. The whole chain of flows,
 * shots and blasts has been played when the hammer call returns, so whatever a test wants to know
 * about the untouched board must be read before that.
 */
#include "app/game/define/commands/waterCommands.h"
#include "app/game/model/water.h"
#include "tests/app/game/board.h"

namespace {

using enum ElementType;

// The distance counts cells from the machine's own cell: a machine in column 3 that points right
// with distance 2 reaches column 5. It may be longer than the board.
ElementSpec machine(ElementType type, HeadingType heading, int distance) {
    ElementSpec spec = of(type);
    spec.heading = heading;
    spec.distance = distance;
    return spec;
}

ElementSpec numbered(ElementType type, int number) {
    ElementSpec spec = of(type);
    spec.number = number;
    return spec;
}

// Reads the design's size, so it has to run after the rows have been drawn into the design. On a
// board of 2 rows and 6 columns, the exit is 2,6.
void enterTopLeft(LevelDesign& design) {
    design.stream = StreamDesign{.entries = {{1, 1}}, .exit = {design.rows, design.columns}};
}

// On each of these boards, the snow in cell 1,2 keeps the water from the machine. The hammer removes it.
void openTheWay(Board& board) {
    board.use(&LevelControler::useHammerProp, GridPos{1, 2});
}

TEST(Gun, ShootsThroughAllInItsWay) {
    Board board({"R S g i r x", //
                 "# # # # c #"},
                {{'S', snow()},
                 {'g', machine(GUN, HeadingType::RIGHT, 5)},
                 {'i', {ice(), jewel(GREEN)}},
                 {'r', columnBomb(RED)},
                 {'c', jewel(BLUE)},
                 {'x', of(PIRATE_BOX, BLUE)}},
                enterTopLeft);
    // These have to be fetched before the shot. Afterwards the cells are empty, and nothing would
    // be left to compare the moves with.
    const ElementList row{board.model().getTopElement({1, 4}), board.model().getTopElement({1, 5}),
                          board.model().getTopElement({1, 6})};
    openTheWay(board);
    const auto moves = board.played<GunBulletMove>();
    // The gun in column 3 could shoot as far as column 8, but the board ends at 6. So columns 4
    // and 5 are passing moves, and column 6 belongs to the GunBulletMoveEnd.
    ASSERT_EQ(moves.size(), 2);
    EXPECT_EQ(moves[0].clearedElement, row[0]);
    EXPECT_EQ(moves[1].clearedElement, row[1]);
    const auto last = board.played<GunBulletMoveEnd>().at(0);
    EXPECT_EQ(last.clearedElement, row[2]) << "the last cell on the board, and nothing else opens that box";
    EXPECT_EQ(last.bulletName, board.played<ActivateGun>().at(0).bulletName);
    EXPECT_EQ(board.row(1), (std::vector<std::string>{"JEWEL/RED", "", "", "", "", ""})) << "the gun is gone";
    EXPECT_EQ(board.played<IgniteBomb>().size(), 1);
    // The bullet hits the column bomb in 1,5, whose blast goes down and takes the blue jewel.
    EXPECT_EQ(board.at(2, 5), "");
    // The snow, the ice below the jewel, and the element that the bomb hit.
    EXPECT_EQ(board.played<NormalClear>().size(), 3);
}

// The bullet covers columns 4 and 5. The key there opens the lock in column 7, and the firecracker
// sets off the row bomb beside it in column 6.
TEST(Gun, SetsOffKeysAndFirecrackers) {
    Board board({"R S g k f r L K"},
                {{'S', snow()},
                 {'g', machine(GUN, HeadingType::RIGHT, 2)},
                 {'k', numbered(KEY, 2)},
                 {'f', of(FIRECRACKER)},
                 {'r', rowBomb(RED)},
                 {'L', numbered(LOCK, 2)}},
                enterTopLeft);
    openTheWay(board);
    EXPECT_TRUE(board.played<GunBulletMove>().at(0).activationArgs) << "the key";
    EXPECT_EQ(board.played<ActivateLock>().size(), 1);
    EXPECT_EQ(board.played<IgniteBomb>().size(), 1) << "the firecracker's neighbour";
    // The row is the one way to the exit in 1,8, so this fails if the key, the firecracker, the
    // bomb or the lock still blocks it.
    EXPECT_TRUE(isFindWaterExit(board.model()));
}

TEST(Key, OpensTheLockOfItsNumber) {
    Board board({"R S k # K", //
                 "# # L l G"},
                {{'S', snow()}, {'k', numbered(KEY, 2)}, {'L', numbered(LOCK, 2)}, {'l', numbered(LOCK, 1)}},
                enterTopLeft);
    openTheWay(board);
    // Vectors from row() count from 0, while grid positions count from 1: at(2) is column 3, where
    // the key was.
    EXPECT_EQ(board.row(1).at(2), "");
    EXPECT_EQ(board.row(2), (std::vector<std::string>{"AIR", "AIR", "", "LOCK", "JEWEL/GREEN"}));
    const auto flows = board.played<WaterFlow>();
    ASSERT_EQ(flows.size(), 2) << "the water that the lock held back flows after it";
    // The first flow ends at the key. The cell of the lock is filled by a second flow, since it
    // was still shut when the first one was planned.
    EXPECT_EQ(flows[0].path.back().activationType, KEY);
    EXPECT_EQ(flows[1].path.back().edge.to, (GridPos{2, 3}));
}

TEST(Key, StaysWhereNoLockWaits) {
    // The lock has the key's number, but the cage on it keeps it shut. The key must not be used up
    // for nothing, so both stay.
    Board board({"R S k L"}, {{'S', snow()}, {'k', numbered(KEY, 2)}, {'L', {numbered(LOCK, 2), cage()}}},
                enterTopLeft);
    openTheWay(board);
    EXPECT_EQ(board.row(1), (std::vector<std::string>{"JEWEL/RED", "", "KEY", "LOCK+ZHA_LAN"}));
    EXPECT_TRUE(board.played<ActivateKey>().empty());
}

// Water can flow down over holes, but not up. It goes on in the first cell behind them.
TEST(Cannon, LeadsWaterOverHoles) {
    struct Case {
        HeadingType heading;
        int distance;
        bool reachesEnd;
    };
    // With DOWN and 2, the shot lands on 3,3 itself. With DOWN and 1, it ends over the hole in
    // 2,3, and the water still gets to 3,3. RIGHT points off the board from column 3.
    for (const auto& [heading, distance, reachesEnd] :
         {Case{HeadingType::DOWN, 2, true}, Case{HeadingType::DOWN, 1, true}, Case{HeadingType::UP, 2, false},
          Case{HeadingType::RIGHT, 1, false}}) {
        const Legend legend{{'S', snow()}, {'c', machine(WATER_GUN, heading, distance)}};
        const bool isUp = heading == HeadingType::UP;
        // For UP, the board is turned upside down, so that the cannon stands in the last row and
        // the holes lie above it. Entry, exit and hammer change rows with it.
        Board board(
            isUp ? std::vector<std::string>{"# # K", "# # #", "R S c"}
                 : std::vector<std::string>{"R S c", "# # #", "# # K"},
            legend, [isUp](LevelDesign& design) {
                design.stream = StreamDesign{.entries = {{isUp ? 3 : 1, 1}}, .exit = {isUp ? 1 : 3, 3}};
            });
        board.use(&LevelControler::useHammerProp, GridPos{isUp ? 3 : 1, 2});
        EXPECT_EQ(isFindWaterExit(board.model()), reachesEnd) << keyOf(heading) << " " << distance;
        EXPECT_EQ(board.at(isUp ? 3 : 1, 3), "WATER_GUN") << "it stays";
    }
}

// The water has reached the bomb when it goes off. So cells that the blast opens are filled one after
// another.
TEST(Cannon, BringsTheWaterBeforeTheBlast) {
    Board board({"R S c # v #", //
                 "# # # # r S"},
                {{'S', snow()},
                 {'c', machine(WATER_GUN, HeadingType::RIGHT, 2)},
                 {'v', columnBomb(RED)},
                 {'r', rowBomb(RED)}},
                enterTopLeft);
    openTheWay(board);
    const auto flows = board.played<WaterFlow>();
    ASSERT_EQ(flows.size(), 3);
    EXPECT_EQ(flows[1].path.size(), 2);
    // The cannon hits the column bomb in 1,5, that one sets off the row bomb in 2,5, and its blast
    // removes the snow in 2,6. This cell opens last and so begins the last flow.
    EXPECT_EQ(flows[2].path.at(0).edge.to, (GridPos{2, 6}));
}

// A butterfly that was killed by the water must not clear anything later, when the view doesn't show it any
// more.
TEST(Cannon, LeavesNoButterflyForTheNextItem) {
    Board board({"R S c b G B"},
                {{'S', snow()}, {'c', machine(WATER_GUN, HeadingType::RIGHT, 1)}, {'b', of(BUTTERFLY)}},
                enterTopLeft);
    openTheWay(board);
    EXPECT_EQ(board.at(1, 4), "");
    // The hammer accounts for the jewel in 1,5 alone. Any other jewel that is missing afterwards
    // would be the butterfly's doing.
    board.use(&LevelControler::useHammerProp, GridPos{1, 5});
    EXPECT_EQ(board.row(1), (std::vector<std::string>{"JEWEL/RED", "", "WATER_GUN", "", "", "JEWEL/BLUE"}));
}

TEST(Cannon, MakesEntriesThatMergeAgain) {
    Board board({"R S c B S K"}, {{'S', snow(2)}, {'c', machine(WATER_GUN, HeadingType::RIGHT, 3)}},
                enterTopLeft);
    openTheWay(board);
    // The snow has two layers, so the first blow doesn't let the water through yet.
    openTheWay(board);
    const auto last = board.played<CannonBulletMoveEnd>().at(0);
    EXPECT_EQ(last.newEntry, (GridPos{1, 6}));
    EXPECT_EQ(board.at(1, 5), "SNOW") << "one hit, and the water is over it";
    // The stream's own entry and the three cells of the shot, columns 4 to 6, make 1 + 3 = 4.
    EXPECT_EQ(board.model().water.entries.size(), 4);
    EXPECT_THAT(getWaters(board.model()), testing::Contains(GridPos{1, 6}));
    EXPECT_FALSE(isFindWaterExit(board.model())) << "the boat can't follow";
    // Takes the last layer of the snow that the shot has already hit once. Then the waters on both
    // sides of it join into one way.
    board.use(&LevelControler::useHammerProp, GridPos{1, 5});
    EXPECT_TRUE(isFindWaterExit(board.model()));
}

} // namespace
