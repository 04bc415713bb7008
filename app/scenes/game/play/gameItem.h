// The item bar of a running level: four slots, what each shows and spends next, and the units that exist for
// this level only.
#pragma once

#include "app/messages/rpcEnum.h"

#include <array>
#include <string>
#include <string_view>

class GameScene;
struct PropUseNum;

// An item slot shows one kind of unit at a time: the kind that the next use will spend.
struct ItemSlot {
    enum class Status { TEMP, TIME_LIMITED, ALWAYS }; // for this level only; for a day; for good

    int itemId = 0;
    int count = 0;
    Status status = Status::ALWAYS;
};

// The slots, in their order on the screen
enum ItemSlotIndex { REARRANGE_SLOT, SWITCH_SLOT, HAMMER_SLOT, COLUMN_CLEAR_SLOT, NUM_ITEM_SLOTS };

struct ItemSlotRule {
    std::string_view button;                // in the layout
    std::string_view item, timeLimitedItem; // their codenames
    std::string_view pack;                  // what is sold to those who have none
    int PropUseNum::*uses;
    std::string_view inputEvent;
    std::string_view capTip; // the key of what is said once it was used often enough
};
const std::array<ItemSlotRule, NUM_ITEM_SLOTS>& itemSlotRules();

// Looks at the stock again and redraws the bar.
void updateItemCount(GameScene& scene);
void addTempItem(GameScene& scene, int itemId);
void clearTempItem(GameScene& scene);

// The player presses a slot: on to aiming, or the reason why not.
void pressItemSlot(GameScene& scene, ItemSlotIndex slot);
// Spends one unit of what the slot shows.
void consumeSlotItem(GameScene& scene, ItemSlotIndex slot);
// Takes one unit out of the bag; nothing when there is none.
void consumeStockItem(const GameScene& scene, int itemId);

void logItem(const GameScene& scene, int itemId, const std::string& objectId, ItemLife life);
