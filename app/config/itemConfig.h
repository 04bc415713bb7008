// The catalogue of all that a player can own, win or buy: the tables `config/itemConfig.json`,
// `config/itemLock.json` and `config/goldAwardConfig.json` of the assets. An item's texts go by its codename:
// `item_muChui` and `item_muChui_text`.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class Faults;
struct SourceValue;

// What happens when the player receives the item.
enum class ItemKind {
    BAG, // goes into the bag; the default
    SILVER,
    GOLD,
    BOARD_GOLD, // a gold leaf that was found on a board
    STRENGTH,   // adds energy
    UNLIMITED_STRENGTH,
};

struct ItemRow {
    int id = 0;
    std::string codename;
    std::string name; // this and `description` are keys of texts, and begin with "@"
    std::string description;
    std::string icon;
    int order = 0;    // position in the shop, lowest first
    std::string gpid; // the product's name in the phone's store; empty for what isn't sold there
    ItemKind kind = ItemKind::BAG;
    int energy = 0; // energy that a bottle gives
};

// An item that can be taken into a level. They stand in the order of the slots before a level.
struct ItemLock {
    int id = 0;
    int unlockLevelId = 0; // available once this level has been passed
    int silver = 0;        // price in silver for players who have none in the bag
};

class ItemConfig final : public Current<ItemConfig> {
public:
    const ItemRow* getById(int id) const; // this and the next one: null when there is none
    const ItemRow* getByCodename(std::string_view codename) const;
    // The id for a codename. An unknown codename throws, since only code asks for it.
    int idEnum(std::string_view codename) const;
    const std::vector<ItemRow>& getList() const { return rows; }
    // The item that the player has in mind: a hammer that lasts for a day is a hammer.
    int lastingItem(int id) const;
    // `BAG` for an unknown item, such as one from a newer version of the game.
    ItemKind kindOf(int id) const;
    // The names of all products in the phone's store, with commas between them.
    std::string getGpidStr() const;

    const std::vector<ItemLock>& getItemLockConfig() const { return locks; }

    // The gold that a leaf found on a board is worth, and whether a leaf with that one-time key exists.
    int goldAward(int cdkey) const;
    bool isGoldLeaf(int cdkey) const { return cdkey > 0 && cdkey <= std::ssize(goldAwards); }

private:
    void read();
    void readItems(const SourceValue& table, Faults& faults);

    std::vector<ItemRow> rows;
    std::map<int, size_t> places;                // index in `rows`, by id
    std::map<std::string, int, std::less<>> ids; // id by codename
    std::vector<ItemLock> locks;
    std::vector<int> goldAwards; // by one-time key, from 1 on
    Connection reading = readAssets([this] { read(); });
};
inline ItemConfig& itemConfig() {
    return ItemConfig::alive();
}
