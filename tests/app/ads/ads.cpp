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
            machine.phone.define(name, [this, name](const Phone::Call& call) {
                notes.push_back(name + " " + writeJson(call.arguments));
                shown = call;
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
    EXPECT_THAT(notes, ElementsAre(R"(showAds ["{\"type\":\"1\"}"])",
                                   R"(showAds ["{\"type\":\"2\",\"page\":\"pause\",\"x\":-1,\"y\":0,)"
                                   R"(\"width\":360,\"height\":300}"])",
                                   R"(showAds ["{\"type\":\"3\",\"page\":\"fail\"}"])", R"(hideAds ["1"])",
                                   R"(hasAds ["5",""])"));
}

TEST_F(AdsTest, RewardOnlyWhatEarnsOne) {
    logIn();
    int rewards = 0, gifts = 0;
    ads.showVideo([&] { ++rewards; });
    shown.reply("onAdClosed");
    EXPECT_EQ(rewards, 0);
    for (int report = 0; report < 3; ++report)
        shown.reply("onRewarded");
    EXPECT_EQ(rewards, 1);
    ads.showGift([&] { ++gifts; });
    shown.reply("onAdShown");
    EXPECT_EQ(gifts, 0);
    shown.reply("onRewarded");
    shown.reply("onAdClosed");
    EXPECT_EQ(gifts, 1);
}

TEST_F(AdsTest, AFilmRewardsOnlyWhoWatchedIt) {
    logIn();
    int rewards = 0;
    ads.showVideo([&] { ++rewards; });
    models().initFromDisk("somebody else");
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
    EXPECT_NEAR(offers, 200, 60);
    EXPECT_THAT(notes, Each(R"(hasAds ["4","fail"])"));
    playerInfo().record.payAmount = 500;
    for (int i = 0; i < 200; ++i)
        EXPECT_FALSE(ads.checkVideo());
}

TEST_F(AdsTest, WaitForThePlayersProgress) {
    bool isRewarded = false;
    ads.showVideo([&] { isRewarded = true; });
    ads.hideBanner();
    EXPECT_FALSE(ads.checkGift());
    EXPECT_FALSE(isRewarded);
    std::string event = "none";
    ads.showAds({.type = AdType::BANNER, .callback = [&](const std::string& text) { event = text; }});
    EXPECT_EQ(event, "");
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(DesktopAdsTest, GiveTheGiftAndNeverAskThePhone) {
    logIn();
    bool isGiven = false;
    EXPECT_TRUE(ads.checkGift());
    ads.showGift([&] { isGiven = true; });
    EXPECT_TRUE(isGiven);
    for (int i = 0; i < 200; ++i)
        EXPECT_FALSE(ads.checkVideo());
    ads.showBanner();
    EXPECT_THAT(notes, ElementsAre());
}

} // namespace
