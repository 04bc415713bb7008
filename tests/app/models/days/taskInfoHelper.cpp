/*
 * Checks the tasks: what their table may contain, how deeds are counted, when a day ends and which
 * completed task is told to the player. Deeds go into TaskInfoStatistics or the level record,
 * while sync fetches the list of tasks that TaskInfoHelper compares with them. The fixture plays
 * the servers: it answers that question from one prepared message, which a test changes before the
 * next sync. Counters of today start again when the servers name a new day or when the rest of the
 * day has run out on the clock.
 */
#include "app/models/days/taskInfoHelper.h"

#include "app/config/itemConfig.h"
#include "app/config/levelConfig.h"
#include "app/config/starAwardConfig.h"
#include "app/models/account/userDefault.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/models/offers/paymentType.h"
#include "app/models/offers/shopHelper.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using namespace clientToServerMsg;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TaskTest : public GameTest {
protected:
    TaskTest() {
        models().initFromDisk("");
        // Stands in for the network. Only questions for the task list are counted and answered.
        rpcService().standIn = [this](const RpcService::Question& question) {
            if (auto* const reply = dynamic_cast<GetTaskListResponse*>(question.reply.get())) {
                ++questions;
                *reply = answer;
                question.answer();
            }
        };
        answer.set_day(1);
        answer.set_resttime(3600);
    }

    // Puts a task into the prepared answer, in the list that its type in the table asks for. The
    // game learns of it at the next sync. The id must be in the table, since its row is used
    // unchecked.
    void add(int taskId, bool isClaimed = false, bool isOpen = true) {
        const bool isDaily = taskConfig().getRow(taskId)->type == TaskType::DAILY_TASK;
        TaskInfo& task = *(isDaily ? answer.add_daily() : answer.add_exp());
        task.set_taskid(taskId);
        task.set_taskstatus(isClaimed);
        task.set_isopen(isOpen);
    }
    // The id of the completed task to tell next, or 0 if there is none. Asking also marks the task
    // as told, so a second call gives a different answer.
    static int next() {
        const TaskRow* const task = taskInfoHelper().getAndMarkLastCompletedTask();
        return task ? task->taskId : 0;
    }
    // Does all that task 3003 asks for.
    static void makeLineBombs() {
        for (int i = 0; i < taskConfig().getRow(3003)->sum; ++i)
            taskInfoStatistics().setSideBombStatistics();
    }
    // Each use takes two items, so that a count of uses differs from a count of items: two times
    // are four items but count as 2.
    static void useItems(const char* codename, int times) {
        const int itemId = itemConfig().idEnum(codename);
        receiveItems(newBagItem({{itemId, 2 * times}}, ItemEvent::LEVEL_SUCCESS));
        for (int i = 0; i < times; ++i)
            useItem(itemId, 2);
    }

    GetTaskListResponse answer;
    int questions = 0;
};

TEST_F(TaskTest, TheTableFitsTheGame) {
    EXPECT_THAT(logLines, Not(testing::Contains(testing::HasSubstr("taskConfig.json"))));
    std::set<int> hidden;
    int lastLevel = 0;
    // Star award tasks may ask only for awards that three stars in every normal level can reach.
    constexpr int SURE_STARS = 3 * NORMAL_LEVEL_ID_END; // those of hidden levels can be lost for good
    const auto starAwards = std::ranges::count_if(
        starAwardConfig().getList(), [](const StarAward& award) { return award.starNum <= SURE_STARS; });
    for (const auto& [taskId, task] : taskConfig().rows()) {
        SCOPED_TRACE(taskId);
        EXPECT_EQ(task.type == TaskType::DAILY_TASK, keyOf(task.counts).ends_with("Today"));
        if (task.counts == TaskCount::MAX_PASSED_LEVEL)
            lastLevel = std::max(lastLevel, task.sum);
        if (task.counts == TaskCount::STAR_AWARDS)
            EXPECT_LE(task.sum, starAwards);
        if (task.counts != TaskCount::HIDDEN_LEVEL)
            continue;
        hidden.insert(task.toLocation);
        const int mapId = levelConfig().getMapIdByLevelId(task.toLocation);
        // Map ids begin at 1, the list at 0.
        const auto& levels = levelConfig().cities()[static_cast<size_t>(mapId) - 1].hideLevels;
        const auto level = std::ranges::find(levels, task.toLocation, &HideLevel::levelId);
        ASSERT_NE(level, levels.end());
        EXPECT_EQ(task.behind, level->limitLevelId);
    }
    // The set drops repeated levels, so this size means that every hidden level has a task.
    EXPECT_EQ(hidden.size(), static_cast<size_t>(HIDE_LEVEL_ID_END - HIDE_LEVEL_ID_START + 1));
    EXPECT_EQ(lastLevel, levelConfig().cities().back().tail);
}

TEST_F(TaskTest, EachCountsItsOwnDeeds) {
    // One of each deed, with numbers that mostly differ, so that a deed counted in the wrong place
    // shows up in the table of cases below.
    TaskInfoStatistics& done = taskInfoStatistics();
    levelInfo().win(7, 3, 1000);
    // A hidden level must not raise the highest level passed, which stays at 7.
    levelInfo().win(10'000, 1, 1000);
    useItems("muChui", 2);
    useItems("muChuiXianShi", 1);
    useItems("jia5Bu", 2);
    for (int i = 0; i < 4; ++i)
        done.setSideBombStatistics();
    done.setRecvStrengthStatistics(5);
    done.setTotalSignStatistics();
    done.setInfinitGameStatistics(9);
    done.setInfinitLevelStatistics(8);
    // A lower result after a better one: the count of today stays at 8.
    done.setInfinitLevelStatistics(6);
    const int hammer = itemConfig().idEnum("muChui");
    // The price is for the whole purchase, not for one item. Gold is 12 + 24 here and 15 from
    // setGoldLeafStatistics, 51 in all; the purchase in dollars adds none. Hammers bought come
    // from the goods received: 2 + 1 + 2 = 5.
    done.setGoodsStatistics({.itemId = hammer, .totalPrice = 12, .buyCount = 2}, {{hammer, 2}});
    done.setGoodsStatistics({.itemId = itemConfig().idEnum("muChuidazhe"), .totalPrice = 24, .buyCount = 1},
                            {{hammer, 1}});
    done.setGoodsStatistics(
        {.itemId = itemConfig().idEnum("chaoZhibao"), .buyType = BuyType::DOLLAR, .buyCount = 1},
        {{itemConfig().idEnum("zhongTi"), 5}, {hammer, 2}});
    done.setGoldLeafStatistics(15);
    // The star number of the fifth award makes five awards claimed, though none was claimed here.
    levelInfo().setStarAwardNum(starAwardConfig().getList()[4].starNum); // claimed on another phone
    using enum TaskCount;
    const auto countOf = [](TaskCount what) {
        return TaskInfoHelper::onGetTaskFinishedCount({.counts = what, .toLocation = 10'000});
    };
    const struct {
        TaskCount what;
        int today, tomorrow;
    } cases[] = {
        {MAX_PASSED_LEVEL, 7, 7},     {HIDDEN_LEVEL, 1, 1},       {HAMMERS, 3, 3},
        {HAMMERS_TODAY, 3, 0}, // counts uses, not items
        {MORE_STEPS, 2, 2},           {MORE_STEPS_TODAY, 2, 0},   {LINE_BOMBS_TODAY, 4, 0},
        {SURROUND_BOMBS_TODAY, 0, 0}, {ENERGY_GIFTS_TODAY, 5, 0}, {SIGN_INS, 1, 1},
        {SIGN_INS_TODAY, 1, 0},       {VOYAGE_MAPS, 9, 9},        {VOYAGE_MAPS_TODAY, 8, 0},
        {PRIVILEGE_PACK, 1, 1},       {HAMMERS_BOUGHT, 5, 5},     {GOLD, 51, 51},
        {GOLD_TODAY, 51, 0},          {STAR_AWARDS, 5, 5},
    };
    for (const auto& [what, today, tomorrow] : cases)
        EXPECT_EQ(countOf(what), today) << keyOf(what);
    clock->advance(86400);
    // checkDay reports the new day. After it the counts of today are 0 and the lasting ones are
    // unchanged.
    EXPECT_TRUE(done.checkDay());
    for (const auto& [what, today, tomorrow] : cases)
        EXPECT_EQ(countOf(what), tomorrow) << keyOf(what);
}

TEST_F(TaskTest, APackThatIsNotOnSaleCountsAsBought) {
    const TaskRow task{.counts = TaskCount::PRIVILEGE_PACK};
    EXPECT_EQ(TaskInfoHelper::onGetTaskFinishedCount(task), 0);
    // Without this the task could not be completed by anybody who hasn't bought the pack.
    shopHelper().item.clear();
    EXPECT_EQ(TaskInfoHelper::onGetTaskFinishedCount(task), 1);
}

TEST_F(TaskTest, TheServersEndTheDayAndUntilTheyAreHeardThePlayersMidnightDoes) {
    constexpr int HOUR = 3600;
    // With 23 hours left the servers' day ends at hour 23, and without news the next one at hour
    // 47: logins at 23 and 46 keep the second day, logins at 23 and 47 end it. After several days
    // away the next end lies ahead of the login, not one day after the old end. A clock set back
    // by days ends the day, which would otherwise last that much longer.
    const struct {
        const char* who;
        int restTime;           // what the servers say; 0 while they can't be reached
        std::vector<int> hours; // that pass between the logins without a network
        bool isOver;
    } cases[] = {
        {"somebody who has never had a network, on the same day", 0, {1}, false},
        {"the same on the next day", 0, {24}, true},
        {"somebody abroad, after his own midnight", 23 * HOUR, {22}, false},
        {"the same after the servers' midnight", 23 * HOUR, {23}, true},
        {"somebody who stays without a network until the next midnight", 23 * HOUR, {23, 23}, false},
        {"the same after that", 23 * HOUR, {23, 24}, true},
        {"somebody who comes back after days", 23 * HOUR, {23 + 5 * 24, 23}, false},
        {"somebody whose clock was set back by an hour", 23 * HOUR, {-1}, false},
        {"somebody whose clock was set back by days", 23 * HOUR, {-72}, true},
    };
    for (const auto& [who, restTime, hours, isOver] : cases) {
        SCOPED_TRACE(who);
        clock->wall = ManualClock().wall;
        // The name of the case is used to load the models, which keeps the players of the cases
        // apart.
        models().initFromDisk(who);
        if (restTime > 0) {
            answer.set_resttime(restTime);
            taskInfoHelper().sync();
        }
        for (const int passed : hours) {
            // One bomb before each login. With the hours {23, 23} the first login wipes the first
            // bomb, so 1 remains; 2 would mean that the day had not ended.
            taskInfoStatistics().setSideBombStatistics();
            clock->wall += passed * HOUR;
            models().initFromDisk(who);
        }
        EXPECT_EQ(taskInfoStatistics().getSideBombStatistics(), isOver ? 0 : 1);
    }
}

TEST_F(TaskTest, ACompletedTaskIsToldOnce) {
    add(10005);               // asks for a level
    add(10013, false, false); // not available yet
    add(3003);
    add(2011, true); // already claimed
    // Won before the sync, so this task is complete on arrival. It counts as completed but is not
    // told.
    levelInfo().win(taskConfig().getRow(10005)->sum, 3, 1000);
    taskInfoHelper().sync();
    EXPECT_EQ(next(), 0) << "what is complete when the lists come";
    EXPECT_TRUE(taskInfoHelper().onGetHasTaskCompleted());
    EXPECT_EQ(taskInfoHelper().getTaskDefaultType(), TaskType::EXP_TASK);
    useItems("muChui", taskConfig().getRow(10013)->sum);
    makeLineBombs();
    for (int i = 0; i < taskConfig().getRow(2011)->sum; ++i)
        taskInfoStatistics().setPassLevelStatistics();
    // Of the three tasks fulfilled since the sync, one is not open and one is already claimed, so
    // 3003 alone is told.
    EXPECT_EQ(next(), 3003);
    EXPECT_EQ(next(), 0);
    // Task 10005 is still complete as well, so a completed daily task goes first.
    EXPECT_EQ(taskInfoHelper().getTaskDefaultType(), TaskType::DAILY_TASK);
}

TEST_F(TaskTest, YesterdaysDeedsCompleteNoTaskOfToday) {
    add(3003);
    taskInfoHelper().sync();
    makeLineBombs();
    taskInfoHelper().sync(); // still the same day
    EXPECT_TRUE(taskInfoHelper().onGetHasTaskCompleted());
    models().initFromDisk(""); // a restart
    taskInfoHelper().sync();
    EXPECT_TRUE(taskInfoHelper().onGetHasTaskCompleted());
    // The new day number clears the counters although no midnight has passed on the phone.
    answer.set_day(2); // the phone's clock is behind
    taskInfoHelper().sync();
    EXPECT_FALSE(taskInfoHelper().onGetHasTaskCompleted());
    EXPECT_EQ(taskInfoHelper().getRestTime(), 3600);
}

// The servers may need minutes for the new tasks, or there is no network at midnight.
TEST_F(TaskTest, WhatIsDoneBeforeTheNewTasksComeCountsForThem) {
    add(3003);
    taskInfoHelper().sync();
    makeLineBombs();
    EXPECT_TRUE(taskInfoHelper().onGetHasTaskCompleted());
    // From now on the servers have no new day yet. The list fetched above still ends after its
    // 3600 seconds.
    answer.set_resttime(0);
    clock->advance(3600);
    seconds(3);
    EXPECT_EQ(taskInfoStatistics().getSideBombStatistics(), 0);
    makeLineBombs();
    EXPECT_FALSE(taskInfoHelper().onGetHasTaskCompleted()) << "the old one can't be claimed any more";
    EXPECT_EQ(next(), 0);
    taskInfoHelper().sync(); // still the old tasks
    answer.set_day(2);
    answer.set_resttime(86'000);
    taskInfoHelper().sync();
    // The counters were cleared when the old day ran out, so the arrival of day 2 must not clear
    // them again, or the bombs made in between would be lost.
    EXPECT_TRUE(taskInfoHelper().onGetHasTaskCompleted());
}

// The servers may need minutes to begin a day, and all phones wait for it.
TEST_F(TaskTest, AMissingDayIsAskedForOnceAMinute) {
    // Runs the game for some minutes, one second of the clock and 60 frames at a time, and returns
    // how many questions were asked meanwhile.
    const auto questionsIn = [this](int minutes) {
        const int before = questions;
        for (int second = 0; second < 60 * minutes; ++second) {
            clock->advance(1);
            frames(60);
        }
        return questions - before;
    };
    taskInfoHelper().sync();
    // Set after the sync, which has already brought 3600 seconds. So 59 minutes pass quietly, and
    // the next 11 include the last minute of the day and ten questions.
    answer.set_resttime(0);
    EXPECT_EQ(questionsIn(59), 0);
    EXPECT_EQ(questionsIn(11), 10);
    answer.set_resttime(3600);
    // One question brings a new rest time, and the asking stops.
    EXPECT_EQ(questionsIn(10), 1);
}

TEST_F(TaskTest, ARefusalChangesNothingAndAnUnknownTaskIsLeftOut) {
    add(3003);
    answer.add_daily()->set_taskid(9999);
    taskInfoHelper().sync();
    EXPECT_EQ(taskInfoHelper().getTaskListInfo(TaskType::DAILY_TASK).size(), 1);
    EXPECT_THAT(logLines, testing::Contains(testing::HasSubstr("no task 9999")));
    // The refusal carries empty lists. Taking them over would leave 0 tasks instead of 1.
    answer.Clear();
    answer.set_errorcode(static_cast<int>(ErrorCode::NOT_AVAILABLE));
    taskInfoHelper().sync();
    EXPECT_EQ(taskInfoHelper().getTaskListInfo(TaskType::DAILY_TASK).size(), 1);
}

} // namespace
