// Tests how long pieces move, and in which order.
#include "app/event/eventBus.h"
#include "app/game/boardEvents.h"
#include "app/game/elementViews/bombView.h"
#include "app/game/elementViews/jewelView.h"
#include "app/models/account/userDefault.h"
#include "engine/layout/skeleton.h"
#include "tests/app/game/shownBoard.h"

#include <fmt/format.h>

namespace {

class MovesTest : public ShownBoardTest {
protected:
    // Plays a single command. Returns the seconds until it has finished.
    double play(const CommandPtr& command) {
        view->pushViewCommand(command);
        int count = 0;
        // Gives up after 600 frames, so a command that never ends returns 10 seconds instead of
        // blocking the test.
        for (; !command->isFinished() && count < 600; ++count)
            frames(1);
        return count / 60.0;
    }

    // The distance from where the piece rests. The cell must not be empty, since there would be no
    // view to ask.
    Vec2 off(int row, int column) {
        return viewAt(row, column)->position() - view->getGridCenter({row, column});
    }
};

// The tolerance in the tests is a multiple of this, because play() can only count whole frames.
constexpr double FRAME = 1.0 / 60;

} // namespace

TEST_F(MovesTest, AFallSpeedsUpAndEndsInABounce) {
    open({"R", "_", "_", "_"});
    const ElementPtr jewel = element(1, 1);
    EntityView& shown = *view->getEntityViewById(jewel->getId());
    DropElements drop;
    // Three steps of one row each, for the same jewel: 1 to 2, 2 to 3 and 3 to 4. Only the command
    // is played and the model isn't asked to move anything, so the view is held by reference and
    // compared with cell 4,1 below.
    for (int row = 1; row <= 3; ++row)
        drop.dropData.push_back({{DropType::NORMAL, {jewel}, row, 1, row + 1, 1}});
    // 0.088, then 0.084667, then 0.081 seconds.
    EXPECT_NEAR(play(makeCommand(drop)), 0.253667, 2 * FRAME);
    frames(6);
    EXPECT_GT(shown.scaleX(), 1.04) << "it lands with weight";
    EXPECT_LT(shown.scaleY(), 0.93);
    seconds(0.3);
    EXPECT_NEAR((shown.position() - view->getGridCenter({4, 1})).length(), 0, 1e-6);
    EXPECT_EQ(shown.scaleX(), 1);
}

TEST_F(MovesTest, PointsCountAtOnceAndRiseLater) {
    open({"R G"});
    int points = 0;
    view->setAddScoreListener([&points](int score) { points += score; });
    for (const bool isSmall : {true, false}) {
        view->pushViewCommand(makeCommand(ShowScore{
            .row = 1, .column = 2, .score = 250, .color = GREEN, .isSmall = isSmall, .delay = 0.5}));
        // The points must be there after two frames, although the label waits for half a second.
        frames(2);
        EXPECT_EQ(std::exchange(points, 0), 250);
        // The newest child is the label. The shared pointer keeps it alive after its removal, so
        // that its parent can still be checked.
        const NodePtr label = view->children().back();
        EXPECT_FALSE(label->isVisible());
        seconds(0.6);
        EXPECT_TRUE(label->isVisible());
        // "250" has three digits, each 17 wide in the small font and 22 in the large one: 51 or
        // 66.
        EXPECT_EQ(label->size().width, 3 * (isSmall ? 17 : 22));
        seconds(0.9);
        EXPECT_EQ(label->parent(), nullptr);
    }
}

TEST_F(MovesTest, EachRankOfPraiseHasItsWord) {
    open({"R G"});
    for (int rank = 1; rank <= 4; ++rank) {
        play(makeCommand(AddSpecialScoreAnimation{rank}));
        seconds(0.2);
        const std::string word = fmt::format("gameEffect/wenzi/praise{}.png", rank);
        // picturesOf cuts the name of a moving picture at its last underscore. These names have
        // none, so they can be compared whole.
        EXPECT_EQ(std::ranges::count(picturesOf(*view), word), 1) << word << " isn't shown";
        seconds(3);
    }
}

TEST_F(MovesTest, ALargeGroupGathersIntoItsBomb) {
    open({"R R R", "R R G", "B Y K"});
    ASSERT_TRUE(tap(1, 2));
    frames(2);
    // Searches by type, since the test doesn't know the id of the new bomb. The cast gives both
    // returns the same type, which the lambda needs.
    const auto bomb = [&] {
        for (const auto& [id, shown] : view->getEntityViews())
            if (isBombType(shown->getEntity()->getType()))
                return shown.get();
        return static_cast<EntityView*>(nullptr);
    };
    ASSERT_NE(bomb(), nullptr);
    // Now 14 frames have passed since the tap, and after the next wait 20. The bomb has to appear
    // between them.
    seconds(0.2);
    EXPECT_FALSE(bomb()->isVisible()) << "the jewels are still on their way";
    seconds(0.1);
    EXPECT_TRUE(bomb()->isVisible());
}

TEST_F(MovesTest, ANewBombMayBeSetOffOrPushedBeforeItIsSeen) {
    for (const bool isSetOff : {true, false}) {
        open({"G B Y", "R R R", "R R R"});
        ASSERT_TRUE(tap(3, 2));
        // Early enough that the bomb has a view, but the jewels are still gathering and it isn't
        // shown yet.
        frames(5);
        const ElementPtr made = element(3, 2);
        auto* const bomb = view->getView<BombView>(made->getId());
        ASSERT_NE(bomb, nullptr);
        if (isSetOff)
            bomb->ignite(); // as a butterfly does
        else
            bomb->shake(Direction::UP, 0);
        finishMove();
        seconds(1);
        // A bomb that was set off must lose its view, even if that happened before it appeared.
        // One that was pushed must come to rest in its cell.
        if (isSetOff)
            EXPECT_EQ(view->getEntityViewById(made->getId()), nullptr) << "it would stay for good";
        else
            EXPECT_NEAR(off(3, 2).length(), 0, 1e-9);
    }
}

TEST_F(MovesTest, WhatIsCollectedFliesIntoTheIconOfItsGoal) {
    // The goal is larger than the group of two, so the tap doesn't reach it.
    open({"R R", "G B"}, {},
         [](LevelDesign& design) { design.goals = {{.type = GoalType::JEWEL, .num = 10, .color = RED}}; });
    const Vec2 icon{300, 1100};
    view->setTargetViewPositions({icon});
    // A weak pointer, so that the test doesn't keep the piece alive and can see when it is gone.
    const std::weak_ptr<Node> flying = viewAt(1, 1)->weak_from_this();
    ASSERT_TRUE(tap(1, 1));
    Vec2 last;
    for (int i = 0; i < 600 && !flying.expired(); ++i) {
        // Remembers the last position before the node goes away. The world position is used
        // because the icon isn't given relative to the piece's parent.
        if (const NodePtr shown = flying.lock())
            last = shown->worldPosition();
        frames(1);
    }
    EXPECT_LT((last - icon).length(), 10);
}

TEST_F(MovesTest, AnimalsOfOneColourBlinkEachAtItsOwnMoment) {
    open({"K G K G K", "G K G K G", "K G K G K", "G K G K G", "K G K G K"});
    size_t most = 0, blinks = 0;
    for (int frame = 0; frame < 4 * 60; ++frame) {
        // Counts the shut eyes in this frame. Their sum over all frames shows that the animals
        // blink at all, and the largest count shows that they don't do it together.
        size_t shut = 0;
        for (const auto& [id, shown] : view->getEntityViews())
            shut += std::ranges::count(picturesOf(*shown), "skeletons/creatures/pinkEyesShut.png");
        most = std::max(most, shut);
        blinks += shut;
        frames(1);
    }
    // The board has 3 + 2 + 3 + 2 + 3 = 13 K. A shut eye counts again in each frame that shows it,
    // so the sum must be above 13.
    EXPECT_GT(blinks, 13u) << "each blinks once in four seconds";
    EXPECT_LE(most, 3u);
}

TEST_F(MovesTest, BombsThatTouchMergeBeforeTheyBurst) {
    std::vector<BombsIgnited> ignited;
    EventBindings events(eventBus());
    events.bind(eventType::ignite_bombs, [&](const BombsIgnited& bombs) { ignited.push_back(bombs); });
    open({"G B G B", "Y r c P", "G B G B"}, {{'r', rowBomb(RED)}, {'c', columnBomb(BLUE)}});
    ASSERT_TRUE(tap(2, 2));
    // Nothing may burst after 24 frames, but the merged pair must have done so after 33.
    seconds(0.4);
    EXPECT_TRUE(ignited.empty());
    seconds(0.15);
    ASSERT_EQ(ignited.size(), 1u);
    // One event for both bombs. Two events with one bomb each would mean that they burst without
    // merging.
    EXPECT_EQ(ignited[0].num, 2);
    EXPECT_EQ(ignited[0].level, 2);
    finishMove();
}

TEST_F(MovesTest, ElementsRecoilFromABlastOnceAWayAndComeBack) {
    open({"R G", "B Y"});
    viewAt(1, 1)->shake(Direction::UP, 0);
    viewAt(1, 1)->shake(Direction::UP, 0);
    frames(10);
    // Two pushes that add up would move it about twice as far.
    EXPECT_NEAR(off(1, 1).y, 8, 0.7) << "the second push was dropped";
    // Another direction is accepted while the first push is still running. Both have to be undone
    // completely, or the piece would stay beside its cell.
    viewAt(1, 1)->shake(Direction::LEFT, 0);
    seconds(1);
    EXPECT_NEAR(off(1, 1).length(), 0, 1e-9);
    EXPECT_EQ(viewAt(1, 1)->order(), viewAt(1, 1)->getOriginLocalZOrder());
}

TEST_F(MovesTest, ABlastLeavesAloneWhatFliesToItsGoal) {
    open({"R R", "G B"}, {},
         [](LevelDesign& design) { design.goals = {{.type = GoalType::JEWEL, .num = 10, .color = RED}}; });
    // Taken before the tap, because the view can't be found through its cell once the jewel has
    // been collected.
    EntityView& flying = *viewAt(1, 1);
    ASSERT_TRUE(tap(1, 1));
    frames(3);
    ASSERT_TRUE(flying.isLeaving());
    const int order = flying.order();
    flying.shake(Direction::UP, 0);
    EXPECT_EQ(flying.order(), order) << "it would pass behind the display";
}

TEST_F(MovesTest, AShuffleEndsTheHintsWobble) {
    open({"R R", "G B"});
    seconds(4.25);
    // Makes sure that the hint is running. Without a wobble, the last check would pass for no
    // reason.
    ASSERT_NE(viewAt(1, 1)->rotation(), 0);
    const int id = element(1, 1)->getId();
    EXPECT_NEAR(play(makeCommand(Rearrange{{{id, 2, 2}}, true})), 0.5, 2 * FRAME);
    EXPECT_EQ(view->getEntityViewById(id)->rotation(), 0);
}

TEST_F(MovesTest, EachBombCountsForTheDayOnce) {
    // Reads the stored counter anew at each call.
    const auto counted = [] { return userDefault()["sideBombKey"].integer(); };
    open({"g R R R", "G B R R"}, {{'g', rowBomb(GREEN)}});
    EXPECT_EQ(counted(), 1) << "the level begins with it";
    // A copy of the level with the green bomb still in 1,1, to be put back further down.
    const LevelModel before = model();
    // The five connected red jewels make a new bomb, which raises the count from 1 to 2.
    ASSERT_TRUE(tap(2, 3));
    finishMove();
    EXPECT_EQ(counted(), 2);
    view->createElementView(element(1, 1));
    EXPECT_EQ(counted(), 2) << "a copy that something draws is no new bomb";
    ASSERT_TRUE(tap(1, 1));
    finishMove();
    controler->restoreModel(before);
    controler->useBackStepProp([] {});
    seconds(1);
    // The step back has to make a view for the green bomb again, since the old one went off. This
    // must not count either.
    ASSERT_NE(viewAt(1, 1), nullptr);
    EXPECT_EQ(counted(), 2) << "nor is one that a step back brings back";
}

TEST_F(MovesTest, StepsLeftBecomeBombsOneAfterTheOther) {
    open({"R G B", "Y P K"});
    FinalConvertBombs bonus{.remainRound = 2};
    for (int column = 1; column <= 3; ++column) {
        const ElementPtr jewel = element(1, column);
        // The bomb is a new element with an id of its own. It takes over the jewel's colour and
        // cell by hand, as no rule of the game places it here.
        const auto bomb = newElement(rowBomb(jewel->getColor()), {environment, {}});
        bomb->setGrid(jewel->getGrid());
        bonus.converts.push_back({jewel, bomb});
    }
    int score = 0;
    view->setAddScoreListener([&](int points) { score += points; });
    EXPECT_GT(play(makeCommand(bonus)), 0.45) << "the last comet leaves then";
    seconds(2);
    EXPECT_EQ(score, 1500);
    for (const FinalConvert& convert : bonus.converts) {
        // The jewel's view must have gone, and the bomb's must be seen in its stead.
        EXPECT_EQ(view->getEntityViewById(convert.jewel->getId()), nullptr);
        EXPECT_TRUE(view->getEntityViewById(convert.bomb->getId())->isVisible());
    }
}

TEST_F(MovesTest, TheHintWaitsForFourQuietSeconds) {
    open({"R R", "G B"});
    // With the 5 frames from open, this is about 3.88 seconds, just before the hint. The next wait
    // leads to about 4.28, just after it.
    seconds(3.8);
    EXPECT_EQ(viewAt(1, 1)->rotation(), 0);
    seconds(0.4);
    EXPECT_NE(viewAt(1, 1)->rotation(), 0);
    // The green jewel has no partner, so it isn't part of the hint.
    EXPECT_EQ(viewAt(2, 1)->rotation(), 0);
    view->hints.disableClearHint();
    EXPECT_EQ(viewAt(1, 1)->rotation(), 0);
    // Longer than the usual wait, to show that the hint doesn't come back by itself.
    seconds(5);
    EXPECT_EQ(viewAt(1, 1)->rotation(), 0);
}
