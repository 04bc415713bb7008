// Tests the servers' offers and gifts: when each one comes, and that it comes only once.
#include "tools/servers/gifts.h"
#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"

#include <ctime>

using testing::ElementsAre;

namespace {

constexpr int DAY = 86'400;

TEST(Gifts, PacksTakeTurnsAndABoughtOneEndsUntilTheNextIsDue) {
    serverData::Account account;
    const Gifts gifts;
    std::vector<std::string> offered;
    const auto ask = [&] {
        clientToServerMsg::GetPushGiftResponse reply;
        gifts.offer(account, {}, reply);
        return (reply.hasgift() ? account.offers().pack() : "-") + (reply.isfirstrequest() ? " new" : "");
    };
    EXPECT_EQ(ask(), "-"); // new players get no offers
    for (int level = 1; level <= 10; ++level)
        (*account.mutable_levels())[level].set_levelid(level);
    EXPECT_EQ(ask(), "jia5bulibao3 new");
    EXPECT_EQ(ask(), "jia5bulibao3");
    endOffer(account);
    EXPECT_EQ(ask(), "-");
    for (int day = 1; day <= 9; ++day) {
        serverData::Offers& offers = *account.mutable_offers();
        offers.set_start(offers.start() - DAY - 1);
        offers.set_lastlimited(offers.lastlimited() - DAY - 1);
        offers.set_lastprivate(offers.lastprivate() - DAY - 1);
        offered.push_back(ask());
    }
    EXPECT_THAT(offered, ElementsAre("-", "-", "tequanlibaoA new", "-", "tililibao1 new", "jia5bulibao6 new",
                                     "-", "-", "tequanlibaoB new"));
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
        rpcService().request(rpc::getNewbieGiftRequest, request,
                             [&](const auto& reply) { code = errorCodeOf(reply); });
        EXPECT_TRUE(phone.waitFor([&] { return code.has_value(); }));
        return code;
    };
    newbieGiftHelper::getFirstNewbieGift(); // taken while there was no server
    newbieGiftHelper::sync();
    EXPECT_TRUE(phone.waitFor([&] { return heard("getNewbieGiftInfoRequest").size() == 1; }));
    EXPECT_EQ(claim(1), ErrorCode::ALREADY_RECEIVED);
    EXPECT_EQ(getItemCount(itemConfig().idEnum("muChuiXianShi")), 2);
    EXPECT_EQ(claim(2), ErrorCode::CAN_NOT_RECEIVE);

    const auto account = [](Accounts& accounts) -> serverData::Account& {
        return *accounts.all.mutable_accounts(0);
    };
    servers->visit([&](Accounts& all) { account(all).mutable_newbiegifts()->set_secondstart(1); });
    EXPECT_EQ(claim(2), ErrorCode::SUCCESS);
    EXPECT_EQ(claim(2), ErrorCode::ALREADY_RECEIVED);
    phone.sync(); // the server sends the order again, and the phone confirms it
    phone.sync();
    EXPECT_EQ(getItemCount(itemConfig().idEnum("zhongTi")), 5);
    EXPECT_TRUE(newbieGiftHelper::wasGetSecondNewbieGift());
    servers->visit([&](Accounts& all) { EXPECT_EQ(account(all).deliveries_size(), 0); });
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
