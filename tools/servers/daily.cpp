/*
 * Answers the requests about the sign-in, the tasks and the awards for stars. The tables are read
 * once, on first use, while the state of each player lives in his account. weekOf() and tasksOf()
 * draw a new week or new daily tasks when the stored ones have run out, so the sign-in and the
 * daily tasks are reached through them. To give a reward, the code marks it as claimed in the
 * account, puts the goods into the response and adds the id of an order for them. A refused
 * request gets an error code instead.
 */
#include "tools/servers/daily.h"

#include "app/game/levels/levelTable.h"
#include "app/messages/rpcEnum.h"
#include "base/dataFile.h"
#include "tools/servers/assets.h"
#include "tools/servers/orders.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <random>
#include <vector>

using namespace clientToServerMsg;

namespace {

// The sign-in table must have this many pools. With another number, weekOf() would draw a new week
// at each call.
constexpr int WEEK = 7;
constexpr int DAILY_TASKS = 8;
constexpr int CLAIMED = 1;

// Each thread has its own generator, seeded once, so threads can draw at the same time without a
// lock.
std::mt19937& chance() {
    static thread_local std::mt19937 RANDOM{std::random_device()()};
    return RANDOM;
}

// Reads a table of the game. Its faults are ignored here, since the game itself logs them.
template <typename Read>
auto readTable(const std::string& file, Read read) {
    Faults faults(file);
    const SourceValue table = parseSource(readAsset("config/" + file), faults);
    return read(table, faults);
}

struct Award {
    int itemId = 0;
    int count = 0;
    int weight = 1; // for draws
};

// Reads an award such as {"muChui": 1}.
Award awardOf(Properties& row, std::string_view key) {
    // Only the first entry counts. Without one, the award is item 0 with a count of 0.
    const auto& awards = row.entries(key);
    return awards.empty() ? Award()
                          : Award{itemIdOf(awards.front().key), static_cast<int>(awards.front().number)};
}

// ---- The sign-in ----

struct SigninTable {
    int goldCost = 0;
    // Comes on top when the last open day of the week is claimed, whichever day that is.
    Award forWeek;
    // One award is drawn from each pool, so none may be empty.
    std::vector<std::vector<Award>> pools; // of each day
};

const SigninTable& signinTable() {
    static const SigninTable TABLE = readTable("signinConfig2.json", [](const auto& source, Faults& faults) {
        Properties config(source, faults);
        SigninTable table{config.whole("goldCost", 0), awardOf(config, "fullAwards"), {}};
        for (const SourceValue& pool : config.list("list")) {
            auto& awards = table.pools.emplace_back();
            for (const SourceValue& value : pool.items) {
                Properties row(value, faults);
                awards.push_back(
                    {itemIdOf(row.text("itemId")), row.whole("count", 1), row.whole("weight", 1)});
            }
        }
        return table;
    });
    return TABLE;
}

// Counts from 1: in a week that began on day 100, day 106 gives 7. Day 107 gives 8, which weekOf()
// takes as the end of the week.
int indexOfToday(const serverData::SigninWeek& week, const Day& today) {
    return today.number - week.firstday() + 1;
}

// The player's current week. It begins on the first day on which he comes.
serverData::SigninWeek& weekOf(serverData::Account& account, const Day& today) {
    serverData::SigninWeek& week = *account.mutable_signin();
    const int index = indexOfToday(week, today);
    // A new account has no awards yet, so its first week starts below. The same happens when today
    // lies before the first day.
    if (week.awards_size() == WEEK && index >= 1 && index <= WEEK)
        return week;
    week.Clear();
    week.set_firstday(today.number);
    for (const auto& pool : signinTable().pools) {
        std::vector<int> weights;
        for (const Award& award : pool)
            weights.push_back(award.weight);
        // The chance is the share of the weight in the sum: with weights 1 and 3, the second award
        // comes in three of four draws.
        const Award& drawn =
            pool[static_cast<size_t>(std::discrete_distribution(weights.begin(), weights.end())(chance()))];
        // The draw is stored, so the award shown is the one given later. Awards and statuses grow
        // together, and one index finds both.
        auto& award = *week.add_awards();
        award.set_itemid(drawn.itemId);
        award.set_count(drawn.count);
        week.add_receivestatus(static_cast<int>(SigninReceiveStatus::NOT_RECEIVED));
    }
    return week;
}

// ---- Tasks ----

struct Task {
    int id = 0;
    std::string deed;  // what a daily task counts
    int fromLevel = 0; // available once this level has been passed
    Award award;
};

struct TaskTable {
    std::vector<Task> daily;
    std::vector<std::vector<Task>> chains; // of achievements
};

const TaskTable& taskTable() {
    static const TaskTable TABLE = readTable("taskConfig.json", [](const auto& source, Faults& faults) {
        TaskTable table;
        Properties config(source, faults);
        // Serves both kinds of tasks. The level of a chain is a lower limit for its steps: in a
        // chain for level 20, a step behind level 5 waits for 20, and one behind level 35 for 35.
        const auto taskOf = [&](const SourceValue& value, std::string_view levelKey, int fromLevel) {
            Properties row(value, faults);
            row.ignoreRest();
            return Task{row.whole("id", 0), row.text("counts"), std::max(row.whole(levelKey, 0), fromLevel),
                        awardOf(row, "award")};
        };
        for (const SourceValue& task : config.list("dailyTask"))
            table.daily.push_back(taskOf(task, "fromLevel", 0));
        for (const SourceValue& value : config.list("expTask")) {
            Properties chain(value, faults);
            chain.ignoreRest();
            auto& steps = table.chains.emplace_back();
            for (const SourceValue& step : chain.list("steps"))
                steps.push_back(taskOf(step, "behind", chain.whole("levelId", 0)));
        }
        return table;
    });
    return TABLE;
}

// The highest level, not the number of levels. The map has no order, so all entries are looked at.
int lastPassedLevel(const serverData::Account& account) {
    int last = 0;
    for (const auto& [levelId, level] : account.levels())
        if (isNormalLevel(levelId) && level.score() > 0)
            last = std::max(last, levelId);
    return last;
}

bool wasRewarded(const serverData::Account& account, int taskId) {
    return std::ranges::find(account.rewardedtasks(), taskId) != account.rewardedtasks().end();
}

// The first task of the chain whose reward wasn't claimed yet; the last one when all were.
TaskInfo stepOf(const serverData::Account& account, const std::vector<Task>& chain) {
    // With tasks 11, 12 and 13, of which 11 was claimed, this finds 12. The chain must not be
    // empty, since its last task is the answer when all were claimed.
    const auto next =
        std::ranges::find_if(chain, [&](const Task& task) { return !wasRewarded(account, task.id); });
    const Task& task = next == chain.end() ? chain.back() : *next;
    TaskInfo info;
    info.set_taskid(task.id);
    info.set_taskstatus(next == chain.end() ? CLAIMED : 0);
    // This level itself must be passed, while a daily task is drawn as soon as its level can be
    // played.
    info.set_isopen(lastPassedLevel(account) >= task.fromLevel);
    return info;
}

// Draws different deeds, and a task for each. What there was yesterday comes again only if there is too
// little else.
serverData::DailyTasks& tasksOf(serverData::Account& account, const Day& today) {
    serverData::DailyTasks& daily = *account.mutable_tasks();
    // The tasks and their claims stay the same all day. An empty list is drawn again.
    if (daily.day() == today.number && daily.tasks_size() > 0)
        return daily;
    const int level = lastPassedLevel(account) + 1; // the level that the player can play next
    std::map<std::string, std::vector<int>> tasksOfDeeds;
    for (const Task& task : taskTable().daily)
        if (task.fromLevel <= level)
            tasksOfDeeds[task.deed].push_back(task.id);
    struct Drawn {
        int taskId;
        double knownShare; // how much of the deed's tasks the player had yesterday
    };
    std::vector<Drawn> deeds;
    for (auto& [deed, ids] : tasksOfDeeds) {
        std::ranges::shuffle(ids, chance());
        // New tasks move to the front, and known is the group behind them. If one of three tasks
        // was there yesterday, the share is 1/3 and the front is a new one. The front is a known
        // task only when the share is 1.
        const auto known = std::ranges::stable_partition(ids, [&](int id) {
            return std::ranges::find(daily.tasks(), id, &TaskInfo::taskid) == daily.tasks().end();
        });
        deeds.push_back({ids.front(), static_cast<double>(known.size()) / static_cast<double>(ids.size())});
    }
    // The stable sort keeps this random order among equal shares. Without it, deeds early in the
    // alphabet would be preferred.
    std::ranges::shuffle(deeds, chance());
    std::ranges::stable_sort(deeds, {}, &Drawn::knownShare);
    deeds.resize(std::min<size_t>(deeds.size(), DAILY_TASKS));
    std::ranges::sort(deeds, {}, &Drawn::taskId);
    // Not earlier, since the draw above still reads yesterday's tasks from here.
    daily.Clear();
    daily.set_day(today.number);
    for (const auto& [id, knownShare] : deeds) {
        TaskInfo& task = *daily.add_tasks();
        task.set_taskid(id);
        task.set_isopen(true);
    }
    return daily;
}

const Task* findTask(const std::vector<Task>& tasks, int taskId) {
    const auto found = std::ranges::find(tasks, taskId, &Task::id);
    return found == tasks.end() ? nullptr : &*found;
}

template <typename Response>
void refuse(Response& response, ErrorCode code) {
    response.set_errorcode(static_cast<int>(code));
}

// The order covers all awards in the response, not just the one added here.
template <typename Response>
void give(serverData::Account& account, const Award& award, Response& response,
          DeliverItemNotify::Deed deed = {}) {
    addGoods(*response.mutable_awarditems(), award.itemId, award.count);
    response.set_orderid(addOrder(account, response.awarditems(), deed));
}

// ---- Stars ----

struct Milestone {
    int starNum = 0;
    Award award;
};

// Must rise by starNum, because upper_bound() searches it.
const std::vector<Milestone>& milestones() {
    static const auto TABLE = readTable("starAwardConfig.json", [](const auto& source, Faults& faults) {
        std::vector<Milestone> table;
        for (const SourceValue& value : source.items) {
            Properties row(value, faults);
            table.push_back({row.whole("starNum", 0), awardOf(row, "award")});
        }
        return table;
    });
    return TABLE;
}

int totalStars(const serverData::Account& account) {
    int total = 0;
    for (const auto& [levelId, level] : account.levels())
        total += level.star();
    return total;
}

} // namespace

void tellSignin(serverData::Account& account, const Day& today, GetSigninInfo2Response& response) {
    const serverData::SigninWeek& week = weekOf(account, today);
    *response.mutable_showitems() = week.awards();
    *response.mutable_receivestatus() = week.receivestatus();
    response.set_todayindex(indexOfToday(week, today));
    auto& forWeek = *response.add_fullshowitem();
    forWeek.set_itemid(signinTable().forWeek.itemId);
    forWeek.set_count(signinTable().forWeek.count);
    response.set_resttime(today.restTime);
}

void giveSigninAward(serverData::Account& account, const Day& today, const GetSigninAward2Request& request,
                     GetSigninAward2Response& response) {
    constexpr int RECEIVED = static_cast<int>(SigninReceiveStatus::RECEIVED);
    serverData::SigninWeek& week = weekOf(account, today);
    const int index = request.index(), todayIndex = indexOfToday(week, today);
    // Earlier days of the week can still be claimed, but cost gold. A phone that wants the award
    // only if it is free is refused for them.
    const bool isPaid = index < todayIndex;
    // The phone may still show the day before. Then it asks for the new state.
    if (index < 1 || index > todayIndex || (isPaid && request.isonlyiffree()))
        return refuse(response, ErrorCode::CAN_NOT_RECEIVE);
    // The checks above keep the index between 1 and 7, and weekOf() ensures that there are seven
    // statuses.
    if (week.receivestatus(index - 1) == RECEIVED)
        return refuse(response, ErrorCode::ALREADY_RECEIVED);
    week.set_receivestatus(index - 1, RECEIVED);
    const auto& award = week.awards(index - 1);
    addGoods(*response.mutable_awarditems(), award.itemid(), award.count());
    // A day can't be received twice, so the count reaches 7 only once a week, and the full award
    // comes once.
    if (std::ranges::count(week.receivestatus(), RECEIVED) == WEEK)
        addGoods(*response.mutable_fullawards(), signinTable().forWeek.itemId, signinTable().forWeek.count);
    Goods all = response.awarditems();
    all.MergeFrom(response.fullawards());
    response.set_orderid(addOrder(account, all, DeliverItemNotify::SIGN_IN));
    // The order id is the only link between this day and its price; priceOfDay() looks for it.
    if (isPaid)
        account.add_madeupdays(response.orderid());
}

int priceOfDay(const serverData::Account& account, const std::string& orderId) {
    return std::ranges::count(account.madeupdays(), orderId) > 0 ? signinTable().goldCost : 0;
}

void tellTasks(serverData::Account& account, const Day& today, GetTaskListResponse& response) {
    for (const auto& chain : taskTable().chains)
        *response.add_exp() = stepOf(account, chain);
    *response.mutable_daily() = tasksOf(account, today).tasks();
    response.set_day(today.number);
    response.set_resttime(today.restTime);
}

// The claim of a daily task is kept in today's list and ends with it. The claim of a step in a
// chain is kept in rewardedtasks.
void giveTaskReward(serverData::Account& account, const Day& today, const GetTaskRewardRequest& request,
                    GetTaskRewardResponse& response) {
    const int taskId = request.taskid();
    if (request.tasktype() == static_cast<int>(TaskType::DAILY_TASK)) {
        auto& tasks = *tasksOf(account, today).mutable_tasks();
        const auto task = std::ranges::find(tasks, taskId, &TaskInfo::taskid);
        if (task == tasks.end())
            return refuse(response, ErrorCode::TASK_NOT_EXIST);
        if (task->taskstatus() == CLAIMED)
            return refuse(response, ErrorCode::TASK_ALREADY_FINISHED);
        task->set_taskstatus(CLAIMED);
        return give(account, findTask(taskTable().daily, taskId)->award, response);
    }
    for (const auto& chain : taskTable().chains) {
        const Task* const task = findTask(chain, taskId);
        if (!task)
            continue;
        const TaskInfo step = stepOf(account, chain);
        if (wasRewarded(account, taskId))
            return refuse(response, ErrorCode::TASK_ALREADY_FINISHED);
        // Steps are claimed in order: while 12 is unclaimed, 13 is refused.
        if (step.taskid() != taskId || !step.isopen())
            return refuse(response, ErrorCode::TASK_NOT_EXIST);
        // Must come before stepOf() below, which then finds the following step. After the last one
        // there is none to tell.
        account.add_rewardedtasks(taskId);
        if (task != &chain.back())
            *response.mutable_info() = stepOf(account, chain);
        return give(account, task->award, response);
    }
    refuse(response, ErrorCode::TASK_NOT_EXIST);
}

void giveStarAward(serverData::Account& account, const StarAwardRequest& request, AwardResponse& response) {
    // With milestones at 10, 20 and 30, of which 10 was claimed last, next is 20. Asking for 10 is
    // then a repetition, and 30 comes too early.
    const auto next =
        std::ranges::upper_bound(milestones(), account.laststarawardnum(), {}, &Milestone::starNum);
    if (next == milestones().end() || request.starnum() < next->starNum)
        return refuse(response, ErrorCode::ALREADY_RECEIVED);
    if (request.starnum() != next->starNum || totalStars(account) < next->starNum)
        return refuse(response, ErrorCode::CAN_NOT_RECEIVE);
    account.set_laststarawardnum(next->starNum);
    give(account, next->award, response, DeliverItemNotify::STAR_AWARD);
}

void liveThroughDays(serverData::Account& account, const Day& today) {
    serverData::SigninWeek& week = weekOf(account, today);
    // Makes today the fifth day. With 1 and 4 received, days 2 and 3 are the missed ones, and
    // today can still be claimed.
    week.set_firstday(today.number - 4);
    for (const int index : {1, 4})
        week.set_receivestatus(index - 1, static_cast<int>(SigninReceiveStatus::RECEIVED));
    // Needs a third chain in the table, and the next line needs at least one daily task.
    account.add_rewardedtasks(taskTable().chains[2].front().id);
    tasksOf(account, today).mutable_tasks(0)->set_taskstatus(CLAIMED);

    constexpr int WAITING = 2;
    // The first milestone out of reach. If five are reached, the third is marked as the last one
    // claimed, and the fourth and fifth wait. With two or fewer, nothing is marked.
    const auto beyond = std::ranges::upper_bound(milestones(), totalStars(account), {}, &Milestone::starNum);
    if (beyond - milestones().begin() > WAITING)
        account.set_laststarawardnum((beyond - WAITING - 1)->starNum);
}
