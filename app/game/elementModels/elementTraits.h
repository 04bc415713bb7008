// What every element of a type has in common: one line a type, so that the types can be compared.
#pragma once

#include "app/game/define/elementType.h"

#include <cstdint>

// Which hits cost an element one of its hit points. A tapped group clears its own cells, and collides with
// the cells beside it. Blasts come from bombs and bullets; items force.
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
    int layer = 1; // a cell's stack is sorted by it; the highest is the top
    int size = 0;  // a cell without an element of some size is empty, and something falls into it
    bool clickable = false;
    bool droppable = false;
    bool dropBarrier = false; // what lies below it in its cell doesn't fall
    bool blocksWater = false;
    bool collected = false; // leaves the board at a collection cell
    bool colored = false;
    int extraScore = 0;
    HurtBy hurtBy = HurtBy::NOTHING;
};

const ElementTraits& traitsOf(ElementType type);
// An open rock door lies under everything, a closed one over everything.
const ElementTraits& openRockDoorTraits();

constexpr bool isBombType(ElementType type) {
    return type == ElementType::ROW_BOMB || type == ElementType::COLUMN_BOMB ||
           type == ElementType::SURROUND_BOMB || type == ElementType::GHOST_BOMB;
}

constexpr bool isJewelOrBombType(ElementType type) {
    return type == ElementType::JEWEL || isBombType(type);
}
