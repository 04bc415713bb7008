/*
 * Runs actions on a node of the running scene and checks where they lead and in which order
 * callbacks are called. Time passes only when a test asks for it, by `frames`, `seconds` or
 * `machine.advance`, so positions can be computed beforehand. Callbacks write into the shared
 * `notes`, whose order is part of what is tested.
 */
#include "tests/engine/engineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class ActionTest : public EngineTest {
protected:
    Node* node = scene->add(std::make_shared<Node>());
};

TEST_F(ActionTest, NothingRunsInsideTheCallThatAskedForIt) {
    node->later(0, [this] {
        notes.push_back("timer");
        // Both requests are made while a frame is running, and even without any delay they must
        // wait for the next.
        node->run(call(note("action")));
        node->later(0, note("next"));
        notes.push_back("asked");
    });
    EXPECT_THAT(notes, ElementsAre());
    frames(1);
    EXPECT_THAT(notes, ElementsAre("timer", "asked"));
    frames(1);
    // The action was asked for first but comes last: in a frame, timers are called before actions.
    EXPECT_THAT(notes, ElementsAre("timer", "asked", "next", "action"));
}

TEST_F(ActionTest, AStepHandsItsSpareTimeToTheNext) {
    node->run(sequence(delay(0.25), moveTo(1, {100, 0}), moveBy(1, {0, 50})));
    // The delay takes 0.25, and the other 0.5 go to the first move, which gets to 50. The next
    // second gives 0.5 to finish it and 0.5 to the second move, which gets to half of its 50.
    machine.advance(0.75);
    EXPECT_NEAR(node->position().x, 50, 1e-9);
    machine.advance(1);
    EXPECT_NEAR(node->position().x, 100, 1e-9);
    EXPECT_NEAR(node->position().y, 25, 1e-9);
}

TEST_F(ActionTest, EndsWhereItSays) {
    struct Case {
        const char* what;
        Action action;
        Vec2 halfway, end;
    };
    // All cases last one second, so halfway is at 0.5. In the first, the short move is then
    // complete: x is 5 + 0 + 5 = 10 and y is 0 + 10 + 5 = 15. The curve is at y = (3 * 100 + 3 *
    // 100) / 8 = 75, and the slow start has covered 0.5 squared, a quarter of the way.
    const Case cases[] = {
        {"relative moves add up",
         together(moveBy(1, {10, 0}), moveBy(1, {0, 20}), moveBy(0.5, {5, 5})),
         {10, 15},
         {15, 25}},
        {"jump", jumpTo(1, {100, 0}, 40, 1), {50, 40}, {100, 0}},
        {"two hops", jumpTo(1, {100, 20}, 40, 2), {50, 10}, {100, 20}},
        {"curve", bezierTo(1, {0, 100}, {100, 100}, {100, 0}), {50, 75}, {100, 0}},
        {"eased", easeSineInOut(moveTo(1, {100, 0})), {50, 0}, {100, 0}},
        {"slow start", easeIn(moveTo(1, {100, 0}), 2), {25, 0}, {100, 0}},
        {"at twice the speed", speed(2, sequence(delay(1), moveTo(1, {100, 0}))), {0, 0}, {100, 0}},
        {"repeated", repeat(4, moveBy(0.25, {10, 0})), {20, 0}, {40, 0}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.what);
        node->setPosition({0, 0});
        EXPECT_DOUBLE_EQ(test.action.duration(), 1);
        const RunningAction running = node->run(test.action);
        for (const Vec2 expected : {test.halfway, test.end}) {
            for (int frame = 0; frame < 30; ++frame)
                machine.advance(1.0 / 60);
            EXPECT_NEAR(node->position().x, expected.x, 1e-6);
            EXPECT_NEAR(node->position().y, expected.y, 1e-6);
        }
        // Sixty steps of 1/60 need not add up to exactly 1, but the action must be over all the
        // same.
        EXPECT_FALSE(running.isRunning());
    }
}

TEST_F(ActionTest, AMovementAloneLandsExactlyOnItsTarget) {
    const Vec2 target{100.1, -0.7};
    const Action moves[] = {easeBackOut(moveTo(0.3, target)), bezierTo(0.3, {7.7, 9.1}, {0.3, 3.3}, target),
                            jumpTo(0.3, target, 33.3, 3)};
    for (const Action& move : moves) {
        node->setPosition({0.1, 0.2});
        node->setScale(0.1);
        node->setRotation(350.1);
        node->setOpacity(0.1);
        node->run(move);
        node->run(easeBackOut(scaleTo(0.3, 0.7)));
        node->run(easeBackOut(rotateTo(0.3, 10.3)));
        node->run(easeSineInOut(fadeTo(0.3, 200.3)));
        seconds(0.4);
        // These comparisons are exact on purpose. Values such as 100.1 and 0.7 have no exact
        // binary form, so adding up a difference could miss them by a last digit.
        EXPECT_EQ(node->position(), target);
        EXPECT_EQ(node->scaleX(), 0.7);
        EXPECT_EQ(node->rotation(), 10.3);
        EXPECT_EQ(node->opacity(), 200.3);
    }
}

TEST_F(ActionTest, WhatFollowsRemoveSelfAtOnceIsStillDone) {
    // Steps that take no time still run in the turn that removes the node. The delay needs another
    // turn, which no longer comes.
    node->run(sequence(removeSelf(), call(note("done")), delay(0.01), call(note("too late"))));
    frames(5);
    EXPECT_THAT(notes, ElementsAre("done"));
}

TEST_F(ActionTest, ACallbackMayEndItsOwnerAndWhatWouldFollow) {
    // Unlike `removeSelf`, a removal from inside a callback ends the sequence at once, so not even
    // the next instant step is done.
    node->run(sequence(call([this] { node->removeFromParent(); }), call(note("after the end"))));
    Node* other = scene->add(std::make_shared<Node>());
    other->run(sequence(call([other] { other->stopActions(); }), call(note("after the stop"))));
    frames(2);
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(ActionTest, AFailingCallbackIsReportedAndTheRestGoesOn) {
    machine.errors.hook = [this](const ErrorReport& report) { notes.push_back(report.message); };
    node->run(sequence(call([] { throw std::runtime_error("broken"); }), call(note("next step"))));
    node->run(call(note("other action")));
    frames(1);
    // After the exception, its own sequence goes on before the other action has its turn.
    EXPECT_THAT(notes, ElementsAre("broken", "next step", "other action"));
}

TEST_F(ActionTest, RunsOnlyOnTheRunningStage) {
    const NodePtr apart = std::make_shared<Node>();
    apart->run(moveBy(1, {60, 0}), 7);
    frames(10);
    EXPECT_EQ(apart->position().x, 0);
    scene->add(apart);
    // Time off the stage doesn't count: 30 frames are half a second, so both the place and
    // `elapsed` stand at half.
    frames(30);
    EXPECT_NEAR(apart->position().x, 30, 1e-6);
    EXPECT_EQ(apart->runningActions(), 1);
    EXPECT_NEAR(apart->actionByTag(7).elapsed(), 0.5, 1e-6);
    apart->stopAction(7);
    EXPECT_EQ(apart->runningActions(), 0);
}

} // namespace
