#include "app/ui/signIn/signInUI.h"

#include "app/config/itemConfig.h"
#include "app/config/signinConfig2.h"
#include "app/models/days/signInHelper.h"
#include "app/network/rpcService.h"
#include "app/ui/onlineWindow.h"
#include "app/ui/panels/exitGameUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

using namespace clientToServerMsg;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SignInTest : public WindowTest {
protected:
    SignInTest() {
        signinConfig2().goldCost = 15;
        rpcService().standIn = [this](const RpcService::Question& question) {
            if (const auto* const claim = dynamic_cast<GetSigninAward2Request*>(question.request.get()))
                claimed.push_back(claim->index());
            asked += question.method.name == rpc::getSigninInfo2Requeset.name;
            if (!question.reply)
                return;
            if (auto* const reply = dynamic_cast<GetSigninAward2Response*>(question.reply.get()))
                reply->set_errorcode(static_cast<int>(answer));
            else if (auto* const info = dynamic_cast<GetSigninInfo2Response*>(question.reply.get()))
                *info = week;
            // There is room for one answer. A second question asked before answerNow would replace
            // the first, so the tests also show that questions for the week go out one after the
            // other.
            pending = question.answer;
        };
    }
    // Empties pending before the call, because the answer may at once lead to the next question,
    // which stores its own answer there. With nothing pending the call throws
    // std::bad_function_call.
    void answerNow() { std::exchange(pending, {})(); }
    // Describes a week in which yesterday was missed and today is still open: with today at 3, day
    // 1 is received and days 2 and 3 are not. On day 1 nothing is received.
    void tellWeek(int today, int rest) {
        week.Clear();
        for (int day = 1; day <= SigninInfo::DAYS; ++day) {
            week.add_showitems()->set_itemid(itemConfig().idEnum("lvYeZi"));
            week.add_receivestatus(day < today - 1);
        }
        week.set_todayindex(today);
        week.set_resttime(rest);
    }
    void open(int today, const std::vector<int>& received, int rest = 3600) {
        openScene();
        // A case before may have ended with its claim unanswered. Settling it here keeps that
        // answer from turning up in the new case.
        if (pending)
            answerNow();
        SigninInfo info{.todayIndex = today, .resetTime = clock->seconds() + rest};
        for (auto& day : info.days)
            day.award = {itemConfig().idEnum("lvYeZi"), 1000};
        for (const int day : received)
            info.days[static_cast<size_t>(day) - 1].isReceived = true;
        // Places the week directly in the helper, so the window opens without a question to the
        // servers and asked stays at 0.
        signInHelper().info = info;
        uiManager().pushUi<SignInUI>();
        seconds(1);
    }
    // Reads the text the player sees in whichever of three places is showing: the countdown, the
    // free claim or the price.
    std::string button() {
        if (const auto& waiting = inWindow<Button>("panel/wait"); waiting.isVisible())
            return waiting.title();
        const auto& free = inWindow<Label>("panel/okBtn/text_normal");
        return free.isVisible() ? free.text() : inWindow<Label>("panel/okBtn/text_price/count").text();
    }

    ErrorCode answer = ErrorCode::SUCCESS;
    GetSigninInfo2Response week;
    std::function<void()> pending;
    std::vector<int> claimed;
    int asked = 0;
};

TEST_F(SignInTest, OpensOnceItsWeekIsThere) {
    // Asks twice with no week known. No window may appear before an answer, even after a second.
    const auto ask = [this](int rest) {
        signInHelper().info.reset();
        tellWeek(1, rest);
        openSignIn(sceneManager().getCurrentScene()->life);
        openSignIn(sceneManager().getCurrentScene()->life); // an impatient player
        seconds(1);
        EXPECT_TRUE(uiManager().isUiEmpty());
    };
    // The second question only goes out once the first is answered, so each needs its own
    // answerNow.
    const auto answerBoth = [this] {
        for (int answer = 0; answer < 2; ++answer) {
            answerNow();
            seconds(1);
        }
    };
    // With no time left the reply is outdated on arrival, and the window must stay closed.
    ask(0); // this week is already over
    answerBoth();
    EXPECT_TRUE(uiManager().isUiEmpty());

    ask(3600);
    uiManager().pushUi<ExitGameUI>();
    answerBoth();
    EXPECT_EQ(uiManager().getTopUI().moduleName, ExitGameUI::modulePath) << "he is somewhere else now";
    uiManager().popUi();
    seconds(1);

    ask(3600);
    answerBoth();
    EXPECT_EQ(button(), getStr("sign_in_tips_2"));
    uiManager().popUi();
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty()) << "it opens once";
    // No time passes between this call and the check, so the window has to open at once from the
    // known week.
    openSignIn(sceneManager().getCurrentScene()->life);
    EXPECT_FALSE(uiManager().isUiEmpty()) << "the week is known now";
}

TEST_F(SignInTest, ClaimsTodayAndThenTheFirstMissedDay) {
    const struct {
        int today;
        std::vector<int> received;
        int index; // 0 when nothing is left to claim
        // Today comes first and is free, then the missed days from the earliest on, for gold. On
        // day 4 with day 1 received the order is 4, 2, 3.
        bool isPaid;
    } cases[] = {{1, {}, 1, false},       {4, {1}, 4, false},          {4, {1, 4}, 2, true},
                 {4, {1, 2, 4}, 3, true}, {4, {1, 2, 3, 4}, 0, false}, {7, {1, 2, 3, 4, 5, 6}, 7, false}};
    for (const auto& [today, received, index, isPaid] : cases) {
        SCOPED_TRACE("day " + std::to_string(today) + ", received " + std::to_string(received.size()));
        claimed.clear();
        // Brings the gold to exactly 15, the price set in the fixture, whatever the case before
        // has left.
        addGold(15 - getGold());
        open(today, received);
        EXPECT_EQ(button(), index == 0 ? "01:00:00" : isPaid ? "Catch up: 15" : getStr("sign_in_tips_2"));
        tap(inWindow(index == 0 ? "panel/wait" : "panel/okBtn"));
        // With nothing to claim, the countdown button closes the window and sends no claim.
        if (index == 0) {
            seconds(1);
            EXPECT_TRUE(uiManager().isUiEmpty());
            EXPECT_THAT(claimed, IsEmpty());
        } else {
            EXPECT_THAT(claimed, ElementsAre(index));
        }
    }
    // One less than the price, to test the limit from below.
    addGold(14 - getGold());
    claimed.clear();
    open(4, {1, 4});
    tap(inWindow("panel/okBtn"));
    EXPECT_THAT(claimed, IsEmpty()) << "too little gold";
}

// The first answer got lost, so the player taps again, while his claim has long been granted.
TEST_F(SignInTest, ARefusalAsksForTheWeekAgain) {
    addGold(15);
    open(3, {1});
    answer = ErrorCode::ALREADY_RECEIVED;
    tellWeek(3, 3600);
    // The list counts from zero, so index 2 is day 3. The servers now report days 1 and 3 as
    // received, which leaves day 2 to catch up on.
    week.set_receivestatus(2, 1); // of the third day
    tap(inWindow("panel/okBtn"));
    // Delivers the refusal, which makes the window ask for the week. The next answerNow delivers
    // that week.
    answerNow();
    EXPECT_EQ(asked, 1);
    answerNow();
    EXPECT_EQ(button(), "Catch up: 15");
    // The button has just changed from a free claim to one for gold. A tap in this moment must not
    // pay, while the one after 0.9 seconds does.
    tap(inWindow("panel/okBtn"));
    EXPECT_THAT(claimed, ElementsAre(3)) << "he can't have read the price yet";
    seconds(0.9);
    tap(inWindow("panel/okBtn"));
    EXPECT_THAT(claimed, ElementsAre(3, 2)) << "the button lives on";
}

TEST_F(SignInTest, AfterMidnightItWaitsForTheNewDay) {
    open(2, {1}, 10);
    EXPECT_EQ(button(), getStr("sign_in_tips_2"));
    seconds(5);
    // Moves the clock to the reset time, 10 seconds after the opening. The 1.1 seconds of frames
    // that follow give the window time to notice.
    clock->advance(10);
    seconds(1.1);
    EXPECT_EQ(button(), "00:00:00");
    EXPECT_EQ(asked, 1);
    // Comes after the window's own question, whose reply was copied from a week still empty. That
    // reply must not count, and the sync waits its turn behind it.
    tellWeek(3, 3600);
    signInHelper().sync();
    answerNow(); // the window's question, which was too early
    answerNow();
    EXPECT_EQ(button(), getStr("sign_in_tips_2"));
    tap(inWindow("panel/okBtn"));
    EXPECT_THAT(claimed, ElementsAre(3));
    answerNow();

    // With six items left the reply is incomplete and must be dropped whole: today stays 3
    // although the reply says 4.
    week.mutable_showitems()->RemoveLast(); // this isn't a full week any more
    week.set_todayindex(4);
    signInHelper().sync();
    answerNow();
    EXPECT_EQ(signInHelper().info->todayIndex, 3);
}

TEST_F(SignInTest, ShowsTheAwardAndTheWeekAndThenGoesOn) {
    open(3, {1});
    tap(inWindow("panel/okBtn"));
    answerNow();
    addGold(15); // all windows are told of it
    seconds(0.5);
    EXPECT_FALSE(inWindow("panel/stars/3").isVisible()) << "the bird is on its way";
    seconds(4); // until the bird has landed
    // The first press sends a gift flying above the award, so the award is no longer the last
    // child. After the second press nothing is added above it.
    for (int press = 0; press < 2; ++press) {
        EXPECT_TRUE(uiManager().getTopUI().ui->ignoresBackKey());
        Node* const award = root().children().back().get();
        ASSERT_TRUE(findPart(*award, "weekAward/ball")) << press;
        tap(part(*award, "ok"));
        frames(3);
        EXPECT_EQ(root().children().back().get() == award, press == 1) << "the gift flies above the award";
        // Waits for the back key to work again, for 240 frames at most. After the first press it
        // stays blocked throughout, as the next round begins by expecting just that.
        for (int frame = 0; frame < 240 && uiManager().getTopUI().ui->ignoresBackKey(); ++frame)
            frames(1);
    }
    EXPECT_FALSE(uiManager().getTopUI().ui->ignoresBackKey());
    EXPECT_EQ(button(), "Catch up: 15");
    tap(inWindow("panel/okBtn"));
    EXPECT_THAT(claimed, ElementsAre(3)) << "he can't have read yet that this day costs gold";
    seconds(0.8);
    tap(inWindow("panel/okBtn"));
    EXPECT_THAT(claimed, ElementsAre(3, 2));
    tap(inWindow("panel/close"));
    seconds(1);
    EXPECT_TRUE(uiManager().isUiEmpty());
}

} // namespace
