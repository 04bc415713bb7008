// The catalogue of all that a player can own, win or buy: the tables `config/itemConfig.json`,
// `config/itemLock.json` and `config/goldAwardConfig.json` of the assets. An item's texts go by its codename:
// `item_muChui` and `item_muChui_text`.
#pragma once

#include "app/boot/bootloader.h"
#include "base/current.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class Faults;
struct SourceValue;

// What receiving one means.
enum class ItemKind {
    BAG, // one more thing in the bag; all that the table doesn't name
    SILVER,
    GOLD,
    BOARD_GOLD, // a gold leaf found on a board
    STRENGTH,   // energy
    UNLIMITED_STRENGTH,
};

struct ItemRow {
    int id = 0;
    std::string codename;
    std::string name; // these two begin with "@", as keys of a text
    std::string description;
    std::string icon;
    int order = 0;    // in the shop, ascending
    std::string gpid; // what the phone's store calls it, for what it sells
    ItemKind kind = ItemKind::BAG;
    int energy = 0; // what a bottle gives
};

// An item that can be taken into a level, in the order of the places for them.
struct ItemLock {
    int id = 0;
    int unlockLevelId = 0; // once this level has been passed
    int silver = 0;        // its price for those who have none
};

class ItemConfig final : public Current<ItemConfig> {
public:
    const ItemRow* getById(int id) const; // these two: or null
    const ItemRow* getByCodename(std::string_view codename) const;
    // By its codename; an unknown one is a broken promise in the code.
    int idEnum(std::string_view codename) const;
    const std::vector<ItemRow>& getList() const { return rows; }
    // BAG for an item that only a newer game knows.
    ItemKind kindOf(int id) const;
    // The names that the phone's store asks for, with commas between them.
    std::string getGpidStr() const;

    const std::vector<ItemLock>& getItemLockConfig() const { return locks; }

    // What a gold leaf that lies on a board is worth, by its one-time key, and whether there is such a leaf.
    int goldAward(int cdkey) const;
    bool isGoldLeaf(int cdkey) const { return cdkey > 0 && cdkey <= std::ssize(goldAwards); }

private:
    void read();
    void readItems(const SourceValue& table, Faults& faults);

    std::vector<ItemRow> rows;
    std::map<int, size_t> places;                // of the rows, by id
    std::map<std::string, int, std::less<>> ids; // by codename
    std::vector<ItemLock> locks;
    std::vector<int> goldAwards; // from key 1 on
    Connection reading = bootloader().readAssets([this] { read(); });
};
inline ItemConfig& itemConfig() {
    return ItemConfig::alive();
}
