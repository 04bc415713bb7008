/*
 * Checks how the game starts on a phone, where its errors go, and that it can be ended and started
 * again on one engine. The fixture scripts the phone's features, calls the start, and collects
 * crash reports and the app version in a single list, so their order can be compared. Errors are
 * raised inside a guarded callback, which catches them and passes them on to the crash reporter or
 * the log.
 */
#include "app/startUp.h"

#include "app/models/account/playerInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/network/rpcService.h"
#include "app/scenes/login/loginLogic.h"
#include "app/screens/uiManager.h"
#include "app/ui/update/updateUI.h"
#include "engine/phone/phone.h"
#include "engine/phone/reports.h"
#include "messages/client2server.pb.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// Writes calls of different kinds into one list, because the player's values have to arrive before
// the error they belong to.
struct NotedCrashReporter final : CrashReporter {
    explicit NotedCrashReporter(std::vector<std::string>& list) : notes(list) {}
    void setUserId(const std::string& id) override { notes.push_back("user " + id); }
    void setUserValue(const std::string& name, const std::string& value) override {
        notes.push_back(name + " " + value);
    }
    void setTag(int) override {}
    void reportScriptError(const std::string& message, const std::string&) override {
        notes.push_back("error " + message);
    }
    std::vector<std::string>& notes;
};

class StartUpTest : public GameTest {
protected:
    StartUpTest() : GameTest(SystemKind::ANDROID) {
        machine.phone.crashReporter = std::make_unique<NotedCrashReporter>(notes);
        machine.phone.define("fendoSetAppVersion",
                             [this](const Phone::Call& call) { notes.push_back("version " + call.text(0)); });
    }
    // The features must be defined before the start, since what is reported where depends on them.
    void startWith(const std::string& features) {
        machine.phone.define("getRuntimeFeature", [=](const Phone::Call& call) { call.reply(features); });
        startUp();
    }
    static void failInACallback() {
        // The exception must not leave the guard; if it did, the test itself would fail.
        guarded([] { throw std::runtime_error("a broken window"); });
    }
};

TEST_F(StartUpTest, ErrorsAreReportedWithWhoPlays) {
    startWith(R"({"fendo": true, "fendoex": true})");
    EXPECT_THAT(notes, ElementsAre("version 1.0.0"));
    notes.clear();
    failInACallback();
    // Without loaded models there is no player to describe, so the error is reported alone.
    EXPECT_THAT(notes, ElementsAre("error a broken window"));
    notes.clear();
    models().initFromDisk("");
    // Changed directly in the record, which shows that the values are read at the time of the
    // error and not at the start.
    playerInfo().record.gold = 7;
    failInACallback();
    EXPECT_THAT(notes, ElementsAre("user 0", "gold 7", "silver 50000", "strength 25", "maxPassedLevelId 0",
                                   "totalStar 0", "error a broken window"));
}

TEST_F(StartUpTest, WithoutCrashReportsErrorsGoToTheLog) {
    startWith("{}");
    failInACallback();
    // Without the features not even the version is passed on, so the list is empty although it was
    // never cleared.
    EXPECT_THAT(notes, ElementsAre());
    EXPECT_THAT(logLines, Contains(HasSubstr("a broken window")));
}

TEST(Game, AnotherMayFollowOnTheSameMachine) {
    const TemporaryFolder playerFolder;
    // The folder and the list are declared before the engine and so outlive it, as its sink writes
    // into the list by reference.
    std::vector<std::string> logLines;
    Engine machine({.clock = std::make_unique<ManualClock>(), .writableFolder = playerFolder.path});
    machine.log.setSink([&](std::string_view line) { logLines.emplace_back(line); });
    const auto frames = [&](int count) {
        for (int i = 0; i < count; ++i)
            machine.advance(1.0 / 60);
    };
    // Each round ends its game with windows still open and a request still waiting. Both must go
    // with the game, so that the second start finds nothing of the first.
    for (int start = 0; start < 2; ++start) {
        Game quorvella;
        startUp();
        frames(2);
        loginLogic().run(nullptr, "");
        frames(5);
        uiManager().pushUi<UpdateUI>();
        uiManager().pushUi<UpdateUI>();
        frames(5);
        // The reply must not reach a game that has ended, so being called at all is a failure.
        rpcService().ask(rpc::ping, {}, [](const clientToServerMsg::PlainResponse&) { FAIL(); });
    }
    // The engine now runs on without a game. Leftover timers and the two keys must not reach for
    // one, which would show up in the log.
    frames(60);
    machine.notices.backKey();
    machine.notices.spaceKey();
    EXPECT_THAT(logLines, Not(Contains(HasSubstr("No game is running"))));
}

} // namespace
