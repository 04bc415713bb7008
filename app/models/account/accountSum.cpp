#include "app/models/account/accountSum.h"

#include "app/config/itemHelper.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <set>
#include <string_view>
#include <utility>

namespace {

using Items = std::vector<ItemRecord>;

int withChange(int sum, int before, int now) {
    const int64_t changed = int64_t{sum} + now - before;
    return static_cast<int>(std::clamp<int64_t>(changed, 0, std::numeric_limits<int>::max()));
}

Items itemsOf(const ItemLists& lists, int itemId) {
    const auto found = lists.find(itemId);
    return found == lists.end() ? Items() : found->second;
}

// Returns the items that `others` doesn't contain.
Items without(Items items, const Items& others) {
    if (items == others) // as most of the time, which spares a full bag much work
        return {};
    std::multiset<std::string_view> ids;
    for (const ItemRecord& each : others)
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

// Removes used items. When two phones have used the same hammer, the player has used two, so another one is
// removed. An item that is valid for a day only is different: both phones drop the same one when its day
// ends.
void takeOut(Items& items, const Items& gone) {
    const size_t before = items.size();
    items = without(std::move(items), gone);
    const size_t others = gone.size() - (before - items.size());
    if (others > 0 && !isTimeLimited(gone.front().itemId))
        items.erase(items.begin(),
                    items.begin() + static_cast<std::ptrdiff_t>(std::min(others, items.size())));
}

} // namespace

AccountSum sumOf(const PlayerRecord& player) {
    return {.gold = player.gold, .silver = player.silver, .items = player.items};
}

AccountSum withChange(AccountSum sum, const AccountSum& before, const AccountSum& now) {
    sum.gold = withChange(sum.gold, before.gold, now.gold);
    sum.silver = withChange(sum.silver, before.silver, now.silver);
    std::set<int> ids;
    for (const ItemLists* const lists : {&before.items, &now.items})
        for (const auto& [itemId, items] : *lists)
            ids.insert(itemId);
    for (const int itemId : ids) {
        const Items were = itemsOf(before.items, itemId), are = itemsOf(now.items, itemId);
        Items& items = sum.items[itemId];
        Items came = without(are, were);
        std::ranges::move(came, std::back_inserter(items));
        takeOut(items, without(were, are));
    }
    std::erase_if(sum.items, [](const auto& entry) { return entry.second.empty(); });
    return sum;
}

void removeCommon(ItemLists& before, ItemLists& now) {
    for (auto& [itemId, were] : before) {
        const Items are = itemsOf(now, itemId);
        now[itemId] = without(are, were);
        were = without(std::move(were), are);
    }
}

AccountSum withItems(AccountSum sum, const ItemLists& others) {
    for (const auto& [itemId, theirs] : others) {
        Items& items = sum.items[itemId];
        std::ranges::move(without(theirs, items), std::back_inserter(items));
    }
    return sum;
}
