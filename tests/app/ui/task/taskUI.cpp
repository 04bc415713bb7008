/*
 * Drives the task window by taps and checks the order of its rows, claims, page turns and where a
 * task leads. The fixture stands in for the servers: it notes the questions in `asked` and fills
 * the replies from `lists` and `reward`, which the tests change between their steps. A change of
 * `lists` reaches the window when the list is asked for again: on opening, by a sync, after an
 * outdated claim or at midnight.
 */
#include "app/ui/task/taskUI.h"

#include "app/models/days/signInHelper.h"
#include "app/models/offers/shopHelper.h"
#include "app/network/rpcService.h"
#include "engine/controls/button.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

using namespace clientToServerMsg;
using testing::ElementsAre;

namespace {

class TaskWindowTest : public WindowTest {
protected:
    TaskWindowTest() {
        // The replies are copied when a question comes, so whatever a test puts into `lists` or
        // `reward` later counts from the next question on. A question without a reply is noted,
        // but not answered.
        rpcService().standIn = [this](const RpcService::Question& question) {
            asked.emplace_back(question.method.name);
            if (auto* const reply = dynamic_cast<GetTaskListResponse*>(question.reply.get()))
                *reply = lists;
            if (auto* const reply = dynamic_cast<GetTaskRewardResponse*>(question.reply.get()))
                *reply = reward;
            if (question.reply)
                question.answer();
        };
        lists.set_day(1);
        lists.set_resttime(3600);
        // The `sum` of this task serves as the number of the level to win. The tests rely on 10005
        // being ready to claim from the start.
        levelInfo().win(taskConfig().getRow(10005)->sum, 3, 1000); // completes this one
    }
    void add(int taskId, bool isClaimed = false, bool isOpen = true) {
        TaskInfo& task = *lists.add_exp();
        task.set_taskid(taskId);
        task.set_taskstatus(isClaimed);
        task.set_isopen(isOpen);
    }
    void open(TaskType page) {
        uiManager().pushUi<TaskUI>({page});
        seconds(1);
    }
    const std::vector<NodePtr>& rows() {
        return inWindow<ScrollView>("panel/scrollView").content().children();
    }
    std::vector<std::string> shown() {
        std::vector<std::string> texts;
        for (const NodePtr& each : rows()) {
            // A closed row has no such label. The cast passes the null on, and the row is listed
            // as "closed".
            const auto* const text = dynamic_cast<Label*>(findPart(*each, "desc"));
            texts.push_back(text ? text->text() : "closed");
        }
        return texts;
    }

    static std::string desc(int taskId) { return taskConfig().getRow(taskId)->desc(); }

    GetTaskListResponse lists;
    GetTaskRewardResponse reward;
    std::vector<std::string> asked;
};

TEST_F(TaskWindowTest, WhatCanBeClaimedStandsFirst) {
    add(10002);
    add(10013, false, false);
    add(10006, true);
    add(10014);
    add(10005);
    open(TaskType::EXP_TASK);
    // First what can be claimed, then what goes on, then what has been claimed, then what is
    // closed. 10014 precedes 10002 though it was added later, so the order isn't that of the
    // servers' list.
    EXPECT_THAT(shown(), ElementsAre(desc(10005), desc(10014), desc(10002), desc(10006), "closed"));
    const struct {
        const char* part;
        std::vector<bool> shown;
    } cases[] = {{"taskBtn", {true, false, false, false}},
                 {"taskBtn2", {false, true, true, false}},
                 {"finished", {false, false, false, true}}};
    for (const auto& [name, isShown] : cases)
        for (size_t i = 0; i < isShown.size(); ++i)
            EXPECT_EQ(part(*rows()[i], name).isVisible(), isShown[i]) << name << " of " << i;
}

TEST_F(TaskWindowTest, EachPageBeginsAtItsTop) {
    for (const int taskId : {10002, 10005, 10006, 10007, 10008, 10013, 10014})
        add(taskId);
    open(TaskType::EXP_TASK);
    auto& list = inWindow<ScrollView>("panel/scrollView");
    // Starts from the bottom, so that a position kept from the earlier page would show as
    // something other than 0.
    list.jumpToPercent(100);
    machine.touches.begin(*machine.stage.running(), 2, {5, 5}); // another finger keeps no page empty
    tap(inWindow("panel/dailyBtn"));
    tap(inWindow("panel/expBtn"));
    EXPECT_EQ(rows().size(), 7);
    EXPECT_EQ(list.percent(), 0);
}

TEST_F(TaskWindowTest, ATapCountsAlsoWhenANewListArrives) {
    add(10002);
    open(TaskType::EXP_TASK);
    const Vec2 place = part(*rows()[0], "taskBtn2").worldMiddle();
    machine.touches.begin(*machine.stage.running(), 1, place);
    add(10005); // will stand first
    taskInfoHelper().sync();
    frames(5);
    // The list has two tasks by now, but the row under the finger stays until the touch ends. If
    // the rows were replaced at once, 10005 would come to lie under the finger, and the release
    // would miss the button where the touch began.
    EXPECT_EQ(rows().size(), 1);
    machine.touches.end(1, place);
    seconds(1);
    EXPECT_NE(uiManager().getTopUI().moduleName, TaskUI::modulePath)
        << "it has led to where this task is done";
}

TEST_F(TaskWindowTest, TheNextTaskOfAChainTakesThePlace) {
    add(10005);
    open(TaskType::EXP_TASK);
    asked.clear();
    reward.set_errorcode(static_cast<int>(ErrorCode::TASK_ALREADY_FINISHED));
    tap(part(*rows()[0], "taskBtn"));
    EXPECT_THAT(asked, ElementsAre("getTaskRewardRequest", "getTaskListRequest")) << "the list was old";
    // With the error gone, the second claim succeeds, and its `info` names the next task. 10015
    // then takes the row from this reply alone, as `lists` still holds nothing but 10005.
    reward.Clear();
    reward.mutable_info()->set_taskid(10015);
    reward.mutable_info()->set_isopen(true);
    seconds(0.5);
    tap(part(*rows()[0], "taskBtn"));
    seconds(5);
    EXPECT_THAT(shown(), ElementsAre(desc(10015)));
}

// Meanwhile, other tasks may go on, and the player may look at the other page.
TEST_F(TaskWindowTest, ARewardIsClaimedAndShownOnce) {
    std::function<void()> answer;
    rpcService().standIn = [&, answerAtOnce = rpcService().standIn](const RpcService::Question& question) {
        if (question.method.name != rpc::getTaskRewardRequest.name)
            return answerAtOnce(question);
        asked.emplace_back("claim");
        // Kept for later, so that the test decides how long the claim is under way. The reply
        // stays empty and names no next task, which is why the row ends as finished.
        answer = question.answer;
    };
    const int sum = taskConfig().getRow(10005)->sum;
    for (const bool turnsPages : {false, true}) {
        SCOPED_TRACE(turnsPages);
        lists.clear_exp();
        add(10005);
        taskInfoHelper().sync();
        open(TaskType::EXP_TASK);
        asked.clear();
        tap(part(*rows()[0], "taskBtn"));
        // Each round needs a level that hasn't been won yet: sum + 1 in the first, sum + 2 in the
        // second.
        levelInfo().win(sum + 1 + turnsPages, 3, 1000); // this task has come further
        eventBus().dispatch(eventType::fresh_task_status);
        seconds(0.5);
        if (turnsPages) {
            tap(inWindow("panel/dailyBtn"));
            seconds(0.5);
            tap(inWindow("panel/expBtn"));
            seconds(0.5);
        }
        tap(part(*rows()[0], "taskBtn"));
        const size_t shown = root().children().size();
        answer();
        EXPECT_EQ(root().children().size() - shown, 1) << "one reward flies";
        seconds(0.4);
        tap(part(*rows()[0], "taskBtn"));
        seconds(5);
        // Three taps make one claim: the second came while the answer was awaited, the third just
        // after it. As other questions are noted here too, this also shows that neither the event
        // nor the page turns asked for the list again.
        EXPECT_THAT(asked, ElementsAre("claim"));
        EXPECT_TRUE(part(*rows()[0], "finished").isVisible());
        openScene();
    }
}

TEST_F(TaskWindowTest, MidnightBringsTheNewListIntoTheOpenWindow) {
    open(TaskType::DAILY_TASK);
    EXPECT_TRUE(rows().empty());
    asked.clear();
    lists.add_daily()->set_taskid(3003);
    lists.mutable_daily(0)->set_isopen(true);
    // As long as `resttime` says, so the servers' day ends at this moment.
    clock->advance(3600);
    frames(2);
    EXPECT_THAT(asked, ElementsAre("getTaskListRequest"));
    EXPECT_THAT(shown(), ElementsAre(desc(3003)));

    lists.set_errorcode(static_cast<int>(ErrorCode::IO_ERROR));
    clock->advance(3600);
    frames(100);
    EXPECT_EQ(asked.size(), 2) << "a dead server isn't asked all the time";
    EXPECT_TRUE(inWindow("panel/networkFailed").isVisible());
    lists.clear_errorcode();
    tap(inWindow("panel/expBtn"));
    tap(inWindow("panel/dailyBtn"));
    EXPECT_THAT(shown(), ElementsAre(desc(3003)));
}

TEST_F(TaskWindowTest, GoLeadsToWhereATaskGoesOn) {
    signInHelper().info = SigninInfo{.resetTime = clock->seconds() + 3600};
    // A new scene and a list of one task for each case, so that row 0 is the task in question and
    // no window of the case before is on top.
    const auto go = [this](int taskId) {
        openScene();
        lists.clear_exp();
        add(taskId);
        taskInfoHelper().sync();
        open(TaskType::EXP_TASK);
        tap(part(*rows()[0], "taskBtn2"));
        seconds(1);
        return uiManager().getTopUI().moduleName;
    };
    const std::pair<int, std::string_view> cases[] = {
        {10015, "app.ui.game.enterLevelUI"},
        {10014, "app.ui.game.enterLevelUI"}, // this task asks for a hidden level
        {10007, "app.ui.friend.friendUI"},
        {10010, "app.ui.game.enterInfiniteModeUI"},
        {10002, "app.ui.signIn.signInUI"},
        {2001, "app.ui.mail.mailUI"},
        {10110, "app.ui.strength.receiveStrengthUI"},
        {10008, "app.ui.star.getStarAwardUI"},
        {10006, "app.ui.pushGift.saleGiftUI"},
        {10004, "app.ui.strength.buyStrengthUI"},
    };
    for (const auto& [taskId, window] : cases)
        EXPECT_EQ(go(taskId), window) << taskId;
    shopHelper().item.clear(); // otherwise, the shop would open an offer above itself
    EXPECT_EQ(go(10011), "app.ui.buy.shopUI");
}

TEST_F(TaskWindowTest, GoLeadsOnEvenBeforeTheWindowHasArrived) {
    openScene();
    add(10002);
    taskInfoHelper().sync();
    std::function<void()> answerLater;
    // From here on the task list gets no answer either, which is why it was synced before. Only
    // the question about the sign-in week is kept, to be answered by hand.
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (auto* const week = dynamic_cast<GetSigninInfo2Response*>(question.reply.get())) {
            for (int day = 0; day < SigninInfo::DAYS; ++day) {
                week->add_showitems();
                week->add_receivestatus(0);
            }
            week->set_todayindex(1);
            week->set_resttime(3600);
            answerLater = question.answer;
        }
    };
    uiManager().pushUi<TaskUI>({TaskType::EXP_TASK});
    // Less than the second that open() grants, so the tap meets a window that is still on its way.
    seconds(0.3);
    tap(part(*rows()[0], "taskBtn2"));
    EXPECT_TRUE(uiManager().hasUIShow()) << "it closes when it has opened";
    seconds(1);
    ASSERT_TRUE(answerLater);
    answerLater();
    seconds(1);
    EXPECT_EQ(uiManager().getTopUI().moduleName, "app.ui.signIn.signInUI");
}

} // namespace
