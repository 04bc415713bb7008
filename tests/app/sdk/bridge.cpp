/*
 * Runs the bridge to the phone, and the channel and crash tags that depend on it, against a phone
 * whose replies are scripted. The fixture defines each reply first and only then asks for features
 * and version, so a test starts with both known and may redefine a method to change later replies.
 * Tags end up in a list that the tests compare in order. Two plain tests on countdown text and
 * game modes need no phone.
 */
#include "app/sdk/bridge.h"

#include "app/boot/gameMode.h"
#include "app/fendo/tags.h"
#include "app/scenes/story/storyScene.h"
#include "app/screens/sceneManager.h"
#include "app/sdk/channelsDef.h"
#include "app/utils/commonUtil.h"
#include "engine/phone/reports.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct NotedCrashReporter final : CrashReporter {
    explicit NotedCrashReporter(std::vector<int>& list) : tags(list) {}
    void setTag(int tagId) override { tags.push_back(tagId); }
    std::vector<int>& tags;
};

class BridgeTest : public GameTest {
protected:
    // The replies are defined for a desktop too, so its test shows that they go unused there, not
    // that they are lacking.
    explicit BridgeTest(SystemKind system = SystemKind::ANDROID) : GameTest(system) {
        machine.phone.crashReporter = std::make_unique<NotedCrashReporter>(tags);
        answer("getRuntimeFeature", R"({"fendo": true, "fendoex": false, "miguPay": 1, "deviceInfo": null})");
        answer("getRuntimeVersion", "2.3");
        answer("getPlatformConfig", "5");
        ::bridge().askFeatures();
        bridge().askRuntimeVersion();
    }
    void answer(const std::string& method, const std::string& text) {
        // The text is captured by value, because the phone may call back long after this method
        // has returned.
        machine.phone.define(method, [text](const Phone::Call& call) { call.reply(text); });
    }

    std::vector<int> tags;
};

struct DesktopBridgeTest : BridgeTest {
    DesktopBridgeTest() : BridgeTest(SystemKind::OTHER) {}
};

TEST_F(BridgeTest, KnowsWhatThePhoneCanDo) {
    const Bridge& bridge = ::bridge();
    EXPECT_TRUE(bridge.hasFeature("fendo"));
    EXPECT_TRUE(bridge.hasFeature("miguPay"));
    // False, null and a key that is not in the reply all count as not having the feature, while
    // the number 1 counts as having it.
    for (const auto* off : {"fendoex", "deviceInfo", "chargeType"})
        EXPECT_FALSE(bridge.hasFeature(off)) << off;
    EXPECT_EQ(bridge.runtimeVersion(), "2.3");
    // A reply that can't be parsed drops the features known before; it does not leave the old ones
    // in force.
    answer("getRuntimeFeature", "broken {");
    ::bridge().askFeatures();
    EXPECT_FALSE(bridge.hasFeature("fendo"));
}

TEST_F(BridgeTest, TagsPlacesThatHaveATag) {
    for (const auto* place :
         {"main", "gameScene_23", "gameScene_24", "gameScene_30", "gameScene_31", "gameScene_37", ""})
        fendoSetTag(place);
    // Opening a scene sets its tag by itself. Seven named places and this scene give only six
    // tags, so places without one are passed over.
    sceneManager().openScene<StoryScene>({});
    EXPECT_THAT(tags, ElementsAre(47575, 47666, 47668, 47674, 47676, 47578));
}

TEST_F(BridgeTest, AsksForTheChannelUntilItIsKnown) {
    // An empty reply is not remembered, so the next call asks again. Once "5" has given a channel,
    // the later "1" changes nothing.
    answer("getPlatformConfig", "");
    EXPECT_EQ(channelsDef().getCurrentChannelId(), Channel::NONE);
    answer("getPlatformConfig", "5");
    EXPECT_EQ(channelsDef().getCurrentChannelId(), Channel::VAREK);
    answer("getPlatformConfig", "1");
    EXPECT_EQ(channelsDef().getCurrentChannelId(), Channel::VAREK);
}

TEST_F(BridgeTest, AChannelThatIsToldLateIsKept) {
    Phone::Call asked;
    // Keeps the call without replying, so that the reply can come after the first question has
    // already returned NONE.
    machine.phone.define("getPlatformConfig", [&](const Phone::Call& call) { asked = call; });
    EXPECT_EQ(channelsDef().getCurrentChannelId(), Channel::NONE);
    asked.reply("5");
    EXPECT_EQ(channelsDef().getCurrentChannelId(), Channel::VAREK);
}

TEST_F(DesktopBridgeTest, AsksNothingOffAndroid) {
    EXPECT_FALSE(::bridge().hasFeature("fendo"));
    EXPECT_EQ(bridge().runtimeVersion(), "unknown");
    EXPECT_EQ(channelsDef().getCurrentChannelId(), Channel::DESKTOP);
    fendoSetTag("main");
    EXPECT_THAT(tags, ElementsAre());
}

TEST(CommonUtil, CountsDownInHoursMinutesAndSeconds) {
    // 3725 is 1 * 3600 + 2 * 60 + 5. Hours are not wrapped into days and may take more than two
    // digits.
    EXPECT_EQ(getCountDownStr(3725), "01:02:05");
    EXPECT_EQ(getCountDownStr(360000), "100:00:00");
}

// One object goes through all modes, so release has to switch off what dev switched on. Another
// name, such as "anything", still leaves strength unlimited.
TEST(GameMode, AReleaseHelpsNobody) {
    GameMode mode;
    mode.setMode("dev");
    EXPECT_TRUE(mode.unlimitedStrength && mode.unlimitedProp && !mode.guideEnabled);
    mode.setMode("anything");
    EXPECT_TRUE(mode.unlimitedStrength);
    mode.setMode("release");
    EXPECT_FALSE(mode.unlimitedStrength || mode.unlimitedLevel || mode.unlimitedProp ||
                 mode.recordingEnabled || mode.debug);
    EXPECT_TRUE(mode.guideEnabled);
}

} // namespace
