#include "app/utils/helper.h"

#include "app/game/define/chance.h"
#include "app/utils/invalidWordHelper.h"
#include "app/utils/pool.h"
#include "app/utils/profiler.h"
#include "engine/files/files.h"
#include "tests/app/ui/windowTest.h"

#include <fstream>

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
    EXPECT_EQ(getChildByName(*root, "x"), last->child("x")); // the child that was added last is found first
    EXPECT_EQ(findNearest(*root, SiblingOrder::AS_DRAWN, [](const Node& node) { return node.child("x"); }),
              deep->child("x"));
    EXPECT_EQ(getChildByName(*root, "y"), deep->child("x")->child("y"));
    EXPECT_EQ(getChildByName(*root, "z"), nullptr);
}

TEST(Helper, DrawsByWeight) {
    struct Offer {
        int weight;
    };
    struct Script {
        int drawn;
        int random(int low, int high) const {
            EXPECT_EQ(low, 1);
            EXPECT_EQ(high, 4);
            return drawn;
        }
    };
    std::vector<size_t> drawn;
    for (int i = 1; i <= 4; ++i)
        drawn.push_back(drawByWeight(Script{i}, std::vector<Offer>{{1}, {0}, {3}}));
    EXPECT_EQ(drawn, (std::vector<size_t>{0, 2, 2, 2}));
}

TEST_F(WindowTest, UnwantedWordsBecomeStars) {
    std::filesystem::create_directory(playerFolder.path / "config");
    std::ofstream(playerFolder.path / "config/invalidWord.json") << R"(["bad", "*x"])";
    EXPECT_EQ(filterInvalidWords("bad badx"), "bad badx"); // the game's own list is empty
    machine.files.searchFirst(playerFolder.path);
    EXPECT_EQ(filterInvalidWords("bad badx"), "* *");
}

TEST_F(WindowTest, APoolGivesBackWhatCameLast) {
    struct Thing {
        int resets = 0;
        void reset() { ++resets; }
    };
    Pool<Thing> pool([] { return std::make_shared<Thing>(); }, 2);
    const auto first = pool.obtain(), second = pool.obtain(), third = pool.obtain();
    for (const auto& thing : {first, second, third})
        pool.free(thing);
    EXPECT_EQ(third->resets, 1);
    EXPECT_EQ(pool.getNumberOfFreeObjects(), 2u);
    EXPECT_EQ(pool.obtain(), second);
}

TEST_F(WindowTest, TheProfilerPrintsAnAverage) {
    Profiler profiler;
    for (const double length : {1.0, 2.0})
        profiler.doFunc("work", [&] { clock->advance(length); });
    profiler.endTime("nothing");
    EXPECT_EQ(logLines.back(), "<>: 2.000000 1.500000 [work]");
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
