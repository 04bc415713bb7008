// Several phones of one player synchronise with the servers' rules, without a network. Whatever gets lost on
// the way, and whatever the disk does, the account has what was won and paid for minus what was spent. A
// phone is represented by its file `playerInfo`.
#include "app/config/itemConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/playerSync.h"
#include "app/models/account/storedMessages.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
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
#include <random>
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
    FULL_AND_LOST,
    KILLED_WHEN_FULL,
    KILLED_WHEN_SLOW, // the game is killed while the disk is still writing
    COPIED,           // it is answered, and then the phone's data are copied to a second one
    COPIED_OFFLINE,   // the same without a synchronisation
    MOVED,            // the answer gets lost, and the player goes on with a copy only
    OLDER,            // it is answered, and then the phone gets its own older data back, as from a backup
    OLDER_LOST,       // the same, but the answer gets lost
};
constexpr std::pair<Fate, const char*> TROUBLES[] = {{Fate::OFFLINE, "offline"},
                                                     {Fate::LOST, "answer lost"},
                                                     {Fate::KILLED, "killed"},
                                                     {Fate::FULL, "disk full"},
                                                     {Fate::FULL_AND_LOST, "disk full, answer lost"},
                                                     {Fate::KILLED_WHEN_FULL, "disk full, killed"},
                                                     {Fate::KILLED_WHEN_SLOW, "disk slow, killed"},
                                                     {Fate::COPIED, "copied"},
                                                     {Fate::COPIED_OFFLINE, "offline, copied"},
                                                     {Fate::MOVED, "answer lost, copied"},
                                                     {Fate::OLDER, "older data come back"},
                                                     {Fate::OLDER_LOST, "answer lost, older data come back"}};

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
        fresh.phone.clear();
        rpcService().standIn = [this](const RpcService::Question& question) { answer(question); };
        begin();
    }
    void begin() {
        account = {};
        accountDeeds.clear();
        disks.clear();
        backups.clear();
        current.clear();
    }

    // Goes on with another phone. A name that was never used before is a new phone.
    void take(const std::string& phone) {
        if (!current.empty())
            save();
        current = phone;
        restart();
    }
    void save() {
        ++playerInfo().record.changeTime; // as `saveToFile` does
        disks[current] = {encode(playerInfo().record), deeds};
    }
    // Starts the game with what the disk holds.
    void restart() {
        const auto disk = disks.find(current);
        const bool isNew = disk == disks.end();
        playerInfo().record = isNew ? fresh : decodePlayer(disk->second.record);
        deeds = isNew ? std::set<int>() : disk->second.deeds;
        startAnew(playerInfo().record, current + "'s start " + std::to_string(++starts));
    }
    void makeBackup() {
        save();
        backups[current] = disks[current];
    }
    void loadBackup() {
        if (const auto backup = backups.find(current); backup != backups.end())
            disks[current] = backup->second;
        restart();
    }
    void sync(Fate itsFate = Fate::HEARD) {
        fate = itsFate;
        if (fate == Fate::COPIED_OFFLINE)
            copy();
        if (fate == Fate::OFFLINE || fate == Fate::COPIED_OFFLINE)
            return;
        const bool isSlow = fate == Fate::KILLED_WHEN_SLOW;
        const bool isRefused =
            isSlow || fate == Fate::FULL || fate == Fate::FULL_AND_LOST || fate == Fate::KILLED_WHEN_FULL;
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
        if (fate == Fate::OLDER || fate == Fate::OLDER_LOST)
            loadBackup();
        receivePushes();
    }
    // Goes on with a new device that got the data of the current one.
    void copy() {
        save();
        if (fate != Fate::MOVED) {
            const std::string copied = "copy of " + current;
            disks[copied] = disks[current];
            current = copied;
        }
        restart();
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

    // A phone's file `playerInfo`, and by number what was won and spent on it or told to it.
    struct Disk {
        std::string record;
        std::set<int> deeds;
    };
    std::map<std::string, Disk> disks, backups;
    std::string current;
    std::set<int> deeds, accountDeeds; // what the current phone and the servers know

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
            disks[current] = {std::string(std::istreambuf_iterator<char>(file), {}), deeds};
            accountDeeds.insert(deeds.begin(), deeds.end());
        }
        if (isGameOld) {
            lastSent.clear_phone();
            lastSent.clear_number();
            lastSent.clear_agreedsum();
            lastSent.clear_formerreports();
        }
        auto& reply = static_cast<SynchronizeResponse&>(*question.reply);
        synchronize(account, lastSent, reply);
        if (fate == Fate::LOST || fate == Fate::FULL_AND_LOST || fate == Fate::KILLED ||
            fate == Fate::MOVED || fate == Fate::OLDER_LOST)
            reply.set_errorcode(static_cast<int>(ErrorCode::IO_ERROR));
        else
            deeds.insert(accountDeeds.begin(), accountDeeds.end());
        question.answer();
    }

    PlayerRecord fresh; // as a new phone has it
    Fate fate = Fate::HEARD;
    int starts = 0;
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
        take(phone);
        makeBackup();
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

// ---- Random stories ----

class RandomStoriesTest : public SeveralPhonesTest {
protected:
    // Adds what the current phone has won or spent to what it knows.
    void note(Possessions change) {
        deeds.insert(static_cast<int>(changes.size()));
        changes.push_back(std::move(change));
    }
    // Some goods may reach several phones, but count once.
    void noteOnce(const std::string& name, const Possessions& change) {
        const auto [found, isNew] = named.emplace(name, static_cast<int>(changes.size()));
        deeds.insert(found->second);
        if (isNew)
            changes.push_back(change);
    }

    int upTo(int most) { return std::uniform_int_distribution(1, most)(random); }

    void begin() {
        SeveralPhonesTest::begin();
        changes.clear();
        named.clear();
        story.clear();
        phones = {"A", "B", "C", "D"};
        phones.resize(static_cast<size_t>(upTo(4)));
        // Enough for all that follows. What is spent twice would end at zero.
        take("A");
        win("jinYeZi", 10'000);
        win("muChui", 50);
        note({10'000, 50'000, {{"muChui", 50}}});
        for (const std::string& phone : phones) {
            take(phone);
            sync();
        }
    }

    void act() {
        const std::string phone = phones[static_cast<size_t>(upTo(static_cast<int>(std::size(phones)))) - 1];
        story += " " + phone + ": ";
        if (phone != current)
            take(phone);
        const int amount = upTo(99);
        switch (upTo(11)) {
        case 1:
        case 2:
            story += "wins";
            win("jinYeZi", amount);
            win("muChui", 1);
            return note({amount, 0, {{"muChui", 1}}});
        case 3: {
            story += "spends";
            const int gold = std::min(getGold(), amount), hammers = std::min(getItemCount(id("muChui")), 1);
            minusGold(gold);
            useItem(id("muChui"), hammers);
            win("lvYeZi", amount);
            return note({-gold, amount, {{"muChui", -hammers}}});
        }
        case 4: {
            story += "orders";
            Goods goods;
            addGoods(goods, id("jinYeZi"), amount);
            addGoods(goods, id("zhongTi"), 1);
            addOrder(account, goods);
            accountDeeds.insert(static_cast<int>(changes.size())); // comes to some phone for sure
            changes.push_back({amount, 0, {{"zhongTi", 1}}});
            return;
        }
        case 5: {
            const int leaf = upTo(3);
            story += "finds leaf " + std::to_string(leaf);
            if (!playerInfo().isUsedCdkeys(leaf)) {
                findLeaf(leaf);
                noteOnce("leaf " + std::to_string(leaf), {itemConfig().goldAward(leaf), 0, {}});
            }
            return;
        }
        case 6:
            story += "backup";
            return makeBackup();
        case 7:
            story += "older data come back";
            return loadBackup();
        case 8:
            story += "killed";
            return restart();
        default: {
            const auto& [trouble, name] = TROUBLES[static_cast<size_t>(upTo(std::size(TROUBLES))) - 1];
            const bool isHeard = upTo(2) == 1;
            const bool isCopied = trouble == Fate::COPIED || trouble == Fate::COPIED_OFFLINE;
            story += isHeard || isCopied ? "synchronises" : name;
            sync(isHeard || isCopied ? Fate::HEARD : trouble);
            if (isCopied && !isHeard) {
                const std::string other =
                    phones[static_cast<size_t>(upTo(static_cast<int>(std::size(phones)))) - 1];
                story += ", copied to " + other;
                save();
                disks[other] = disks[current];
                current = other;
                restart();
            }
        }
        }
    }

    Possessions total() {
        save();
        std::set<int> all = accountDeeds;
        for (const auto& [phone, disk] : disks)
            all.insert(disk.deeds.begin(), disk.deeds.end());
        Possessions sum;
        for (const int deed : all) {
            const Possessions& change = changes[static_cast<size_t>(deed)];
            sum.gold += change.gold;
            sum.silver += change.silver;
            for (const auto& [item, count] : change.items)
                sum.items[item] += count;
        }
        return sum;
    }

    std::mt19937 random;
    std::vector<std::string> phones;
    std::vector<Possessions> changes;
    std::map<std::string, int> named;
    std::string story;
};

// `--gtest_random_seed=2` plays others.
TEST_F(RandomStoriesTest, NoLeafIsLostOrDoubled) {
    for (unsigned number = 1; number <= 50 && !HasFailure(); ++number) {
        random.seed(number + 50 * static_cast<unsigned>(GTEST_FLAG_GET(random_seed)));
        begin();
        for (int steps = upTo(40); steps > 0; --steps)
            act();
        SCOPED_TRACE(story);
        expectEverywhere(total());
    }
}

// ---- Single cases ----

TEST_F(SeveralPhonesTest, ARecordOfTheFirstGameIsTakenOverToTheLeaf) {
    std::ifstream file("tests/app/models/account/stored/playerInfo", std::ios::binary);
    const std::string stored(std::istreambuf_iterator<char>(file), {});
    disks["A"].record = stored;
    take("A");
    EXPECT_EQ(getGold(), 157);
    win("jinYeZi", 5);
    expectEverywhere({162, 51234, {{"muChui", 3}}});
}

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

TEST_F(SeveralPhonesTest, YesterdaysHammerTakesNoneOfToday) {
    take("A");
    win("muChuiXianShi", 1);
    sync();
    take("B");
    sync();
    clock->advance(2 * 86400);
    take("A");
    win("muChuiXianShi", 1);
    for (const char* phone : {"A", "B"}) {
        take(phone);
        removeTimeLimitedItem(); // as at the start of the game
        sync();
    }
    expectEverywhere({0, 50000, {{"muChuiXianShi", 1}}});
}

TEST_F(SeveralPhonesTest, AnEmptyReplyIsNoAnswer) {
    take("A");
    win("jinYeZi", 100);
    rpcService().standIn = [](const RpcService::Question& question) { question.answer(); };
    syncHelper().syncAll();
    seconds(1);
    EXPECT_EQ(had(), (Possessions{100, 50000, {}}));
    EXPECT_TRUE(playerInfo().record.needServerData);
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
            playerInfo().record.formerReports.clear();
            playerInfo().record.syncNumber = 0;
            sync();
        }
        take("A");
        sync();
        EXPECT_EQ(getGold(), 800) << first << " was first";
    }
}

// The older game stored no time of the last change. The backup comes back to a new phone.
TEST_F(SeveralPhonesTest, AnOlderGamesBackupTakesNothingThatWasWonAfterIt) {
    const auto keepAs = [this](const std::string& phone) {
        playerInfo().record.changeTime = 0;
        disks[phone] = {encode(playerInfo().record), deeds};
    };
    struct Case {
        int unsent; // gold that the servers hadn't heard of at the time of the backup
        bool isLevelPlayed;
        const char* first; // who synchronises first
    };
    for (const auto& [unsent, isLevelPlayed, first] :
         {Case{0, false, "A"}, {0, false, "new"}, {5, true, "A"}, {5, true, "new"}, {5, false, "new"}}) {
        SCOPED_TRACE(std::to_string(unsent) + " unsent, first comes " + first);
        begin();
        take("A");
        sync();
        win("jinYeZi", unsent);
        keepAs("new");
        clock->advance(3600);
        if (isLevelPlayed)
            strengthHelper().consumeStrengthForLevel();
        win("jinYeZi", 1000);
        keepAs("A");
        current.clear();
        take(first);
        sync();
        expectEverywhere({1000 + unsent, 50'000, {}});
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

// It sends them in another field.
TEST_F(SeveralPhonesTest, AnOlderGamesUnheardReportCountsOnce) {
    take("A");
    sync();
    win("jinYeZi", 5);
    sync(Fate::LOST);
    const serverData::Account before = account;
    take("A");
    win("jinYeZi", 7);
    sync();
    lastSent.mutable_former()->Swap(lastSent.mutable_formerreports());
    account = before;
    SynchronizeResponse reply;
    synchronize(account, lastSent, reply);
    EXPECT_EQ(reply.gold(), 12);
}

// They stored all that the phone had, and had no answer for it.
TEST_F(SeveralPhonesTest, ServersGoOnFromTheFileOfOlderOnes) {
    for (const bool isKilled : {false, true}) {
        begin();
        take("A");
        win("muChui", 5);
        sync();
        useItem(id("muChui"), 2);
        win("muChui", 1);
        sync(Fate::LOST);
        const PlayerRecord& player = playerInfo().record;
        serverData::Phone& phone =
            *std::ranges::find(*account.mutable_phones(), player.phone, &serverData::Phone::id);
        phone.clear_start();
        phone.mutable_told()->clear_items();
        toMessages(player.items, *phone.mutable_told()->mutable_items());
        if (isKilled)
            take("A");
        win("muChui", 3);
        expectEverywhere({0, 50'000, {{"muChui", 7}}});
    }
}

// Each start is a new phone for them.
TEST_F(SeveralPhonesTest, TheServersStoreTheBagOnce) {
    take("A");
    win("muChui", 500);
    sync();
    const size_t before = account.ByteSizeLong();
    for (int start = 0; start < 20; ++start) {
        take("A");
        useItem(id("muChui"));
        sync(start % 2 == 0 ? Fate::LOST : Fate::HEARD);
    }
    EXPECT_LT(account.ByteSizeLong(), before * 3 / 2);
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

// His first start had no network. During the second one the disk gets full.
TEST_F(SeveralPhonesTest, ANewcomersFirstStartsCountOnceWhenTheDiskIsFull) {
    for (const Fate trouble : {Fate::FULL, Fate::FULL_AND_LOST, Fate::KILLED_WHEN_FULL}) {
        begin();
        take("A");
        minusSilver(30'000);
        win("muChui", 1);
        take("A");
        save();
        sync(trouble);
        expectEverywhere({0, 20'000, {{"muChui", 1}}});
    }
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
