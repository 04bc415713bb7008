// Tests the servers' offers and gifts: when each one comes, and that it comes only once.
#include "tools/servers/gifts.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"
#include "tools/servers/assets.h"
#include "tools/servers/orders.h"

#include <ctime>
#include <map>

namespace {

TEST(Gifts, PacksTakeTurnsAndABoughtOneEndsUntilTheNextIsDue) {
    struct Waits {
        int end, limited, own; // seconds until an offer ends, and from one of a kind to the next
    };
    const Waits waits = readRules("giftConfig.json", [](Properties& table) {
        table.ignoreRest();
        return Waits{table.whole("giftValidTime", 0), table.whole("limitGiftCd", 0),
                     table.whole("privateGiftCd", 0)};
    });
    serverData::Account account;
    const Gifts gifts;
    const auto ask = [&] {
        clientToServerMsg::GetPushGiftResponse reply;
        gifts.offer(account, {}, reply);
        if (!reply.hasgift())
            return std::string("-");
        const char* const kinds[] = {"own", "steps", "energy"}; // as in PushGiftType
        const bool isForGold = reply.pushgiftinfo().buytype() == static_cast<int>(BuyType::GOLD);
        return std::string(kinds[reply.gifttype() - 1]) + (isForGold ? " for gold" : " for money") +
               (reply.isfirstrequest() ? ", new" : "");
    };
    const auto askLater = [&](bool isLimitedDue, bool isOwnDue) {
        const int64_t now = std::time(nullptr);
        serverData::Offers& offers = *account.mutable_offers();
        offers.set_start(now - waits.end - 1);
        offers.set_lastlimited(now - (isLimitedDue ? waits.limited : 0));
        offers.set_lastprivate(now - (isOwnDue ? waits.own : 0));
        return ask();
    };
    EXPECT_EQ(ask(), "-"); // new players get no offers
    for (int level = 1; level <= 10; ++level)
        (*account.mutable_levels())[level].set_levelid(level);
    EXPECT_EQ(ask(), "own for money, new");
    EXPECT_EQ(ask(), "own for money");
    endOffer(account);
    EXPECT_EQ(ask(), "-");
    EXPECT_EQ(askLater(false, false), "-");
    EXPECT_EQ(askLater(false, true), "own for gold, new");
    EXPECT_EQ(askLater(true, true), "energy for money, new");
    EXPECT_EQ(askLater(false, true), "own for money, new");
    EXPECT_EQ(askLater(true, false), "steps for money, new");
}

class GiftsOnlineTest : public OnlineTest {};

TEST_F(GiftsOnlineTest, NewcomersGetBothGiftsOnce) {
    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    phone.sync();
    const auto claim = [&](int index) {
        clientToServerMsg::GetNewbieGiftRequest request;
        request.set_index(index);
        std::optional<ErrorCode> code;
        rpcService().act(rpc::getNewbieGiftRequest, request,
                         [&](const auto& reply) { code = errorCodeOf(reply); });
        EXPECT_TRUE(phone.waitFor([&] { return code.has_value(); }));
        return code;
    };
    newbieGiftHelper::getFirstNewbieGift(); // taken while there was no server
    newbieGiftHelper::sync();
    EXPECT_TRUE(phone.waitFor([&] { return heard("getNewbieGiftInfoRequest").size() == 1; }));
    EXPECT_EQ(claim(1), ErrorCode::ALREADY_RECEIVED);
    const AwardItem first = giftAwards("newbieFirstGift").front();
    EXPECT_EQ(getItemCount(first.itemId), first.count);
    EXPECT_EQ(claim(2), ErrorCode::CAN_NOT_RECEIVE);

    const auto account = [](Accounts& accounts) -> serverData::Account& {
        return *accounts.all.mutable_accounts(0);
    };
    servers->visit([&](Accounts& all) { account(all).mutable_newbiegifts()->set_secondstart(1); });
    EXPECT_EQ(claim(2), ErrorCode::SUCCESS);
    EXPECT_EQ(claim(2), ErrorCode::ALREADY_RECEIVED);
    phone.sync(); // the server sends the order again, and the phone confirms it
    phone.sync();
    const AwardItem second = giftAwards("newbieSecondGift").front();
    EXPECT_EQ(getItemCount(second.itemId), second.count);
    EXPECT_TRUE(newbieGiftHelper::wasGetSecondNewbieGift());
    servers->visit([&](Accounts& all) { EXPECT_EQ(account(all).deliveries_size(), 0); });
}

// It carries the time of the servers, or of the phone that was the first to have it.
TEST_F(GiftsOnlineTest, AGiftLastsADayByTheClockOfEachPhone) {
    constexpr double DAY = 86'400, HOUR = 3600;
    const std::map<std::string, double> clocks{{"right", 0}, {"ahead", DAY + HOUR}};
    const int hammer = itemIdOf("muChuiXianShi");
    const auto hammersOn = [&](const std::string& player, const std::string& phone, double time) {
        OnlinePhone game(folder / phone, *servers);
        static_cast<ManualClock&>(*game.machine.clock).wall =
            static_cast<double>(std::time(nullptr)) + clocks.at(phone) + time;
        game.logIn(player);
        game.sync(); // the gift comes after this
        game.sync();
        removeTimeLimitedItem();
        game.sync();
        return getItemCount(hammer);
    };
    int number = 0;
    for (const auto& [first, second] : {std::pair("right", "ahead"), {"ahead", "right"}}) {
        SCOPED_TRACE(first);
        EXPECT_EQ(hammersOn(first, first, 0), 0);
        servers->visit([&](Accounts& accounts) {
            Goods goods;
            addGoods(goods, hammer, 1);
            addOrder(*accounts.all.mutable_accounts(number++), goods);
        });
        for (const char* phone : {first, second, first, second})
            EXPECT_EQ(hammersOn(first, phone, HOUR), 1) << phone;
        for (const char* phone : {first, second})
            EXPECT_EQ(hammersOn(first, phone, DAY + 2 * HOUR), 0) << phone;
    }
}

TEST(Gifts, EachVersionIsRewardedOnce) {
    serverData::Account account;
    const auto take = [&](const std::string& version) {
        clientToServerMsg::GetUpdatePrizeRequest request;
        request.set_version(version);
        clientToServerMsg::AwardResponse reply;
        giveUpdateGift(account, request, reply);
        return reply.awarditems_size();
    };
    EXPECT_EQ(take("1.3.0"), 1);
    EXPECT_EQ(take("1.3.0"), 0);
    EXPECT_EQ(take(""), 0) << "a phone that asks once more names no version";
    EXPECT_EQ(take("1.4.0"), 1);
}

TEST(Gifts, TheSecondDayIsPaidForWhileItRuns) {
    serverData::Account account;
    account.set_payamount(99); // a payment from before the offer
    const auto take = [&] {
        clientToServerMsg::AwardResponse reply;
        giveSecondDay(account, {}, reply);
        return reply.awarditems_size();
    };
    EXPECT_EQ(take(), 0);
    account.set_payamount(198);
    EXPECT_EQ(take(), 1);
    EXPECT_EQ(take(), 0);
    account.mutable_secondday()->set_istaken(false);
    account.mutable_secondday()->set_end(std::time(nullptr) - 1);
    EXPECT_EQ(take(), 0);
}

} // namespace
