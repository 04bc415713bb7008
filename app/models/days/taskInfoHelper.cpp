/*
 * Keeps the two task lists current and works out on demand which tasks are complete. A repeating
 * timer compares the clock with `timeToAsk` and calls `sync`, whose answer goes to `take`; the
 * answer to a reward request goes to `onReward`, which changes one entry in place. Completion
 * isn't stored: `isCompleted` compares the row's target with a number fetched from the statistics
 * or another helper. `completedTasks` remembers what was announced, and `take` fills it so that a
 * fresh list starts without announcements.
 */
#include "app/models/days/taskInfoHelper.h"

#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/levels/starAwardHelper.h"
#include "app/models/offers/shopHelper.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using namespace clientToServerMsg;

namespace {

// Other status values are read as not claimed.
constexpr int CLAIMED = 1; // the value of `taskStatus` for a claimed reward

int usesOf(std::string_view codename) {
    return taskInfoStatistics().getItemStatistics(itemConfig().idEnum(codename));
}

// A level that isn't among the details counts as not passed, so an unknown id gives false.
bool isPassed(int levelId) {
    const auto& levels = levelInfo().getAllLevelDetail();
    const auto level = levels.find(levelId);
    return level != levels.end() && LevelInfo::isLevelPassed(level->second);
}

// The pack can be bought once. Where it isn't on sale, the task counts as done.
int onGetChaozhibaoStatistics() {
    const int pack = itemConfig().idEnum("chaoZhibao");
    // A target of 1 is reached either way: by one counted purchase, or by the fixed 1 when there
    // is no sell configuration.
    return shopHelper().getSellConfig(pack, StoreType::GIFT) ? taskInfoStatistics().getChaoZhiBaoStatistics()
                                                             : 1;
}

// Empty for a task that only a newer version of the tables knows.
std::optional<TaskEntry> entryOf(const TaskInfo& info) {
    // The entry holds its own copy of the row, so later changes to the entry leave the table
    // alone.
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
            // The event comes last, so that its listeners find the claimed task already marked or
            // replaced.
            receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
            onReward(request, reply);
            eventBus().dispatch(eventType::taskreward_response_update);
        },
        [this] { sync(); });
    // Two independent checks share this timer: whether the statistics report a change of day, and
    // whether it is time to ask for new lists.
    watching = engine().timers.every(1, [this](double) {
        if (taskInfoStatistics().checkDay())
            eventBus().dispatch(eventType::fresh_task_status);
        // Until the first answer `timeToAsk` is NEVER, so the timer doesn't ask by itself; the
        // first `sync` has to come from elsewhere.
        if (engine().clock->seconds() >= timeToAsk)
            sync();
    });
}

void TaskInfoHelper::sync() {
    // Without this, the timer would ask again at each tick while the answer is still on its way.
    // `take` sets the next time; after a failed answer it stays at NEVER and the old lists remain.
    timeToAsk = NEVER;
    rpcService().ask(rpc::getTaskListRequest, plainRequest(), [](const GetTaskListResponse& reply) {
        if (errorCodeOf(reply) != ErrorCode::SUCCESS)
            return eventBus().dispatch(eventType::tasklist_networkfailed_handle);
        taskInfoHelper().take(reply);
        eventBus().dispatch(eventType::tasklist_response_handle);
    });
}

void TaskInfoHelper::take(const GetTaskListResponse& reply) {
    // Tasks without a row in the table are left out; the others keep the server's order.
    const auto read = [](const auto& infos) {
        TaskList list;
        for (const TaskInfo& info : infos)
            if (auto entry = entryOf(info))
                list.push_back(*std::move(entry));
        return list;
    };
    // The order must match `place`: achievements at 0, daily tasks at 1.
    lists = {read(reply.exp()), read(reply.daily())};
    hasLists = true;
    const int64_t now = engine().clock->seconds();
    resetTime = now + reply.resttime();
    if (reply.resttime() > 0) // otherwise the next day has begun, and the servers don't have its tasks yet
        taskInfoStatistics().setDay(reply.day(), resetTime);
    // Asked too early, the servers would still tell the old tasks. They may also need some minutes for the
    // new ones, while all phones ask.
    constexpr int MARGIN = 2, NEXT_TRY = 60; // seconds
    // With the clock at 1000 and 3600 seconds left, the day ends at 4600 and the question goes out
    // at 4602. With 0 seconds left, it goes out at 1060.
    timeToAsk = reply.resttime() > 0 ? resetTime + MARGIN : now + NEXT_TRY;
    // This has to follow the assignments above: `isCompleted` reads `resetTime` and `hasLists`
    // through `getRestTime`, and without them finished daily tasks would pass as yesterday's and
    // be announced later.
    markAllCompletedTasks();
}

void TaskInfoHelper::onReward(const GetTaskRewardRequest& request, const GetTaskRewardResponse& reply) {
    TaskList& list = lists[place(static_cast<TaskType>(request.tasktype()))];
    // The request names the claimed task; the reply's `info` describes its successor. A list
    // fetched in the meantime may no longer hold the claimed one, and then there is nothing to
    // update.
    const auto claimed =
        std::ranges::find(list, request.taskid(), [](const TaskEntry& entry) { return entry.row.taskId; });
    if (claimed == list.end())
        return;
    // A task id of 0 means that no task follows. Then, or when the table doesn't know the next
    // task, the old entry stays in its place as claimed. A successor takes over the same place and
    // can be announced in its turn, as it has its own id.
    if (const auto next = reply.info().taskid() ? entryOf(reply.info()) : std::nullopt)
        *claimed = *next;
    else
        claimed->isClaimed = true;
}

// A reset time in the past gives 0 instead of a negative number.
int TaskInfoHelper::getRestTime() const {
    return hasLists ? static_cast<int>(std::max<int64_t>(resetTime - engine().clock->seconds(), 0)) : 0;
}

// ---- How far they have come ----

int TaskInfoHelper::onGetTaskFinishedCount(const TaskRow& task) {
    const TaskInfoStatistics& done = taskInfoStatistics();
    switch (task.counts) {
    case TaskCount::NONE:
        return 0;
    case TaskCount::MAX_PASSED_LEVEL:
        return levelInfo().getMaxPassedLevelId();
    case TaskCount::HIDDEN_LEVEL:
        // Here `toLocation` serves as a level id, and the answer becomes 1 or 0, which suits a
        // target of 1.
        return isPassed(task.toLocation);
    case TaskCount::LEVELS_TODAY:
        return done.getPassLevelStatistics();
    case TaskCount::HAMMERS:
        return usesOf("muChui");
    case TaskCount::HAMMERS_TODAY:
        return done.getDailyMuchuiStatistics();
    case TaskCount::HAMMERS_BOUGHT:
        return done.getBuyMuChuiStatistics();
    case TaskCount::SWITCHES:
        return usesOf("jiaoHuan");
    case TaskCount::ROCKETS:
        return usesOf("huoJian");
    case TaskCount::MORE_STEPS:
        return usesOf("jia5Bu");
    case TaskCount::MORE_STEPS_TODAY:
        return done.getDailyMorestepStatistics();
    case TaskCount::BOMB_MAKERS_TODAY:
        return done.getCreateBombStatistics();
    case TaskCount::THREE_STEPS_TODAY:
        return done.getJia3buStatistics();
    case TaskCount::REARRANGES_TODAY:
        return done.getFreshPropStatistics();
    case TaskCount::LINE_BOMBS_TODAY:
        return done.getSideBombStatistics();
    case TaskCount::SURROUND_BOMBS_TODAY:
        return done.getRangeBombStatistics();
    case TaskCount::GHOST_BOMBS_TODAY:
        return done.getGhostBombStatistics();
    case TaskCount::VOYAGE_MAPS:
        return done.getInfinitGameStatistics();
    case TaskCount::VOYAGE_MAPS_TODAY:
        return done.getInfinitLevelStatistics();
    case TaskCount::GOLD:
        return done.getGoldLeafStatistics();
    case TaskCount::GOLD_TODAY:
        return done.getDailyGoldLeafStatistics();
    case TaskCount::PRIVILEGE_PACK:
        return onGetChaozhibaoStatistics();
    case TaskCount::ENERGY_BOUGHT:
        return done.getFullStrengthStatistics();
    case TaskCount::ENERGY_ASKED_TODAY:
        return done.getAskStrengthStatistics();
    case TaskCount::ENERGY_GIFTS_TODAY:
        return done.getRecvStrengthStatistics();
    case TaskCount::FREE_ENERGY:
        return done.getTotalStrengthStatistics();
    case TaskCount::FREE_ENERGY_TODAY:
        return done.getDailyStrengthStatistics();
    case TaskCount::SIGN_INS:
        return done.getTotalSignStatistics();
    case TaskCount::SIGN_INS_TODAY:
        return done.getDailySignStatistics();
    case TaskCount::STAR_AWARDS:
        return countClaimedAwards();
    case TaskCount::FRIENDS:
        return static_cast<int>(friendHelper().getFriendList().size());
    }
    // Reached when `counts` holds a value that no case covers; the task then shows no progress.
    return 0;
}

bool TaskInfoHelper::isCompleted(const TaskEntry& entry) const {
    // Once the day has ended, the daily list is out of date until the next answer, so its tasks
    // can't be claimed even if their targets were reached. Achievements have no such limit.
    const bool isFromYesterday = entry.row.type == TaskType::DAILY_TASK && getRestTime() == 0;
    return entry.isOpen && !entry.isClaimed && !isFromYesterday &&
           onGetTaskFinishedCount(entry.row) >= entry.row.sum;
}

int TaskInfoHelper::onGetTaskListCompleteNum(TaskType type) const {
    return static_cast<int>(std::ranges::count_if(
        getTaskListInfo(type), [this](const TaskEntry& entry) { return isCompleted(entry); }));
}

bool TaskInfoHelper::onGetHasTaskCompleted() const {
    return onGetTaskListCompleteNum(TaskType::EXP_TASK) + onGetTaskListCompleteNum(TaskType::DAILY_TASK) > 0;
}

// Achievements open first when they alone have something to claim. With 0 daily tasks and 2
// achievements complete, that is their page; with 1 and 2, or with none at all, it is the daily
// page.
TaskType TaskInfoHelper::getTaskDefaultType() const {
    const bool areOnlyAchievements = onGetTaskListCompleteNum(TaskType::DAILY_TASK) == 0 &&
                                     onGetTaskListCompleteNum(TaskType::EXP_TASK) > 0;
    return areOnlyAchievements ? TaskType::EXP_TASK : TaskType::DAILY_TASK;
}

// The loop ends because each round that finds a task adds its id to `completedTasks`, and the
// search skips it from then on.
void TaskInfoHelper::markAllCompletedTasks() {
    while (getAndMarkLastCompletedTask())
        continue;
}

// Returns the first match, achievements before daily tasks, and one task per call: after three
// completions, three calls are needed. The pointer leads into `lists`, so it must not be kept
// beyond the next `take` or `onReward`.
const TaskRow* TaskInfoHelper::getAndMarkLastCompletedTask() {
    for (const TaskList& list : lists)
        for (const TaskEntry& entry : list)
            if (!completedTasks.contains(entry.row.taskId) && isCompleted(entry)) {
                completedTasks.insert(entry.row.taskId);
                return &entry.row;
            }
    return nullptr;
}
