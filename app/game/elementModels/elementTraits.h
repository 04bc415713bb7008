// What all elements of a type have in common. There is one line for each type, so that they can be compared.
#pragma once

#include "app/game/define/elementType.h"

#include <cstdint>

// Which hits take a hit point. A tapped group clears its own cells, and collides with the cells beside it.
// Blasts come from bombs and bullets, and force comes from the player's items.
enum class HurtBy : uint8_t {
    NOTHING,
    FORCE,
    BLAST_AND_FORCE,
    CLEAR_AND_FORCE, // a group, a blast, an item
    EVERYTHING,      // a collision too
    ITS_OWN_RULE,    // see the class of that type
};

struct ElementTraits {
    ElementType type = ElementType::BASE_ELEMENT;
    int layer = 1; // the elements of a cell are sorted by this; the highest is on top
    int size = 0;  // in a cell without any element larger than 0, there is room for something to fall in
    bool clickable = false;
    bool droppable = false;
    bool dropBarrier = false; // holds back everything below it in the same cell
    bool blocksWater = false;
    bool collected = false; // leaves the board at a collection point
    bool colored = false;
    int extraScore = 0;
    HurtBy hurtBy = HurtBy::NOTHING;
};

const ElementTraits& traitsOf(ElementType type);
// An open rock door is the lowest element of its cell, a closed one the highest.
const ElementTraits& openRockDoorTraits();

constexpr bool isBombType(ElementType type) {
    return type == ElementType::ROW_BOMB || type == ElementType::COLUMN_BOMB ||
           type == ElementType::SURROUND_BOMB || type == ElementType::GHOST_BOMB;
}

constexpr bool isJewelOrBombType(ElementType type) {
    return type == ElementType::JEWEL || isBombType(type);
}
