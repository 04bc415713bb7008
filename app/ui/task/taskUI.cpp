/*
 * Shows the daily tasks or the achievements as rows copied from templates, and keeps them up to
 * date. Choosing a page either fills the list at once or asks the servers, whose answer comes back
 * as an event that fills it. A countdown asks again when the day is over. Claims are remembered by
 * task id, so that rebuilding the rows neither offers a reward twice nor disturbs one that is on
 * its way. The lead button closes the window and opens the place where the task can be done.
 */
#include "app/ui/task/taskUI.h"

#include "app/attempt/gameArgs.h"

#include "app/config/itemConfig.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/offers/shopHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/buy/shopUI.h"
#include "app/ui/friend/friendUI.h"
#include "app/ui/functionConfig.h"
#include "app/ui/game/enterInfiniteModeUI.h"
#include "app/ui/levelEntrance.h"
#include "app/ui/mail/mailUI.h"
#include "app/ui/onlineWindow.h"
#include "app/ui/pushGift/saleGiftUI.h"
#include "app/ui/star/getStarAwardUI.h"
#include "app/ui/strength/buyStrengthUI.h"
#include "app/ui/strength/receiveStrengthUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/controls/percentBar.h"
#include "engine/controls/scrollView.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <algorithm>

using namespace clientToServerMsg;

namespace {

// The servers may say that a new day is due before they have its tasks.
constexpr double ASK_INTERVAL = 10; // seconds

// Whether the player can buy the privilege pack.
bool isPackOffered() {
    // Both are needed: the pack must be on sale as a gift, and the shop function must be open at
    // the highest level the player can play.
    return shopHelper().getSellConfig(itemConfig().idEnum("chaoZhibao"), StoreType::GIFT) &&
           functionConfig().isOpen(FunctionName::XIN_SHOU_SHANG_CHENG, levelInfo().getMaxPlayableLevelId());
}

// Opens the harbour of infinite runs. It opens even when the server doesn't answer, since it then tells the
// player so itself.
void openLobby() {
    PingRequest message;
    message.set_clienttime(engine().clock->seconds());
    // Asked on behalf of the scene, because the task window has already been closed by then. The
    // callback holds the result of `showWaiting` until the answer comes.
    sceneManager().getCurrentScene()->life.ask(
        rpc::ping, message, uiManager().unlessLeft([waiting = showWaiting()](const PlainResponse&) {
            uiManager().pushUi<EnterInfiniteModeUI>();
        }));
}

// The order of the tasks: first those that can be claimed, then open ones, claimed ones, and locked ones.
int priorityOf(const TaskEntry& entry) {
    // The order of the checks matters: a locked task counts as locked whatever else is true of it,
    // and progress decides only among open tasks that aren't claimed yet.
    if (!entry.isOpen)
        return 4;
    if (entry.isClaimed)
        return 3;
    return taskInfoHelper().isCompleted(entry) ? 1 : 2;
}

} // namespace

void TaskUI::onCreated() {
    pairClickEvent(child("close"), [this] { close(); });
    pairClickEvent(child("expBtn"), [this] {
        if (!isLoading)
            showPage(TaskType::EXP_TASK);
    });
    pairClickEvent(child("dailyBtn"), [this] { showPage(TaskType::DAILY_TASK); });
    life.on(eventType::tasklist_response_handle, [this] {
        // Loading must end before the list is filled, since that cancels the delayed step that
        // would clear the rows again.
        hasFailed = false;
        showLoading(false);
        fillList();
    });
    life.on(eventType::tasklist_networkfailed_handle, [this] {
        if (isLoading) // without that the lists are still good, and others have asked
            onFailure();
    });
    showPage(wantedPage.value_or(taskInfoHelper().getTaskDefaultType()));
    counting = life.createTimer(0, [this](double seconds) { countDown(seconds); });
    // Fills in the remaining time at once instead of leaving the label as it is until the first
    // tick.
    countDown(0);
}

// ---- The lists ----

void TaskUI::showPage(TaskType type) {
    page = type;
    const bool isDaily = type == TaskType::DAILY_TASK;
    // The button of the current page is disabled and shows its other text, so a page can't be
    // chosen again while it is open.
    for (const auto& [name, isCurrent] : {std::pair("dailyBtn", isDaily), {"expBtn", !isDaily}}) {
        child(name).setEnabled(!isCurrent);
        part(child(name), "text_off").setVisible(isCurrent);
        part(child(name), "text_on").setVisible(!isCurrent);
    }
    child<Node>("timelimit").setVisible(isDaily);
    child<Node>("networkFailed").setVisible(false);
    clearList();
    // The jump must come before the list is filled, because `fillList` keeps the scroll position
    // that it finds.
    child<ScrollView>("scrollView").jumpToPercent(0);
    showLoading(false);
    if (taskInfoHelper().getRestTime() > 0)
        fillList();
    else // there are no lists yet, or they are from yesterday
        askForLists();
}

void TaskUI::askForLists() {
    hasFailed = false;
    // Sets the wait before asking, so that an answer without a new day doesn't lead to another
    // question on the next tick.
    untilQuestion = ASK_INTERVAL;
    showLoading(true);
    taskInfoHelper().sync();
}

void TaskUI::onFailure() {
    hasFailed = true;
    showLoading(false);
    // Achievements that were loaded earlier can still be shown after a failure. The daily page is
    // cleared and shows the network message instead.
    const bool hasSomething = page == TaskType::EXP_TASK && taskInfoHelper().hasTaskListInfo();
    child<Node>("networkFailed").setVisible(!hasSomething);
    hasSomething ? fillList() : clearList();
}

// Starts or stops the loading sign. The old rows stay for half a second and are then replaced by
// the sign, so a quick answer causes no flicker. Both nodes drop their earlier actions first,
// which also cancels a clearing that is still due.
void TaskUI::showLoading(bool isShown) {
    constexpr double PATIENCE = 0.5, TURN = 2; // seconds
    isLoading = isShown;
    Node& loading = child<Node>("loadingBox");
    Node& spinner = child<Node>("loading");
    loading.stopActions();
    spinner.stopActions();
    loading.setVisible(false);
    if (!isShown)
        return;
    loading.run(sequence(delay(PATIENCE), call([this] { clearList(); }), show()));
    spinner.run(repeatForever(rotateBy(TURN, 360)));
}

void TaskUI::countDown(double seconds) {
    const int left = taskInfoHelper().getRestTime();
    part<Label>(child<Node>("timelimit"), "time").setText(getCountDownStr(left));
    // While the day lasts the wait is zero, so the first tick after its end asks at once. If that
    // answer comes after 3 seconds and still brings no new day, the next question follows about 7
    // seconds later. After a failure nothing is asked here until `hasFailed` is reset.
    untilQuestion = left > 0 ? 0 : untilQuestion - seconds;
    if (left == 0 && untilQuestion <= 0 && !isLoading && !hasFailed)
        askForLists();
}

void TaskUI::refresh() {
    // Rebuilds the rows only when progress has changed. It holds back during a claim, whose end
    // fills the list anyway, and while no list is shown.
    if (claiming.empty() && !shownCounts.empty() && countsNow() != shownCounts)
        fillList();
}

// The counts follow the helper's order and not the sorted order of the rows. That is enough, since
// they are compared only with an earlier result of this method for the same page.
std::vector<int> TaskUI::countsNow() const {
    std::vector<int> counts;
    for (const TaskEntry& entry : taskInfoHelper().getTaskListInfo(page))
        counts.push_back(TaskInfoHelper::onGetTaskFinishedCount(entry.row));
    return counts;
}

void TaskUI::clearList() {
    shownCounts.clear();
    child<ScrollView>("scrollView").content().removeChildren();
}

// Rebuilds all rows of the current page while keeping the scroll position. If rows are shown and a
// tap is under way, it puts itself off and tries again until the tap is over.
void TaskUI::fillList() {
    constexpr double MARGIN = 4, HEIGHT = 145;
    // A tap is meant for the task on which the finger came down.
    if (!shownCounts.empty() && engine().touches.isTapUnderWay())
        return life.delayCall(0, [this] { fillList(); });
    TaskList list = taskInfoHelper().getTaskListInfo(page);
    // Achievements are sorted by state and then by their configured order, and equal ones stay as
    // they were. Daily tasks keep the order in which the helper gives them.
    if (page == TaskType::EXP_TASK)
        std::ranges::stable_sort(
            list, {}, [](const TaskEntry& entry) { return std::pair(priorityOf(entry), entry.row.order); });
    auto& view = child<ScrollView>("scrollView");
    // The height of the content's upper edge above the lower edge of the view. With 10 rows the
    // content is 4 + 10 * 149 = 1494 high, and at position -894 this gives 600. If 8 rows remain,
    // the height is 1196 and the new position 600 - 1196 = -596, so the upper edge stays at 600.
    const double scrolled = view.innerSize().height + view.innerPosition().y;
    view.content().removeChildren();
    shownCounts = countsNow();
    view.setInnerSize({view.size().width, MARGIN + static_cast<double>(list.size()) * (HEIGHT + MARGIN)});
    // Rows hang from their upper edge, and each lies 149 below the one before, which leaves a
    // margin of 4 under the last one.
    double top = view.innerSize().height - MARGIN;
    for (const TaskEntry& entry : list) {
        const NodePtr row = makeRow(entry);
        row->setVisible(true);
        row->setAnchor({0.5, 1});
        row->setPosition({view.size().width / 2, top});
        view.content().add(row);
        top -= HEIGHT + MARGIN;
    }
    view.setInnerPosition({0, scrolled - view.innerSize().height}); // keeps the same rows in sight
}

// ---- A task ----

NodePtr TaskUI::makeRow(const TaskEntry& entry) {
    if (!entry.isOpen)
        return child("closedItem").copy();
    const NodePtr row = child("taskItem").copy();
    const TaskRow& task = entry.row;
    // A claimed task may have been done on another phone, so it is shown as complete.
    const int count =
        entry.isClaimed ? task.sum : std::min(TaskInfoHelper::onGetTaskFinishedCount(task), task.sum);
    // The count is capped at the goal, so equality is enough: 7 of 5 is shown as 5/5 and counts as
    // complete.
    const bool isComplete = count == task.sum;
    part<Label>(*row, "desc").setText(task.desc());
    part<PercentBar>(*row, "progressBg/bar").setPercent(100.0 * count / task.sum);
    part<Label>(*row, "progressBg/num").setText(fmt::format("{}/{}", count, task.sum));
    part(*row, "rewardBg/finished").setVisible(isComplete);
    part(*row, "rewardBg/unfinished").setVisible(!isComplete);
    if (const ItemRow* const item = itemConfig().getById(task.award.itemId))
        part<Sprite>(*row, "rewardBg/rewardItem").setPicture(item->icon);
    part<Label>(*row, "rewardBg/rewardCount").setText(fmt::format("x{}", task.award.count));

    part(*row, "finished").setVisible(entry.isClaimed);
    auto& take = part<Button>(*row, "taskBtn");
    auto& lead = part<Button>(*row, "taskBtn2");
    // At most one of the two buttons is visible: taking the reward when the task is complete but
    // unclaimed, leading on when it is incomplete. A claimed task has neither.
    take.setVisible(!entry.isClaimed && isComplete);
    // A row that is rebuilt during a claim must not offer the same reward again.
    take.setEnabled(!claiming.contains(task.taskId));
    lead.setVisible(!isComplete);
    // The task is copied into the handlers, since the list it comes from ends with `fillList`.
    pairClickEvent(take, [this, task, &take] { claim(task, take); });
    pairClickEvent(lead, [this, task] { go(task); });
    return row;
}

void TaskUI::claim(const TaskRow& task, Control& button) {
    GetTaskRewardRequest message;
    message.set_taskid(task.taskId);
    message.set_tasktype(static_cast<int>(task.type));
    claiming.insert(task.taskId);
    // Kept alive, since the player may turn to the other page meanwhile.
    const NodePtr row = button.parent()->shared_from_this();
    const auto rewardIn = [](const NodePtr& shown) {
        return part(*shown, "rewardBg/rewardItem").worldPosition();
    };
    // The reward's position is noted at the time of the tap. If the row has left the stage when
    // the answer comes, the award flies from there, otherwise from where the row is now.
    const auto onReply = [=, this, &button, tapped = rewardIn(row)](const GetTaskRewardResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::SUCCESS) {
            button.setEnabled(false);
            // The claim ends only when the animation is over, so the list isn't rebuilt under it.
            // If the request failed, it ends at once and the rebuilt row can be tapped again.
            return playAwardAnimation({task.award}, row->isOnStage() ? rewardIn(row) : tapped,
                                      life.whileOpen([this, id = task.taskId] { endClaim(id); }));
        }
        endClaim(task.taskId);
    };
    life.act(button, rpc::getTaskRewardRequest, message, onReply);
}

void TaskUI::endClaim(int taskId) {
    claiming.erase(taskId);
    // An empty record means that the list was cleared, for example while loading, and then there
    // is nothing to rebuild.
    if (!shownCounts.empty())
        fillList();
}

void TaskUI::go(const TaskRow& task) {
    close();
    switch (task.toWhere) {
    case TaskScene::TO_SHOP:
    case TaskScene::TO_USE_GOLD_LEAF:
        return uiManager().pushUi<ShopUI>({ShopPage::DAOJU});
    case TaskScene::TO_PASS_LEVEL:
        // A city that is waiting comes first. Without one, this task leads to the last open level
        // like those below.
        if (pendingCity() > 0)
            return goToPendingCity();
        [[fallthrough]];
    case TaskScene::TO_ORDINARY_GAME:
    case TaskScene::TO_USE_MORE_STEP:
    case TaskScene::TO_USE_SWITCH:
    case TaskScene::TO_USE_ROCKET:
    case TaskScene::TO_USE_MU_CHUI:
        return openEnterLevel(makeLevelArgs(lastOpenLevel()));
    case TaskScene::TO_HIDE_LEVEL:
        return openEnterLevel(makeLevelArgs(task.toLocation));
    case TaskScene::TO_FRIEND:
        return uiManager().pushUi<FriendUI>();
    case TaskScene::TO_INFINIT_GAME:
    case TaskScene::TO_TOTAL_INFINIT_GAME:
        return openLobby();
    case TaskScene::TO_SIGN:
    case TaskScene::TO_TOTAL_SIGN:
        // Uses the scene's life, since that of this window ends with its closing.
        return openSignIn(sceneManager().getCurrentScene()->life);
    case TaskScene::TO_MAIL:
        return uiManager().pushUi<MailUI>();
    case TaskScene::TO_STRENGTH:
    case TaskScene::TO_TOTAL_STRENGTH:
        return uiManager().pushUi<ReceiveStrengthUI>();
    case TaskScene::TO_STAR:
        return uiManager().pushUi<GetStarAwardUI>();
    case TaskScene::TO_CHAOZHILIBAO:
        if (isPackOffered())
            uiManager().pushUi<SaleGiftUI>({.isAutoShow = false});
        return;
    case TaskScene::TO_FULL_STRENGTH:
        return uiManager().pushUi<BuyStrengthUI>();
    }
}
