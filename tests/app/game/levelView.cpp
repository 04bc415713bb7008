/*
 * Plays boards with the rules and the view together, and compares what is drawn with what the
 * rules hold. The first tests settle single points: where cells lie, what a refused tap does, and
 * what happens when views vanish or a step back comes during a flight. After them, a fixture
 * alternates taps with items, and the last test runs it over all the level files, after random
 * taps. An action has to be played to its end, by finishMove() or waitUntilPlayed(), before the
 * boards are compared, since pieces still on their way would look like faults.
 */
#include "app/game/levelView.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/elementViews/jewelView.h"
#include "app/game/levels/levelReader.h"
#include "app/game/model/items.h"
#include "engine/files/files.h"
#include "engine/layout/skeleton.h"
#include "tests/app/game/shownBoard.h"

#include <filesystem>

namespace {

using LevelViewTest = ShownBoardTest;

} // namespace

TEST_F(LevelViewTest, CellsLieAsTheScreenHasThem) {
    open(std::vector<std::string>(9, "R R R R R R R R R"));
    // The centres are (672 - 48) / 8 = 78 apart across and (871 - 247) / 8 = 78 down, so a cell
    // reaches 39 to each side. Row 1 has the greatest y.
    EXPECT_EQ(view->getGridCenter({1, 1}), (Vec2{48, 871}));
    EXPECT_EQ(view->getGridCenter({9, 9}), (Vec2{672, 247}));
    EXPECT_EQ(view->getCenterX(), 360);
    // x = 87 is just halfway between the centres 48 and 126 of the first two columns.
    EXPECT_EQ(view->findGrid({48 + 39, 871}), (GridPos{1, 1})) << "a line belongs to the cell before it";
    // A cell owns its right edge but not its left one, so x = 9 lies outside the board, as does y
    // = 910 at the top. At the bottom, y = 209 is still one inside the edge at 208.
    EXPECT_EQ(view->findGrid({48 - 39, 871}), std::nullopt);
    EXPECT_EQ(view->findGrid({48, 871 + 39}), std::nullopt);
    EXPECT_EQ(view->findGrid({672, 247 - 38}), (GridPos{9, 9}));
}

TEST_F(LevelViewTest, AGroupGoesAndTheRestFalls) {
    open({"G B", "R B", "R Y"});
    std::vector<int> cleared;
    // Called with each piece that is cleared. The count of 2 below also fails when one piece is
    // reported twice.
    view->setClearElementListener([&](const EntityPtr& entity) { cleared.push_back(entity->getRow()); });
    ASSERT_TRUE(tap(2, 1));
    // No frame has passed since the tap: the view has to count as clearing at once, not from its
    // next frame on.
    EXPECT_TRUE(view->isClearing());
    frames(1);
    finishMove();
    seconds(1);
    EXPECT_EQ(cleared.size(), 2u);
    expectShownAsPlayed("after the move");
}

TEST_F(LevelViewTest, RefusedTapsDontHoldUpTheBoard) {
    open({"G B", "R Y"});
    // The G has no neighbour of its colour, so the rules refuse the tap, and the view only shakes
    // the piece.
    EXPECT_FALSE(tap(1, 1));
    frames(12);
    EXPECT_NE(viewAt(1, 1)->rotation(), 0);
    // The shaking is still going on here, and yet it must not count as clearing.
    EXPECT_FALSE(view->isClearing());
    seconds(1.5);
    EXPECT_NEAR(viewAt(1, 1)->rotation(), 0, 1e-9);
}

TEST_F(LevelViewTest, AMoveGoesOnWhenAViewVanishesInItsMidst) {
    open({"R R R", "G B Y"}, {}, supplyTopRow);
    ASSERT_TRUE(tap(1, 1));
    frames(2);
    // Removing a view changes the map, so the loop takes begin() anew each time instead of holding
    // an iterator.
    while (!view->getEntityViews().empty())
        view->removeEntityView(*view->getEntityViews().begin()->second);
    // Nothing is compared afterwards, because the views are gone on purpose. The move only has to
    // come to its end without them.
    finishMove();
}

TEST_F(LevelViewTest, AStepBackDuringAFlightMakesANewView) {
    // The goal asks for RED, so the two cleared jewels fly to it instead of just disappearing.
    open({"R R", "G B"}, {},
         [](LevelDesign& design) { design.goals = {{.type = GoalType::JEWEL, .num = 10, .color = RED}}; });
    // Both the copy of the model and the id are taken before the tap, since the piece is no longer
    // on the board afterwards.
    const LevelModel before = model();
    const int id = element(1, 1)->getId();
    ASSERT_TRUE(tap(1, 1));
    finishMove();
    const EntityView* flying = view->getEntityViewById(id);
    ASSERT_NE(flying, nullptr);
    ASSERT_TRUE(flying->isLeaving());

    controler->restoreModel(before);
    // The command hands the view every element of the restored model. Among them is the one whose
    // old view is still flying under the same id, and that view must not be taken for the piece on
    // the board.
    Reinitialize board;
    for (const ElementGrid& grid : model().grids.all())
        board.elements.insert(board.elements.end(), grid.getElements().begin(), grid.getElements().end());
    view->pushViewCommand(makeCommand(board));
    seconds(2);
    expectShownAsPlayed("after the step back");
}

// The player can use items while pieces are still bouncing, and take a step back while some are flying to a
// goal.
class ItemsOnBoardTest : public LevelViewTest {
protected:
    GridPos anywhere() {
        // Rows and columns count from 1, and both ends can be drawn.
        return {chance.random(1, model().getMaxRow()), chance.random(1, model().getMaxColumn())};
    }
    // Returns whether the item could be used.
    bool use(int item) {
        // The cell below wraps round, so that it stays on the board: of 9 rows, row 3 gives 3 % 9
        // + 1 = 4, and row 9 gives 1. An item whose condition fails runs through to the last else.
        // Nothing has been started then, and played will not be called.
        const GridPos grid = anywhere(), below{grid.row % model().getMaxRow() + 1, grid.column};
        if (item == 0 && isCanUseHammer(model(), grid))
            controler->useHammerProp(grid, played);
        else if (item == 1)
            controler->useColumnClearProp(grid.column, played);
        else if (item == 2 && isCanUseSwitch(model(), grid) && isCanUseSwitch(model(), below))
            controler->useSwitchProp(grid, below, played);
        else if (item == 3)
            controler->useRearrangeProp({}, played);
        else if (item == 4)
            controler->useConvert(played);
        else
            return false;
        return true;
    }
    // Lets frames pass until played has been called, for at most 3600 of them. The ASSERT leaves
    // only this function, so the caller still compares the boards once, and its loop then ends
    // through HasFailure().
    void waitUntilPlayed() {
        for (int frame = 0; !isPlayed; ++frame) {
            ASSERT_LT(frame, 60 * 60) << "it never ends";
            frames(1);
        }
        // Without this, the wait for the next item would be over before that item has begun.
        isPlayed = false;
        seconds(3);
    }

    // Each round makes a move, and then uses the item i % 6, so 6 uses try each item once and 60
    // try each ten times. The rounds end at the first failure, since later ones would only repeat
    // it.
    void playWithItems(int uses) {
        constexpr int stepBack = 5;
        for (int i = 0; i < uses && !HasFailure(); ++i) {
            // Copied before the tap, so that the step back undoes the whole move.
            const LevelModel before = model();
            // Many cells can't be tapped. When none of the 500 tries succeeds, the round goes on
            // with its item alone.
            for (int tries = 0; tries < 500; ++tries) {
                const GridPos grid = anywhere();
                if (tap(grid.row, grid.column))
                    break;
            }
            finishMove();
            const int item = i % 6;
            if (item == stepBack) {
                controler->restoreModel(before);
                controler->useBackStepProp(played);
                // A new watch knows no last places, so that pieces put back elsewhere don't count
                // as having jumped.
                watch = FrameWatch(complain); // the older board comes back at once
            } else if (!use(item)) {
                // Waiting here would last until the limit and then fail, since no item is under
                // way that could call played.
                continue;
            }
            waitUntilPlayed();
            expectShownAsPlayed("use " + std::to_string(i) + " of item " + std::to_string(item));
        }
    }

    // The cart collects all jewels.
    void playBonus() {
        controler->winGame(5, played);
        waitUntilPlayed();
        // Works both ways: a jewel or bomb that still has a view must be hidden, and any other
        // piece must still be visible. Pieces without a view are passed over.
        for (const ElementGrid& grid : model().grids.all())
            for (const ElementPtr& element : grid.getElements())
                if (const EntityView* shown = view->getEntityViewById(element->getId()))
                    EXPECT_EQ(shown->isVisible(), !element->isJewelOrBomb())
                        << "the cart passed " << describe(*element);
    }

    // Each test begins with the same value, so that a run that fails can be repeated.
    RepeatableEnvironment chance{5};
    bool isPlayed = false;
    // All items share this one flag, so one has to be waited for before the next is used.
    const ItemCallback played = [this] { isPlayed = true; };
};

TEST_F(ItemsOnBoardTest, TheDrawnBoardFollowsEveryItem) {
    open({"R s G B b R", "c R G 1 B R", "G a g r B G", "B G 1 k G R", "l B g R R G", "G R B s G B"},
         {{'s', snow(2)},
          {'b', box(RED)},
          {'c', {jewel(RED), cage()}},
          {'1', {ice(2), jewel(GREEN)}},
          {'a', ball(2)},
          {'r', rowBomb(BLUE)},
          {'k', ghostBomb(GREEN)},
          {'g', {jewel(GREEN), of(ElementType::GOODS)}},
          {'l', of(ElementType::LOTUS)}},
         [](LevelDesign& design) {
             supplyTopRow(design);
             design.colors = {RED, GREEN, BLUE};
             design.gifts = {{GiftType::SURROUND_BOMB, 1, 0}};
             design.goals = {{.type = GoalType::JEWEL, .num = 200, .color = RED}};
         });
    // The bonus comes last, because it wins the game, and no moves are made after that.
    playWithItems(60);
    playBonus();
}

TEST_F(ItemsOnBoardTest, EveryPieceFollowsEveryItem) {
    frameSeconds = 0.1;
    const std::filesystem::path folder = std::filesystem::absolute("tests/app/game/showBoards");
    for (const std::string& file : machine.files.list(folder)) {
        if (!file.ends_with(".json"))
            continue;
        SCOPED_TRACE(file);
        open(LevelSetup{readLevelDesign(*machine.files.read(folder / file), file).design});
        playWithItems(36);
        playBonus();
    }
}

// The view must always show what the rules have, whatever is tapped. Each part of this test plays some of the
// game's levels, and some of the boards that show one kind of piece.
class RandomPlayTest : public ItemsOnBoardTest, public testing::WithParamInterface<size_t> {};

// Part 3 plays the files 3, 19, 35 and so on, so the parts together play each file once. This
// holds only while every part builds the same list in the same order.
constexpr size_t PARTS = 16;
INSTANTIATE_TEST_SUITE_P(Part, RandomPlayTest, testing::Range(size_t{0}, PARTS));

TEST_P(RandomPlayTest, TheDrawnBoardFollowsEveryMove) {
    std::vector<std::string> files;
    for (const std::filesystem::path& folder :
         {std::filesystem::path("levels"), std::filesystem::absolute("tests/app/game/showBoards")})
        for (const std::string& name : machine.files.list(folder))
            if (name.ends_with(".json"))
                files.push_back(folder / name);
    for (size_t i = GetParam(); i < files.size(); i += PARTS) {
        SCOPED_TRACE(files[i]);
        const LevelReading level = readLevelDesign(*machine.files.read(files[i]), files[i]);
        // Ends the whole part, as a level that can't be read has no design to open.
        ASSERT_NE(level.design, nullptr) << testing::PrintToString(level.faults);
        open(LevelSetup{level.design});
        expectShownAsPlayed("at the start");
        // Set anew for each level, since the one before has left it at 0.25.
        frameSeconds = 1.0 / 60;
        playRandomTaps(2);   // in each frame, nothing is hidden that should be seen
        frameSeconds = 0.25; // long frames, since there are thousands of moves
        playRandomTaps(70);
        // Once more, as somebody who has found every gold leaf, and carries a full bag.
        for (int key = 1; key < 100; ++key)
            foundLeaves.insert(key);
        // Opened after the leaves are set, so that the board starts with them known.
        open(LevelSetup{level.design});
        playWithItems(6);
        // The next level begins again as for somebody who has found none.
        foundLeaves.clear();
        if (HasFailure())
            return;
    }
}
