/*
 * Checks the flights of rewards to their counters: when each leaf or item lands, when the whole
 * animation ends, and which numbers are shown on the way. The fixture runs frame by frame and
 * keeps the time passed, and callbacks made from it note that time in lists. Rewards are booked
 * before their flight starts, so a counter begins below the real total and rolls up to it. Several
 * tests also make sure that no node is left behind in the scene.
 */
#include "app/ui/award/awardAnimation.h"

#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/ui/award/awardCounters.h"
#include "app/utils/helper.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class AwardTest : public WindowTest {
protected:
    // Returns a callback that records the time of each call, in tenths of a second since the start.
    AwardCallback clock(std::vector<int>& times) {
        // Adding 0.5 before the cut rounds to the nearest tenth: 0.83 s gives 8. The list is held
        // by reference and must outlive the animation.
        return [this, &times] { times.push_back(static_cast<int>(passed * 10 + 0.5)); };
    }
    void play(double time) {
        for (int i = 0; i < time * 60; ++i) {
            // Time is added before the frame runs, so a callback sees the moment its frame ends.
            // It adds up over several calls until a test sets it back.
            passed += 1.0 / 60;
            frames(1);
        }
    }
    int id(std::string_view codename) const { return itemConfig().idEnum(codename); }

    double passed = 0;
    std::vector<int> landed, ended;
};

TEST_F(AwardTest, LeavesFlyToTheirCounterWhichRollsUp) {
    std::vector<int> shown;
    EventBindings bindings(eventBus());
    bindings.bind(eventType::update_silver_value, [&](int value) { shown.push_back(value); });
    const int silver = getSilver();
    playAwardSilverAnimation(3, {360, 640}, clock(ended), clock(landed));
    // Runs 41 frames, which ends shortly before the first leaf lands at about 0.8 s; the counter
    // must not move before that.
    play(0.68);
    EXPECT_TRUE(shown.empty());
    play(3);
    EXPECT_THAT(landed, ElementsAre(8, 9, 10));
    ASSERT_EQ(ended.size(), 1u);
    EXPECT_GT(ended[0], 10);
    ASSERT_FALSE(shown.empty());
    // The player already owns the three leaves, so counting starts at the total less 3.
    EXPECT_EQ(shown.front(), silver - 3);
    EXPECT_EQ(shown.back(), silver);
    EXPECT_TRUE(std::is_sorted(shown.begin(), shown.end()));
    // One value is sent per frame for about 1.1 s, which makes about 66.
    EXPECT_NEAR(static_cast<double>(shown.size()), 1.1 * 60, 3);
}

// Two rewards may be counted at the same time, and gold may be spent meanwhile.
TEST_F(AwardTest, CountersOnlyRiseWithRewardsAndEndWithTheTruth) {
    int shown = 0;
    EventBindings bindings(eventBus());
    bindings.bind(eventType::update_gold_value, [&](int value) {
        // Fails on any step back, for instance if the second flight began again from a lower
        // number than the first had reached.
        EXPECT_GE(value, shown);
        shown = value;
    });
    const auto receive = [&](int count) {
        receiveItems(newBagItem({{id("jinYeZi"), count}}, ItemEvent::LEVEL_SUCCESS));
    };
    receive(100);
    playAwardGoldAnimation(100, {360, 640}, {});
    play(0.5);
    receive(1);
    playAwardGoldAnimation(1, {360, 640}, {});
    play(3);
    EXPECT_EQ(shown, getGold());

    receive(50); // without any flight, since its window has closed
    play(4);
    EXPECT_EQ(shown, getGold());
    receive(10);
    playAwardGoldAnimation(10, {360, 640}, {});
    play(1);
    minusGold(60); // spent while it is being counted
    // Spending may lower the number, so the check for rising values starts afresh here.
    shown = 0;
    play(2);
    EXPECT_EQ(shown, getGold());
}

// The second reward comes while the first one is counted, or when its counter is about to go.
TEST_F(AwardTest, ABrightCounterCountsToItsEnd) {
    AwardCounters counters(sceneManager().getCurrentScene()->life);
    // At 1.0 s the first reward is still being counted; at 2.2 s its counter is near its end and
    // has to stay for the second.
    for (const double second : {1.0, 2.2}) {
        SCOPED_TRACE(second);
        const auto receive = [&] {
            receiveItems(newBagItem({{id("lvYeZi"), 500}}, ItemEvent::LEVEL_SUCCESS));
            counters.fly({{id("lvYeZi"), 500}}, {360, 640});
        };
        receive();
        std::string shown;
        for (int frame = 0; frame < 6 * 60; ++frame) {
            if (frame == static_cast<int>(second * 60))
                receive();
            // Looked up anew in each frame, since the counter removes itself. The last text seen
            // is kept and compared once it has gone.
            if (Node* const counter = getChildByName(root(), "coins"))
                shown = part<Label>(*counter, "text").text();
            frames(1);
        }
        EXPECT_EQ(shown, std::to_string(getSilver()));
        EXPECT_EQ(root().children().size(), 0u);
    }
}

TEST_F(AwardTest, RewardsFollowOneAnotherAndEndTogether) {
    const struct {
        const char* what;
        std::vector<AwardItem> awards;
        std::vector<int> landed;
    } cases[] = {
        {"nothing", {}, {}},
        {"one gold leaf of a board that is worth nothing", {{id("jinYeZiClient"), 0, 15}}, {}},
        {"two of one kind", {{id("tiLi"), 1}, {id("tiLi"), 1}}, {8, 10}},
        {"three items", {{id("muChui"), 1}, {id("houTui"), 1}, {id("jia5Bu"), 1}}, {8, 10, 11}},
        {"many of one", {{id("muChui"), 1000}}, {8, 9, 10, 11, 12}},
    };
    for (const auto& [what, awards, expected] : cases) {
        SCOPED_TRACE(what);
        passed = 0;
        landed.clear();
        ended.clear();
        playAwardAnimation(awards, {360, 640}, clock(ended), clock(landed));
        // Only an empty list calls back before the function returns; otherwise the end comes with
        // a later frame.
        EXPECT_EQ(ended.size(), awards.empty() ? 1u : 0u);
        play(4);
        EXPECT_EQ(landed, expected);
        EXPECT_EQ(ended.size(), 1u);
        EXPECT_EQ(root().children().size(), 0u);
    }
}

TEST_F(AwardTest, StarsCallBackWhenTheLastOneSetsOff) {
    playAwardStarAnimation(0, {360, 640}, clock(ended));
    playAwardStarAnimation(3, {360, 640}, clock(ended));
    play(4);
    // No stars call back at once, at 0. With three, the last one sets off after about 0.3 s, well
    // before the flights are over.
    EXPECT_THAT(ended, ElementsAre(0, 3));
    EXPECT_EQ(root().children().size(), 0u);
}

TEST_F(AwardTest, EndsWithItsScene) {
    playAwardAnimation({{id("lvYeZi"), 5}}, {360, 640}, clock(ended));
    play(0.5);
    // The new scene replaces the old one in mid-flight, before the first landing. The callback
    // must not come afterwards, as it may refer to things of the old scene.
    openScene();
    play(4);
    EXPECT_TRUE(ended.empty());
}

} // namespace
