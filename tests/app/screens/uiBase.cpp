/*
 * Checks two things about windows: that whatever a window has started ends when it closes, and
 * what the back key does in each state of the game. BusyWindow starts one thing of every kind and
 * notes what reaches it. BackKeyTest goes through login on a simulated Android phone, whose
 * `exitGame` leaves a note instead of ending anything, and then presses the key during questions,
 * payments, closing windows and levels. Time moves only when a test lets seconds or frames pass,
 * so a key press can be put at an exact moment of an animation.
 */
#include "app/screens/uiBase.h"

#include "app/attempt/gameArgs.h"
#include "app/boot/gameMode.h"
#include "app/event/eventBus.h"
#include "app/network/rpcService.h"
#include "app/scenes/login/loginLogic.h"
#include "app/screens/uiManager.h"
#include "app/ui/game/pauseInGameUI.h"
#include "app/ui/levelEntrance.h"
#include "app/ui/panels/exitGameUI.h"
#include "app/ui/payOption.h"
#include "engine/phone/phone.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"
#include "tests/engine/waitUntil.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;

namespace {

struct Helpers {
    std::vector<std::string>* notes = nullptr;
};

class BusyWindow final : public UiBase {
public:
    static constexpr auto modulePath = "test.busy";
    // Borrows the layout of ExitGameUI, which supplies the button "exit" under "panel".
    static constexpr auto assetName = ExitGameUI::assetName;
    using Arguments = Helpers;

    explicit BusyWindow(const Helpers& helpers) : notes(*helpers.notes) {}

    void onCreated() override {
        pairClickEvent(child("exit"), [this] { notes.push_back("click"); });
        life.on(eventType::mail_change, [this] { notes.push_back("mail"); });
        ticking = life.createTimer(0.4, [this](double) { notes.push_back("tick"); });
        life.delayCall(0.1, [this] { notes.push_back("delayed"); });
        ask();
    }
    // Separate from `onCreated` so that a test can have a question open at the moment the window
    // closes.
    void ask() {
        life.ask(rpc::ping, {},
                 [this](const clientToServerMsg::PlainResponse&) { notes.push_back("answer"); });
    }

private:
    std::vector<std::string>& notes;
    Timer ticking;
};

TEST_F(WindowTest, WhatAWindowStartedEndsWithIt) {
    std::function<void()> answer;
    // Keeps the answer instead of giving it, so the test decides whether it arrives before or
    // after the close.
    rpcService().standIn = [&](const RpcService::Question& question) { answer = question.answer; };
    uiManager().pushUi<BusyWindow>({&notes});
    answer();
    seconds(0.6);
    // Holds the button alive beyond `popUi`, since it is tapped once more after that.
    const NodePtr exit = inWindow("panel/exit").shared_from_this();
    tap(*exit);
    eventBus().dispatch(eventType::mail_change);
    // The answer comes before time passes, "delayed" follows at 0.1 and "tick" at 0.4. The next
    // tick would be due at 0.8, after the 0.6 seconds that have passed.
    EXPECT_THAT(std::exchange(notes, {}), ElementsAre("answer", "delayed", "tick", "click", "mail"));

    static_cast<BusyWindow*>(uiManager().getTopUI().ui)->ask();
    uiManager().popUi();
    tap(*exit); // the window can still be seen for a frame
    // The window behind this answer is closing, so the answer must end in the log line and not in
    // its callback.
    answer();
    EXPECT_THAT(logLines, Contains("收到消息ping，但窗口已经关闭"));
    EXPECT_THAT(notes, ElementsAre());
    // Long enough for two more ticks of 0.4 if the timer were still running.
    seconds(1);
    eventBus().dispatch(eventType::mail_change);
    EXPECT_THAT(notes, ElementsAre());
}

// A window can't close before it has opened completely, but its buttons can be tapped before that.
TEST_F(WindowTest, AClickThatClosesAWindowCountsOnce) {
    uiManager().pushUi<BusyWindow>({&notes});
    UiBase& window = *uiManager().getTopUI().ui;
    Node& exit = inWindow("panel/exit");
    for (int taps = 0; taps < 2; ++taps) {
        // No time passes in this loop for the panel to come in, so it is set to full size by hand
        // for the tap to land.
        exit.parent()->setScale(1);
        tap(exit);
        window.close();
    }
    EXPECT_THAT(notes, ElementsAre("click"));
}

struct BackKeyTest : WindowTest {
    explicit BackKeyTest(const std::string& channel = "1") : WindowTest(SystemKind::ANDROID) {
        machine.phone.define("exitGame", [this](const Phone::Call&) { notes.push_back("exit"); });
        // Copies `channel`, because the parameter may refer to a temporary that is gone when the
        // phone is asked later.
        machine.phone.define("getPlatformConfig", [=](const Phone::Call& call) { call.reply(channel); });
        loginLogic().run(nullptr, "");
        // Login goes on over several frames; the first scene other than EmptyScene shows that it
        // has got through.
        waitUntil([] { return sceneManager().currentModulePath() != EmptyScene::modulePath; },
                  [this] { frames(1); });
        openScene(); // a level would pause instead of asking
    }
    bool asks() const { return uiManager().getTopUI().moduleName == ExitGameUI::modulePath; }
};

TEST_F(BackKeyTest, AsksBeforeTheGameEnds) {
    gameMode().isForbidExit = true;
    machine.notices.backKey();
    EXPECT_FALSE(asks());
    gameMode().isForbidExit = false;
    sceneManager().getCurrentScene()->disableTouchScene(); // as during a show at home
    machine.notices.backKey();
    EXPECT_FALSE(asks());
    sceneManager().getCurrentScene()->enableTouchScene();
    // Each answer closes the question, but just "exit" reaches the phone. The single note at the
    // end therefore also proves that the second tap on that button did nothing.
    for (const auto* answer : {"continue", "close", "exit"}) {
        machine.notices.backKey();
        EXPECT_TRUE(asks());
        seconds(0.2);
        machine.notices.backKey(); // the question is already open
        seconds(0.6);
        const Node& button = inWindow(std::string("panel/") + answer);
        tap(button);
        tap(button);
        seconds(1);
        EXPECT_TRUE(uiManager().isUiEmpty()) << answer;
    }
    EXPECT_THAT(notes, ElementsAre("exit"));
}

TEST_F(BackKeyTest, ClosesTheQuestionOfAPaymentAndNothingElse) {
    uiManager().pushUi<BusyWindow>({&notes});
    seconds(1);
    showPayOption(Channel::MIGU, "Failed");
    // The payment question hangs on the stage itself and is not the top window, so it is counted
    // among the stage's children.
    const size_t shown = machine.stage.running()->children().size();
    machine.notices.backKey();
    seconds(2);
    EXPECT_EQ(machine.stage.running()->children().size(), shown - 1);
    EXPECT_EQ(uiManager().getTopUI().moduleName, BusyWindow::modulePath);
    machine.notices.backKey();
    EXPECT_TRUE(asks());
}

// What a player does to a window that is going away mustn't reach what lies below it.
TEST_F(BackKeyTest, DoesNothingUntilAWindowHasClosed) {
    // 0.05 closes the window while it is still coming in, 1.0 after it has opened.
    for (const double opening : {0.05, 1.0}) {
        uiManager().pushUi<BusyWindow>({&notes});
        seconds(opening);
        uiManager().getTopUI().ui->close();
        // Presses the key in each frame of the closing; the limit of 60 ends the loop if the
        // window gets stuck.
        for (int i = 0; i < 60 && uiManager().isClosing(); ++i) {
            machine.notices.backKey();
            frames(1);
        }
        seconds(1);
        EXPECT_TRUE(uiManager().isUiEmpty()) << opening;
        machine.notices.backKey();
        EXPECT_TRUE(asks()) << opening;
        seconds(1);
        tap(inWindow("panel/close"));
        seconds(1);
    }
}

TEST_F(BackKeyTest, PausesALevelHoweverOftenItWasPressedBefore) {
    gameMode().guideEnabled = false;
    // Tries once per frame, since presses that come too early may do nothing. They mustn't use up
    // or block the later press that pauses the level.
    const auto pressUntilPaused = [this] {
        const auto isPaused = [] { return uiManager().getTopUI().moduleName == PauseInGameUI::modulePath; };
        return waitUntil(isPaused, [this] {
            machine.notices.backKey();
            frames(1);
        });
    };
    playLevel(makeLevelArgs(1));
    // Replay and start lead into a fresh level, where the key has to work again from the
    // beginning.
    for (int visit = 0; visit < 2; ++visit) {
        ASSERT_TRUE(pressUntilPaused()) << visit;
        seconds(1);
        tap(inWindow("panel/replay"));
        seconds(1);
        tap(inWindow("panel/startBtn"));
    }
    EXPECT_TRUE(pressUntilPaused());
}

TEST_F(BackKeyTest, AnswersNothingThatIsHidden) {
    showPayOption(Channel::MIGU, "Failed");
    const NodePtr question = machine.stage.running()->children().back();
    // The block lasts as long as this object, here to the end of the test, so it must keep its
    // name and not be a temporary.
    const TouchBlock block = machine.touches.block(); // as while lost pictures are read again
    machine.notices.backKey();
    EXPECT_TRUE(question->isOnStage());
}

// Differs from its base only in the channel "5" that the phone reports, and with it the key leaves
// without a question.
struct VarekBackKeyTest : BackKeyTest {
    VarekBackKeyTest() : BackKeyTest("5") {}
};

TEST_F(VarekBackKeyTest, LeavesAtOnceWhereTheShopAsksItself) {
    machine.notices.backKey();
    EXPECT_FALSE(asks());
    EXPECT_THAT(notes, ElementsAre("exit"));
}

} // namespace
