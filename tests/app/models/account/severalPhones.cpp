// Several phones of one player synchronise with the servers' rules, without a network. Whatever gets lost on
// the way, and whatever the disk does, the account has what was won and paid for minus what was spent. A
// phone is represented by its file `playerInfo`.
#include "app/boot/environment.h"
#include "app/config/itemConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/playerSync.h"
#include "app/models/account/storedMessages.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/models.h"
#include "app/models/offers/newbieGiftHelper.h"
#include "app/models/syncHelper.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"
#include "tests/app/gameTest.h"
#include "tools/servers/orders.h"
#include "tools/servers/sums.h"
#include "tools/servers/synchronize.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <future>
#include <map>
#include <set>
#include <utility>

using namespace clientToServerMsg;

namespace {

// What happens to a synchronisation.
enum class Fate {
    HEARD,
    OFFLINE, // it isn't sent
    LOST,    // the servers receive it, but their answer gets lost
    KILLED,  // the same, and the game is killed
    FULL,    // the disk is full, and the game goes on
    KILLED_WHEN_FULL,
    KILLED_WHEN_SLOW, // the game is killed while the disk is still writing
    COPIED,           // it is answered, and then the phone's data are copied to a second one
    COPIED_OFFLINE,   // the same without a synchronisation
    MOVED,            // the answer gets lost, and the player goes on with a copy only
};
constexpr std::pair<Fate, const char*> TROUBLES[] = {{Fate::OFFLINE, "offline"},
                                                     {Fate::LOST, "answer lost"},
                                                     {Fate::KILLED, "killed"},
                                                     {Fate::FULL, "disk full"},
                                                     {Fate::KILLED_WHEN_FULL, "disk full, killed"},
                                                     {Fate::KILLED_WHEN_SLOW, "disk slow, killed"},
                                                     {Fate::COPIED, "copied"},
                                                     {Fate::COPIED_OFFLINE, "offline, copied"},
                                                     {Fate::MOVED, "answer lost, copied"}};

struct Possessions {
    int gold = 0, silver = 0;
    std::map<std::string, int> items;

    bool operator==(const Possessions&) const = default;
    friend void PrintTo(const Possessions& had, std::ostream* out) {
        *out << had.gold << " gold, " << had.silver << " silver";
        for (const auto& [item, count] : had.items)
            *out << ", " << count << " " << item;
    }
};

class SeveralPhonesTest : public GameTest {
protected:
    SeveralPhonesTest() {
        models().initFromDisk("Ann");
        fresh = playerInfo().record;
        rpcService().standIn = [this](const RpcService::Question& question) { answer(question); };
        begin();
    }
    void begin() {
        account = {};
        disks.clear();
        current.clear();
    }

    // Goes on with another phone. A name that was never used before is a new phone.
    void take(const std::string& phone) {
        if (!current.empty())
            disks[current] = encode(playerInfo().record);
        current = phone;
        restart();
    }
    void restart() {
        const auto disk = disks.find(current);
        playerInfo().record = disk == disks.end() ? fresh : decodePlayer(disk->second);
        if (disk == disks.end())
            playerInfo().record.phone = current;
    }
    void sync(Fate itsFate = Fate::HEARD) {
        fate = itsFate;
        if (fate == Fate::COPIED_OFFLINE)
            copy();
        if (fate == Fate::OFFLINE || fate == Fate::COPIED_OFFLINE)
            return;
        const bool isSlow = fate == Fate::KILLED_WHEN_SLOW;
        const bool isRefused = isSlow || fate == Fate::FULL || fate == Fate::KILLED_WHEN_FULL;
        const Files::Path folder = accountInfo().getAccountPath(), obstacle = folder / "playerInfo.new";
        machine.files.finish(folder);
        std::promise<void> diskIsBusy, diskGoesOn;
        if (isSlow) { // everything has to wait for another file
            machine.files.later(machine.files.writable / "slow", "", [&](int) {
                diskIsBusy.set_value();
                diskGoesOn.get_future().wait();
            });
            machine.files.endFrame();
            diskIsBusy.get_future().wait();
        }
        if (isRefused)
            std::filesystem::create_directory(obstacle); // the record can't be written now

        bool hasEnded = false;
        syncHelper().syncAll([&](ErrorCode) { hasEnded = true; });
        if (isSlow) {
            frames(5);
            EXPECT_FALSE(hasEnded) << "it didn't wait for the disk";
            diskGoesOn.set_value();
        }
        while (!hasEnded)
            frames(1);
        if (isRefused)
            std::filesystem::remove(obstacle);
        if (fate == Fate::KILLED || fate == Fate::KILLED_WHEN_FULL || isSlow)
            restart();
        if (fate == Fate::COPIED || fate == Fate::MOVED)
            copy();
        receivePushes();
    }
    // Goes on with a new device that got the data of the current one.
    void copy() {
        models().save();
        if (fate != Fate::MOVED) {
            disks[current] = encode(playerInfo().record);
            current = "copy of " + current;
        }
        environment().fakeMobileCode += "'";
        models().initFromDisk("Ann");
    }
    void receivePushes() {
        for (const DeliverItemNotify& order : account.deliveries())
            receiveOrder(order.orderid(), recordsOf(order.awarditems()));
    }

    static Possessions had() {
        Possessions had{getGold(), getSilver(), {}};
        for (const AwardItem& item : getItemCountList())
            had.items[itemConfig().getById(item.itemId)->codename] = item.count;
        return had;
    }
    // Synchronises all phones, and expects the same on each of them and on a new one.
    void expectEverywhere(const Possessions& expected) {
        std::set<std::string> phones{"A", "B", "new"};
        for (const auto& [phone, disk] : disks)
            phones.insert(phone);
        for (const bool isLast : {false, true})
            for (const std::string& phone : phones) {
                take(phone);
                sync();
                if (isLast)
                    EXPECT_EQ(had(), expected) << "on phone " << phone;
            }
    }

    static constexpr int LEAF = 3; // the key of a gold leaf on a board

    static int id(std::string_view codename) { return itemConfig().idEnum(codename); }
    static void win(std::string_view codename, int count) {
        receiveItems(newBagItem({{id(codename), count}}, ItemEvent::LEVEL_SUCCESS));
    }
    static void findLeaf(int cdkey) {
        receiveItems(newBagItem({{.itemId = id("jinYeZiClient"), .cdkey = cdkey}}, ItemEvent::LEVEL_SUCCESS));
    }

    serverData::Account account;
    bool isGameOld = false;      // the phone has a game that doesn't use sums
    SynchronizeRequest lastSent; // by any phone

private:
    void answer(const RpcService::Question& question) {
        if (auto* const cities = dynamic_cast<SynchronizeCityInfoResponse*>(question.reply.get())) {
            cities->set_errorcode(static_cast<int>(ErrorCode::IO_ERROR)); // saving them takes long
            return question.answer();
        }
        if (question.method.name != "synchronizeRequest")
            return;
        lastSent = static_cast<const SynchronizeRequest&>(*question.request);
        if (lastSent.number() > 0) { // the phone reports something, and a killed game goes on from its file
            std::ifstream file(accountInfo().getAccountPath() / "playerInfo", std::ios::binary);
            disks[current] = std::string(std::istreambuf_iterator<char>(file), {});
        }
        if (isGameOld) {
            lastSent.clear_phone();
            lastSent.clear_number();
            lastSent.clear_agreedsum();
        }
        auto& reply = static_cast<SynchronizeResponse&>(*question.reply);
        synchronize(account, lastSent, reply);
        if (fate == Fate::LOST || fate == Fate::KILLED || fate == Fate::MOVED)
            reply.set_errorcode(static_cast<int>(ErrorCode::IO_ERROR));
        question.answer();
    }

    PlayerRecord fresh;                       // as a new phone has it
    std::map<std::string, std::string> disks; // the file "playerInfo" of each phone
    std::string current;
    Fate fate = Fate::HEARD;
};

// ---- Every order ----

// Does things on one of two phones. Goods that reach both phones do so before either synchronises.
class EveryOrderTest : public SeveralPhonesTest, public testing::WithParamInterface<size_t> {
protected:
    enum Deed { EARN, BUY, SPEND, CLAIM };

    // Who has synchronised before: nobody, the first phone, or both.
    void begin(int known) {
        SeveralPhonesTest::begin();
        take("A");
        win("jinYeZi", 100);
        win("muChui", 5);
        expected = had();
        if (known > 0)
            sync();
        take("B");
        if (known > 1)
            sync();
    }
    void act(Deed deed, const std::string& phone) {
        const std::string other = phone == "A" ? "B" : "A";
        switch (deed) {
        case EARN:
            take(phone);
            win("lvYeZi", 100);
            win("muChui", 1);
            expected.silver += 100;
            ++expected.items["muChui"];
            break;
        case BUY: {
            Goods goods;
            addGoods(goods, id("jinYeZi"), 35);
            addGoods(goods, id("zhongTi"), 1);
            addOrder(account, goods);
            expected.gold += 35;
            ++expected.items["zhongTi"];
            onBoth(other, phone, [this] { receivePushes(); });
            break;
        }
        case SPEND: {
            take(phone);
            const int price = std::min(getGold(), 10); // a new phone has none yet
            minusGold(price);
            minusSilver(1000);
            win("jia5Bu", 1);
            expected.gold -= price;
            expected.silver -= 1000;
            ++expected.items["jia5Bu"];
            expected.items["muChui"] -= static_cast<int>(useItem(id("muChui")).size());
            reportLeaves();
            break;
        }
        case CLAIM:
            expected.gold += itemConfig().goldAward(LEAF);
            for (const AwardItem& award : giftAwards("newbieFirstGift"))
                expected.items[itemConfig().getById(award.itemId)->codename] += award.count;
            onBoth(other, phone, [] {
                findLeaf(LEAF);
                newbieGiftHelper::getFirstNewbieGift();
            });
        }
    }

    void play(Deed deed, const std::string& phone, Fate fate) {
        const Possessions before = expected;
        act(deed, phone);
        sync(fate);
        // What nobody but the killed phone knew of is lost.
        if ((fate == Fate::KILLED_WHEN_FULL || fate == Fate::KILLED_WHEN_SLOW) &&
            (deed == EARN || deed == SPEND))
            expected = before;
        if (fate == Fate::COPIED || fate == Fate::COPIED_OFFLINE)
            for (const std::string& each : {"copy of " + phone, phone})
                act(EARN, each);
    }

    Possessions expected;

private:
    // A purchase reports found gold leaves, too.
    void reportLeaves() {
        commonMessage::GoldSync claims;
        for (const int cdkey : std::exchange(playerInfo().record.clientGold, {}))
            claims.add_clientgold()->set_cdkey(cdkey);
        takeClaims(account, playerInfo().record.phone, claims);
    }
    void onBoth(const std::string& first, const std::string& second, const std::function<void()>& work) {
        for (const std::string& phone : {first, second}) {
            take(phone);
            work();
        }
    }
};

// Tries each order of four deeds, with each trouble at one of the steps. The phones that do them, and those
// that have synchronised before, change from round to round.
INSTANTIATE_TEST_SUITE_P(TroubleAtStep, EveryOrderTest, testing::Range(size_t{0}, size_t{4}));

TEST_P(EveryOrderTest, TheSumIsRightToTheLeaf) {
    std::array deeds{EARN, BUY, SPEND, CLAIM};
    auto round = static_cast<unsigned>(GetParam() * std::size(TROUBLES));
    do
        for (const auto& [fate, troubleName] : TROUBLES) {
            const unsigned known = round / std::size(TROUBLES) % 3,
                           phones = round % 16; // a bit for each step
            ++round;
            std::string story = std::to_string(known) + " phones known;";
            begin(known);
            for (size_t step = 0; step < deeds.size(); ++step) {
                const std::string phone = phones >> step & 1 ? "B" : "A";
                const bool isStruck = step == GetParam();
                constexpr const char* DEEDS[] = {"earn", "buy", "spend", "claim"};
                story += " " + phone + ": " + DEEDS[deeds[step]] +
                         (isStruck ? std::string(" (") + troubleName + ")" : "") + ";";
                play(deeds[step], phone, isStruck ? fate : Fate::HEARD);
            }
            SCOPED_TRACE(story);
            expectEverywhere(expected);
        }
    while (std::ranges::next_permutation(deeds).found);
}

// ---- Single cases ----

TEST_F(SeveralPhonesTest, GoldThatWasSpentTwiceEndsAtZeroAndTakesNothingElse) {
    take("A");
    win("jinYeZi", 100);
    win("muChui", 3);
    sync();
    take("B");
    sync();
    for (const char* phone : {"A", "B"}) {
        take(phone);
        minusGold(100);
        win("jia5Bu", 1);
        useItem(id("muChui")); // both phones use the same one
    }
    expectEverywhere({0, 50000, {{"jia5Bu", 2}, {"muChui", 1}}});
    win("jinYeZi", 7);
    expectEverywhere({7, 50000, {{"jia5Bu", 2}, {"muChui", 1}}});
}

TEST(TakeOver, EndsOnlyTheClaimsThatWereTold) {
    PlayerRecord told, player, answer;
    told.clientGold = {3};
    player.clientGold = {4}; // a purchase has reported the first one meanwhile
    answer.agreedSum = AccountSum();
    takeOver(player, told, answer);
    EXPECT_THAT(player.clientGold, testing::ElementsAre(4));
}

TEST_F(SeveralPhonesTest, AMessageThatWasOvertakenAddsNothing) {
    take("A");
    sync();
    win("jinYeZi", 5);
    sync(Fate::LOST);
    const SynchronizeRequest slow = lastSent;
    win("jinYeZi", 7);
    sync();
    SynchronizeResponse reply;
    synchronize(account, slow, reply);
    expectEverywhere({12, 50000, {}});
}

TEST_F(SeveralPhonesTest, ALostAccountComesBackFromItsPhones) {
    for (const std::string first : {"A", "new"}) {
        begin();
        take("A");
        win("jinYeZi", 100);
        findLeaf(LEAF);
        sync();
        take("B");
        sync();
        win("muChui", 2);
        account = {};
        for (const std::string& phone : {first, std::string("A"), std::string("B"), std::string("new")}) {
            take(phone);
            sync();
            findLeaf(LEAF); // it was found already
        }
        expectEverywhere({100 + itemConfig().goldAward(LEAF), 50000, {{"muChui", 2}}});
    }
}

// Servers and phones have just been updated to a game that uses sums. B's record is older than A's.
TEST_F(SeveralPhonesTest, RecordsOfAnOlderGameLoseNoGold) {
    for (const std::string first : {"A", "B"}) {
        begin();
        take("B");
        sync();
        take("A");
        sync();
        win("jinYeZi", 800);
        sync();
        minusSilver(1000);
        account.clear_phones();
        account.clear_sums();
        for (const std::string& phone : {first, std::string(first == "A" ? "B" : "A")}) {
            take(phone);
            playerInfo().record.agreedSum.reset();
            playerInfo().record.syncNumber = 0;
            sync();
        }
        take("A");
        sync();
        EXPECT_EQ(getGold(), 800) << first << " was first";
    }
}

TEST_F(SeveralPhonesTest, AnOlderGameBringsItsChanges) {
    take("A");
    win("jinYeZi", 100);
    sync();
    isGameOld = true;
    take("old");
    sync();
    EXPECT_EQ(getGold(), 100);
    minusGold(10);
    isGameOld = false;
    take("A");
    win("jinYeZi", 5);
    sync();
    isGameOld = true;
    take("old");
    sync();
    EXPECT_EQ(getGold(), 95);
    isGameOld = false;
    expectEverywhere({95, 50000, {}});
}

TEST_F(SeveralPhonesTest, ANewPhoneWithAFullDiskStillGetsTheAccount) {
    take("A");
    win("jinYeZi", 100);
    sync();
    take("B");
    win("muChui", 1);
    sync(Fate::FULL);
    EXPECT_EQ(had(), (Possessions{100, 50000, {{"muChui", 1}}}));
    expectEverywhere({100, 50000, {{"muChui", 1}}});
}

TEST_F(SeveralPhonesTest, WhatWasBoughtAfterABackupComesBackFromEachPhone) {
    take("A");
    sync();
    take("B");
    sync();
    const serverData::Account backup = account;
    take("A");
    win("jinYeZi", 800);
    sync();
    take("B");
    win("muChui", 2);
    account = backup;
    win("jinYeZi", 900); // won before the servers hear of A's sum
    for (int times = 0; times < 5; ++times)
        sync();
    take("A");
    win("jinYeZi", 35);
    expectEverywhere({1735, 50000, {{"muChui", 2}}});
}

TEST_F(SeveralPhonesTest, AnOrderThatComesAgainAfterABackupCountsOnce) {
    take("A");
    sync();
    Goods goods;
    addGoods(goods, id("jinYeZi"), 800);
    addOrder(account, goods);
    const serverData::Account backup = account;
    for (const char* phone : {"A", "B"}) {
        take(phone);
        sync();
        sync();
    }
    account = backup;
    for (const char* phone : {"A", "B"}) { // both hear of it before either confirms it
        take(phone);
        receivePushes();
    }
    expectEverywhere({800, 50000, {}});
    EXPECT_EQ(account.deliveries_size(), 0);
}

// The servers send it again when they have lost its confirmation.
TEST_F(SeveralPhonesTest, AnOrderIsKnownHoweverManyCameSince) {
    const auto order = [this](int gold) {
        Goods goods;
        addGoods(goods, id("jinYeZi"), gold);
        addOrder(account, goods);
    };
    order(800);
    const DeliverItemNotify first = account.deliveries(0);
    for (const char* phone : {"B", "A"}) {
        take(phone);
        receivePushes();
    }
    sync();
    for (int count = 0; count < 400; ++count)
        order(1);
    receivePushes();
    sync();
    expectEverywhere({1200, 50000, {}}); // B reports the first one only now
    *account.add_deliveries() = first;
    expectEverywhere({1200, 50000, {}});
}

} // namespace
