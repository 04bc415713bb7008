#include "app/config/buyitemConfig.h"
#include "app/config/itemConfig.h"
#include "app/models/offers/shopHelper.h"
#include "app/models/reports/buyStat.h"
#include "app/models/reports/hongBaoclientEvent.h"
#include "app/models/reports/newPlayerLogger.h"
#include "engine/phone/phone.h"
#include "tests/app/network/onlineTest.h"

using testing::Each;

namespace {

class FunnelTest : public OnlineTest {};

TEST_F(FunnelTest, AnEventIsSentUntilTheServerHasTakenIt) {
    servers->setFault(Fault::REFUSED, "web");
    {
        OnlinePhone phone(folder / "phone", *servers);
        phone.logIn();
        newPlayerLogger().logByName("loginScene");
        newPlayerLogger().logByName("loginScene");
        newPlayerLogger().logByName("no such event");
        phone.waitFor([&] { return heard("web").size() == 1; });
        for (size_t resent = 1; resent <= 3; ++resent) {
            phone.seconds(16.1);
            EXPECT_TRUE(phone.waitFor([&] { return heard("web").size() == 1 + resent; }));
        }
        phone.seconds(40);
    }
    servers->setFault(Fault::NONE, "web");
    {
        OnlinePhone phone(folder / "phone", *servers);
        phone.logIn();
        phone.seconds(16.1);
        EXPECT_TRUE(phone.waitFor([&] { return exists(folder / "phone/stat/newPlayer/history"); }));
        phone.seconds(40);
        levelInfo().win(1, 1, 100);
        newPlayerLogger().logByName("mainScene"); // only reported for beginners
    }
    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    phone.seconds(40);
    EXPECT_EQ(heard("web").size(), 5u);
    EXPECT_THAT(heard("web"), Each("/new_player_event?accountId=0&pfId=1&version=1.0.0&eventId=2"));
}

TEST_F(FunnelTest, WithoutServersNoEventCountsAsSent) {
    {
        OnlinePhone phone(folder / "phone", Json{{"fakeMobileCode", "code"}});
        phone.logIn();
        newPlayerLogger().logByName("loginScene");
    }
    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    newPlayerLogger().logByName("loginScene");
    EXPECT_TRUE(phone.waitFor([&] { return heard("web").size() == 1; }));
}

TEST_F(FunnelTest, PurchasesAreReportedByTheirPaymentPoint) {
    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    buyStat().paymentPointOf = [](StoreType, int itemId) { return std::string(itemId == 1 ? "muChui" : ""); };
    const int hammer = buyitemConfig().idEnum("muChui");
    const int reducedHammer = buyitemConfig().idEnum("muChui1zhe");
    EXPECT_EQ(hammer, 10018);
    EXPECT_EQ(reducedHammer, 20000);
    buyStat().payCancel(); // there is no order that could be cancelled
    const auto expect = [&](size_t count, int point, int status) {
        EXPECT_TRUE(phone.waitFor([&] { return heard("web").size() == count; }));
        EXPECT_EQ(heard("web").back(),
                  "/buy_event?accountId=0&pfId=1&version=1.0.0&sceneId=" + std::to_string(point) +
                      "&status=" + std::to_string(status) + "&payId=1");
    };
    buyStat().autoShow({.itemId = 1, .discount = 10});
    expect(1, reducedHammer, 1);
    buyStat().manualShow({.itemId = 1, .discount = 50});
    expect(2, hammer, 4);
    buyStat().orderSuccess({.itemId = 2});
    expect(3, 0, 2);
    buyStat().buySuccess({.itemId = 1});
    expect(4, hammer, 3);
}

TEST_F(FunnelTest, OffersFromEnvelopesAreReportedByKindAndPrice) {
    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    const struct {
        const char* item;
        int price;
        const char* query;
    } cases[] = {{"jia5bulibao3", 300, "gifttype=2&subtype=1.5"},
                 {"jinYeZilibao12", 1200, "gifttype=1&subtype=6"},
                 {"tililibao6", 600, "gifttype=0&subtype=3"}};
    size_t count = 0;
    for (const auto& [item, price, query] : cases) {
        hongBaoClientEvent({.itemId = itemConfig().idEnum(item), .originalPrice = price},
                           HONG_BAO_OFFER_CLOSED);
        ++count;
        EXPECT_TRUE(phone.waitFor([&] { return heard("web").size() == count; }));
        EXPECT_EQ(heard("web").back(), std::string("/hongbao_event?accountid=0&") + query + "&step=4");
    }
    // The phone shows the envelopes themselves, and reports their steps through the game.
    phone.machine.phone.callsGame("hongBaoClientEvent", "[1001, 2");
    phone.machine.phone.callsGame("hongBaoClientEvent", "[1001, 2, 1.5, 1]");
    EXPECT_TRUE(phone.waitFor([&] { return heard("web").size() == count + 1; }));
    EXPECT_EQ(heard("web").back(), "/hongbao_event?accountid=1001&gifttype=2&subtype=1.5&step=1");
}

} // namespace
