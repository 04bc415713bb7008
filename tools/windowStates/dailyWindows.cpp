// The windows of the daily features: the sign-in, the tasks, the awards for stars.
#include "app/config/itemConfig.h"
#include "app/config/taskConfig.h"
#include "app/models/days/signInHelper.h"
#include "app/models/days/taskInfoHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "app/screens/uiManager.h"
#include "app/ui/signIn/signInUI.h"
#include "app/ui/star/getMoreStarUI.h"
#include "app/ui/star/getStarAwardUI.h"
#include "app/ui/task/taskUI.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"
#include "tools/windowStates/windowStates.h"

#include <set>

using namespace clientToServerMsg;

namespace {

// Each seventh level gets a single star, so that the stars are uneven. 40 levels with 3 stars give
// 35 * 3 + 5 = 110.
void winLevels(int last, int stars) {
    for (int level = 1; level <= last; ++level)
        levelInfo().win(level, level % 7 == 0 ? 1 : stars, 10'000);
}

// Sets the server's answer. All other requests fail as without a network.
template <typename Response>
void answerWith(const Response& answer) {
    // The answer is copied into the function, which stays in place until another one replaces it.
    // The type of the reply tells which question is meant. Other replies are left unfilled, but
    // their questions are still answered.
    rpcService().standIn = [answer](const RpcService::Question& question) {
        if (auto* const reply = dynamic_cast<Response*>(question.reply.get()))
            *reply = answer;
        if (question.reply)
            question.answer();
    };
}

std::function<void()> week(int today, const std::vector<int>& received) {
    return [=] {
        // One award for each day of the week. The loop below takes them by the index of the day,
        // so there may be no more than seven days.
        constexpr std::pair<const char*, int> AWARDS[] = {
            {"jinYeZi", 2},         {"lvYeZi", 1000}, {"xiaoTi", 2}, {"jia3Bu", 1},
            {"chongPaiXianShi", 1}, {"lvYeZi", 2500}, {"zhongTi", 1}};
        SigninInfo info{.todayIndex = today,
                        .fullShowItem = {itemConfig().idEnum("unlimitStreng"), 1800},
                        .resetTime = engine().clock->seconds() + 12'345};
        for (size_t day = 0; day < info.days.size(); ++day)
            info.days[day].award = {itemConfig().idEnum(AWARDS[day].first), AWARDS[day].second};
        // The new information replaces the old one, together with its marks. So it has to be set
        // before the days are signed in.
        signInHelper().info = info;
        for (const int day : received)
            signInHelper().signIn(day);
        uiManager().pushUi<SignInUI>();
    };
}

// The progress is made first, then the list of tasks arrives, and then the window opens with the
// given kind of task.
std::function<void()> tasks(TaskType type) {
    return [type] {
        winLevels(40, 3);
        taskInfoStatistics().setItemStatistics(itemConfig().idEnum("muChui"));
        taskInfoStatistics().setPassLevelStatistics();
        for (int bomb = 0; bomb < 12; ++bomb)
            taskInfoStatistics().setSideBombStatistics();
        tellTasks();
        uiManager().pushUi<TaskUI>({type});
    };
}

} // namespace

// Plays the server: builds a list of tasks from the game's own configuration and has the helper
// fetch it.
void tellTasks() {
    GetTaskListResponse answer;
    answer.set_resttime(12'345);
    std::set<int> chains;
    for (const auto& [taskId, row] : taskConfig().rows()) {
        const bool isDaily = row.type == TaskType::DAILY_TASK;
        // Takes the first eight daily tasks. Of the others, it takes the first of each chain:
        // inserting an order that is already in the set fails, and the row is skipped.
        if (isDaily ? answer.daily_size() == 8 : !chains.insert(row.order).second)
            continue;
        TaskInfo& info = *(isDaily ? answer.add_daily() : answer.add_exp());
        info.set_taskid(taskId);
        // All daily tasks are open. Of the others, only the chain with order 11 is closed.
        info.set_isopen(isDaily || row.order != 11);
        info.set_taskstatus(taskId == 1004 || taskId == 10006);
    }
    // Must come before the sync, which asks for this list.
    answerWith(answer);
    taskInfoHelper().sync();
}

WindowStates signInStates() {
    // In the second state, days 2 and 3 were missed and day 5 is still to be signed. In the third,
    // only day 2 is left.
    return {{"the first day", week(1, {})},
            {"two were missed", week(5, {1, 4})},
            {"one to make up", week(5, {1, 3, 4, 5})},
            {"done for today", week(3, {1, 2, 3})},
            {"a whole week", week(7, {1, 2, 3, 4, 5, 6, 7})}};
}

WindowStates taskStates() {
    return {{"of the day", tasks(TaskType::DAILY_TASK)},
            {"achievements", tasks(TaskType::EXP_TASK)},
            {"without a network", [] {
                 // Removes any answer set before, so that the request for the tasks gets none.
                 rpcService().standIn = nullptr;
                 uiManager().pushUi<TaskUI>();
             }}};
}

WindowStates starAwardStates() {
    // Wins the levels and then sets the number of stars already claimed. 12 levels give 11 * 3 + 1
    // = 34 stars.
    const auto with = [](int levels, int claimed) {
        return [=] {
            winLevels(levels, 3);
            levelInfo().setStarAwardNum(claimed);
            uiManager().pushUi<GetStarAwardUI>();
        };
    };
    return {{"a newcomer", with(0, 0)}, {"to be claimed", with(12, 0)}, {"the last one", with(420, 1320)}};
}

WindowStates moreStarStates() {
    const auto with = [](int levels, int stars, int mapId) {
        return [=] {
            winLevels(levels, stars);
            uiManager().pushUi<GetMoreStarUI>({mapId});
        };
    };
    // The last state stops before level 7, the first with a single star, so all of its levels have
    // 3 stars.
    return {{"a few", with(40, 3, 0)}, {"a whole city", with(78, 2, 3)}, {"none", with(6, 3, 2)}};
}
