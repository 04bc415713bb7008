// The kinds of things on a board: the elements in the cells, and also ropes, vines and conveyors, which don't
// belong to a single cell.
#pragma once

#include "base/enumKeys.h"

#include <cstdint>

enum class ElementType : uint8_t {
    AIR, // a hole: within the board's rectangle, but not part of the board
    BALL,
    BASE_BOMB,
    BASE_ELEMENT,
    BASE_ENTITY,
    BEAR,
    BOSS,
    BOX,
    BUTTERFLY,
    COLOR_SNOW,
    COLUMN_BOMB,
    CONVEYOR,
    DOOR,
    EGG,
    EMPTY, // only in level designs: the cell starts without an element
    FENG_CHE,
    FIRECRACKER,
    GHOST_BOMB,
    GOODS,
    GUN,
    HEDGEHOG,
    ICE,
    JEWEL,
    KEY,
    LOCK,
    LOTUS,
    PEAPOD,
    PIG,
    PIRATE_BOX,
    POISON,
    ROCK_DOOR,
    ROPE,
    ROW_BOMB,
    SATCHEL_CHARGE,
    SLIME,
    SNOW,
    SURROUND_BOMB,
    VINE,
    WATER_GUN, // the cannon
    ZHA_LAN,   // the cage
};

inline constexpr int ELEMENT_TYPE_COUNT = static_cast<int>(ElementType::ZHA_LAN) + 1;

template <>
inline constexpr auto enumKeys<ElementType> = std::to_array<EnumKey<ElementType>>({
    {ElementType::AIR, "AIR"},
    {ElementType::BALL, "BALL"},
    {ElementType::BASE_BOMB, "BASE_BOMB"},
    {ElementType::BASE_ELEMENT, "BASE_ELEMENT"},
    {ElementType::BASE_ENTITY, "BASE_ENTITY"},
    {ElementType::BEAR, "BEAR"},
    {ElementType::BOSS, "BOSS"},
    {ElementType::BOX, "BOX"},
    {ElementType::BUTTERFLY, "BUTTERFLY"},
    {ElementType::COLOR_SNOW, "COLOR_SNOW"},
    {ElementType::COLUMN_BOMB, "COLUMN_BOMB"},
    {ElementType::CONVEYOR, "CONVEYOR"},
    {ElementType::DOOR, "DOOR"},
    {ElementType::EGG, "EGG"},
    {ElementType::EMPTY, "EMPTY"},
    {ElementType::FENG_CHE, "FENG_CHE"},
    {ElementType::FIRECRACKER, "FIRECRACKER"},
    {ElementType::GHOST_BOMB, "GHOST_BOMB"},
    {ElementType::GOODS, "GOODS"},
    {ElementType::GUN, "GUN"},
    {ElementType::HEDGEHOG, "HEDGEHOG"},
    {ElementType::ICE, "ICE"},
    {ElementType::JEWEL, "JEWEL"},
    {ElementType::KEY, "KEY"},
    {ElementType::LOCK, "LOCK"},
    {ElementType::LOTUS, "LOTUS"},
    {ElementType::PEAPOD, "PEAPOD"},
    {ElementType::PIG, "PIG"},
    {ElementType::PIRATE_BOX, "PIRATE_BOX"},
    {ElementType::POISON, "POISON"},
    {ElementType::ROCK_DOOR, "ROCK_DOOR"},
    {ElementType::ROPE, "ROPE"},
    {ElementType::ROW_BOMB, "ROW_BOMB"},
    {ElementType::SATCHEL_CHARGE, "SATCHEL_CHARGE"},
    {ElementType::SLIME, "SLIME"},
    {ElementType::SNOW, "SNOW"},
    {ElementType::SURROUND_BOMB, "SURROUND_BOMB"},
    {ElementType::VINE, "VINE"},
    {ElementType::WATER_GUN, "WATER_GUN"},
    {ElementType::ZHA_LAN, "ZHA_LAN"},
});
