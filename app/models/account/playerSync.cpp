#include "app/models/account/playerSync.h"

#include <algorithm>
#include <cstddef>
#include <set>
#include <string_view>
#include <utility>

namespace {

int withChange(int answer, int told, int now) {
    return std::max(answer + now - told, 0);
}

template <typename Value>
void takeUnlessChanged(Value& now, const Value& told, Value&& answer) {
    if (now == told)
        now = std::move(answer);
}

using Items = std::vector<ItemRecord>;

Items without(Items items, const Items& gone) {
    std::multiset<std::string_view> ids;
    for (const ItemRecord& each : gone)
        ids.insert(each.objectId);
    std::erase_if(items, [&](const ItemRecord& item) {
        const auto found = ids.find(item.objectId);
        if (found == ids.end())
            return false;
        ids.erase(found);
        return true;
    });
    return items;
}

Items itemsOf(const ItemLists& lists, int itemId) {
    const auto found = lists.find(itemId);
    return found == lists.end() ? Items() : found->second;
}

void takeItems(ItemLists& now, const ItemLists& told, ItemLists answer) {
    if (now != told) {
        std::set<int> ids;
        for (const ItemLists* const lists : {&std::as_const(now), &told})
            for (const auto& [itemId, items] : *lists)
                ids.insert(itemId);
        for (const int itemId : ids) {
            const Items before = itemsOf(told, itemId);
            const Items after = itemsOf(now, itemId);
            if (before == after)
                continue;
            Items items = without(itemsOf(answer, itemId), without(before, after));
            std::ranges::copy(without(after, before), std::back_inserter(items));
            answer[itemId] = std::move(items);
        }
    }
    std::erase_if(answer, [](const auto& entry) { return entry.second.empty(); });
    now = std::move(answer);
}

} // namespace

void takeOver(PlayerRecord& player, const PlayerRecord& told, PlayerRecord answer) {
    player.gold = withChange(answer.gold, told.gold, player.gold);
    player.silver = withChange(answer.silver, told.silver, player.silver);
    takeUnlessChanged(player.headImage, told.headImage, std::move(answer.headImage));
    takeUnlessChanged(player.nickname, told.nickname, std::move(answer.nickname));
    takeUnlessChanged(player.maxStrength, told.maxStrength, std::move(answer.maxStrength));
    player.payAmount = answer.payAmount;
    player.needServerData = false;
    takeItems(player.items, told.items, std::move(answer.items));

    // The server now knows the used items and claimed keys that it was told about. New ones were only added
    // at the end of these lists, so the told ones are removed from the front.
    for (const auto& [itemId, items] : told.usedItems) {
        Items& used = player.usedItems[itemId];
        used.erase(used.begin(),
                   used.begin() + static_cast<std::ptrdiff_t>(std::min(items.size(), used.size())));
    }
    std::erase_if(
        player.usedItems, [](const auto& entry) { return entry.second.empty(); });
    std::erase_if(player.receivedOrders, [&](const std::string& orderId) {
        return std::ranges::find(told.receivedOrders, orderId) != told.receivedOrders.end();
    });
    auto& claims = player.clientGold;
    claims.erase(claims.begin(), claims.begin() + static_cast<std::ptrdiff_t>(
                                                      std::min(told.clientGold.size(), claims.size())));

    if (answer.usedCdkeys.empty())
        return;
    for (const int cdkey : player.usedCdkeys)
        if (!told.usedCdkeys.contains(cdkey))
            answer.usedCdkeys.insert(cdkey);
    player.usedCdkeys = std::move(answer.usedCdkeys);
}
