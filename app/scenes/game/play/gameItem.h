// The item bar of a running level: its four slots, what each one shows and spends next, and the items that
// last only for this level.
#pragma once

#include "app/messages/rpcEnum.h"

#include <array>
#include <string>
#include <string_view>

class GameScene;
struct PropUseNum;

// The player may have the same item in several kinds. A slot shows the kind that the next use will spend.
struct ItemSlot {
    enum class Status { TEMP, TIME_LIMITED, ALWAYS }; // lasts for this level, for a day, or for good

    int itemId = 0;
    int count = 0;
    Status status = Status::ALWAYS;
};

// The slots in their order on the screen.
enum ItemSlotIndex { REARRANGE_SLOT, SWITCH_SLOT, HAMMER_SLOT, COLUMN_CLEAR_SLOT, NUM_ITEM_SLOTS };

struct ItemSlotRule {
    std::string_view button;                // name of the button in the layout
    std::string_view item, timeLimitedItem; // codenames
    std::string_view pack; // codename of the pack that is offered to players who have none left
    int PropUseNum::*uses;
    std::string_view inputEvent;
    std::string_view capTip; // key of the text for a player who has used it as often as allowed
};
const std::array<ItemSlotRule, NUM_ITEM_SLOTS>& itemSlotRules();

// Counts the player's items again and redraws the bar.
void updateItemCount(GameScene& scene);
void addTempItem(GameScene& scene, int itemId);

// Called when the player presses a slot. Begins to aim the item, or says why it can't be used.
void pressItemSlot(GameScene& scene, ItemSlotIndex slot);
// Spends one item of the kind that the slot shows.
void consumeSlotItem(GameScene& scene, ItemSlotIndex slot);
// Spends one item from the bag; does nothing when there is none.
void consumeStockItem(const GameScene& scene, int itemId);

void logItem(const GameScene& scene, int itemId, const std::string& objectId, ItemLife life);
