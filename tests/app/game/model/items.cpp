/*
 * Runs the level's items, and the end of a won level, on small boards and checks both the model
 * that results and the commands pushed for the view. Board::use() is given a method of
 * LevelControler by member pointer; played<T>() then gives the commands of one kind, while
 * takePushed() gives the raw list, sequences included. The isCanUse functions are checks that
 * stand beside the items, so the tests ask them on their own. A board left without a group matters
 * in several tests, as it brings on a shuffle or the end of the game.
 */
#include "app/game/model/items.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/jsonText.h"
#include "tests/app/game/board.h"

namespace {

using enum ElementType;

// What the view plays for an item, in order. A sequence is listed with its parts.
std::string describePushed(Board& board) {
    std::string names;
    for (const CommandPtr& command : board.player.takePushed()) {
        // A plain command is wrapped in a list of one, so that both cases share the loop. Only one
        // level is opened: a sequence inside a sequence would appear under its own name.
        const auto* sequence = dynamic_cast<const Sequence*>(command.get());
        for (const CommandPtr& part : sequence ? sequence->getCommands() : std::vector{command})
            names += (names.empty() ? "" : " ") + std::string(part->getTypeName());
    }
    return names;
}

TEST(Items, AreShownInOrder) {
    // The texts are compared whole, so a command that is added, lost or moved breaks this test.
    // The blank at the end matters, since describePushed() parts the names with single blanks.
    const std::string tips = "UpdateDoorColors UpdateBombTips UpdateBlendableBombTips ";
    const auto stream = [](LevelDesign& design) {
        design.stream = StreamDesign{.entries = {{1, 1}}, .exit = {2, 3}};
    };
    Board board({"R S G", "R B r"}, {{'S', snow()}, {'r', rowBomb(RED)}}, stream);
    board.use(&LevelControler::useHammerProp, GridPos{1, 2});
    EXPECT_EQ(describePushed(board),
              "DisableClearHint Parallax Rearrange " + tips + "UpdateClearHint CallFunc");
    board.use(&LevelControler::useSwitchProp, GridPos{1, 1}, GridPos{2, 1});
    EXPECT_EQ(describePushed(board), "ExchangeElement " + tips + "UpdateClearHint CallFunc");
    board.use(&LevelControler::winGame, 1);
    EXPECT_EQ(describePushed(board), "Parallax DropElements FinalConvertBombs Parallax DropElements " + tips +
                                         "DriveHorse CallFunc");
    board.use(&LevelControler::clearAll);
    EXPECT_EQ(describePushed(board), "Parallax CallFunc");
}

TEST(Hammer, HitsOneCellOutsideTheCountOfMoves) {
    Board board({"G G R", //
                 "r R B", //
                 "C # p"},
                {{'r', rowBomb(BLUE)}, {'C', {jewel(RED), cage()}}, {'p', of(PEAPOD)}});
    const LevelModel& model = board.model();
    EXPECT_TRUE(isCanUseHammer(model, {3, 1})) << "a cage";
    for (const GridPos grid : {GridPos{0, 1}, GridPos{3, 2}, GridPos{3, 3}})
        EXPECT_FALSE(isCanUseHammer(model, grid)) << grid.row << "," << grid.column;

    board.use(&LevelControler::useHammerProp, GridPos{1, 3});
    EXPECT_EQ(board.score(), 0) << "the hit itself is worth nothing";
    EXPECT_EQ(board.played<NormalClear>().size(), 1);
    // The bomb in row 2 clears the red and the blue jewel: 1200 + 100 = 1300. The two greens of
    // row 1 then fall into cells 1 and 2, and nothing is left to fall into cell 3.
    board.use(&LevelControler::useHammerProp, GridPos{2, 1});
    EXPECT_EQ(board.score(), 1200 + 2 * 50) << "the blast of a bomb is, with the two that it clears";
    EXPECT_EQ(board.row(2), (std::vector<std::string>{"JEWEL/GREEN", "JEWEL/GREEN", ""}));
    EXPECT_FALSE(model.isLevelDead());
    board.use(&LevelControler::useHammerProp, GridPos{2, 1});
    EXPECT_EQ(model.stats.round, 1);
    EXPECT_TRUE(model.isLevelDead()) << "the game may be over after it";
}

TEST(ColumnClear, StrikesFromTheBottomUp) {
    Board board({"R i", "G B", "R c", "G R", "B G", "G R", "R G", "G R", "B G"},
                {{'i', {ice(2), jewel(GREEN)}}, {'c', columnBomb(RED)}}, [](LevelDesign& design) {
                    // This rope stands on the right side of column 1, which makes it a rope of
                    // column 2 as well.
                    design.ropes = {{{4, 1}, DoorHeading::PORTRAIT}};
                });
    JsonText json;
    board.use(&LevelControler::useColumnClearProp, 2);
    for (const CommandPtr& command : board.player.takePushed())
        writeCommand(json, *command);
    EXPECT_THAT(json.str(), testing::HasSubstr(R"({"name": "DelayTime", "delay": 0.56})"));
    EXPECT_TRUE(board.model().ropes.empty()) << "ropes on the column are cut";
    EXPECT_EQ(board.at(1, 2), "") << "its bomb went off, too, on what was left";
    EXPECT_EQ(board.row(9).front(), "JEWEL/BLUE");
}

TEST(Switch, ExchangesNeighboursAndNothingElse) {
    Board board({"x R S", //
                 "_ G p", //
                 "B B Y"},
                {{'x', box(BLUE)}, {'S', snow()}, {'p', of(PEAPOD)}});
    EXPECT_TRUE(isCanUseSwitch(board.model(), {1, 1}) && isCanUseSwitch(board.model(), {1, 2}));
    EXPECT_FALSE(isCanUseSwitch(board.model(), {1, 3}) || isCanUseSwitch(board.model(), {2, 1}) ||
                 isCanUseSwitch(board.model(), {2, 3}) || isCanUseSwitch(board.model(), {4, 1}));
    // The pair of blues in row 3 keeps a move open, so the exchange needs no shuffle. The red
    // jewel stays above the empty cell, as an exchange sets off no fall.
    board.use(&LevelControler::useSwitchProp, GridPos{1, 1}, GridPos{1, 2});
    EXPECT_EQ(board.row(1), (std::vector<std::string>{"JEWEL/RED", "BOX/BLUE", "SNOW"}));
    EXPECT_EQ(board.at(2, 1), "") << "no drop";
    EXPECT_TRUE(board.played<Rearrange>().empty());
}

TEST(Switch, TakesALeafAlongWithItsAnimal) {
    const Legend leaves{
        {'r', {jewel(RED), of(GOODS)}}, {'g', {jewel(GREEN), of(GOODS)}}, {'l', {ice(), of(GOODS)}}};
    const struct {
        std::string row;
        std::string left, right; // after the switch
    } cases[] = {{"r B", "JEWEL/BLUE", "JEWEL/RED+GOODS"},
                 {"B r", "JEWEL/RED+GOODS", "JEWEL/BLUE"},
                 {"r g", "JEWEL/GREEN+GOODS", "JEWEL/RED+GOODS"},
                 {"l B", "ICE+JEWEL/BLUE", "GOODS"},
                 {"l r", "ICE+JEWEL/RED+GOODS", "GOODS"}};
    for (const auto& [row, left, right] : cases) {
        // Jewel and goods go over together, while the ice stays with its cell. For "l B" the blue
        // jewel comes to the ice on the left and the goods go alone to the right. The second row
        // holds a pair, so that no shuffle disturbs the result.
        Board board({row, "Y Y"}, leaves);
        board.use(&LevelControler::useSwitchProp, GridPos{1, 1}, GridPos{1, 2});
        EXPECT_EQ(board.row(1), (std::vector{left, right})) << row;
    }
}

TEST(Switch, LeavesNoBoardWithoutAMove) {
    Board saved({"R R G B"});
    // The exchange gives R G R B, which has no pair, so a shuffle follows and must end with one.
    saved.use(&LevelControler::useSwitchProp, GridPos{1, 2}, GridPos{1, 3});
    EXPECT_EQ(saved.played<Rearrange>().size(), 1);
    EXPECT_FALSE(isBoardDead(saved.model()) || saved.model().isLevelDead());

    Board lost({"R R", //
                "S x"},
               {{'x', box(BLUE)}, {'S', snow()}});
    // Afterwards the reds stand at {1, 1} and {2, 2}, touching by the corner alone, and there are
    // no other jewels to shuffle in.
    lost.use(&LevelControler::useSwitchProp, GridPos{1, 2}, GridPos{2, 2});
    EXPECT_TRUE(lost.model().isLevelDead()) << "no shuffle helps, and the game is over";
}

TEST(RearrangeItem, ShufflesEvenWhereThereAreGroups) {
    Board board({"R R G B Y P K G"});
    // Red from cell 1 and green from cell 8 must change places; nothing is expected of the other
    // six cells. All eight moves are still listed in moveInfos.
    board.use(&LevelControler::useRearrangeProp, std::vector<FixedExchange>{{{1, 1}, {1, 8}}});
    const auto rearrange = board.played<Rearrange>().at(0);
    EXPECT_TRUE(rearrange.useProp);
    EXPECT_EQ(rearrange.moveInfos.size(), 8);
    EXPECT_EQ(board.at(1, 1) + board.at(1, 8), "JEWEL/GREENJEWEL/RED") << "the tutorial's exchange holds";
    EXPECT_EQ(board.played<UpdateClearHint>().size(), 1);
}

TEST(Convert, MakesAJewelABomb) {
    // Snow is no jewel, so the red one is the sole candidate. Its colour is kept, and the
    // direction of the bomb is left open. The second use finds no jewel and must still come to its
    // end, without a ConvertJewelToBomb.
    Board board({"S R"}, {{'S', snow()}});
    EXPECT_TRUE(isCanUseConvert(board.model()));
    board.use(&LevelControler::useConvert);
    EXPECT_THAT(board.at(1, 2), testing::AnyOf("ROW_BOMB/RED", "COLUMN_BOMB/RED"));
    EXPECT_EQ(board.model().allBombs.size(), 1);
    EXPECT_EQ(board.played<ConvertJewelToBomb>().size(), 1);
    EXPECT_FALSE(isCanUseConvert(board.model()));
    board.use(&LevelControler::useConvert);
    EXPECT_TRUE(board.played<ConvertJewelToBomb>().empty()) << "no jewel is left, and the game goes on";
}

TEST(BackStep, BringsTheViewInLine) {
    Board board({"R R S", //
                 "G B Y"},
                {{'S', snow(2)}}, [](LevelDesign& design) {
                    design.ropes = {{{1, 1}, DoorHeading::LANDSCAPE}};
                    design.vines = {{{3, 1}, 1}};
                });
    const LevelModel copy = board.model();
    board.tap(1, 1);
    // The controler gets the old state first, and the item then reports it to the view. The order
    // matters, since Reinitialize carries the elements of the model as it stands at that moment.
    board.controler->restoreModel(copy);
    board.use(&LevelControler::useBackStepProp);
    const auto restored = board.played<Reinitialize>().at(0);
    EXPECT_EQ(restored.elements.size(), 6);
    EXPECT_EQ(restored.elements[2], board.model().getTopElement({1, 3}));
    EXPECT_EQ(restored.entities.size(), 2);
    EXPECT_FALSE(restored.waters) << "no stream";
    // The tap beside the snow must leave no mark here: the copy still holds it with both layers.
    EXPECT_EQ(board.hp(1, 3), 2);
}

TEST(WinGame, TurnsTheStepsLeftIntoBombs) {
    struct Case {
        int steps;
        int converted;
    };
    // One jewel is converted for each step as long as there are jewels: 99 steps meet ten jewels,
    // so 10 are converted, while remainRound still reports 99. With no steps the command is pushed
    // all the same, with an empty list.
    for (const auto& [steps, converted] : {Case{4, 4}, Case{0, 0}, Case{99, 10}}) {
        Board board({"R G B Y P", //
                     "G B Y P K"});
        board.use(&LevelControler::winGame, steps);
        const auto bombs = board.played<FinalConvertBombs>().at(0);
        EXPECT_EQ(bombs.converts.size(), converted);
        EXPECT_EQ(bombs.remainRound, steps);
        int shown = 0;
        for (const ShowScore& score : board.played<ShowScore>())
            shown += score.score;
        EXPECT_EQ(board.score(), 500 * converted + shown) << "the score is settled at once";
        EXPECT_EQ(board.played<IgniteBomb>().size(), converted);
    }
}

TEST(WinGame, SetsOffTheBombsOfTheBoardFirst) {
    Board board({"r R G", //
                 "B i c"},
                {{'r', rowBomb(BLUE)}, {'c', columnBomb(RED)}, {'i', {ice(), jewel(GREEN)}}});
    const int row = board.model().getTopElement({1, 1})->getId();
    const int column = board.model().getTopElement({2, 3})->getId();
    board.use(&LevelControler::winGame, 0);
    std::vector<int> cleared;
    for (const NormalClear& clear : board.played<NormalClear>())
        cleared.push_back(clear.entity->getId());
    EXPECT_THAT(cleared, testing::Not(testing::Contains(testing::AnyOf(row, column))));
    // Row 1 loses the red and the green jewel, and the blast along column 3 meets the same green
    // one, which counts once. The bombs themselves aren't reported as NormalClear.
    EXPECT_THAT(cleared, testing::SizeIs(2)) << "what the two blasts hit";
    EXPECT_EQ(board.at(2, 1) + board.at(2, 2), "JEWEL/BLUEICE+JEWEL/GREEN");
}

TEST(ClearAll, LeavesTheCellsEmpty) {
    Board board({"R G #", //
                 "S B i", //
                 "G Y R"},
                {{'S', snow(2)}, {'i', {ice(), jewel(GREEN)}}}, [](LevelDesign& design) {
                    // The top row could supply new pieces, so the empty cells and the absence of
                    // DropElements show that nothing is refilled.
                    supplyTopRow(design);
                    design.ropes = {{{1, 1}, DoorHeading::PORTRAIT}};
                });
    board.use(&LevelControler::clearAll);
    EXPECT_EQ(board.row(1), (std::vector<std::string>{"", "", "AIR"}));
    EXPECT_EQ(board.row(2), (std::vector<std::string>{"SNOW", "", ""}));
    EXPECT_TRUE(board.played<DropElements>().empty());
    EXPECT_EQ(board.played<ClearAll>().at(0).clearedElements.size(), 9) << "eight cells, and the ice";
    EXPECT_EQ(board.played<NormalClear>().size(), 1) << "the rope";
    EXPECT_EQ(board.score(), 9 * 50 + 240 + 300);
}

// The blast of a firecracker must be played together with the clear that has killed it, even without a move.
TEST(ClearAll, PlaysTheBlastsOfFirecrackers) {
    const auto ignited = [](Board& board) { return board.played<IgniteBomb>().size(); };
    Board board({"f r G"}, {{'f', of(FIRECRACKER)}, {'r', rowBomb(RED)}});
    board.use(&LevelControler::clearAll);
    EXPECT_EQ(ignited(board), 1);

    // The row bomb opens the box, and the firecracker then hits the bomb that was in it.
    Board won({"r x f"}, {{'f', of(FIRECRACKER)}, {'r', rowBomb(RED)}, {'x', box(GREEN)}},
              [](LevelDesign& design) {
                  design.gifts = {{GiftType::ROW_BOMB, 1, 0}};
              });
    won.use(&LevelControler::winGame, 0);
    EXPECT_EQ(ignited(won), 2);
}

} // namespace
