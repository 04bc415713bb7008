// The files that players have on their phones. What a game has written, every later one must read.
#include "app/models/account/storedMessages.h"

#include "app/config/itemConfig.h"
#include "app/models/account/tableText.h"
#include "app/models/account/userDefault.h"
#include "app/models/city/cityFile.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

#include <fstream>
#include <tuple>
#include <utility>

namespace {

// The path is relative, so the tests must run from the root of the repository. Binary mode keeps
// each byte as it was written, and a file that can't be opened gives an empty string.
std::string read(const std::string& name) {
    std::ifstream file("tests/app/models/account/stored/" + name, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// If this doesn't compile, the record has a new field. Name it here, and give it a value in `fullRecord`.
auto fieldsOf(const PlayerRecord& player) {
    // The binding goes by position and not by name, so the names must stay in the order in which
    // the record declares its fields. The tuple that comes out holds references into the record,
    // so the record must outlive it.
    const auto& [nickname, headImage, silver, gold, payAmount, strength, maxStrength, recoverTime,
                 unlimitedTime, items, usedItems, usedCdkeys, rewardNumber, clientGold, receivedOrders,
                 knownOrders, repeatedOrders, mergedRecord, phone, formerReports, changeTime, syncNumber,
                 agreedSum, routines, lastRoutineTime, enableMusic, enableNotification, enableSoundEffect,
                 lastUpdateVersion, newbieGift, shownGuides, shownStories, recommendPropCounts,
                 dianJiGuanKaNum, needServerData] = player;
    return std::tie(nickname, headImage, silver, gold, payAmount, strength, maxStrength, recoverTime,
                    unlimitedTime, items, usedItems, usedCdkeys, rewardNumber, clientGold, receivedOrders,
                    knownOrders, repeatedOrders, mergedRecord, phone, formerReports, changeTime, syncNumber,
                    agreedSum, routines, lastRoutineTime, enableMusic, enableNotification, enableSoundEffect,
                    lastUpdateVersion, newbieGift, shownGuides, shownStories, recommendPropCounts,
                    dianJiGuanKaNum, needServerData);
}

auto fieldsOf(const LevelProgress& levels) {
    // This guards the level progress in the same way: a new field stops the build here until it is
    // named. It also lets two progresses be compared as tuples, field by field.
    const auto& [based, wins, fails, totalFailNum, lastStarAwardNum, rewards, rewardNumber] = levels;
    return std::tie(based, wins, fails, totalFailNum, lastStarAwardNum, rewards, rewardNumber);
}

// Holds the sample values that both tests share. The first test sends them through the encoder and
// decoder of today, the second expects the same values from the stored files, so a changed sample
// must still agree with those files.
class StoredMessagesTest : public GameTest {
protected:
    // The time is fixed because the stored files contain it, for example as the last login of the
    // account. The time of the clock would never match them.
    static constexpr int64_t THEN = 1'790'000'000;

    static int id(std::string_view codename) { return itemConfig().idEnum(codename); }
    // Each unit is an entry of its own under the one item id. Time and name grow with the unit, so
    // hammers(2) gives "hammer 1" at THEN + 1 and "hammer 2" at THEN + 2, and a lost or swapped
    // entry shows in a comparison.
    static ItemLists hammers(int count) {
        ItemLists items;
        for (int unit = 1; unit <= count; ++unit)
            items[id("muChui")].push_back(
                {id("muChui"), 1, THEN + unit, ItemType::CLIENT, "hammer " + std::to_string(unit), 5, true});
        return items;
    }

    // Everything differs from what a new player has.
    static PlayerRecord fullRecord() {
        // A designated initializer may leave out a field without an error, and the field then
        // silently keeps its default. EveryFieldOfTheRecordComesBack finds such a gap.
        PlayerRecord player{
            .nickname = "Ann \xE5\xB0", // ends with half of a character
            .headImage = 7,
            .silver = 51234,
            .gold = 157,
            .payAmount = 499,
            .strength = 12,
            .maxStrength = 30,
            .lastStrengthRecoverTime = THEN + 1,
            .unlimitStrengthRemainTime = 600,
            .items = hammers(3),
            .usedItems = hammers(1),
            .usedCdkeys = {3, 7, 42},
            .rewardNumber = 11,
            .clientGold = {7, 3},
            .receivedOrders = {"1001-3", "1001-4"},
            .knownOrders = {{"1001-2", THEN + 2}, {"1001-3", THEN + 3}},
            .repeatedOrders = {"1001-2"},
            .mergedRecord = "merged",
            .phone = "0123456789abcdef",
            .formerReports = {"report", "another"},
            .changeTime = THEN + 6,
            .syncNumber = 21,
            .agreedSum = AccountSum{1'790'000'000'123'456, 100, 50'000, hammers(2)},
            .routines = {{"shareWin", 2}, {"signIn", 1}},
            .lastRoutineTime = THEN + 4,
            .enableMusic = false,
            .enableNotification = false,
            .enableSoundEffect = false,
            .lastUpdateVersion = "1.3.0",
            .newbieGift = {true, true, 40, 30, THEN + 5},
            .shownGuides = {5, 12},
            .shownStories = {2},
            .recommendPropCounts = {{3, 2}, {10001, 1}},
            .dianJiGuanKaNum = 4,
            .needServerData = true,
        };
        return player;
    }
    static LevelProgress fullProgress() {
        // In `based` and `fails` the key of each entry is repeated as the first value of the
        // entry, as with 10001 here. Keep the two alike when adding one.
        return {.based = {{1, {1, 3, 9000, 1, 2, 3, 4}}, {10001, {10001, 2, 800, 5, 6, 7, 8}}},
                .wins = {{2, 1, 2, 7000, THEN}, {3, 0, 1, 600, THEN + 1}},
                .fails = {{4, {4, 1, 2, 3, 4}}},
                .totalFailNum = 17,
                .lastStarAwardNum = 20,
                .rewards = {{id("lvYeZi"), 100, THEN, ItemType::CLIENT, "", 3, true}},
                .rewardNumber = 12};
    }
};

TEST_F(StoredMessagesTest, EveryFieldOfTheRecordComesBack) {
    // Both records are named variables because the tuples below only refer to their fields.
    const PlayerRecord player = fullRecord(), fresh;
    const auto fields = fieldsOf(player), defaults = fieldsOf(fresh);
    // A field left at its default would prove nothing, since a decoder that forgets it would give
    // the same value. The message counts from 1, so "field 3" is the third name in fieldsOf.
    // EXPECT_NE doesn't stop the test, so one run reports all the gaps.
    const auto expectFilled = [](size_t place, const auto& field, const auto& initial) {
        EXPECT_NE(field, initial) << "field " << place + 1 << " isn't filled";
    };
    // The fields have different types, so no plain loop can walk the tuple. The index sequence
    // unfolds into one call for each place, in order.
    [&]<size_t... places>(std::index_sequence<places...>) {
        (expectFilled(places, std::get<places>(fields), std::get<places>(defaults)), ...);
    }(std::make_index_sequence<std::tuple_size_v<decltype(fields)>>());
    EXPECT_EQ(decodePlayer(encode(player)), player);
}

// Every value that the file holds must still be there after the game has read and written it.
void expectKept(const Json& stored, const Json& now, const std::string& place) {
    // Only leaves are compared, while objects are followed key by key. The walk goes over the
    // stored keys alone, so a key that only the newer game writes is no failure. The place grows
    // on the way, as in "cities/1", and names the leaf that differs.
    if (!stored.isObject())
        EXPECT_EQ(stored, now) << place;
    for (const auto& [key, value] : stored.members())
        expectKept(value, now[key], place + "/" + key);
}

// The folder `stored` holds the files that the game 1.0.0 has written. Don't write them anew when this fails:
// players have such files, too. A field that is newer than these files must come back with its default, so
// set it here.
TEST_F(StoredMessagesTest, TheFilesOfAnOlderGameAreReadToTheLeaf) {
    // Only the first entry spells out the pair, and the others take their type from it. The text
    // is checked as a whole before the decoders below get it.
    for (const auto& [file, kind] : {std::pair("account", StoredKind::ACCOUNT),
                                     {"playerInfo", StoredKind::PLAYER},
                                     {"level", StoredKind::LEVELS}})
        EXPECT_TRUE(isWhole(kind)(read(file))) << file;
    const AccountRecord account = decodeAccount(read("account"));
    EXPECT_EQ(std::tuple(account.accountId, account.isSynced, account.lastLoginTimeStamp),
              std::tuple(1001, true, THEN));
    const LevelProgress levels = decodeProgress(read("level")), expectedLevels = fullProgress();
    EXPECT_EQ(fieldsOf(levels), fieldsOf(expectedLevels));
    const PlayerRecord player = decodePlayer(read("playerInfo"));
    PlayerRecord expected = fullRecord();
    // The sample has THEN + 6 here, but the stored file comes back with the default.
    expected.changeTime = 0;
    expected.formerReports = player.formerReports; // SeveralPhonesTest counts what is in them
    EXPECT_EQ(player, expected);

    const std::string cities = read("city_build_info");
    // The stored text goes through decoding and encoding, and both texts are then compared as
    // tables. The order of the arguments matters: the stored table leads the walk.
    expectKept(*readTable(cities), *readTable(encode(*decodeCities(cities))), "cities");
    const Files::Path folder = machine.files.writable / "usr/somebody";
    // The settings are read from a copy in the writable folder of the test machine, so the stored
    // file itself stays untouched.
    machine.files.write(folder / "UserDefault", read("UserDefault"));
    const UserDefault settings(folder);
    // The argument is the opposite of the expected answer, so the false can't come from it.
    EXPECT_FALSE(settings["isFirstPlay_0"].boolean(true));
    EXPECT_EQ(settings["sideBombKey"].integer(), 8);
    // The key holds a space, a quote and a backslash, and the value a line break, so escaping is
    // checked on both sides.
    EXPECT_EQ(settings["name \"\\"].text(), "a\nb");
    // A quarter is exact in binary, so plain equality is enough.
    EXPECT_EQ(settings["share"].number(), 0.25);
}

} // namespace
