#include "app/models/itemConfig.h"

#include "app/game/define/enumKeys.h"
#include "engine/engine.h"
#include "engine/files/json.h"

template <>
inline constexpr auto enumKeys<ItemKind> = std::to_array<EnumKey<ItemKind>>({
    {ItemKind::BAG, "BAG"},
    {ItemKind::SILVER, "SILVER"},
    {ItemKind::GOLD, "GOLD"},
    {ItemKind::BOARD_GOLD, "BOARD_GOLD"},
    {ItemKind::STRENGTH, "STRENGTH"},
    {ItemKind::UNLIMITED_STRENGTH, "UNLIMITED_STRENGTH"},
});

void ItemConfig::read() {
    readItems();
    readLocks();
    goldAwards.clear();
    const Json awards = readJson(engine().files, "config/goldAwardConfig.json");
    for (const Json& count : awards.items())
        goldAwards.push_back(count.integer());
}

void ItemConfig::readItems() {
    rows.clear();
    places.clear();
    ids.clear();
    const Json table = readJson(engine().files, "config/itemConfig.json");
    for (const Json& item : table.items()) {
        ItemRow row{
            .id = item["id"].integer(),
            .codename = item["codename"].text(),
            .icon = item["icon"].text(),
            .order = item["order"].integer(),
            .gpid = item["gpid"].text(),
            .kind = fromKey<ItemKind>(item["kind"].text()).value_or(ItemKind::BAG),
        };
        row.name = "@item_" + row.codename;
        row.description = row.name + "_text";
        // An update may have brought the table. A slip in it must not keep the game from starting.
        if (places.contains(row.id))
            logLine("id重复使用" + std::to_string(row.id));
        else if (ids.contains(row.codename))
            logLine("codename重复使用" + row.codename);
        else {
            ids.emplace(row.codename, row.id);
            places.emplace(row.id, rows.size());
            rows.push_back(std::move(row));
        }
    }
}

void ItemConfig::readLocks() {
    locks.clear();
    const Json table = readJson(engine().files, "config/itemLock.json");
    for (const Json& row : table.items())
        if (const auto item = ids.find(row["codename"].text()); item != ids.end())
            locks.push_back({item->second, row["unlockLevelId"].integer(), row["silver"].integer()});
}

const ItemRow* ItemConfig::getById(int id) const {
    const auto found = places.find(id);
    return found == places.end() ? nullptr : &rows[found->second];
}

int ItemConfig::idEnum(std::string_view codename) const {
    const auto found = ids.find(codename);
    require(found != ids.end(), "There is no item " + std::string(codename));
    return found->second;
}

ItemKind ItemConfig::kindOf(int id) const {
    const ItemRow* const row = getById(id);
    return row ? row->kind : ItemKind::BAG;
}

std::string ItemConfig::getGpidStr() const {
    std::string all;
    for (const ItemRow& row : rows)
        if (!row.gpid.empty())
            all += (all.empty() ? "" : ",") + row.gpid;
    return all;
}

int ItemConfig::goldAward(int cdkey) const {
    const auto index = static_cast<size_t>(cdkey) - 1;
    return index < goldAwards.size() ? goldAwards[index] : 0;
}
