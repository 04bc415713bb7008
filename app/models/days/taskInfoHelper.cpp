#include "app/models/days/taskInfoHelper.h"

#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/days/taskInfoStatistics.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/offers/shopHelper.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using namespace clientToServerMsg;

namespace {

constexpr int CLAIMED = 1; // in `taskStatus`

int usesOf(std::string_view codename) {
    return taskInfoStatistics().getItemStatistics(itemConfig().idEnum(codename));
}

// The pack can be bought once. Where it isn't on sale, nobody has to.
int onGetChaozhibaoStatistics() {
    const int pack = itemConfig().idEnum("chaoZhibao");
    return shopHelper().getSellConfig(pack, StoreType::GIFT) ? taskInfoStatistics().getChaoZhiBaoStatistics()
                                                             : 1;
}

// For tasks whose `toWhere` only leads somewhere.
int countById(int taskId) {
    const TaskInfoStatistics& done = taskInfoStatistics();
    switch (taskId) {
    case 1001:
    case 1002:
    case 1003:
        return done.getDailyGoldLeafStatistics();
    case 1004:
        return done.getDailyMuchuiStatistics();
    case 1005:
        return done.getDailyMorestepStatistics();
    case 1010:
    case 2008:
    case 2009:
        return done.getInfinitLevelStatistics();
    case 2001:
    case 2002:
    case 2003:
        return done.getRecvStrengthStatistics();
    case 2004:
        return done.getAskStrengthStatistics();
    case 2005:
        return done.getCreateBombStatistics();
    case 2006:
        return done.getJia3buStatistics();
    case 2007:
        return done.getFreshPropStatistics();
    case 2011:
    case 2012:
        return done.getPassLevelStatistics();
    case 3001:
        return done.getDailySignStatistics();
    case 3002:
        return done.getDailyStrengthStatistics();
    case 3003:
        return done.getSideBombStatistics();
    case 3004:
        return done.getRangeBombStatistics();
    case 3005:
        return done.getGhostBombStatistics();
    case 10004:
        return done.getFullStrengthStatistics();
    case 10006:
        return onGetChaozhibaoStatistics();
    case 10012:
        return done.getBuyMuChuiStatistics();
    default:
        return 0;
    }
}

// Nothing for a task that only newer tables know.
std::optional<TaskEntry> entryOf(const TaskInfo& info) {
    if (const TaskRow* const row = taskConfig().getRow(info.taskid()))
        return TaskEntry{*row, info.taskstatus() == CLAIMED, info.isopen()};
    logLine("There is no task " + std::to_string(info.taskid()) + " in the table");
    return {};
}

} // namespace

// ---- With the server ----

TaskInfoHelper::TaskInfoHelper() {
    rpcService().registerModelHandler(
        rpc::getTaskRewardRequest,
        [this](const GetTaskRewardRequest& request, const GetTaskRewardResponse& reply) {
            receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
            onReward(request, reply);
            eventBus().dispatch(eventType::taskreward_response_update);
        });
}

bool TaskInfoHelper::sync() {
    return rpcService().request(
        rpc::getTaskListRequest,
        [](const GetTaskListResponse& reply) {
            if (errorCodeOf(reply) != ErrorCode::SUCCESS)
                return eventBus().dispatch(eventType::tasklist_networkfailed_handle);
            taskInfoHelper().take(reply);
            eventBus().dispatch(eventType::tasklist_response_handle);
        });
}

void TaskInfoHelper::take(const GetTaskListResponse& reply) {
    const auto read = [](const auto& infos) {
        TaskList list;
        for (const TaskInfo& info : infos)
            if (auto entry = entryOf(info))
                list.push_back(*std::move(entry));
        return list;
    };
    lists = {read(reply.exp()), read(reply.daily())};
    // What was done yesterday must not complete today's tasks.
    if (!hasLists)
        taskInfoStatistics().onInit(); // the login may have been yesterday, without a network
    else if (reply.day() != day)
        taskInfoStatistics().beginDay();
    hasLists = true;
    day = reply.day();
    resetTime = engine().clock->seconds() + reply.resttime();
    markAllCompletedTasks();
}

void TaskInfoHelper::onReward(const GetTaskRewardRequest& request, const GetTaskRewardResponse& reply) {
    TaskList& list = lists[place(static_cast<TaskType>(request.tasktype()))];
    const auto claimed =
        std::ranges::find(list, request.taskid(), [](const TaskEntry& entry) { return entry.row.taskId; });
    if (claimed == list.end())
        return;
    if (const auto next = reply.info().taskid() ? entryOf(reply.info()) : std::nullopt)
        *claimed = *next;
    else
        claimed->isClaimed = true;
}

int TaskInfoHelper::getRestTime() const {
    return hasLists ? static_cast<int>(std::max<int64_t>(resetTime - engine().clock->seconds(), 0)) : 0;
}

// ---- How far they have come ----

int TaskInfoHelper::onGetTaskFinishedCount(const TaskRow& task) {
    const TaskInfoStatistics& done = taskInfoStatistics();
    switch (task.toWhere) {
    case TaskScene::TO_PASS_LEVEL:
        return levelInfo().getMaxPassedLevelId();
    case TaskScene::TO_HIDE_LEVEL: {
        const auto& levels = levelInfo().getAllLevelDetail();
        const auto level = levels.find(task.toLocation);
        return level != levels.end() && LevelInfo::isLevelPassed(level->second);
    }
    case TaskScene::TO_USE_MU_CHUI:
        return usesOf("muChui");
    case TaskScene::TO_USE_SWITCH:
        return usesOf("jiaoHuan");
    case TaskScene::TO_USE_ROCKET:
        return usesOf("huoJian");
    case TaskScene::TO_USE_MORE_STEP:
        return usesOf("jia5Bu");
    case TaskScene::TO_USE_GOLD_LEAF:
        return done.getGoldLeafStatistics();
    case TaskScene::TO_FRIEND:
        return static_cast<int>(friendHelper().getFriendList().size());
    case TaskScene::TO_TOTAL_SIGN:
        return done.getTotalSignStatistics();
    case TaskScene::TO_TOTAL_STRENGTH:
        return done.getTotalStrengthStatistics();
    case TaskScene::TO_STAR:
        return done.getStarRewardStatistics();
    case TaskScene::TO_TOTAL_INFINIT_GAME:
        return done.getInfinitGameStatistics();
    default:
        return countById(task.taskId);
    }
}

bool TaskInfoHelper::isCompleted(const TaskEntry& entry) {
    return entry.isOpen && !entry.isClaimed && onGetTaskFinishedCount(entry.row) >= entry.row.sum;
}

int TaskInfoHelper::onGetTaskListCompleteNum(TaskType type) const {
    return static_cast<int>(std::ranges::count_if(getTaskListInfo(type), isCompleted));
}

bool TaskInfoHelper::onGetHasTaskCompleted() const {
    return std::ranges::any_of(
        lists, [](const TaskList& list) { return std::ranges::any_of(list, isCompleted); });
}

TaskType TaskInfoHelper::getTaskDefaultType() const {
    const bool areOnlyAchievements = onGetTaskListCompleteNum(TaskType::DAILY_TASK) == 0 &&
                                     onGetTaskListCompleteNum(TaskType::EXP_TASK) > 0;
    return areOnlyAchievements ? TaskType::EXP_TASK : TaskType::DAILY_TASK;
}

void TaskInfoHelper::markAllCompletedTasks() {
    while (getAndMarkLastCompletedTask())
        continue;
}

const TaskRow* TaskInfoHelper::getAndMarkLastCompletedTask() {
    for (const TaskList& list : lists)
        for (const TaskEntry& entry : list)
            if (!completedTasks.contains(entry.row.taskId) && isCompleted(entry)) {
                completedTasks.insert(entry.row.taskId);
                return &entry.row;
            }
    return nullptr;
}
