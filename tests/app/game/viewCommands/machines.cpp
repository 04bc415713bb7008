// Tests the stream of water, and the machines that it starts.
#include "tests/app/game/shownBoard.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

ElementSpec numbered(ElementType type, int number) {
    return {.type = type, .number = number};
}
ElementSpec shooter(ElementType type, int distance) {
    return {.type = type, .heading = HeadingType::RIGHT, .distance = distance};
}

// A tap on the left side removes the snow that blocks the water.
class MachinesTest : public ShownBoardTest, protected LevelHud {
protected:
    // Expects single characters with one space between them: "G S S" has 5 characters, and (5 + 1)
    // / 2 gives 3 columns. The G below the first cell makes a pair with it that can be tapped, and
    // the rest of the second row is holes, so the water has to follow the first row.
    void openStream(const std::string& row) {
        const auto columns = static_cast<int>(row.size() + 1) / 2;
        std::string below = "G";
        for (int i = 1; i < columns; ++i)
            below += " #";
        open({row, below},
             {{'S', snow()},
              {'1', numbered(ElementType::KEY, 1)},
              {'a', numbered(ElementType::LOCK, 1)},
              {'2', numbered(ElementType::KEY, 2)},
              {'b', numbered(ElementType::LOCK, 2)},
              {'g', shooter(ElementType::GUN, 2)},
              {'c', shooter(ElementType::WATER_GUN, 2)}},
             [columns](LevelDesign& design) {
                 design.stream = StreamDesign{{{1, 1}}, {1, columns}};
             });
        events.clear();
        // Each open makes a new LevelView, so the display and the listener must be set again here.
        view->setHud(*this);
        view->setClearElementListener([this](const EntityPtr& entity) {
            // Jewels are left out, so that the lists in the tests show just the obstacles and
            // machines.
            if (entity->getType() != ElementType::JEWEL)
                events.emplace_back(keyOf(entity->getType()));
        });
        seconds(0.5);
    }
    // Goes into the same list as the cleared elements, which lets a test check that the exit comes
    // after them.
    void onThrougthExit() override { events.emplace_back("exit"); }

    // Looks at direct children only and compares positions exactly. Returns null when there is
    // none.
    const Node* childAt(Vec2 position) {
        const auto found = std::ranges::find(view->children(), position, &Node::position);
        return found == view->children().end() ? nullptr : found->get();
    }

    std::vector<std::string> events;
};

} // namespace

TEST_F(MachinesTest, TheWaterSetsOffOneAfterTheOther) {
    openStream("G S 1 a g 2 b R");
    ASSERT_TRUE(tap(1, 1));
    finishMove();
    // The gun's bullet hits the second key.
    EXPECT_THAT(events, ElementsAre("SNOW", "LOCK", "KEY", "GUN", "LOCK", "KEY", "exit"));
    seconds(2);
    expectShownAsPlayed("at the end");
}

TEST_F(MachinesTest, ACannonShootsTheWaterOnAndKeepsShooting) {
    openStream("G S c S S R");
    const size_t before = view->children().size();
    ASSERT_TRUE(tap(1, 1));
    finishMove();
    seconds(1);
    // One snow goes with the tap, and two with the cannon's shot over columns 4 and 5. The cannon
    // isn't in the list because it stays on the board.
    EXPECT_THAT(events, ElementsAre("SNOW", "SNOW", "SNOW", "exit"));
    expectShownAsPlayed("at the end");
    EXPECT_GT(view->children().size(), before);
    // Water in 1,1 alone is the state before the tap. The nodes of the later water and of the
    // cannon's shooting must all go, or they would pile up with each step back.
    view->water.reinit({{1, 1}}); // the player takes a step back
    EXPECT_EQ(view->children().size(), before);
}

TEST_F(MachinesTest, AGunThatPointsOffTheBoardLeavesNoBullet) {
    // The gun stands in the last column, so there is no cell for its bullet to fly to.
    openStream("G S g");
    ASSERT_TRUE(tap(1, 1));
    finishMove();
    seconds(1);
    EXPECT_THAT(events, Contains("GUN"));
    EXPECT_TRUE(std::ranges::none_of(
        view->children(), [](const NodePtr& child) { return child->name.starts_with("gun_bullet"); }));
}

TEST_F(MachinesTest, AMoveGoesOnWithoutTheViewsThatItMoves) {
    // Opens the level anew for each moment, so that the views vanish in a different phase of the
    // chain every time.
    for (double moment = 0.4; moment < 4 && !HasFailure(); moment += 0.15) {
        SCOPED_TRACE(moment);
        openStream("G S 1 a g 2 b c S R");
        ASSERT_TRUE(tap(1, 1));
        seconds(moment);
        // Collected first, because removing a view changes the map that is being walked through.
        std::vector<EntityView*> views;
        for (const auto& [id, shown] : view->getEntityViews())
            views.push_back(shown.get());
        for (EntityView* shown : views)
            view->removeEntityView(*shown);
        // Bullets are no entity views, so the loop above misses them. They are found by their
        // names.
        for (int id = 0; id < 100; ++id)
            if (Node* bullet = view->child("gun_bullet_" + std::to_string(id)))
                bullet->removeFromParent();
        finishMove();
        EXPECT_THAT(events, Contains("exit"));
    }
}

TEST_F(MachinesTest, WaterThatIsCutWhileItFlowsIsGone) {
    openStream("G S S");
    int arrivals = 0, cuts = 0;
    const size_t before = view->children().size();
    const WaterEdge edge{{1, 1}, {1, 2}, 0.1, WaterDirection::RIGHT};
    view->water.fillWaterWithAnimation(edge, [&] { ++arrivals; });
    // The second request is answered at once, without a second stream. The callback of the first
    // is still due, which makes 2 in the end.
    view->water.fillWaterWithAnimation(edge, [&] { ++arrivals; });
    EXPECT_EQ(arrivals, 1) << "there is water on its way already";
    seconds(0.15);
    // Names one cell twice and one that has no water. The callback must still come exactly once.
    view->water.cutWaters({{1, 2}, {1, 2}, {1, 3}}, [&] { ++cuts; });
    EXPECT_FALSE(view->water.hasWater({1, 2}));
    seconds(1);
    EXPECT_EQ(arrivals, 2);
    EXPECT_EQ(cuts, 1);
    EXPECT_EQ(view->children().size(), before);

    const CommandPtr drop = makeSequence(), flow = makeCommand(WaterFlow{{WaterStep{edge}}});
    // The flow can't begin before the empty sequence is finished, which happens by hand below.
    flow->setPrecommand(drop);
    view->pushViewCommand(makeSequence(flow));
    seconds(0.1);
    view->water.cutWaters({{1, 2}}, [] {}); // the water is still waiting for the drop
    drop->finish();
    seconds(1);
    // Water that was cut before it began must not appear, but its command has to end all the same,
    // or the move would hang.
    EXPECT_TRUE(flow->isFinished());
    EXPECT_FALSE(view->water.hasWater({1, 2}));
    EXPECT_EQ(view->children().size(), before);
}

TEST_F(MachinesTest, WaterThatStillWaitsEndsWithItsLevel) {
    openStream("G S S");
    CommandPtr flow = makeCommand(WaterFlow{{WaterStep{{{1, 1}, {1, 2}, 0.1, WaterDirection::RIGHT}}}});
    // Nobody finishes this sequence, so the flow waits for as long as its level exists.
    flow->setPrecommand(makeSequence());
    view->pushViewCommand(makeSequence(flow));
    seconds(0.1);
    // Gives up the test's own pointer. From here on, only the level can keep the command alive,
    // and the weak pointer shows whether it does.
    const std::weak_ptr<BaseCommand> left = std::exchange(flow, nullptr);
    openStream("G S S");
    EXPECT_TRUE(left.expired());
}

// At the end of a map, the way to the next one is drawn.
TEST_F(MachinesTest, WaterAndWhirlpoolsStandOffTheBoard) {
    openStream("G S S");
    int arrivals = 0;
    // The board has two rows, so 3,1 lies below it. The water is drawn there and reports its
    // arrival, but it doesn't count as water in hasWater.
    view->water.fakeFillWaterWithAnimcation({{2, 1}, {3, 1}, 0, WaterDirection::DOWN}, [&] { ++arrivals; });
    seconds(1);
    EXPECT_NE(childAt(view->getGridCenter({3, 1})), nullptr);
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(view->water.hasWater({3, 1}));

    view->water.addRewardLevelSign({100, 200});
    // The sign stands 12 above the position that was asked for.
    const Node* const sign = childAt({100, 212});
    ASSERT_NE(sign, nullptr);
    const Node* const whirl = sign->child("FileNode_1")->child("foam");
    const double before = whirl->rotation();
    seconds(0.5);
    EXPECT_NE(whirl->rotation(), before);
}
