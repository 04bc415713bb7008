// What the servers give day by day, over the real connection.
#include "app/models/itemConfig.h"
#include "app/models/itemModelHelper.h"
#include "app/models/signInHelper.h"
#include "app/models/taskInfoHelper.h"
#include "app/models/taskInfoStatistics.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"

using namespace clientToServerMsg;

namespace {

class DailyClaimsTest : public OnlineTest {
protected:
    using Answer = std::function<void(ErrorCode)>;

    // Somebody new, who has passed 30 levels, and whom the servers know.
    std::unique_ptr<OnlinePhone> start(const std::string& name) {
        auto phone = std::make_unique<OnlinePhone>(folder / name, *servers);
        phone->logIn(name);
        for (int level = 1; level <= 30; ++level)
            levelInfo().win(level, 3, 10'000);
        phone->sync();
        signInHelper().sync();
        taskInfoHelper().sync();
        EXPECT_TRUE(phone->waitFor([] { return signInHelper().info && taskInfoHelper().hasTaskListInfo(); }));
        return phone;
    }

    static void claimDay(int index, const Answer& answer) {
        GetSigninAward2Request message;
        message.set_index(index);
        rpcService().request(rpc::getSigninAward2Request, message,
                             [answer](const auto& reply) { answer(errorCodeOf(reply)); });
    }
    static void claimTask(const Answer& answer) {
        GetTaskRewardRequest message;
        message.set_taskid(10005);
        message.set_tasktype(static_cast<int>(TaskType::EXP_TASK));
        rpcService().request(rpc::getTaskRewardRequest, message,
                             [answer](const auto& reply) { answer(errorCodeOf(reply)); });
    }
    static void claimStars(const Answer& answer) {
        StarAwardRequest message;
        message.set_starnum(30);
        rpcService().request(rpc::starAwardRequest, message,
                             [answer](const auto& reply) { answer(errorCodeOf(reply)); });
    }
    static ErrorCode wait(OnlinePhone& phone, const std::function<void(const Answer&)>& claim) {
        std::optional<ErrorCode> code;
        claim([&](ErrorCode heard) { code = heard; });
        EXPECT_TRUE(phone.waitFor([&] { return code.has_value(); }, 0.01));
        return code.value_or(ErrorCode::IO_ERROR);
    }
};

TEST_F(DailyClaimsTest, EachComesOnceWhateverFails) {
    const struct {
        const char* method;
        std::function<void(const Answer&)> claim;
        std::function<int()> amount;
    } claims[] = {
        {"getSigninAward2Request", [](const Answer& answer) { claimDay(1, answer); }, getGold},
        {"getTaskRewardRequest", claimTask,
         [] { return getItemCount(taskConfig().getRow(10005)->award.itemId); }},
        {"starAwardRequest", claimStars, [] { return getItemCount(itemConfig().idEnum("muChui")); }},
    };
    int number = 0;
    for (const auto& [method, claim, amount] : claims)
        for (const Fault fault : {Fault::NONE, Fault::CUT, Fault::TWICE, Fault::SILENT, Fault::REFUSED}) {
            SCOPED_TRACE(std::string(method) + ", fault " + std::to_string(static_cast<int>(fault)));
            const std::string name = "player" + std::to_string(++number);
            int after = 0;
            {
                const auto phone = start(name);
                const int before = amount();
                servers->setFault(fault, method);
                const bool isAnswered = fault == Fault::NONE || fault == Fault::TWICE;
                EXPECT_EQ(wait(*phone, claim) == ErrorCode::SUCCESS, isAnswered);
                EXPECT_EQ(amount() > before, isAnswered);
                servers->setFault(Fault::NONE, method);
                EXPECT_NE(wait(*phone, claim), ErrorCode::SUCCESS) << "it has been given";
                phone->sync();
                EXPECT_TRUE(phone->waitFor([&] { return amount() > before; }));
                after = amount();
                phone->sync();
                phone->sync();
                EXPECT_EQ(amount(), after);
            }
            OnlinePhone again(folder / name, *servers);
            again.logIn(name);
            again.sync();
            EXPECT_EQ(amount(), after);
        }
}

TEST_F(DailyClaimsTest, AMissedDayCostsGoldWithTheNextSynchronisation) {
    const auto phone = start("player");
    addGold(100 - getGold());
    phone->sync();
    servers->passMidnight();
    signInHelper().sync();
    ASSERT_TRUE(phone->waitFor([] { return signInHelper().info->todayIndex == 2; }));
    EXPECT_EQ(signInHelper().info->claimableDay(), 2);
    EXPECT_EQ(wait(*phone, [](const Answer& answer) { claimDay(2, answer); }), ErrorCode::SUCCESS);
    EXPECT_EQ(signInHelper().info->claimableDay(), 1);
    EXPECT_EQ(wait(
                  *phone, [](const Answer& answer) { claimDay(1, answer); }),
              ErrorCode::SUCCESS);
    EXPECT_EQ(wait(*phone, [](const Answer& answer) { claimDay(3, answer); }), ErrorCode::CAN_NOT_RECEIVE);
    EXPECT_EQ(taskInfoStatistics().getTotalSignStatistics(), 2);
    const int gold = getGold();
    phone->sync();
    EXPECT_EQ(getGold(), gold - 15);
    phone->sync();
    EXPECT_EQ(getGold(), gold - 15);
}

TEST_F(DailyClaimsTest, EachDayBringsOtherTasksAndTheNextPlayerFindsNone) {
    const auto phone = start("player");
    const auto today = [] {
        std::set<int> ids;
        for (const TaskEntry& entry : taskInfoHelper().getTaskListInfo(TaskType::DAILY_TASK))
            ids.insert(entry.row.taskId);
        return ids;
    };
    const auto yesterday = today();
    EXPECT_EQ(yesterday.size(), 8);
    servers->passMidnight();
    taskInfoHelper().sync();
    ASSERT_TRUE(phone->waitFor([&] { return today() != yesterday; }));
    for (const int taskId : today())
        EXPECT_FALSE(yesterday.contains(taskId)) << taskId;

    phone->logIn("somebody else");
    EXPECT_FALSE(taskInfoHelper().hasTaskListInfo());
    EXPECT_FALSE(signInHelper().info);
    EXPECT_EQ(taskInfoStatistics().getTotalSignStatistics(), 0);
}

} // namespace
