/*
 * Holds the fixed properties of the element types in one table, written for reading and then
 * rearranged into an array indexed by type, so that a lookup is a single access. The layers decide
 * what covers what: with ice (2), a jewel (3) and goods (5) in one cell, the goods are on top. The
 * sizes decide whether there is room: ice alone has size 0 and leaves the cell free, while a jewel
 * fills it. A rock door is the one type with a second set of values, for its open state.
 */
#include "app/game/elementModels/elementTraits.h"

#include <array>

namespace {

// Short names keep the table's columns aligned. Its rows are filled by position, in the order of
// the members of ElementTraits, so a new or moved member there needs the same change in each row;
// two exchanged bool columns would still compile.
constexpr bool Y = true;
constexpr bool n = false;

using enum ElementType;
using enum HurtBy;

// clang-format off
constexpr ElementTraits TRAITS[] = {
    //                layer size click drop barrier water collected colored score  hurt by
    {AIR,             2,    1,   n,    n,   Y,      Y,    n,        n,      0,     NOTHING},
    {BALL,            3,    1,   n,    Y,   n,      n,    n,        n,      150,   EVERYTHING},
    {BEAR,            1,    0,   n,    n,   n,      n,    n,        n,      0,     FORCE},
    {BOSS,            3,    4,   n,    n,   Y,      Y,    n,        n,      240,   ITS_OWN_RULE},
    {BOX,             3,    1,   Y,    Y,   n,      n,    n,        Y,      0,     CLEAR_AND_FORCE},
    {BUTTERFLY,       3,    1,   n,    Y,   n,      Y,    n,        n,      0,     EVERYTHING},
    {COLOR_SNOW,      3,    1,   n,    n,   Y,      Y,    n,        Y,      240,   ITS_OWN_RULE},
    {COLUMN_BOMB,     3,    1,   Y,    Y,   n,      n,    n,        Y,      0,     CLEAR_AND_FORCE},
    {DOOR,            3,    2,   n,    n,   Y,      Y,    n,        n,      0,     FORCE},
    {EGG,             3,    1,   n,    n,   Y,      Y,    n,        n,      0,     ITS_OWN_RULE},
    {FENG_CHE,        3,    1,   n,    n,   Y,      Y,    n,        n,      900,   ITS_OWN_RULE},
    {FIRECRACKER,     3,    1,   n,    n,   Y,      Y,    n,        n,      0,     EVERYTHING},
    {GHOST_BOMB,      3,    1,   Y,    Y,   n,      n,    n,        Y,      0,     CLEAR_AND_FORCE},
    {GOODS,           5,    1,   n,    Y,   n,      n,    n,        n,      0,     ITS_OWN_RULE},
    {GUN,             5,    1,   n,    n,   Y,      n,    n,        n,      150,   NOTHING},
    {HEDGEHOG,        3,    1,   n,    Y,   n,      n,    n,        n,      600,   BLAST_AND_FORCE},
    {ICE,             2,    0,   n,    n,   n,      n,    n,        n,      300,   FORCE},
    {JEWEL,           3,    1,   Y,    Y,   n,      n,    n,        Y,      0,     CLEAR_AND_FORCE},
    {KEY,             5,    1,   n,    n,   Y,      n,    n,        n,      150,   NOTHING},
    {LOCK,            5,    1,   n,    n,   Y,      Y,    n,        n,      150,   NOTHING},
    {LOTUS,           3,    1,   n,    n,   Y,      Y,    n,        n,      0,     EVERYTHING},
    {PEAPOD,          3,    1,   n,    Y,   n,      n,    Y,        n,      0,     NOTHING},
    {PIG,             3,    1,   n,    Y,   n,      n,    n,        n,      600,   BLAST_AND_FORCE},
    {PIRATE_BOX,      3,    1,   n,    n,   Y,      n,    n,        Y,      150,   NOTHING},
    {POISON,          3,    1,   n,    n,   Y,      Y,    n,        n,      240,   EVERYTHING},
    {ROCK_DOOR,       6,    1,   n,    n,   Y,      Y,    n,        n,      0,     NOTHING},
    {ROW_BOMB,        3,    1,   Y,    Y,   n,      n,    n,        Y,      0,     CLEAR_AND_FORCE},
    {SATCHEL_CHARGE,  3,    1,   n,    n,   Y,      Y,    n,        n,      0,     ITS_OWN_RULE},
    {SLIME,           4,    0,   n,    Y,   n,      n,    n,        n,      300,   EVERYTHING},
    {SNOW,            3,    1,   n,    n,   Y,      Y,    n,        n,      240,   EVERYTHING},
    {SURROUND_BOMB,   3,    1,   Y,    Y,   n,      n,    n,        Y,      0,     CLEAR_AND_FORCE},
    {WATER_GUN,       5,    1,   n,    n,   Y,      n,    n,        n,      150,   NOTHING},
    {ZHA_LAN,         6,    0,   n,    n,   Y,      Y,    n,        n,      300,   ITS_OWN_RULE},
};
// Kept out of the table, which has one place for each type. Compared with the closed door, the
// layer falls from 6 to 1 and the size from 1 to 0, and the door no longer holds back pieces or
// water.
constexpr ElementTraits OPEN_ROCK_DOOR{
    ROCK_DOOR,        1,    0,   n,    n,   n,      n,    n,        n,      0,     NOTHING};
// clang-format on

constexpr auto BY_TYPE = [] {
    // A type without a row keeps the default values of ElementTraits: layer 1, size 0, no flags
    // and no damage. The order of the rows doesn't matter, but if a type had two, the later one
    // would win.
    std::array<ElementTraits, ELEMENT_TYPE_COUNT> byType{};
    for (const ElementTraits& traits : TRAITS)
        byType[static_cast<size_t>(traits.type)] = traits;
    return byType;
}();

} // namespace

// The index is not checked, so the type must be below ELEMENT_TYPE_COUNT. The reference stays
// valid for the whole run.
const ElementTraits& traitsOf(ElementType type) {
    return BY_TYPE[static_cast<size_t>(type)];
}

const ElementTraits& openRockDoorTraits() {
    return OPEN_ROCK_DOOR;
}
