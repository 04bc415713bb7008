// The three items that a player may take along into a level.
#pragma once

#include "app/attempt/gameArgs.h"

#include <array>

struct OfferedItem {
    int itemId = 0; // 0 while it is locked
    int stock = 0;  // in the bag; without any it is paid with silver
    int silver = 0;

    bool isLocked() const { return itemId == 0; }
    // As the level takes it, not chosen yet.
    SelectedProp prop() const { return {.isStocked = stock > 0, .itemId = itemId}; }
};
using OfferedItems = std::array<OfferedItem, NUM_SELECTED_PROPS>;

// As the player stands now. What lasts only a day goes first.
OfferedItems offeredItems();
