/*
 * Tests the tree of nodes: where nodes stand, in which order they are drawn, and what happens to
 * actions, timers and listeners when nodes or scenes come and go. Many tests change the tree from
 * inside a notice or a destructor, while the engine is still at work on that same tree. They check
 * that it gets through and that nobody is told too much. A parent owns its children, so a test
 * that needs a node after its removal holds a NodePtr.
 */
#include "tests/engine/engineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class NodeTest : public EngineTest {
protected:
    static void expectNear(Vec2 actual, Vec2 expected) {
        EXPECT_NEAR(actual.x, expected.x, 1e-6);
        EXPECT_NEAR(actual.y, expected.y, 1e-6);
    }

    // The pointer that is returned doesn't own the node; it is good as long as something else
    // does, usually the parent.
    Node* addNode(Node& parent, std::string name, int order = 0) {
        Node* node = parent.add(std::make_shared<Node>(Size{100, 50}), order);
        node->name = std::move(name);
        return node;
    }
};

TEST_F(NodeTest, StandsWhereItsTransformSays) {
    struct Case {
        const char* what;
        std::function<void(Node&)> change;
        Vec2 corner; // where the upper right corner (100, 50) is then, in the parent's space
    };
    const Case cases[] = {
        {"position names the anchor",
         [](Node& n) {
             // The anchor is the point (50, 25) of the node and stands at (200, 300). The corner
             // is another (50, 25) away, at (250, 325).
             n.setAnchor({0.5, 0.5});
         },
         {250, 325}},
        {"an anchor may lie outside",
         [](Node& n) {
             // This anchor is the point (200, -50), so the corner lies at (-100, 100) from it.
             n.setAnchor({2, -1});
         },
         {100, 400}},
        {"a clockwise quarter", [](Node& n) { n.setRotation(90); }, {250, 200}},
        {"scale around the anchor",
         [](Node& n) {
             // From the anchor, the corner at (50, 25) goes to (-50, 50).
             n.setAnchor({0.5, 0.5}), n.setScale(-1, 2);
         },
         {150, 350}},
        {"skew y of 180 mirrors left to right",
         [](Node& n) {
             // A skew of 180 degrees turns one axis right round: here (100, 50) becomes (-100,
             // 50), and in the next case (100, -50).
             n.setSkew({0, 180});
         },
         {100, 350}},
        {"skew x of 180 mirrors top to bottom",
         [](Node& n) {
             n.setSkew({180, 0});
         },
         {300, 250}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.what);
        Node node(Size{100, 50});
        node.setPosition({200, 300});
        test.change(node);
        expectNear(node.toParent().apply({100, 50}), test.corner);
    }
}

TEST_F(NodeTest, ChildrenStandInDrawingOrder) {
    addNode(*scene, "b", 1);
    addNode(*scene, "behind", -1);
    addNode(*scene, "a", 0);
    addNode(*scene, "c", 1);
    std::string order;
    for (const NodePtr& child : scene->children())
        order += child->name + " ";
    // "b" and "c" have the same order and keep the sequence in which they were added.
    EXPECT_EQ(order, "behind a b c ");
}

TEST_F(NodeTest, LeavingForGoodEndsAllThatGoesOnBelow) {
    const NodePtr parent = addNode(*scene, "parent")->shared_from_this();
    const NodePtr child = addNode(*parent, "child")->shared_from_this();
    child->run(sequence(delay(0.1), call(note("action"))));
    child->later(0.1, note("timer"));
    const Connection left = child->left().connect(note("left"));

    parent->removeFromParent();
    // Coming back must not revive anything: the half second would be enough for both the action
    // and the timer.
    scene->add(parent);
    seconds(0.5);
    EXPECT_THAT(notes, ElementsAre("left"));
}

TEST_F(NodeTest, ANoticeOfLeavingMayRemoveTheNodeOnceMore) {
    Node* parent = addNode(*scene, "parent");
    const NodePtr child = addNode(*parent, "child")->shared_from_this();
    const Connection left = child->left().connect([&] {
        notes.push_back("left");
        // The child is just being taken off the stage with its parent. This inner removal must not
        // tell it a second time.
        child->removeFromParent();
    });
    parent->removeFromParent();
    EXPECT_THAT(notes, ElementsAre("left"));
    EXPECT_FALSE(child->isOnStage());
    EXPECT_EQ(child->parent(), nullptr);
}

TEST_F(NodeTest, ANoticeOfEnteringMayRemoveTheParent) {
    const NodePtr parent = std::make_shared<Node>();
    const NodePtr first = addNode(*parent, "first")->shared_from_this();
    const NodePtr second = addNode(*parent, "second")->shared_from_this();
    // `first` is told before `second` and before the parent. Once its listener has removed the
    // parent, the other two are no longer entering, so they must hear nothing.
    const Connection removes = first->entered().connect([&] { parent->removeFromParent(); });
    const Connection connections[] = {second->entered().connect(note("second")),
                                      parent->entered().connect(note("parent"))};
    scene->add(parent);
    EXPECT_FALSE(second->isOnStage());
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(NodeTest, ANoticeOfLeavingMayReplaceTheScene) {
    Node* node = addNode(*scene, "node");
    const Connection left =
        node->left().connect([this] { machine.stage.replace(std::make_shared<Scene>()); });
    // If the test still held the scene, replacing it inside the notice wouldn't destroy it, and
    // the hard case would be missed: the scene goes while one of its nodes is being removed from
    // it.
    scene.reset(); // now only the stage keeps it alive
    node->removeFromParent();

    const auto leaving = std::make_shared<Scene>(), next = std::make_shared<Scene>();
    machine.stage.replace(leaving);
    const Connection leftScene =
        leaving->left().connect([this] { machine.stage.replace(std::make_shared<Scene>()); });
    // The notice of leaving starts another `replace` inside this one. The outer call wins, and the
    // scene of the inner one must not stay below it, as the empty stage after `pop` shows.
    machine.stage.replace(next);
    EXPECT_EQ(machine.stage.running(), next.get());
    machine.stage.pop();
    EXPECT_EQ(machine.stage.running(), nullptr);
}

TEST_F(NodeTest, WhatAClosureHeldMayStartAndStopOthersWhenItGoes) {
    Node* node = addNode(*scene, "node");
    const auto makeEnd = [&] {
        // A shared_ptr calls its deleter even for a null pointer, so this code runs when the last
        // closure that holds it goes. That may happen in the middle of the engine's own clearing
        // up. The twenty additions can make a list move its storage at that moment.
        return std::shared_ptr<void>(nullptr, [node](void*) {
            for (int i = 0; i < 20; ++i) {
                node->run(delay(1));
                node->onTouch({});
                node->later(1, [] {});
            }
            node->stopActions();
        });
    };
    node->run(call([end = makeEnd()] {}));
    // The action ends within these frames and lets its closure go while the node is still on the
    // stage. The three below are held until the node is removed or the test ends.
    frames(3);
    node->onTouch({.began = [end = makeEnd()](const Touch&) { return true; }});
    const Timer timer = node->every(0, [end = makeEnd()](double) {});
    node->run(sequence(delay(1), call([end = makeEnd()] {})));
    node->removeFromParent();
}

TEST_F(NodeTest, ANodeThatItsOwnActionsHoldGoesWhenItIsRemoved) {
    Node* node = addNode(*scene, "holds itself");
    const std::weak_ptr<Node> watched = node->weak_from_this();
    // The node holds the action, the action its closure, and the closure the node. Unless removal
    // drops actions and timers, this circle keeps the node alive for good.
    node->run(sequence(delay(1), call([held = node->shared_from_this()] {})));
    const Timer timer = node->every(0, [held = node->shared_from_this()](double) {});
    frames(1);
    node->removeFromParent();
    EXPECT_TRUE(watched.expired());
}

TEST_F(NodeTest, AnotherParentKeepsThePlaceAndWhatGoesOn) {
    Node* from = addNode(*scene, "from");
    from->setPosition({100, 200});
    Node* to = addNode(*scene, "to");
    to->setPosition({30, 40});
    to->setScale(2);
    Node* child = addNode(*from, "child");
    child->setPosition({10, 10});
    child->run(sequence(delay(0.1), call(note("went on"))));
    const Connection left = child->left().connect(note("left"));

    child->changeParent(*to);
    // The child stood at (100 + 10, 200 + 10) and must stay there. In the new parent, which is
    // moved and twice as large, that is the place (40, 85).
    expectNear(child->worldPosition(), {110, 210});
    seconds(0.2);
    // A change of parent on the same stage isn't leaving, so there is no "left" and the action
    // finishes.
    EXPECT_THAT(notes, ElementsAre("went on"));
}

TEST_F(NodeTest, ACopyHasTheLooksAndTheChildrenButNoneOfTheLife) {
    Node original(Size{10, 20});
    original.name = "window";
    original.setRotation(30);
    addNode(original, "second", 2);
    addNode(original, "first", 1);
    original.run(call(note("of the original")));

    const NodePtr copy = original.copy();
    EXPECT_EQ(copy->name, "window");
    EXPECT_EQ(copy->rotation(), 30);
    ASSERT_EQ(copy->children().size(), 2u);
    // The children were added in the reverse order; the copy has them in drawing order.
    EXPECT_EQ(copy->children()[0]->name, "first");
    scene->add(copy);
    // If the copy had taken over the action, it would be called in these frames.
    frames(2);
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(NodeTest, AScenePushedOverAnotherHoldsItWithoutNotice) {
    const Connection left = scene->left().connect(note("left"));
    const Connection entered = scene->entered().connect(note("entered"));
    scene->later(0.1, note("timer"));
    machine.stage.push(std::make_shared<Scene>());
    // The timer would be due after 0.1 seconds, but the time of a covered scene stands still.
    seconds(0.5);
    EXPECT_THAT(notes, ElementsAre());
    machine.stage.pop();
    seconds(0.2);
    // The timer goes on where it was held, and the scene isn't told that it entered again.
    EXPECT_THAT(notes, ElementsAre("timer"));
}

} // namespace
