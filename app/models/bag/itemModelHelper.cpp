#include "app/models/bag/itemModelHelper.h"

#include "app/config/itemConfig.h"
#include "app/config/itemHelper.h"
#include "app/event/eventBus.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/stat/statService.h"
#include "engine/engine.h"

#include <algorithm>
#include <iterator>
#include <limits>

namespace {

constexpr int64_t TIME_LIMIT = 86400; // seconds

PlayerRecord& player() {
    return playerInfo().record;
}

void change(int& amount, int64_t difference) {
    amount = static_cast<int>(std::clamp<int64_t>(amount + difference, 0, std::numeric_limits<int>::max()));
}

void receiveBoardGold(int cdkey) {
    // The key may come from a server. It is checked, since the saved list is as long as its highest key.
    if (!itemConfig().isGoldLeaf(cdkey) || !player().usedCdkeys.insert(cdkey).second)
        return;
    change(player().gold, itemConfig().goldAward(cdkey));
    player().clientGold.push_back(cdkey);
}

void receiveStrength(const ItemRecord& item) {
    const int room = std::max(player().maxStrength - player().strength, 0);
    strengthHelper().addStrength(item.isUnlimited ? item.count : std::min(item.count, room));
}

void receiveUnit(ItemRecord unit) {
    beginDay(unit);
    player().items[unit.itemId].push_back(std::move(unit));
}

void logItem(const ItemRecord& item, ItemLife life, ItemEvent reason) {
    statService().log(LogItem{item.itemId, item.objectId, life, reason});
}

} // namespace

// ---- Currencies ----

int getGold() {
    return player().gold;
}

void addGold(int count) {
    change(player().gold, count);
    playerInfo().saveToFile();
}

void minusGold(int count) {
    change(player().gold, -int64_t{count});
    playerInfo().saveToFile();
}

int getSilver() {
    return player().silver;
}

void addSilver(int count) {
    change(player().silver, count);
}

void minusSilver(int count) {
    change(player().silver, -int64_t{count});
}

// ---- The bag ----

std::vector<ItemRecord> newBagItem(const std::vector<AwardItem>& awards, ItemEvent reason,
                                   const std::string& orderId) {
    const int64_t now = engine().clock->seconds();
    std::vector<ItemRecord> items;
    for (const AwardItem& award : awards) {
        const std::string name =
            orderId.empty() ? playerInfo().nextAwardName() : orderId + "_" + std::to_string(award.itemId);
        ItemRecord item{.itemId = award.itemId, .createTime = now};
        switch (itemConfig().kindOf(award.itemId)) {
        case ItemKind::BOARD_GOLD:
            item.cdkey = award.cdkey;
            items.push_back(item);
            break;
        case ItemKind::BAG:
            item.count = 1;
            for (int unit = 1; unit <= award.count; ++unit) {
                item.objectId = name + "_" + std::to_string(unit);
                items.push_back(item);
                logItem(item, ItemLife::CLIENT_CREATE, reason);
            }
            break;
        default:
            item.count = award.count;
            items.push_back(item);
        }
    }
    return items;
}

std::vector<AwardItem> countAwards(const std::vector<ItemRecord>& items) {
    std::vector<AwardItem> awards;
    for (const ItemRecord& item : items) {
        const int count = itemConfig().kindOf(item.itemId) == ItemKind::BAG ? 1 : item.count;
        if (const auto found = std::ranges::find(awards, item.itemId, &AwardItem::itemId);
            found != awards.end())
            found->count += count;
        else
            awards.push_back({item.itemId, count, item.cdkey});
    }
    return awards;
}

void receiveItems(const std::vector<ItemRecord>& items) {
    for (const ItemRecord& item : items)
        switch (itemConfig().kindOf(item.itemId)) {
        case ItemKind::SILVER:
            change(player().silver, item.count);
            break;
        case ItemKind::GOLD:
            change(player().gold, item.count);
            break;
        case ItemKind::BOARD_GOLD:
            receiveBoardGold(item.cdkey);
            break;
        case ItemKind::STRENGTH:
            receiveStrength(item);
            break;
        case ItemKind::UNLIMITED_STRENGTH:
            strengthHelper().setUnlimitStrengthRemainTime(item.count);
            break;
        case ItemKind::BAG:
            receiveUnit(item);
        }
    playerInfo().saveToFile();
    eventBus().dispatch(eventType::update_item_count);
}

bool receiveOrder(const std::string& orderId, const std::vector<ItemRecord>& items) {
    if (!orderId.empty()) { // goods without an id are sent only once
        std::vector<std::string>& received = player().receivedOrders;
        std::vector<std::string>& repeated = player().repeatedOrders;
        std::vector<KnownOrder>& known = player().knownOrders;
        if (std::ranges::count(received, orderId) > 0 || std::ranges::count(repeated, orderId) > 0)
            return false; // the servers will soon know
        if (std::ranges::count(known, orderId, &KnownOrder::id) > 0) {
            repeated.push_back(orderId);
            return false;
        }
        received.push_back(orderId); // before the items are received, so that one save holds both
        const int64_t now = engine().clock->seconds();
        std::erase_if(known,
                      [now](const KnownOrder& order) { return order.time + KnownOrder::MEMORY < now; });
        known.push_back({orderId, now});
    }
    receiveItems(items);
    return true;
}

void receiveLevelRewards() {
    const LevelProgress& progress = levelInfo().getProgress();
    if (progress.rewardNumber <= player().rewardNumber)
        return;
    player().rewardNumber = progress.rewardNumber; // set first, so that one save holds both
    receiveItems(progress.rewards);
}

std::vector<ItemRecord> useItem(int itemId, int count) {
    std::vector<ItemRecord> taken;
    if (const auto found = player().items.find(itemId); found != player().items.end()) {
        std::vector<ItemRecord>& units = found->second;
        const auto end = units.begin() + std::clamp<int64_t>(count, 0, std::ssize(units));
        taken.assign(units.begin(), end);
        units.erase(units.begin(), end);
        if (units.empty())
            player().items.erase(found);
        std::ranges::copy(taken, std::back_inserter(player().usedItems[itemId]));
    }
    playerInfo().saveToFile(); // saved before any listener is called
    if (!taken.empty())
        taskInfoStatistics().setItemStatistics(itemId);
    eventBus().dispatch(eventType::update_item_count);
    return taken;
}

int getItemCount(int itemId) {
    const auto found = player().items.find(itemId);
    return found == player().items.end() ? 0 : static_cast<int>(found->second.size());
}

std::vector<AwardItem> getItemCountList() {
    std::vector<AwardItem> counts;
    for (const auto& [itemId, units] : player().items)
        counts.push_back({itemId, static_cast<int>(units.size())});
    return counts;
}

void beginDay(ItemRecord& item) {
    if (!isTimeLimited(item.itemId))
        return;
    item.createTime = std::max(item.createTime, engine().clock->seconds());
    if (const auto units = player().items.find(item.itemId); units != player().items.end())
        for (const ItemRecord& own : units->second)
            if (own.objectId == item.objectId)
                item.createTime = own.createTime;
}

void removeTimeLimitedItem() {
    const int64_t now = engine().clock->seconds();
    const auto isOver = [now](const ItemRecord& unit) {
        if (!isTimeLimited(unit.itemId) || unit.createTime + TIME_LIMIT >= now)
            return false;
        player().usedItems[unit.itemId].push_back(unit);
        logItem(unit, ItemLife::EXPIRE, ItemEvent::EXPIRE);
        return true;
    };
    for (auto& [itemId, units] : player().items)
        std::erase_if(units, isOver);
    std::erase_if(player().items, [](const auto& entry) { return entry.second.empty(); });
}
