/*
 * Plays whole rounds on small boards and checks what special elements do after the player's move,
 * such as spreading, creeping, walking, casting or leaving. Most tests tap a group that is placed
 * so that it touches just what it should, then read cells back as text; a few call one update
 * function directly to see a single step. The order within a round matters: poison spreads before
 * butterflies fly, and rock doors open before bears are checked. In the text of a cell the layers
 * run from bottom to top, hit points above 1 follow a slash, AIR is a hole, and an empty text is a
 * cell with nothing in it.
 */
#include "tests/app/game/board.h"

#include "app/game/elementModels/bear.h"
#include "app/game/elementModels/boss.h"
#include "app/game/elementModels/goods.h"
#include "app/game/model/specialTurns.h"

#include <stdexcept>

namespace {

using enum ElementType;
using Cells = std::vector<std::string>;

// The cast is the element that the boss throws onto the board. It is held by pointer, since a spec
// can't contain another spec by value.
ElementSpec boss(ElementType cast, int hp = 1) {
    return {.type = BOSS, .hp = hp, .cast = std::make_shared<ElementSpec>(of(cast))};
}

ElementSpec door(DoorHeading heading, int hp = 1) {
    return {.type = DOOR, .hp = hp, .doorHeading = heading};
}

// The n-th element of its type.
template <typename Element>
Element& get(Board& board, ElementType type, int n = 0) {
    // The cast is unchecked, so Element must be the class that belongs to the type. A missing
    // element makes at() throw. The reference doesn't keep the element alive.
    return static_cast<Element&>(*board.model().getElementTable(type).at(n));
}

TEST(SpecialTurns, PoisonSpreadsUnlessSomeOfItDied) {
    // The poison at 1,1 is shut in by holes, so the one at 1,6 is the first that can spread, and
    // it takes the B. The P P in the last row stays untouched, which leaves a group on the board
    // after both taps and so no reason to shuffle.
    Board board({"p # R R # p B # #", //
                 "# # # # # # # # #", //
                 "P P # # # G G p Y"},
                {{'p', of(POISON)}});
    const auto countPoisons = [&board] { return board.model().grids.getElementCount(POISON); };
    board.tap(1, 3);
    EXPECT_EQ(board.at(1, 7), "POISON") << "the first one that has a jewel beside it spreads";
    EXPECT_EQ(countPoisons(), 4);
    EXPECT_EQ(board.played<SpreadPoison>().size(), 1);
    board.tap(3, 6);
    // Four less the one at 3,8, which the G G beside it killed.
    EXPECT_EQ(countPoisons(), 3) << "one died";
    EXPECT_EQ(board.at(3, 9), "JEWEL/YELLOW");
}

// Butterflies fly after poison has spread. If they kill some of it, poison doesn't spread in the next round.
TEST(SpecialTurns, PoisonSpreadsBeforeButterfliesKillSomeOfIt) {
    Board board({"R R f # p B Y K", //
                 "# # # # # # # #", //
                 "G G # P P # # #"},
                {{'p', of(POISON)}, {'f', of(BUTTERFLY)}}, [](LevelDesign& design) {
                    design.goals = {{GoalType::POISON, 9}};
                });
    const auto countPoisons = [&board] { return board.model().grids.getElementCount(POISON); };
    // The pair sets off the butterfly beside it. Poison goes from one to two first, then the
    // butterfly kills one, which leaves one.
    board.tap(1, 1);
    EXPECT_EQ(board.played<SpreadPoison>().size(), 1);
    EXPECT_EQ(countPoisons(), 1);
    // Neither G G nor the later P P touches poison or a butterfly. The kill of the last round
    // holds the poison back now, and with no kill in this round it spreads again after the next
    // tap.
    board.tap(3, 1);
    EXPECT_EQ(countPoisons(), 1);
    board.tap(3, 4);
    EXPECT_EQ(countPoisons(), 2);
}

TEST(SpecialTurns, SlimesHealAndCreep) {
    Board board({"R R s # B B # G G", //
                 "# # # # # # # # #", //
                 "s Y # c K # # P P"},
                {{'s', {jewel(RED), of(SLIME)}}, {'c', {jewel(RED), of(SLIME), cage()}}});
    // The slime at 1,3 touches the pair and drops from 2 to 1, so it stays where it is. The one at
    // 3,1 was not hit and moves onto the Y, leaving its jewel behind. The caged one also has a
    // jewel beside it, but stays.
    board.tap(1, 1);
    EXPECT_EQ(board.at(1, 3), "JEWEL/RED+SLIME") << "hurt";
    EXPECT_EQ(board.row(3)[0], "JEWEL/RED");
    EXPECT_EQ(board.row(3)[1], "JEWEL/YELLOW+SLIME/2") << "a whole one moves on";
    EXPECT_EQ(board.row(3)[3], "JEWEL/RED+SLIME/2+ZHA_LAN") << "not out of a cage";
    board.tap(1, 5);
    EXPECT_EQ(board.at(1, 3), "JEWEL/RED+SLIME/2") << "healed at the next round's end";
}

// After an item, a hurt slime is only marked. It heals after the next move.
TEST(SpecialTurns, ItemsLetNothingHealOrGrow) {
    Board board({"R R s"}, {{'s', {jewel(BLUE), of(SLIME)}}}, [](LevelDesign& design) {
        design.vines = {{{2, 1}, 1}};
        design.newVines[1] = {{{2, 2}, 1}};
    });
    board.model().getElementTable(SLIME)[0]->forceClear();
    const auto parent = makeParallax();
    // Called twice, because a mark from the first item must not count as a round that has passed
    // for the second one.
    updateSlimes(board.model(), TurnOf::ITEM);
    updateSlimes(board.model(), TurnOf::ITEM);
    updateVines(board.model(), TurnOf::ITEM, parent);
    EXPECT_EQ(board.hp(1, 3), 1);
    EXPECT_EQ(board.model().vines.size(), 1);
    EXPECT_EQ(board.model().vines[0]->getLength(), 1);
    // The vines still report to the view after an item: one command is added, although nothing has
    // grown.
    EXPECT_EQ(parent->getSize(), 1);
    board.tap(1, 1);
    EXPECT_EQ(board.model().vines.size(), 2) << "a round brings the vine that is due";
    EXPECT_FALSE(board.model().isVinesGrowTop());
}

TEST(SpecialTurns, VinesThatArriveEndTheLevel) {
    Board board({"R R # G G # B B", //
                 "# # # # # # # #"},
                {}, [](LevelDesign& design) {
                    // The vine starts below the board in column 3, which has holes in both rows.
                    // Nothing there stops it, so the growth of one round takes it to the top.
                    design.vines = {{{3, 3}, 1}};
                });
    board.tap(1, 1);
    EXPECT_TRUE(board.model().isVinesGrowTop()) << "a column of holes is crossed at once";
}

TEST(SpecialTurns, HedgehogsDontShareAJewel) {
    Board board({"R R # h B", //
                 "# # # h #"},
                {{'h', of(HEDGEHOG)}});
    // The upper hedgehog changes places with the B, which lands at 1,4, right above the lower one.
    // That jewel has moved in this round already, so the lower hedgehog finds nothing to walk to.
    board.tap(1, 1);
    EXPECT_EQ(board.at(1, 4), "JEWEL/BLUE");
    EXPECT_EQ(board.at(1, 5), "HEDGEHOG");
    EXPECT_EQ(board.at(2, 4), "HEDGEHOG") << "the jewel that it has beside it now is taken";
}

TEST(SpecialTurns, WhatAHedgehogLeavesBehindTakesItsTurnsToo) {
    ElementSpec hedgehog = of(HEDGEHOG);
    hedgehog.drop = std::make_shared<ElementSpec>(of(HEDGEHOG));
    Board board({"r B h", //
                 "# # Y"},
                {{'r', rowBomb(BLUE)}, {'h', hedgehog}});
    // The blast runs along the first row and kills the outer hedgehog, which drops the inner one
    // at 1,3. That one changes places with the Y below it in the same round, although it wasn't on
    // the board when the round began.
    board.tap(1, 1);
    EXPECT_EQ(board.at(1, 3), "JEWEL/YELLOW");
    EXPECT_EQ(board.at(2, 3), "HEDGEHOG") << "the inner one has walked";
}

TEST(SpecialTurns, BossesCastInTheThirdRound) {
    Board board({"b _ # R R # P P", //
                 "_ _ # B B # K Y"},
                {{'b', boss(SNOW, 9)}});
    // The holes in column 3 keep these groups from touching the boss, so no hit disturbs its
    // count. Two rounds pass without a cast, and the third one brings it and sets the boss back to
    // IDLE.
    board.tap(1, 4);
    board.tap(2, 4);
    EXPECT_TRUE(board.played<BossCast>().empty());
    board.tap(1, 7);
    const auto casts = board.played<BossCast>();
    ASSERT_EQ(casts.size(), 1);
    EXPECT_TRUE(casts[0].isReplace);
    // The target is read from the command, as more than one jewel is left to choose from.
    EXPECT_EQ(board.at(casts[0].row, casts[0].column), "SNOW");
    EXPECT_EQ(get<Boss>(board, BOSS).getState(), Boss::State::IDLE);
}

// A jewel in a cage can't fall, so it is a target. When all jewels have fallen, the lowest empty cell is hit.
TEST(SpecialTurns, BossesFindTheirTarget) {
    const auto castWith = [](Board& board, GridPos tap) {
        // This is the last state before a cast, so a single tap is enough instead of three rounds.
        get<Boss>(board, BOSS).setState(Boss::State::CHARGE_2);
        board.tap(tap.row, tap.column);
        return board.played<BossCast>();
    };
    Board caged({"b _ R R # Y K", //
                 "_ _ # # # # #"},
                {{'b', boss(ZHA_LAN, 9)}}, [](LevelDesign& design) {
                    // With K ruled out and R R cleared, Y is the one target left. A cage is put on
                    // top of the jewel, so nothing is replaced.
                    design.bossBlackList = {{1, 7}};
                });
    EXPECT_FALSE(castWith(caged, {1, 3}).at(0).isReplace);
    EXPECT_EQ(caged.at(1, 6), "JEWEL/YELLOW+ZHA_LAN");

    Board fallen({"b _ K G", //
                  "_ _ R R"},
                 {{'b', boss(SNOW, 9)}}, [](LevelDesign& design) {
                     design.bossBlackList = {{1, 3}};
                 });
    // K and G fall into the lower row and leave 1,3 and 1,4 empty. The first is on the black list,
    // so the snow lands at 1,4 and the command names no jewel. The boss shows 8 because the tapped
    // pair touched it.
    EXPECT_EQ(castWith(fallen, {2, 3}).at(0).jewel, nullptr);
    EXPECT_EQ(fallen.row(1), (Cells{"BOSS/8", "BOSS/8", "", "SNOW"}));

    Board full({"b _ K G", //
                "_ _ R R"},
               {{'b', boss(SNOW, 9)}}, [](LevelDesign& design) {
                   design.bossBlackList = {{1, 3}, {1, 4}, {2, 3}, {2, 4}};
               });
    // With no cell allowed there is no cast, but the boss must still return to IDLE and not stay
    // charged.
    EXPECT_TRUE(castWith(full, {2, 3}).empty());
    EXPECT_EQ(get<Boss>(full, BOSS).getState(), Boss::State::IDLE);
}

TEST(SpecialTurns, ABlastHitsEachCellOfABossAndStunsIt) {
    Board board({"b _ r R", //
                 "_ _ Y Y"},
                {{'b', boss(SNOW, 30)}, {'r', rowBomb(RED)}});
    board.tap(1, 3);
    // The blast crosses two cells of the boss and takes four points in all, from 30 to 26. The
    // text is read in the other row, since every cell of the boss shows the same element.
    EXPECT_EQ(board.at(2, 2), "BOSS/26");
    EXPECT_EQ(get<Boss>(board, BOSS).getState(), Boss::State::STUN);
    // The stun lasts until the end of the next round. The Y at 2,3 touches the boss, which costs
    // one point more.
    board.tap(2, 3);
    EXPECT_EQ(get<Boss>(board, BOSS).getState(), Boss::State::IDLE);
    EXPECT_EQ(board.at(1, 1), "BOSS/25") << "a group beside one of its cells";
}

TEST(SpecialTurns, ADeadBossLeavesAllItsCells) {
    Board board({"b _ R # G", //
                 "_ _ R # G"},
                {{'b', boss(SNOW, 2)}}, [](LevelDesign& design) {
                    design.goals = {{GoalType::BOSS, 1}};
                });
    // Both red jewels touch the boss, each at another of its cells, and that uses up its two hit
    // points.
    board.tap(1, 3);
    EXPECT_EQ(board.row(1), (Cells{"", "", "", "AIR", "JEWEL/GREEN"}));
    EXPECT_EQ(board.row(2), (Cells{"", "", "", "AIR", "JEWEL/GREEN"}));
    EXPECT_TRUE(board.model().isGoalComplete());
    EXPECT_TRUE(board.model().getElementTable(BOSS).empty());
}

TEST(SpecialTurns, JewelsChangeToAnotherColourThatCanCome) {
    const ElementSpec changing{.type = JEWEL, .color = RED, .random = true};
    const auto colors = [](std::vector<ElementColor> list) {
        return [list](LevelDesign& design) { design.colors = list; };
    };
    // RED is the present colour, so YELLOW is the one choice left and the result doesn't depend on
    // chance. GREEN is on the board but not in the list, so it can't come.
    Board two({"G G # c"}, {{'c', changing}}, colors({RED, YELLOW}));
    two.tap(1, 1);
    EXPECT_EQ(two.at(1, 4), "JEWEL/YELLOW");
    Board one({"G G # c"}, {{'c', changing}}, colors({RED}));
    one.tap(1, 1);
    EXPECT_EQ(one.at(1, 4), "JEWEL/RED") << "there is no other colour";
}

TEST(SpecialTurns, RockDoorsAreOpenForThreeRoundsAndClosedForThree) {
    Board board({"d"}, {{'d', {jewel(RED), of(ROCK_DOOR)}}});
    std::string states;
    for (int round = 0; round < 7; ++round) {
        // A closed door lies above the jewel and an open one below it, so the first name in the
        // text tells the state. It is read before the update, which makes the first entry the
        // state at the start.
        states += board.at(1, 1).starts_with("ROCK_DOOR") ? "open " : "closed ";
        updateRockDoors(board.model());
    }
    EXPECT_EQ(states, "closed closed closed open open open closed ");
}

TEST(SpecialTurns, BeltsCarryEverythingByOneCell) {
    Board board({"R i #", //
                 "# B #", //
                 "# # #", //
                 "K K #"},
                {{'i', {jewel(GREEN), ice()}}}, [](LevelDesign& design) {
                    // The belts run one after the other. The first carries R to 1,2 and the ice
                    // with G to 2,2, and brings B round to 1,1. The second then exchanges 1,1 and
                    // 1,2, which puts R back and leaves B beside it.
                    design.belts = {
                        BeltDesign{{{1, 1}, {1, 2}, {2, 2}}, Direction::RIGHT, Direction::DOWN},
                        BeltDesign{{{1, 2}, {1, 1}}, {}, {}},
                    };
                });
    board.tap(4, 1);
    EXPECT_EQ(board.at(2, 2), "ICE+JEWEL/GREEN");
    EXPECT_EQ(board.at(1, 1), "JEWEL/RED") << "carried on by one belt, and back by the next";
    EXPECT_EQ(board.at(1, 2), "JEWEL/BLUE");
    const auto updates = board.played<UpdateEntity>();
    ASSERT_EQ(updates.size(), 2);
    // The last move of a belt is the one from its end to its start. The element goes down out of
    // 2,2 to 3,2 and comes in from the left of 1,1, at 1,0, which is outside the board.
    const ConveyorMove& round = updates[0].moveInfos->back();
    EXPECT_TRUE(round.isSpecialMove);
    EXPECT_EQ(round.moveOut, (GridPos{3, 2}));
    EXPECT_EQ(round.moveIn, (GridPos{1, 0}));
}

void addBear(LevelDesign& design, BearDesign bear) {
    design.bearGroups = {{bear}};
    design.goals = {{GoalType::BEAR, 1}};
}

// Clearing the jewel breaks the ice, which uncovers the bear. All of this happens as one consequence.
TEST(SpecialTurns, BearsLeaveWhenTheirLastCoverGoes) {
    Board board({"R R", //
                 "i B"},
                {{'i', {ice(), jewel(RED)}}}, [](LevelDesign& design) {
                    addBear(design, {{1, 1}, 1, DoorHeading::PORTRAIT, 2});
                });
    // The bear lies under 1,1 and 2,1, and the ice covers just the second. A jewel doesn't count
    // as a cover.
    EXPECT_EQ(board.model().getNumOfBearCoveredGrids(), 1);
    EXPECT_EQ(board.at(1, 1), "BEAR/2+JEWEL/RED");
    const Bear& bear = get<Bear>(board, BEAR);
    // Holds the bear beyond its removal from the table. Without it, the reference above would
    // dangle after the tap.
    const ElementPtr held = board.model().getElementTable(BEAR)[0];
    board.tap(1, 1);
    EXPECT_TRUE(held->isDead());
    EXPECT_EQ(bear.getClearedGrid(), (GridPos{2, 1}));
    EXPECT_TRUE(board.model().isGoalComplete());
    EXPECT_EQ(board.at(1, 1), "");
}

// Rock doors open before the bears are checked.
TEST(SpecialTurns, ABearLeavesInTheRoundThatOpensTheRock) {
    Board board({"d G # R R"}, {{'d', {jewel(BLUE), {.type = ROCK_DOOR, .state = 6}}}},
                [](LevelDesign& design) {
                    addBear(design, {{1, 1}, 1, DoorHeading::LANDSCAPE, 3});
                });
    // The tapped pair is far from the bear. The door alone covers it, and its state 6 is the last
    // closed one, so this round opens it.
    board.tap(1, 4);
    EXPECT_EQ(board.at(1, 1), "ROCK_DOOR+JEWEL/BLUE");
    EXPECT_EQ(board.played<NormalClear>().size(), 1) << "it leaves once, whatever its hit points";
    EXPECT_TRUE(board.model().isGoalComplete());
}

TEST(SpecialTurns, BearsCoverTheCellsOfTheirSize) {
    const auto cellsOf = [](int number, DoorHeading heading) {
        Board board(Cells(9, "R G B Y P K R G B"), {}, [&](LevelDesign& design) {
            addBear(design, {{2, 3}, number, heading});
        });
        // The return type is deduced without a reference, so the cells are copied before the board
        // goes away.
        return get<Bear>(board, BEAR).getGrids();
    };
    EXPECT_EQ(cellsOf(1, DoorHeading::LANDSCAPE), (std::vector<GridPos>{{2, 3}, {2, 4}}));
    EXPECT_EQ(cellsOf(2, DoorHeading::PORTRAIT),
              (std::vector<GridPos>{{2, 3}, {2, 4}, {3, 3}, {3, 4}, {4, 3}, {4, 4}}));
    // The cells come row by row, so the last one is the far corner: rows 2 to 4 and columns 3 to
    // 7, which is 3 by 5.
    EXPECT_EQ(cellsOf(3, DoorHeading::LANDSCAPE).back(), (GridPos{4, 7}));
}

// A door takes the colour of the element between its posts, and is hurt when something coloured dies there.
TEST(SpecialTurns, DoorsOpenThroughTheirMiddle) {
    Board board({"# Y #", //
                 "# G #", //
                 "d R _", //
                 "# R #"},
                {{'d', door(DoorHeading::LANDSCAPE, 2)}}, [](LevelDesign& design) {
                    design.goals = {{GoalType::DOOR, 2}};
                });
    EXPECT_EQ(board.row(3), (Cells{"DOOR/RED/2", "JEWEL/RED", "DOOR/RED/2"}));
    // R R dies, one of them between the posts, and hurts the door from 2 to 1. G and Y fall by two
    // cells, so Y comes to rest between the posts and gives the door its new colour. The goal
    // drops by one although the door still stands, so it counts hits.
    board.tap(3, 2);
    EXPECT_EQ(board.row(3), (Cells{"DOOR/YELLOW", "JEWEL/YELLOW", "DOOR/YELLOW"}));
    EXPECT_EQ(board.model().stats.goals[0].remainNum(), 1);
}

TEST(SpecialTurns, OnlyColouredDeathsHurtADoor) {
    Board board({"d o _ #", //
                 "# R R #"},
                {{'d', door(DoorHeading::LANDSCAPE)}, {'o', ball()}});
    // The pair kills the ball between the posts. It has no colour, so the door keeps its hit
    // point, and the empty middle leaves the door without a colour too.
    board.tap(2, 2);
    EXPECT_EQ(board.row(1), (Cells{"DOOR", "", "DOOR", "AIR"}));
    Board upright({"d #", //
                   "R R", //
                   "_ #"},
                  {{'d', door(DoorHeading::PORTRAIT)}});
    // Here the middle itself is red. Its death takes the only hit point, and both posts go
    // together.
    upright.tap(2, 1);
    EXPECT_EQ(upright.at(1, 1), "");
    EXPECT_EQ(upright.at(3, 1), "");
}

// An element in several cells must also be a single one in a copy of the board, and not that of the original.
TEST(SpecialTurns, CopiesOfWideElementsStandAlone) {
    Board board({"b _ R R", //
                 "_ _ G d", //
                 "Y Y P K", //
                 "Y B K _"},
                {{'b', boss(SNOW, 9)}, {'d', door(DoorHeading::PORTRAIT)}});
    LevelModel copy = board.model();
    const ElementPtr twin = copy.getElementTable(BOSS).at(0);
    EXPECT_NE(twin, board.model().getElementTable(BOSS).at(0));
    for (const GridPos grid : twin->getGrids())
        EXPECT_EQ(copy.getTopElement(grid), twin);
    // Removing the twin through one cell must empty its other cells too, but only in the copy.
    copy.grids.at({1, 1}).removeElement(*twin);
    EXPECT_EQ(copy.getTopElement({2, 2}), nullptr);
    EXPECT_EQ(board.at(2, 2), "BOSS/9");

    ElementList cleared;
    // The K stands between the posts of the door, so its death in the copy must kill the copied
    // door and leave the original standing.
    copy.grids.at({3, 4}).clearTopElement(BLAST_CLEAR, NONE, cleared);
    EXPECT_TRUE(copy.getElementTable(DOOR).empty());
    EXPECT_EQ(board.at(2, 4), "DOOR/PINK");
}

// The cart of a level must not wait for goods that are flying in another one.
TEST(SpecialTurns, GoodsAreCountedByLevel) {
    const Legend legend{{'g', {jewel(RED), of(GOODS)}}};
    Board left({"g g"}, legend);
    auto& first = static_cast<Goods&>(*left.model().getTopElement({1, 1}));
    auto& second = static_cast<Goods&>(*left.model().getTopElement({1, 2}));
    first.forceClear();
    // The second one was never cleared. It waits because the goods of a level share one count of
    // those in flight.
    EXPECT_FALSE(second.isClearFinish());
    Board next({"g"}, legend);
    EXPECT_TRUE(static_cast<Goods&>(*next.model().getTopElement({1, 1})).isClearFinish());
    second.decreaseClearCount();
    EXPECT_TRUE(first.isClearFinish());
    // The count is at zero again, and a further landing without a start is an error.
    EXPECT_THROW(first.decreaseClearCount(), std::logic_error);
}

} // namespace
