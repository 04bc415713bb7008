// One player uses several phones over the real connection. What he has paid for or won is on each of them.
#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/citySync.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/models/offers/shopHelper.h"
#include "app/screens/sceneManager.h"
#include "app/ui/buy/buyBusiness.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"
#include "tests/app/ui/windowTest.h"
#include "tools/servers/orders.h"

#include <array>
#include <ctime>

using namespace clientToServerMsg;

namespace {

// Plays several runs of the game against the same servers. A phone is known by its folder, so
// starting the same name again continues from its disk, while an unused name is a phone that knows
// nothing. Helpers like getGold() take no phone, so the tests mostly let one phone go before they
// start the next.
class PhonesTest : public OnlineTest {
protected:
    // Logs in but doesn't synchronise, so a test can still set faults or win something before it
    // calls sync().
    std::unique_ptr<OnlinePhone> start(const std::string& name, const std::string& socialId = "") {
        auto phone = std::make_unique<OnlinePhone>(folder / name, *servers);
        phone->logIn(socialId);
        return phone;
    }
    static int id(std::string_view codename) { return itemConfig().idEnum(codename); }
    // The items go straight into the bag on the phone. The servers learn of them only when the
    // phone tells them.
    static void win(std::string_view codename, int count) {
        receiveItems(newBagItem({{id(codename), count}}, ItemEvent::LEVEL_SUCCESS));
    }
    // Puts paid goods into the first account on the servers. Some phone must have synchronised
    // before, as there is no account 0 otherwise.
    void sendOrder(int gold) {
        Goods goods;
        addGoods(goods, itemIdOf("jinYeZi"), gold);
        servers->visit([&](Accounts& accounts) { addOrder(*accounts.all.mutable_accounts(0), goods); });
    }
    // The player has the first gift for newcomers, once.
    static void expectFirstGift(const std::string& where) {
        // The counts are compared for equality, so a gift that was granted twice fails as well as
        // a missing one.
        for (const AwardItem& award : giftAwards("newbieFirstGift"))
            EXPECT_EQ(getItemCount(award.itemId), award.count) << where;
    }
    // Sends the claim itself and waits for the reply. Without one, the test fails and the result
    // is IO_ERROR.
    ErrorCode claimFirstGift(OnlinePhone& phone) {
        GetNewbieGiftRequest request;
        request.set_index(1);
        std::optional<ErrorCode> code;
        rpcService().act(rpc::getNewbieGiftRequest, request,
                         [&](const auto& reply) { code = errorCodeOf(reply); });
        EXPECT_TRUE(phone.waitFor([&] { return code.has_value(); }));
        return code.value_or(ErrorCode::IO_ERROR);
    }
    static std::optional<ErrorCode> speedUp(OnlinePhone& phone, int cityId, int house) {
        return answerTo(phone, [=](const auto& hear) { CitySync::speedUp(cityId, house, hear); });
    }
    // The reward's method decides which claim is sent. The second part of the answer is dropped,
    // as the tests need only its code.
    static std::optional<ErrorCode> claim(OnlinePhone& phone, const CitySync::RewardMethod& reward,
                                          int cityId) {
        return answerTo(phone, [&](const auto& hear) {
            CitySync::claim(reward, cityId, [hear](ErrorCode code, const auto&) { hear(code); });
        });
    }

private:
    // Hands `ask` a callback that stores the code, then runs the phone until it is there. Without
    // an answer the result is empty, which equals no error code, so the caller's comparison fails
    // too.
    static std::optional<ErrorCode> answerTo(OnlinePhone& phone,
                                             const std::function<void(const CitySync::Callback&)>& ask) {
        std::optional<ErrorCode> code;
        ask([&](ErrorCode heard) { code = heard; });
        EXPECT_TRUE(phone.waitFor([&] { return code.has_value(); }));
        return code;
    }
};

TEST_F(PhonesTest, PaidGoldOutlivesAnOlderPhone) {
    // Both phones store a state without gold, and the account comes into being that the order
    // needs.
    for (const char* name : {"first", "second"})
        start(name)->sync();
    sendOrder(800);
    {
        const auto phone = start("first");
        phone->sync();
        EXPECT_TRUE(phone->waitFor([] { return getGold() == 800; }));
    }
    // Another run of the same phone, which has to load the gold from its disk and report it
    // without changing it.
    start("first")->sync();
    // The second phone still has its save without gold, and the new one has none. Neither may
    // bring the 800 down to 0, nor add them again to make 1600.
    for (const char* name : {"second", "new", "first"}) {
        const auto phone = start(name);
        phone->sync();
        // The second time, the phone reports what it got from the first, so a wrong merge would
        // show here.
        phone->sync();
        EXPECT_EQ(getGold(), 800) << name;
    }
}

// After many years of friends' gifts, and some starts without a network.
TEST_F(PhonesTest, EvenTheFullestBagIsSynchronised) {
    constexpr int GIFTS = 30'000;
    {
        const auto phone = start("phone");
        const int itemId = id("muChui");
        // Each gift is an entry of its own with its own objectId instead of one entry with a count
        // of 30,000. That makes the bag, and the message that carries it, as large as possible.
        for (int gift = 1; gift <= GIFTS; ++gift)
            playerInfo().record.items[itemId].push_back(
                {.itemId = itemId,
                 .count = 1,
                 .createTime = std::time(nullptr),
                 .objectId = "1001-1700000000_2020_" + std::to_string(gift)});
        EXPECT_EQ(phone->sync(), ErrorCode::SUCCESS);
    }
    // Three runs use one item each and end without a sync, so these uses are only on the phone's
    // disk.
    for (int times = 0; times < 3; ++times) {
        const auto phone = start("phone");
        useItem(id("muChui"));
    }
    // The order matters: the old phone reports its three uses first, and then the new one must get
    // 29,997 from the servers.
    for (const char* name : {"phone", "new"}) {
        const auto phone = start(name);
        EXPECT_EQ(phone->sync(), ErrorCode::SUCCESS);
        EXPECT_EQ(getItemCount(id("muChui")), GIFTS - 3) << name;
    }
}

TEST_F(PhonesTest, GoodsThatComeDuringTheLoginDoNotEndIt) {
    start("phone")->sync();
    settings.lateness = 0.1; // seconds, so that the answer to the login comes after the goods
    // The new servers read the account of the first run from the accounts file, so sendOrder()
    // finds it.
    servers = std::make_unique<GameServers>(settings);
    servers->setFault(Fault::LATE, "gameServerLogin");
    // The order is placed before the phone starts, so the goods are waiting when it logs in.
    sendOrder(800);
    const auto phone = start("phone");
    EXPECT_EQ(phone->sync(), ErrorCode::SUCCESS);
    EXPECT_TRUE(phone->waitFor([] { return getGold() == 800; }));
}

// What the servers have sent meanwhile is lost with the old connection.
TEST_F(PhonesTest, PaidGoldComesThoughTheConnectionHasDiedWhileThePlayerPaid) {
    const auto phone = start("phone");
    phone->sync();
    // The connection is cut when the phone reports that the game goes on, which is after the order
    // was placed.
    servers->setFault(Fault::CUT, "sendGameResume");
    sendOrder(800);
    rpcService().report(rpc::sendGameResume, {});
    // There is no further sync() here. The phone has to notice the cut and fetch the gold by
    // itself.
    EXPECT_TRUE(phone->waitFor([] { return getGold() == 800; }));
}

TEST_F(PhonesTest, ANewcomerKeepsWhatHeWinsBeforeTheFirstAnswer) {
    {
        const auto phone = start("phone");
        // Only the synchronisation is cut. The claim of the gift below still gets its answer, so
        // the servers know of the gift but not of the rest.
        servers->setFault(Fault::CUT, "synchronizeRequest");
        phone->sync();
        win("lvYeZi", 300);
        win("jinYeZi", 5);
        playerInfo().record.nickname = "Ann";
        EXPECT_EQ(claimFirstGift(*phone), ErrorCode::SUCCESS);
        phone->sync();
    }
    servers->setFault(Fault::NONE, "synchronizeRequest");
    for (const char* name : {"phone", "new"}) {
        const auto phone = start(name);
        phone->sync();
        // The 300 he won come on top of the 50,000 he has without them. Replacing the phone's
        // state with the servers' would lose the 300, and merging it twice would give more.
        EXPECT_EQ(getSilver(), 50300) << name;
        EXPECT_EQ(getGold(), 5) << name;
        expectFirstGift(name);
        EXPECT_EQ(playerInfo().record.nickname, "Ann") << name;
    }
}

// An older game has stored what an old phone made of an emoji.
TEST_F(PhonesTest, ANameWithHalvesOfCharactersHoldsNothingUp) {
    const auto phone = start("phone");
    playerInfo().record.nickname = "Mia\xED\xA0\xBD";
    EXPECT_EQ(phone->sync(), ErrorCode::SUCCESS);
    // The broken character is removed from the phone's own record too, and the valid letters
    // before it stay.
    EXPECT_EQ(playerInfo().record.nickname, "Mia");
}

TEST_F(PhonesTest, AGuestIsBoundThoughTheAnswerToTheLoginIsLost) {
    const auto phone = start("phone");
    // These 20 are known to the servers. The 10 and the level that follow are only on the phone
    // when the guest logs in as Ann.
    win("jinYeZi", 20);
    phone->sync();
    win("jinYeZi", 10);
    levelInfo().win(1, 3, 1000);

    servers->setFault(Fault::CUT, "login");
    phone->logIn("Ann");
    win("jinYeZi", 1); // won before the servers answer, and kept
    EXPECT_EQ(phone->sync(), ErrorCode::IO_ERROR);
    servers->setFault(Fault::NONE, "login");
    // The login now works, but the synchronisation after it doesn't, so the phone gets no further
    // than being told about the binding.
    servers->setFault(Fault::CUT, "synchronizeRequest");
    phone->sync();
    // 20 reported, 10 unreported and 1 won during the login. Taking the servers' state alone would
    // leave 20.
    EXPECT_EQ(getGold(), 31);
    EXPECT_EQ(levelInfo().getMaxPassedLevelId(), 1);

    // The servers say again that the guest was bound. The new guest must not be.
    phone->logIn();
    win("jinYeZi", 500);
    phone->logIn("Ann");
    servers->setFault(Fault::NONE, "synchronizeRequest");
    phone->sync();
    // Not 531: the 500 belong to the guest who came after the bound one, and the last check finds
    // them still with him.
    EXPECT_EQ(getGold(), 31);
    phone->logIn();
    EXPECT_EQ(getGold(), 500);
}

// The answer to the social login got lost, or the game server couldn't be reached after it. So the player
// goes on as a guest. In the first case he is the former one, in the second a new one.
TEST_F(PhonesTest, AGuestWhoseSocialLoginBrokeOffLeavesNoCopyOfHisGold) {
    // Switches to a player and returns the gold he has after a sync. An empty name is the guest.
    const auto play = [](OnlinePhone& phone, const std::string& socialId) {
        phone.logIn(socialId);
        phone.sync();
        return getGold();
    };
    // Only logs in, without a sync. An account id other than 0 shows that the answer has come.
    const auto logIn = [](OnlinePhone& phone) {
        rpcService().logIn([](bool) {});
        EXPECT_TRUE(phone.waitFor([] { return accountInfo().getAccountId() != 0; }));
    };
    // What the servers know of the guest before he becomes Ann: his gold, nothing, only his
    // account, or his gold without the phone knowing that they have it. With both orders of
    // players and both outcomes of the login, this makes 16 runs.
    for (const std::string reported : {"a report", "no report", "a login", "a report without an answer"})
        for (const auto& players : {std::array{"Ann", "Bob", ""}, {"Bob", "Ann", ""}})
            for (const bool isHeard : {false, true}) {
                // The story is also the name of the phone's folder, so each run begins with an
                // empty disk.
                const std::string story = players[0] + (" after " + reported) + (isHeard ? ", heard" : "");
                SCOPED_TRACE(story);
                servers = std::make_unique<GameServers>(settings);
                const auto phone = start(story);
                win("jinYeZi", 20);
                if (reported == "a login")
                    logIn(*phone);
                if (reported == "a report without an answer")
                    servers->setFault(Fault::CUT, "synchronizeRequest");
                // This holds for both kinds of report. In the second, the fault set above cuts the
                // connection during it.
                if (reported.starts_with("a report"))
                    phone->sync();
                servers->setFault(Fault::NONE, "synchronizeRequest");
                phone->logIn("Ann");
                if (isHeard)
                    logIn(*phone);
                else {
                    // The cut has to be in place before sync(), which is what makes the phone log
                    // in.
                    servers->setFault(Fault::CUT, "login");
                    phone->sync();
                    servers->setFault(Fault::NONE, "login");
                }
                // If the answer was heard, the 20 have gone to Ann and this guest is new.
                // Otherwise he is the former guest and still has them.
                EXPECT_EQ(play(*phone, ""), isHeard ? 0 : 20);
                win("jinYeZi", 10);
                phone->sync();
                // 20 and 10 make 30, whoever has them now. A copy left with both Ann and the guest
                // would make 50. The second round finds copies that arise only when the players
                // change again.
                for (int round = 1; round <= 2; ++round) {
                    int total = 0;
                    for (const char* player : players)
                        total += play(*phone, player);
                    EXPECT_EQ(total, 30) << "in round " << round;
                }
                // The servers have to be gone before their file is removed, so that the next run
                // starts without accounts.
                servers.reset();
                std::filesystem::remove(settings.accounts);
            }
}

TEST_F(PhonesTest, NoGuestReplacesAPlayerWhoseAccountGotLost) {
    // The phone is gone when this returns, so the next call is a new run from the same disk.
    const auto play = [this](const std::string& socialId, int gold) {
        const auto phone = start("phone", socialId);
        phone->sync();
        win("jinYeZi", gold);
        phone->sync();
    };
    play("Ann", 500);
    // The servers lose all accounts, while Ann's 500 are still on the phone's disk.
    servers.reset();
    std::filesystem::remove(settings.accounts);
    servers = std::make_unique<GameServers>(settings);
    // The guest is the first to come to the empty servers, before Ann can restore her account.
    play("", 30);
    // Ann's old phone comes first and brings her gold back to the servers. The new phone has no
    // save, so it can have the 500 only from them.
    for (const char* name : {"phone", "new"}) {
        const auto phone = start(name, "Ann");
        phone->sync();
        EXPECT_EQ(getGold(), 500) << name;
    }
    const auto phone = start("phone");
    phone->sync();
    EXPECT_EQ(getGold(), 30);
}

// The player's first login on this phone broke off. Since then, he has played on another one, and a guest
// here.
TEST_F(PhonesTest, AGuestWithAnAccountOfHisOwnIsntBoundToAnEarlierPlayer) {
    const auto play = [this](const std::string& name, const std::string& player, int gold) {
        // The phone's name serves as its device code, so the guests on the two phones are
        // different players.
        OnlinePhone phone(folder / name, *servers, "", name);
        phone.logIn(player);
        win("jinYeZi", gold);
        phone.sync();
        return getGold();
    };
    servers->setFault(Fault::CUT, "login");
    // The phone remembers a login as Ann that got no answer. The guest who plays here later must
    // not be taken for the one who was to be bound by it.
    play("first", "Ann", 0);
    servers->setFault(Fault::NONE, "login");
    play("second", "Ann", 600);
    play("first", "", 1000);
    // Not 1600: the guest's 1000 stay his own, as the next line checks.
    EXPECT_EQ(play("first", "Ann", 0), 600);
    EXPECT_EQ(play("first", "", 0), 1000);
}

// The servers receive the claim, but their answer gets lost. The game is either killed while it waits, or
// gives up and grants the gift itself.
TEST_F(PhonesTest, TheFirstGiftComesOnceWithoutAnAnswer) {
    // The names are used as social ids, so the second player doesn't find the first one's gift.
    for (const std::string player : {"who is killed", "who waits"}) {
        servers->setFault(Fault::SILENT, "getNewbieGiftRequest");
        {
            const auto phone = start("phone", player);
            phone->sync();
            // The messages of both players are collected in one list, so only a growing number
            // shows that this claim has arrived.
            const size_t before = heard("getNewbieGiftRequest").size();
            GetNewbieGiftRequest request;
            request.set_index(1);
            rpcService().act(rpc::getNewbieGiftRequest, request, [](const auto&) {});
            EXPECT_TRUE(phone->waitFor([&] { return heard("getNewbieGiftRequest").size() > before; }));
            // The other player's phone is destroyed right after the servers have heard the claim,
            // without granting anything itself.
            if (player == "who waits")
                newbieGiftHelper::getFirstNewbieGift();
        }
        for (const char* name : {"phone", "new"}) {
            const auto phone = start(name, player);
            phone->sync();
            // The gift may arrive only after the sync has ended. The next sync then reports it,
            // which would reveal a second grant.
            EXPECT_TRUE(phone->waitFor([] { return !getItemCountList().empty(); })) << player;
            phone->sync();
            expectFirstGift(player);
        }
    }
}

TEST_F(PhonesTest, AnOfferForGoldLastsUntilItsGoodsAreThere) {
    settings.offer = "tequanlibaoA";
    servers = std::make_unique<GameServers>(settings);
    const auto phone = start("phone");
    phone->sync();
    sceneManager().openScene<EmptyScene>({});
    pushGiftHelper().sync();
    ASSERT_TRUE(phone->waitFor([] { return !pushGiftHelper().gifts.empty(); }));
    // A copy, because the list of gifts may change while the offer is being bought.
    const SellConfig offer = pushGiftHelper().gifts.begin()->second.offer;
    // The gold is enough for exactly one purchase, though two are tried.
    win("jinYeZi", offer.realPrice);
    for (const Fault fault : {Fault::CUT, Fault::NONE}) {
        servers->setFault(fault, "buyItem");
        bool hasEnded = false;
        requestGetItem({.storeType = offer.storeType,
                        .itemId = offer.itemId,
                        .buyType = offer.buyType,
                        .totalPrice = offer.realPrice,
                        .realPrice = offer.realPrice},
                       {[&](PurchaseStep) { hasEnded = true; }});
        EXPECT_TRUE(phone->waitFor([&] { return hasEnded; }));
        phone->sync();
        serverData::Offers offers;
        servers->visit([&](Accounts& accounts) { offers = accounts.all.accounts(0).offers(); });
        // After the cut purchase the offer must still be there, and after the one that worked it
        // must be gone.
        EXPECT_EQ(offers.pack().empty(), fault == Fault::NONE);
    }
}

TEST_F(PhonesTest, APriceThatIsOutOfDateIsAskedForAgain) {
    // Looks the price up at each call, so it shows when the phone has learned a new one.
    const auto price = [] { return shopHelper().getSellConfig(id("jia5Bu"), StoreType::ITEM)->realPrice; };
    const auto buy = [&](OnlinePhone& phone) {
        // The request carries the price that the phone knows at this moment, which the servers
        // compare with theirs.
        const SellConfig& row = *shopHelper().getSellConfig(id("jia5Bu"), StoreType::ITEM);
        std::optional<PurchaseStep> end;
        requestGetItem({.storeType = row.storeType,
                        .itemId = row.itemId,
                        .totalPrice = row.realPrice,
                        .realPrice = row.realPrice},
                       {[&](PurchaseStep step) { end = step; }});
        EXPECT_TRUE(phone.waitFor([&] { return end.has_value(); }));
        return end;
    };
    settings.isSale = true;
    servers = std::make_unique<GameServers>(settings);
    const auto phone = start("phone");
    sceneManager().openScene<EmptyScene>({});
    // The phone hasn't synchronised yet, so this is still the price without the sale.
    const int before = price();
    win("jinYeZi", before);
    EXPECT_EQ(buy(*phone), PurchaseStep::REFUSED);
    // The refusal makes the phone ask for the prices. The second attempt has to wait for them or
    // it would be refused again.
    EXPECT_TRUE(phone->waitFor([&] { return price() < before; }));
    EXPECT_EQ(buy(*phone), PurchaseStep::BOUGHT);
    // He pays the lower price. If it fell from 10 to 8, for example, he would have 2 left.
    EXPECT_EQ(getGold(), before - price());
}

TEST_F(PhonesTest, ACityGoesByThePhonesClockAndItsNewestGold) {
    constexpr int GOLD = 1000; // more than five first stages cost
    const auto phone = start("phone");
    constexpr double AHEAD = 36'000;
    // A reference to the phone's own clock, so assigning to it moves the phone's time but not the
    // real time. Here it is ten hours ahead.
    double& clock = static_cast<ManualClock&>(*phone->machine.clock).wall;
    clock = static_cast<double>(std::time(nullptr)) + AHEAD;
    for (int level = 1; level <= 15; ++level)
        levelInfo().win(level, 3, 1000);
    phone->sync();
    sendOrder(GOLD);
    phone->sync();
    EXPECT_TRUE(phone->waitFor([] { return getGold() == GOLD; }));

    // The first houses are begun without a network, and the others only a moment before they are paid for.
    const std::string address = std::exchange(environment().gsinfoIp, "");
    for (int house = 1; house <= 5; ++house) {
        EXPECT_GT(cityBuildInfoHelper().updateCityStarNum(1, house), 0);
        if (house == 2) {
            // The game runs one step while there is no address, so it meets the missing network
            // before the address returns.
            phone->machine.advance(0);
            environment().gsinfoIp = address;
        }
    }
    for (int house = 1; house <= 5; ++house) {
        // Seen from the corrected clock, the last house was begun ten hours in the future. It must
        // still be possible to speed it up.
        if (house == 5)
            clock = static_cast<double>(std::time(nullptr)); // the player has noticed it
        EXPECT_EQ(speedUp(*phone, 1, house), ErrorCode::SUCCESS) << "house " << house;
    }
    EXPECT_LT(getGold(), GOLD);
    EXPECT_EQ(claim(*phone, rpc::getCityLevelOneRewardRequest, 1), ErrorCode::SUCCESS);
}

// The houses were begun while it was ahead by less than they take.
TEST_F(PhonesTest, AClockThatWasAheadMakesNoHouseLate) {
    constexpr int CITY = 3, HOUSES = 5;
    constexpr double AHEAD = 500; // seconds
    const auto phone = start("phone");
    double& clock = static_cast<ManualClock&>(*phone->machine.clock).wall;
    clock = static_cast<double>(std::time(nullptr)) + AHEAD;
    win("jinYeZi", 1000);
    phone->sync();
    // More stars than the houses need, so that only the clock can decide about them.
    cityBuildInfoHelper().setCityStarsNum(CITY, 1000);
    double longest = 0;
    for (int house = 1; house <= HOUSES; ++house) {
        cityBuildInfoHelper().onGetBuildingInfo(CITY, house).process = 2; // the last stage is the longest
        EXPECT_GT(cityBuildInfoHelper().updateCityStarNum(CITY, house), 0);
        // The longest building time decides below how far the clock must go until all houses are
        // finished.
        longest = std::max(longest, cityBuildInfoHelper().onCountDown(CITY, house));
    }
    // The test makes sense only if no correction of the clock is as long as the longest house
    // takes.
    ASSERT_GT(longest, AHEAD);
    EXPECT_EQ(speedUp(*phone, CITY, 1), ErrorCode::SUCCESS);
    // The clock is right again, so the houses seem to begin 500 seconds from now.
    clock -= AHEAD;
    EXPECT_EQ(speedUp(*phone, CITY, 2), ErrorCode::SUCCESS);
    for (int house = 3; house <= HOUSES; ++house)
        cityBuildInfoHelper().onCountDown(CITY, house); // the city shows them
    // The clock now stands 501 seconds after the real beginning, but only one second after the
    // beginning that was first noted.
    clock += AHEAD + 1;
    EXPECT_EQ(speedUp(*phone, CITY, 3), ErrorCode::SUCCESS);
    // Together the clock is now `longest` + 1 seconds past the real beginning. With 3600 that is
    // 3601, so the last two houses are done, though counted from the time first noted only 3101
    // have passed.
    clock += longest - AHEAD;
    EXPECT_EQ(claim(*phone, rpc::getCityRewardRequest, CITY), ErrorCode::SUCCESS);
}

TEST_F(PhonesTest, AHouseBuiltOnOnePhoneStandsOnTheOther) {
    const auto paidStars = [] { return cityBuildInfoHelper().getCityProgress(1); };
    const auto first = start("first");
    for (int level = 1; level <= 5; ++level)
        levelInfo().win(level, 3, 1000);
    first->sync();
    int paid = 0;
    for (const int house : {1, 2}) {
        {
            const auto second = start("second");
            second->sync();
            // The second phone has to know the houses of the earlier round from its disk or the
            // servers before it builds another.
            EXPECT_EQ(paidStars(), paid);
            paid += cityBuildInfoHelper().updateCityStarNum(1, house);
            const auto& news = cityBuildInfoHelper().onGetBuildingInfo(1, house).buildStartTimes;
            // The start times are kept until the servers have been told of them. Only when they
            // are gone may the phone be switched off.
            EXPECT_TRUE(second->waitFor([&] { return news.empty(); }));
        }
        servers->closeConnections(); // the first phone has slept meanwhile
        first->sync();               // may find that out
        first->sync();
        // The first phone built neither house, so it can know the sum of the stars only from the
        // servers.
        EXPECT_EQ(paidStars(), paid);
    }
}

// The phone had told them of the house, and nothing else has changed since their backup.
TEST_F(PhonesTest, AHouseOutlivesServersThatGoBackToABackup) {
    const auto paidStars = [] { return cityBuildInfoHelper().getCityProgress(1); };
    int price = 0;
    {
        const auto phone = start("phone");
        levelInfo().win(1, 3, 1000);
        phone->sync();
        serverData::Accounts backup;
        // The backup is taken after the phone's sync but before the house, so the account is in it
        // and the house isn't.
        servers->visit([&](Accounts& accounts) { backup = accounts.all; });
        price = cityBuildInfoHelper().updateCityStarNum(1, 1);
        const auto& news = cityBuildInfoHelper().onGetBuildingInfo(1, 1).buildStartTimes;
        EXPECT_TRUE(phone->waitFor([&] { return news.empty(); }));
        // The phone has already dropped the start time as reported, so it must notice by itself
        // that the servers no longer know the house.
        servers->visit([&](Accounts& accounts) { accounts.all = backup; });

        // The answer to the claim doesn't matter. It only brings the phone and the servers to talk
        // about the city.
        CitySync::claim(rpc::getCityLevelOneRewardRequest, 1, [](ErrorCode, const auto&) {});
        EXPECT_TRUE(phone->waitFor([&] {
            bool isKnown = false;
            // The accounts are looked at anew at each poll until a city with a building appears in
            // them.
            servers->visit([&](Accounts& accounts) {
                for (const auto& [cityId, city] : accounts.all.accounts(0).cities())
                    isKnown |= city.builds_size() > 0;
            });
            return isKnown;
        }));
        EXPECT_EQ(paidStars(), price);
    }
    // This phone has nothing on its disk, so the stars can come only from what the old phone told
    // the servers again.
    const auto phone = start("new");
    phone->sync();
    EXPECT_EQ(paidStars(), price);
}

} // namespace
