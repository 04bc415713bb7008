/*
 * Checks how named methods of the phone are defined, asked and called. `ask` returns an answer
 * that is given at once, or else an empty text, while `call` passes answers to a callback whenever
 * they come. The last test uses the methods that exist without any `define`.
 */
#include "engine/phone/phone.h"

#include "tests/engine/engineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class PhoneTest : public EngineTest {
protected:
    Phone& phone = machine.phone;
    Phone::Answer noteAnswer = [this](const std::string& text) { notes.push_back(text); };
};

TEST_F(PhoneTest, AMethodAnswersAtOnceOrLaterOrNever) {
    phone.define("hasAds", [](const Phone::Call& call) {
        // Two arguments are given, so `text(2)` asks for one that is missing and gets an empty
        // text.
        call.reply(call.text(0) == "4" && call.text(1) == "fail" && call.text(2) == "" ? "true" : "false");
    });
    EXPECT_EQ(phone.ask("hasAds", {"4", "fail"}), "true");
    EXPECT_EQ(phone.ask("hasAds", {"4"}), "false");

    Phone::Call shown;
    // The copy outlives the call, which lets the test answer later.
    phone.define("showAds", [&](const Phone::Call& call) { shown = call; });
    EXPECT_EQ(phone.ask("showAds", {"{}"}), "");
    // `ask` has returned already, so nobody receives this.
    shown.reply("too late for the question");
    phone.call("showAds", {"{}"}, noteAnswer);
    EXPECT_THAT(notes, ElementsAre());
    // One call may be answered more than once.
    shown.reply("onRewarded");
    shown.reply("onAdClosed");
    EXPECT_THAT(notes, ElementsAre("onRewarded", "onAdClosed"));
}

TEST_F(PhoneTest, AMissingMethodAndAFailingAnswerAreTold) {
    machine.log.setSink([&](std::string_view line) { notes.emplace_back(line); });
    machine.errors.hook = [&](const ErrorReport& report) { notes.push_back(report.message); };
    EXPECT_EQ(phone.ask("makeTea"), "");
    // The exception must reach the error hook and not the caller of `call`.
    phone.call("getDevicesID", {}, [](const std::string&) { throw std::runtime_error("spilt"); });
    EXPECT_THAT(notes, ElementsAre(HasSubstr("makeTea"), "spilt"));
}

TEST_F(PhoneTest, ADesktopHasStandIns) {
    const std::string id = phone.ask("getDevicesID");
    EXPECT_GT(id.size(), 8u);
    EXPECT_EQ(phone.ask("getDevicesID"), id);
    EXPECT_TRUE(parseJson(phone.ask("getRuntimeFeature")).value.isObject());

    phone.call("registerNetworkStatusHandler", {}, noteAnswer);
    phone.call("showAds", {"{}"}, noteAnswer);
    // The answers wait for the next frame, even though nothing has to be waited for.
    EXPECT_THAT(notes, ElementsAre());
    frames(1);
    EXPECT_THAT(notes, ElementsAre(HasSubstr("WIFI"), "onAdClosed"));
}

} // namespace
