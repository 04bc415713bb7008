#include "app/utils/helper.h"

#include "tests/app/ui/windowTest.h"

namespace {

NodePtr named(const char* name, std::vector<NodePtr> children = {}) {
    const auto node = std::make_shared<Node>();
    node->name = name;
    node->setChildren(std::move(children));
    return node;
}

TEST(Helper, FindsTheNodeNearestToTheRoot) {
    const NodePtr deep = named("a", {named("x", {named("y")})}), last = named("b", {named("x")});
    const NodePtr root = named("x", {deep, last});
    EXPECT_EQ(getChildByName(*root, "x"), last->child("x")); // what came last is asked first
    EXPECT_EQ(findNearest(*root, SiblingOrder::AS_DRAWN, [](const Node& node) { return node.child("x"); }),
              deep->child("x"));
    EXPECT_EQ(getChildByName(*root, "y"), deep->child("x")->child("y"));
    EXPECT_EQ(getChildByName(*root, "z"), nullptr);
}

TEST(Helper, SplitsSeconds) {
    const struct {
        double seconds;
        int hours, minutes, rest;
    } cases[] = {{3661, 1, 1, 1}, {59.9, 0, 0, 59}, {90000, 25, 0, 0}};
    for (const auto& [seconds, hours, minutes, rest] : cases) {
        const TimeSplit split = secondsToDate(seconds);
        EXPECT_EQ(split.hours, hours);
        EXPECT_EQ(split.minutes, minutes);
        EXPECT_EQ(split.seconds, rest);
    }
}

TEST_F(WindowTest, ANodeIsLiftedOutOfItsPlaceAndPutBack) {
    Node& home = *root().add(std::make_shared<Node>());
    home.setPosition({100, 100});
    Node& node = *home.add(std::make_shared<Node>(), 7);
    node.setPosition({10, 20});
    Node& above = *root().add(std::make_shared<Node>());
    const FormerPlace place = changeToParent(above, node);
    EXPECT_EQ(node.parent(), &above);
    EXPECT_EQ(node.position(), (Vec2{110, 120}));
    putBack(node, place);
    EXPECT_EQ(node.parent(), &home);
    EXPECT_EQ(node.position(), (Vec2{10, 20}));
    EXPECT_EQ(node.order(), 7);
}

} // namespace
