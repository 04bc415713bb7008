// Tests how creatures and explosives show what happens to them, and what they do to others.
#include "app/game/define/commands/boardCommands.h"
#include "app/game/elementModels/boss.h"
#include "app/game/elementViews/bossView.h"
#include "engine/controls/percentBar.h"
#include "engine/text/label.h"
#include "tests/app/game/shownBoard.h"

#include <ranges>

namespace {

class CreatureViewTest : public ShownBoardTest {
protected:
    // Plays a move to its end, and returns when the first view of this kind could be seen.
    template <typename Condition>
    double secondsUntil(Condition&& condition) {
        // The condition is asked before a frame is played, so what already holds gives 0. After
        // 600 frames, which are 10 seconds, the test fails, and the 0 returned means nothing.
        for (int frame = 0; frame < 600; ++frame, frames(1))
            if (condition())
                return frame / 60.0;
        ADD_FAILURE() << "it never happens";
        return 0;
    }

    // A part of a picture's name is enough, so "eyesWild" needs neither folder nor ending.
    static bool shows(const Node& node, std::string_view picture) {
        return std::ranges::any_of(picturesOf(node),
                                   [&](const std::string& name) { return name.find(picture) != name.npos; });
    }

    // Records everything that is reported to the display as cleared.
    void listen() {
        // Counts by id, so a test can still ask about an element that has left the board. An id
        // that was never reported reads as 0.
        view->setClearElementListener([this](const EntityPtr& entity) { ++reports[entity->getId()]; });
    }
    std::map<int, int> reports;
};

// Rows that use X write _ in the cell to its right and in the two cells below these.
const Legend PIECES{
    {'X', {{.type = ElementType::BOSS, .hp = 30, .cast = std::make_shared<ElementSpec>(cage())}}},
    {'e', of(ElementType::EGG)},
    {'s', of(ElementType::SATCHEL_CHARGE)},
    {'f', of(ElementType::BUTTERFLY)},
    {'-', of(ElementType::FIRECRACKER)},
    {'m', {jewel(BLUE), of(ElementType::SLIME)}},
    {'w', windMill(4)},
    {'r', rowBomb(RED)},
};

} // namespace

// In the rules, all hits of a move happen at once, but the player sees them one by one.
TEST_F(CreatureViewTest, HitsOfOneMoveAreShownOneByOne) {
    open({"e s m w"}, PIECES);
    // One list for each column, with one look for each hit, in order. The egg ends with the
    // picture of a whole egg, because its third hit starts it anew.
    const std::array<std::vector<std::string>, 4> looks{{
        {"eggCracked", "eggTop", "newyuansu/egg.png"},
        {"satchelAwake", "satchelAsleep"},
        {"slime_dizzy"},
        {"yezihong", "yezilv", "yezilan"},
    }};
    for (int column = 1; column <= 4; ++column) {
        const ElementPtr element = this->element(1, column);
        EntityView& shown = *viewAt(1, column);
        const auto& after = looks[column - 1];
        // All hits strike the model before the first one is shown. Each call of clear below then
        // shows just one, and must answer exactly once.
        for (size_t hit = 0; hit < after.size(); ++hit)
            element->forceClear();
        for (const std::string& look : after) {
            int answers = 0;
            shown.clear([&] { ++answers; });
            seconds(1.5);
            EXPECT_EQ(answers, 1) << look;
            EXPECT_TRUE(shows(shown, look)) << look << " of " << testing::PrintToString(picturesOf(shown));
        }
    }
}

TEST_F(CreatureViewTest, ABossShowsHisStateAndHisHits) {
    open({"R X _ G", "R _ _ G", "G B B R"}, PIECES);
    const ElementPtr boss = element(1, 2);
    auto& shown = dynamic_cast<BossView&>(*viewAt(1, 2));
    // Relies on the bar being the last child of the boss, and the text the last child of the bar.
    // If something else comes last, the cast to a reference throws.
    auto& bar = dynamic_cast<PercentBar&>(*shown.children().back());
    const auto text = [&] { return dynamic_cast<Label&>(*bar.children().back()).text(); };
    EXPECT_EQ(text(), "30/30");
    EXPECT_TRUE(shows(shown, "boss/eyes.png"));

    static_cast<Boss&>(*boss).setState(Boss::State::CHARGE_2);
    shown.update(boss);
    EXPECT_TRUE(shows(shown, "eyesWild"));

    boss->clear(BLAST_CLEAR, NONE);
    shown.clear({});
    EXPECT_TRUE(shows(shown, "dizzyEye")) << "a blast stuns him";
    EXPECT_FALSE(shows(shown, "eyesShut"));
    EXPECT_EQ(text(), "28/30");
    boss->clear(BLAST_CLEAR, NONE);
    shown.clear({});
    EXPECT_TRUE(shows(shown, "eyesShut")) << "the next one hurts";
    seconds(1);
    // The order is the point: the model is hit, then he wakes up, and only then is the hit shown.
    // A view that went by the hit alone would make him dizzy again.
    boss->clear(BLAST_CLEAR, NONE);
    static_cast<Boss&>(*boss).setState(Boss::State::IDLE);
    shown.update(boss);
    shown.clear({});
    EXPECT_FALSE(shows(shown, "dizzyEye")) << "this hit is shown after he has woken up";

    boss->setHp(0);
    listen();
    int answers = 0;
    // Two moments are kept apart: the callback comes within 0.6 seconds and lets the board go on,
    // while the view is still there then and has gone after 2.1 seconds.
    shown.clear([&] { ++answers; });
    EXPECT_FALSE(bar.isVisible());
    seconds(0.6);
    EXPECT_EQ(answers, 1) << "the board goes on before he has gone";
    EXPECT_NE(view->getEntityViewById(boss->getId()), nullptr);
    seconds(1.5);
    // Asks by id, as shown refers to a view that has gone by now.
    EXPECT_EQ(view->getEntityViewById(boss->getId()), nullptr);
    EXPECT_EQ(reports[boss->getId()], 1);
}

// Pieces that fall too early would leave the new piece behind.
TEST_F(CreatureViewTest, NothingFallsBeforeANewPieceStands) {
    for (const char piece : {'e', 's'}) {
        SCOPED_TRACE(piece);
        open({"G B G B G B G B G", "B G B G B G B G B", "G B G B G B G B G", "R R B G B G B G B",
              std::string(1, piece) + " G B G B G B G B"},
             PIECES, supplyTopRow);
        const ElementPtr element = this->element(5, 1);
        // An egg needs three hits and a satchel two. The loop deals all but the last, which comes
        // from clearing the two reds right above the piece.
        const int hits = piece == 'e' ? 3 : 2;
        for (int hit = 1; hit < hits; ++hit)
            element->forceClear();
        // Each clear takes a status from the queue. Emptying it brings the view level with the
        // model before the move.
        while (element->getStatusQueue().size() > 0)
            viewAt(5, 1)->clear({}), frames(1);
        const int numBombs = model().grids.getElementCount(ElementType::ROW_BOMB);
        ASSERT_TRUE(tap(4, 1));
        finishMove();
        seconds(2);
        expectShownAsPlayed("after the move");
        if (piece == 's')
            EXPECT_EQ(numBombs, 0);
    }
}

TEST_F(CreatureViewTest, ABossThrowsWhatHeHasGathered) {
    open({"R X _ G R G R", "R _ _ G G R G", "G B B R R G R", "G R G R G R G"}, PIECES);
    const ElementPtr boss = element(1, 2);
    const ElementPtr target = element(4, 1), cast = newElement(snow(), {environment, model().design->colors});
    // The model holds the thrown snow before the command is pushed, while the view must go on
    // showing the old target during the throw.
    model().grids.at({4, 1}).replaceElement(*target, cast);
    const CommandPtr command = makeCommand(BossCast{boss, target, cast, true, 4, 1});
    view->pushViewCommand(command);
    const auto thrown = [&] { return view->getEntityViewById(cast->getId()); };
    EXPECT_FALSE(thrown()->isVisible());
    EXPECT_EQ(thrown()->position(), viewAt(1, 2)->position());
    EXPECT_NEAR(secondsUntil([&] { return thrown()->isVisible(); }), 0.3, 0.04);
    EXPECT_NE(view->getEntityViewById(target->getId()), nullptr) << "it is still in the air";
    // Counted from the moment when the snow became visible, so the whole throw takes about 0.6
    // seconds. The tolerance is a little more than two frames.
    EXPECT_NEAR(secondsUntil([&] { return command->isFinished(); }), 0.3, 0.04);
    frames(1);
    expectShownAsPlayed("after the throw");
}

TEST_F(CreatureViewTest, AFirecrackerSetsOffItsNeighbours) {
    open({"G B G B G B", "B R R G B G", "G - - - r B", "B G B G B G"}, PIECES);
    listen();
    // Taken before the tap, since the pieces can't be looked up in their cells once they are
    // cleared. The reds touch the crackers in columns 2 and 3, and the others in this row are
    // reached by the blasts.
    const std::array<int, 4> ids{element(3, 1)->getId(), element(3, 2)->getId(), element(3, 4)->getId(),
                                 element(3, 6)->getId()};
    ASSERT_TRUE(tap(2, 2));
    finishMove();
    seconds(2);
    for (const int id : ids)
        EXPECT_EQ(reports[id], 1);
    expectShownAsPlayed("after the blast");
}

TEST_F(CreatureViewTest, AButterflyClearsWhereItLands) {
    open({"R R f G B G", "B G B B G B", "G B G G B G", "B G B B G c"},
         {{'f', of(ElementType::BUTTERFLY)}, {'c', {jewel(BLUE), cage()}}},
         [](LevelDesign& design) { design.goals = {{.type = GoalType::ZHA_LAN, .num = 1}}; });
    listen();
    const ElementPtr caught = element(4, 6);
    ASSERT_TRUE(tap(1, 1));
    // In the rules the cage is dead as soon as the tap is done. Its report waits for the landing,
    // even beyond finishMove.
    EXPECT_TRUE(caught->isDead());
    finishMove();
    EXPECT_EQ(reports[caught->getId()], 0) << "the butterfly is still on its way";
    seconds(2);
    EXPECT_EQ(reports[caught->getId()], 1);
    expectShownAsPlayed("after the flight");
}

// The butterfly is faster than the foxes, which are all that it looks for.
TEST_F(CreatureViewTest, AFoxThatAButterflyHasTakenStaysAway) {
    open({"G Y f", "e B B"}, PIECES,
         [](LevelDesign& design) { design.goals = {{.type = GoalType::JEWEL, .num = 9, .color = RED}}; });
    const ElementPtr egg = element(2, 1);
    // Two hits bring the egg from 3 to 1. The blues in row 2 touch both the egg and the butterfly,
    // so one tap opens the egg and sends the butterfly off.
    for (int hit = 0; hit < 2; ++hit) {
        egg->forceClear();
        viewAt(2, 1)->clear({});
    }
    ASSERT_TRUE(tap(2, 2));
    finishMove();
    seconds(3);
    EXPECT_EQ(model().stats.goals.front().remainNum(), 8);
    expectShownAsPlayed("after the flight");
}

// The test looks at each frame, and sees what covers the door.
TEST_F(CreatureViewTest, AHedgehogWalksOffBehindAClosedDoor) {
    open({"d G B", "G B G", "R R B"},
         {{'d', {of(ElementType::HEDGEHOG), {.type = ElementType::ROCK_DOOR, .state = 4}}}});
    ASSERT_TRUE(tap(3, 1));
    finishMove();
    EXPECT_EQ(model().grids.at({1, 1}).getElementByType(ElementType::HEDGEHOG), nullptr);
    seconds(1);
    expectShownAsPlayed("after the walk");
}

TEST_F(CreatureViewTest, AHedgehogCanWalkWhileItFallsThroughAGate) {
    open({"G h R h G", "# G h B #", "# # R # #", "# # # # #", "# # B # #", "# G R B #", "G B B G R"},
         {{'h', of(ElementType::HEDGEHOG)}}, [](LevelDesign& design) {
             supplyTopRow(design);
             design.colors = {RED, GREEN, BLUE};
             // Row 4 has no cells, so pieces from the upper part need the gate from {3, 3} to {5,
             // 3} to get down.
             design.gates = {{{3, 3}, {5, 3}}};
         });
    playRandomTaps(40);
}

// Even when a view disappears, the move must go on, and the bombs behind a gate must go off.
TEST_F(CreatureViewTest, AMoveGoesOnWhenAViewVanishesInItsMidst) {
    const std::vector<std::string> rows{"G B G B G B", "B R R G B G", "f - e s r B", "B G X _ B G",
                                        "G B _ _ G B"};
    for (const int vanishing : std::views::iota(0, 60)) {
        // Runs for 0, 6, 12 and so on up to 54: ten boards that lose their views at different
        // moments of the same move.
        if (vanishing % 6 != 0)
            continue;
        SCOPED_TRACE(vanishing);
        open(rows, PIECES, supplyTopRow);
        ASSERT_TRUE(tap(2, 2));
        frames(vanishing);
        // Removing a view changes the map, so each round begins anew instead of keeping an
        // iterator.
        while (!view->getEntityViews().empty())
            view->removeEntityView(*view->getEntityViews().begin()->second);
        // No view from before is left to answer, so reaching the end of the move is itself the
        // test.
        finishMove();
    }
}

// The cart collects what is left on the board. The level ends when it has passed.
TEST_F(CreatureViewTest, TheCartTakesTheJewelsAlong) {
    open({"R G B R G B R", "G B R G B R G", "e B G - R G B"}, PIECES);
    bool hasPassed = false;
    controler->winGame(0, [&] { hasPassed = true; });
    EXPECT_NEAR(secondsUntil([&] { return hasPassed; }), 2, 0.1);
    seconds(1);
    // The jewels are hidden rather than removed, so viewAt still finds them, while the egg and the
    // firecracker stay visible. The board was opened without an empty cell, so each one has a top
    // element.
    for (const ElementGrid& grid : model().grids.all())
        EXPECT_EQ(viewAt(grid.getRow(), grid.getColumn())->isVisible(),
                  !grid.getTopElement()->isJewelOrBomb());
}

// They hit, turn and carry each other.
TEST_F(CreatureViewTest, AllTogetherFollowEveryMove) {
    Legend legend = PIECES;
    // insert leaves existing letters alone, so a new one must not be among those of PIECES.
    legend.insert({{'i', {{.type = ElementType::FIRECRACKER, .isVertical = true}}},
                   {'h', {{.type = ElementType::HEDGEHOG, .drop = std::make_shared<ElementSpec>(ball(2))}}},
                   {'p', pig()},
                   {'k', ghostBomb(RED)}});
    open({"R G B f G B R h G", "G e B R G s R B f", "B R X _ - i B G R", "R m _ _ R G e B h",
          "G B f R k B R m G", "s G R e B - - R B", "R B h G R i f G p", "B f R B m G R s R",
          "G R B G r R B G B"},
         legend, [](LevelDesign& design) {
             supplyTopRow(design);
             design.colors = {RED, GREEN, BLUE};
             for (auto& point : design.supply)
                 point.options = {{.element = jewel(NONE), .max = 81, .weight = 90},
                                  {.element = of(ElementType::BUTTERFLY), .max = 6, .weight = 10}};
         });
    playRandomTaps(150);
}
