/*
 * Fills the item catalogue from its three tables and answers lookups in it. `rows` holds the items
 * in the order of the table, `places` finds an index in it by id, and `ids` finds the id by
 * codename, so a lookup by codename goes through both maps. The items must be read before the
 * locks, which find their ids through `ids`. Of two items that share an id or a codename, the
 * first one stays and the other is only logged.
 */
#include "app/config/itemConfig.h"

#include "app/config/dataTable.h"
#include "base/errors.h"
#include "base/log.h"

#include <fmt/format.h>

template <>
inline constexpr auto enumKeys<ItemKind> = std::to_array<EnumKey<ItemKind>>({
    {ItemKind::BAG, "BAG"},
    {ItemKind::SILVER, "SILVER"},
    {ItemKind::GOLD, "GOLD"},
    {ItemKind::BOARD_GOLD, "BOARD_GOLD"},
    {ItemKind::STRENGTH, "STRENGTH"},
    {ItemKind::UNLIMITED_STRENGTH, "UNLIMITED_STRENGTH"},
});

namespace {

constexpr size_t LEVEL_ITEMS = 3; // that a player can take into a level, see SelectedPropSlot

} // namespace

void ItemConfig::read() {
    readTable("config/itemConfig.json",
              [this](const SourceValue& table, Faults& faults) { readItems(table, faults); });
    locks.clear();
    readTable("config/itemLock.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            const ItemLock lock{0, row.whole("unlockLevelId", 0), row.whole("silver", 0)};
            if (const auto item = ids.find(row.text("codename")); item != ids.end())
                locks.push_back({item->second, lock.unlockLevelId, lock.silver});
            else
                row.fault("codename", "names no item");
        }
        // Counts the rows of the table and not `locks`, so an unknown codename is reported as that
        // alone and not also as a wrong number of items.
        if (table.items.size() != LEVEL_ITEMS)
            faults.add(table,
                       fmt::format("should hold {} items, one for each slot before a level", LEVEL_ITEMS));
    });
    goldAwards.clear();
    readTable("config/goldAwardConfig.json", [this](const SourceValue& table, Faults&) {
        // The position is the key: for a table [5, 8], `goldAward(1)` gives 5 and `goldAward(2)`
        // gives 8.
        for (const SourceValue& count : table.items)
            goldAwards.push_back(static_cast<int>(count.number));
    });
}

void ItemConfig::readItems(const SourceValue& table, Faults& faults) {
    rows.clear();
    places.clear();
    ids.clear();
    for (const SourceValue& value : table.items) {
        Properties item(value, faults);
        ItemRow row{
            .id = item.whole("id", 0),
            .codename = item.text("codename"),
            .icon = item.text("icon"),
            .order = item.whole("order", 0),
            .gpid = item.text("gpid"),
            .kind = item.member<ItemKind>("kind", ItemKind::BAG),
            .energy = item.whole("energy", 0),
        };
        row.name = "@item_" + row.codename;
        row.description = row.name + "_text";
        // An update may have replaced the table, and a mistake in it must not keep the game from starting.
        if (places.contains(row.id))
            logLine("id重复使用" + std::to_string(row.id));
        else if (ids.contains(row.codename))
            logLine("codename重复使用" + row.codename);
        else {
            // Both maps are filled before the move: afterwards `row.codename` would be lost, and
            // `rows.size()` would be one past the index that this row gets.
            ids.emplace(row.codename, row.id);
            places.emplace(row.id, rows.size());
            rows.push_back(std::move(row));
        }
    }
}

// The pointer leads into `rows` and is valid only until the next read, which clears them.
const ItemRow* ItemConfig::getById(int id) const {
    const auto found = places.find(id);
    return found == places.end() ? nullptr : &rows[found->second];
}

const ItemRow* ItemConfig::getByCodename(std::string_view codename) const {
    const auto found = ids.find(codename);
    return found == ids.end() ? nullptr : getById(found->second);
}

int ItemConfig::idEnum(std::string_view codename) const {
    const ItemRow* const row = getByCodename(codename);
    require(row != nullptr, "There is no item " + std::string(codename));
    return row->id;
}

int ItemConfig::lastingItem(int id) const {
    constexpr std::string_view TIME_LIMITED = "XianShi";
    const ItemRow* const row = getById(id);
    if (!row || !row->codename.ends_with(TIME_LIMITED))
        return id;
    // "muChuiXianShi" has 13 characters and the ending 7, so the first 6 remain and "muChui" is
    // looked up. Without such an item the id comes back unchanged.
    const auto length = row->codename.size() - TIME_LIMITED.size();
    const ItemRow* const lasting = getByCodename(std::string_view(row->codename).substr(0, length));
    return lasting ? lasting->id : id;
}

ItemKind ItemConfig::kindOf(int id) const {
    const ItemRow* const row = getById(id);
    return row ? row->kind : ItemKind::BAG;
}

std::string ItemConfig::getGpidStr() const {
    std::string all;
    // The comma depends on what was collected so far, so skipped items leave no gap: "a", "" and
    // "b" give "a,b".
    for (const ItemRow& row : rows)
        if (!row.gpid.empty())
            all += (all.empty() ? "" : ",") + row.gpid;
    return all;
}

int ItemConfig::goldAward(int cdkey) const {
    // The check keeps the index within the list: key 1 reads element 0, and a key that doesn't
    // exist gives 0 gold.
    return isGoldLeaf(cdkey) ? goldAwards[static_cast<size_t>(cdkey) - 1] : 0;
}
