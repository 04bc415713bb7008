/*
 * Follows items from award to use and checks where they end up. Awards are made by newBagItem and
 * handed to receiveItems, which raises a balance, adds energy or puts things into the bag; useItem
 * and the expiry of timed things move them on to the used items. The tests share the global
 * models, which the fixture loads before each test, and they move the clock by hand.
 */
#include "app/models/bag/itemModelHelper.h"

#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/playerInfo.h"
#include "app/models/account/userDefault.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/models.h"
#include "app/stat/statService.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ItemModelHelperTest : public GameTest {
protected:
    ItemModelHelperTest() { models().initFromDisk(""); }

    int id(std::string_view codename) const { return itemConfig().idEnum(codename); }
    void receive(std::string_view codename, int count) {
        receiveItems(newBagItem({{id(codename), count}}, ItemEvent::LEVEL_SUCCESS));
    }
    static std::vector<std::string> objectIds(const std::vector<ItemRecord>& items) {
        std::vector<std::string> ids;
        for (const ItemRecord& item : items)
            ids.push_back(item.objectId);
        return ids;
    }
};

TEST_F(ItemModelHelperTest, CurrenciesNeverFallBelowNothing) {
    EXPECT_EQ(getSilver(), 50000);
    addGold(5);
    // 5 - 9 would be -4, but the balance stops at 0.
    minusGold(9);
    EXPECT_EQ(getGold(), 0);
    minusSilver(60000);
    EXPECT_EQ(getSilver(), 0);
    addGold(2'000'000'000);
    // The sum of 4,000,000,000 doesn't fit into 32 bits, so the balance must stop at the largest
    // int and not wrap round to a negative number.
    addGold(2'000'000'000);
    EXPECT_EQ(getGold(), 2'147'483'647);
}

TEST_F(ItemModelHelperTest, EachAwardGoesWhereItBelongs) {
    receive("lvYeZi", 500);
    receive("jinYeZi", 20);
    receive("unlimitStreng", 3600);
    EXPECT_EQ(getSilver(), 50500);
    EXPECT_EQ(getGold(), 20);
    EXPECT_EQ(strengthHelper().getUnlimitStrengthRemainTime(), 3600);
    // These three only change balances and the remaining time, so nothing may lie in the bag.
    EXPECT_THAT(getItemCountList(), IsEmpty());
}

TEST_F(ItemModelHelperTest, EnergyStopsAtTheMaximumUnlessItMayGoAbove) {
    struct {
        int before;
        bool isUnlimited;
        // The maximum is 25 here: 20 + 10 stops there, or reaches 30 if it may go above. A player
        // who already has 27 gains nothing but loses nothing either, and 5 + 10 stays below the
        // limit.
        int after;
    } const cases[] = {{20, false, 25}, {20, true, 30}, {27, false, 27}, {5, false, 15}};
    for (const auto& [before, isUnlimited, after] : cases) {
        playerInfo().record.strength = before;
        receiveItems({{.itemId = id("tiLi"), .count = 10, .isUnlimited = isUnlimited}});
        EXPECT_EQ(strengthHelper().getStrength(), after) << before;
    }
}

TEST_F(ItemModelHelperTest, AGoldLeafOfABoardCountsOnce) {
    // Numbers count from 1 in this list, so leaf 3 is worth 10 and leaf 2 is worth 0.
    setTable("goldAwardConfig.json", "[20, 0, 10]");
    const auto take = [&](int cdkey) {
        receiveItems(newBagItem({{.itemId = id("jinYeZiClient"), .cdkey = cdkey}}, ItemEvent::LEVEL_SUCCESS));
    };
    take(3);
    take(3);
    EXPECT_EQ(getGold(), 10);
    take(2); // this leaf is worth nothing, but counts as taken
    EXPECT_EQ(getGold(), 10);
    // Numbers outside 1 to 3 have no entry in the list and must not be recorded as taken.
    for (const int unknown : {-1, 0, 4, 2'000'000'000})
        take(unknown);
    EXPECT_THAT(playerInfo().record.clientGold, ElementsAre(3, 2));
    EXPECT_TRUE(playerInfo().isUsedCdkeys(2));
}

TEST_F(ItemModelHelperTest, ThreeHammersAreThreeThings) {
    const auto hammers = newBagItem({{id("muChui"), 3}}, ItemEvent::LEVEL_SUCCESS);
    // The name starts with the time of creation, so the clock must not move between making the
    // hammers and this line.
    const std::string name = std::to_string(clock->seconds()) + "_1_";
    EXPECT_THAT(objectIds(hammers), ElementsAre(name + "1", name + "2", name + "3"));
    // The messages are there before receiveItems has run, one for each hammer.
    EXPECT_EQ(statService().item.readAllMsg(1, 0).size(), 3u);
    receiveItems(hammers);
    EXPECT_EQ(getItemCount(id("muChui")), 3);

    int notices = 0;
    // Bound only after the hammers are received, so that receiving them adds no notices.
    EventBindings bindings(eventBus());
    bindings.bind(eventType::update_item_count, [&] { ++notices; });
    EXPECT_THAT(objectIds(useItem(id("muChui"))), ElementsAre(name + "1"));
    // The oldest go first, and asking for five when two are left gives those two.
    EXPECT_THAT(objectIds(useItem(id("muChui"), 5)), ElementsAre(name + "2", name + "3"));
    EXPECT_THAT(useItem(id("muChui")), IsEmpty());
    EXPECT_EQ(notices, 3);
    EXPECT_EQ(playerInfo().record.usedItems[id("muChui")].size(), 3u);
    // The third call found no hammer and isn't counted as a use.
    EXPECT_EQ(userDefault()[std::to_string(id("muChui"))].integer(), 2) << "uses, not units";
}

TEST_F(ItemModelHelperTest, TimeLimitedThingsLastADay) {
    receive("muChuiXianShi", 1);
    receive("muChui", 1);
    clock->wall += 1;
    receive("muChuiXianShi", 1);
    // The first timed hammer is now 86,401 seconds old and the second exactly 86,400, which is
    // still allowed.
    clock->wall += 86400;
    removeTimeLimitedItem(); // the first item is a second too old
    EXPECT_EQ(getItemCount(id("muChuiXianShi")), 1);
    // An expired thing isn't just deleted but kept among the used items.
    EXPECT_EQ(playerInfo().record.usedItems[id("muChuiXianShi")].size(), 1u);
    clock->wall += 1;
    // The second one is now too old as well, and loading the models drops it without a call to
    // removeTimeLimitedItem here. The plain hammer, as old as the first timed one, stays.
    models().initFromDisk("");
    EXPECT_EQ(getItemCount(id("muChuiXianShi")), 0);
    EXPECT_EQ(getItemCount(id("muChui")), 1);
}

} // namespace
