// The kinds of goals that a level can have. The servers know their numbers from the log of levels, so never
// change one; a new kind comes last. 0 stands for none.
#pragma once

#include "base/enumKeys.h"

#include <cstdint>

enum class GoalType : uint8_t {
    RANDOM_JEWEL = 1,
    PEAPOD,
    ICE,
    SNOW,
    ZHA_LAN,
    POISON,
    PIG,
    BALL,
    FENG_CHE,
    ROW_COLUMN_BOMB,
    SURROUND_BOMB,
    GHOST_BOMB,
    SCORE,
    BOSS,
    LOTUS,
    DOOR,
    HEDGEHOG,
    COLOR_SNOW,
    SLIME,
    INFINITE, // can't be reached: for boards that never end
    BEAR,
    JEWEL, // jewels and bombs of one colour
};

template <>
inline constexpr auto enumKeys<GoalType> = std::to_array<EnumKey<GoalType>>({
    {GoalType::RANDOM_JEWEL, "RANDOM_JEWEL"},
    {GoalType::PEAPOD, "PEAPOD"},
    {GoalType::ICE, "ICE"},
    {GoalType::SNOW, "SNOW"},
    {GoalType::ZHA_LAN, "ZHA_LAN"},
    {GoalType::POISON, "POISON"},
    {GoalType::PIG, "PIG"},
    {GoalType::BALL, "BALL"},
    {GoalType::FENG_CHE, "FENG_CHE"},
    {GoalType::ROW_COLUMN_BOMB, "ROW_COLUMN_BOMB"},
    {GoalType::SURROUND_BOMB, "SURROUND_BOMB"},
    {GoalType::GHOST_BOMB, "GHOST_BOMB"},
    {GoalType::SCORE, "SCORE"},
    {GoalType::BOSS, "BOSS"},
    {GoalType::LOTUS, "LOTUS"},
    {GoalType::DOOR, "DOOR"},
    {GoalType::HEDGEHOG, "HEDGEHOG"},
    {GoalType::COLOR_SNOW, "COLOR_SNOW"},
    {GoalType::SLIME, "SLIME"},
    {GoalType::INFINITE, "INFINITE"},
    {GoalType::BEAR, "BEAR"},
    {GoalType::JEWEL, "JEWEL"},
});
