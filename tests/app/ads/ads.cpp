/*
 * Plays the phone's part for the ad service and checks what reaches the phone and what comes back
 * to the player. The fixture defines the phone's three ad functions, notes each call with its
 * arguments, and keeps the newest call so that a test can reply events to it later. A test loads a
 * player first, because without one the service answers at once and the phone hears nothing. Time
 * passes only through `seconds`, which is how the tests measure how long the service waits for a
 * silent phone.
 */
#include "app/ads/ads.h"

#include "app/models/account/playerInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "engine/phone/phone.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::Each;
using testing::ElementsAre;

namespace {

class AdsTest : public GameTest {
protected:
    explicit AdsTest(SystemKind system = SystemKind::ANDROID) : GameTest(system) {
        for (const std::string name : {"showAds", "hideAds", "hasAds"}) {
            // The name is captured by copy, since the handler is called long after this turn of
            // the loop has ended.
            machine.phone.define(name, [this, name](const Phone::Call& call) {
                notes.push_back(name + " " + writeJson(call.arguments));
                shown = call;
                // Only this question is answered at once. Calls that show an ad stay open until
                // the test replies through `shown`.
                if (name == "hasAds")
                    call.reply("true");
            });
        }
    }
    void logIn() { models().initFromDisk(""); }

    Ads& ads = ::ads();
    Phone::Call shown;
};

class DesktopAdsTest : public AdsTest {
protected:
    DesktopAdsTest() : AdsTest(SystemKind::OTHER) {}
};

TEST_F(AdsTest, TellThePhoneWhatToShowWhere) {
    logIn();
    ads.showBanner();
    ads.showNative();
    ads.showInterstitialBeforeFailure();
    ads.hideBanner();
    EXPECT_TRUE(ads.checkGift());
    // The settings of an ad travel as JSON text inside the JSON list of arguments, hence the
    // escaped quotes. The list also fixes the order of the calls and that there are no others.
    EXPECT_THAT(notes, ElementsAre(R"(showAds ["{\"type\":\"1\"}"])",
                                   R"(showAds ["{\"type\":\"2\",\"page\":\"pause\",\"x\":-1,\"y\":0,)"
                                   R"(\"width\":360,\"height\":300}"])",
                                   R"(showAds ["{\"type\":\"3\",\"page\":\"fail\"}"])", R"(hideAds ["1"])",
                                   R"(hasAds ["5",""])"));
}

TEST_F(AdsTest, EndWithARewardOrBringThePlayerBack) {
    logIn();
    // Each row gives the phone's replies in order and how often each callback may run. A repeated
    // "onRewarded" still counts once. In "the reward comes last", closing brings the player back,
    // and the late reward is still given, so both counts are 1.
    const struct {
        const char* what;
        AdType type;
        std::vector<std::string> events;
        int rewards, returns;
    } cases[] = {
        {"a film that was seen",
         AdType::VIDEO,
         {"onAdShown", "onRewarded", "onRewarded", "onAdClosed"},
         1,
         0},
        {"closed early", AdType::VIDEO, {"onAdClosed", "onAdClosed"}, 0, 1},
        {"the reward comes last", AdType::VIDEO, {"onAdClosed", "onRewarded"}, 1, 1},
        {"the phone has none", AdType::VIDEO, {""}, 0, 1},
        {"the phone says nothing", AdType::VIDEO, {}, 0, 1},
        {"a gift", AdType::GIFT, {"onAdShown", "onRewarded", "onAdClosed"}, 1, 0},
        {"closing earns it, too", AdType::GIFT, {"onAdClosed", "onRewarded"}, 1, 0},
        {"no gift", AdType::GIFT, {}, 0, 1},
    };
    for (const auto& [what, type, events, expectedRewards, expectedReturns] : cases) {
        SCOPED_TRACE(what);
        int rewards = 0, returns = 0;
        const auto reward = [&] { ++rewards; };
        const auto comeBack = [&] { ++returns; };
        type == AdType::VIDEO ? ads.showVideo(reward, comeBack) : ads.showGift(reward, comeBack);
        seconds(1);
        EXPECT_EQ(rewards + returns, 0);
        for (const std::string& event : events)
            shown.reply(event);
        // A return that the events cause must come with them, without any waiting. With no events
        // only time can bring the player back, so nothing may have happened yet.
        EXPECT_EQ(returns, events.empty() ? 0 : expectedReturns);
        // Nine seconds have now passed since the call, which is beyond the wait for a silent
        // phone. The counts also show that this wait adds no second return after a reply.
        seconds(8);
        EXPECT_EQ(rewards, expectedRewards);
        EXPECT_EQ(returns, expectedReturns);
    }
}

// No time passes in the game while a film covers it.
TEST_F(AdsTest, AFilmMayTakeSomeTimeToCome) {
    logIn();
    for (const bool comes : {true, false}) {
        bool isBack = false;
        ads.showVideo([] {}, [&] { isBack = true; });
        seconds(6);
        EXPECT_FALSE(isBack) << "it may still be loading";
        if (comes) {
            // Leaving the game and coming back tells the service that the film did come. The
            // player then isn't back 2.5 seconds later, but is after 3.5. Without these notices
            // the wait ends between 6 and 8.5 seconds after the call.
            machine.notices.wentToBackground();
            machine.notices.cameToForeground();
        }
        seconds(2.5);
        EXPECT_EQ(isBack, !comes);
        seconds(1);
        EXPECT_TRUE(isBack);
    }
}

TEST_F(AdsTest, AFilmRewardsOnlyWhoWatchedIt) {
    logIn();
    int rewards = 0;
    ads.showVideo([&] { ++rewards; }, [] {});
    models().initFromDisk("somebody else");
    // The call was made for the first player, so its reward is held back while another one is
    // loaded. The same reply counts once the first player is there again.
    shown.reply("onRewarded");
    EXPECT_EQ(rewards, 0);
    logIn();
    shown.reply("onRewarded");
    EXPECT_EQ(rewards, 1);
}

TEST_F(AdsTest, OfferTheFilmNowAndThenToThoseWhoHardlyPay) {
    logIn();
    int offers = 0;
    for (int i = 0; i < 2000; ++i)
        offers += ads.checkVideo();
    // About one check in ten makes an offer. Chance alone spreads the sum by roughly 13 around
    // 200, so a margin of 60 hardly ever fails by bad luck.
    EXPECT_NEAR(offers, 200, 60);
    EXPECT_THAT(notes, Each(R"(hasAds ["4","fail"])"));
    playerInfo().record.payAmount = 500;
    for (int i = 0; i < 200; ++i)
        EXPECT_FALSE(ads.checkVideo());
}

TEST_F(AdsTest, WaitForThePlayersProgress) {
    bool isRewarded = false, isBack = false;
    ads.showVideo([&] { isRewarded = true; }, [&] { isBack = true; });
    ads.hideBanner();
    EXPECT_FALSE(ads.checkGift());
    EXPECT_TRUE(isBack && !isRewarded);
    // Starts with a text that differs from the expected one, so the check below also proves that
    // the callback ran.
    std::string event = "none";
    ads.showAds({.type = AdType::BANNER, .callback = [&](const std::string& text) { event = text; }});
    EXPECT_EQ(event, "");
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(DesktopAdsTest, GiveTheGiftAndNeverAskThePhone) {
    logIn();
    bool isGiven = false;
    EXPECT_TRUE(ads.checkGift());
    ads.showGift([&] { isGiven = true; }, [] {});
    EXPECT_TRUE(isGiven);
    // One try would prove little, because on a phone the offer depends on chance.
    for (int i = 0; i < 200; ++i)
        EXPECT_FALSE(ads.checkVideo());
    ads.showBanner();
    EXPECT_THAT(notes, ElementsAre());
}

} // namespace
