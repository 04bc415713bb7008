// The three items that a player may take along into a level.
#pragma once

#include "app/attempt/gameArgs.h"

#include <array>

struct OfferedItem {
    int itemId = 0; // 0 while the item is locked
    int stock = 0;  // how many are in the bag; without any, it costs silver
    int silver = 0;

    bool isLocked() const { return itemId == 0; }
    // The record that the level gets, at first not selected.
    SelectedProp prop() const { return {.isStocked = stock > 0, .itemId = itemId}; }
};
using OfferedItems = std::array<OfferedItem, NUM_SELECTED_PROPS>;

// The items as the player has them now. Those that last only for a day are used first.
OfferedItems offeredItems();
