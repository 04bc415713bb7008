// What a gift box or a pirate box holds.
#pragma once

#include "base/enumKeys.h"

#include <cstdint>

enum class GiftType : uint8_t {
    NONE,
    ADD_STEPS, // the gift says how many
    ADD_THREE_STEPS,
    ROW_BOMB,
    COLUMN_BOMB,
    SURROUND_BOMB,
    GHOST_BOMB,
    // These items last only for the running level.
    PROP_HAMMER,
    PROP_REARRANGE,
    PROP_SWITCH_POSITION,
    PROP_BACK_STEP,
};

template <>
inline constexpr auto enumKeys<GiftType> = std::to_array<EnumKey<GiftType>>({
    {GiftType::NONE, "NONE"},
    {GiftType::ADD_STEPS, "ADD_STEPS"},
    {GiftType::ADD_THREE_STEPS, "ADD_THREE_STEPS"},
    {GiftType::ROW_BOMB, "ROW_BOMB"},
    {GiftType::COLUMN_BOMB, "COLUMN_BOMB"},
    {GiftType::SURROUND_BOMB, "SURROUND_BOMB"},
    {GiftType::GHOST_BOMB, "GHOST_BOMB"},
    {GiftType::PROP_HAMMER, "PROP_HAMMER"},
    {GiftType::PROP_REARRANGE, "PROP_REARRANGE"},
    {GiftType::PROP_SWITCH_POSITION, "PROP_SWITCH_POSITION"},
    {GiftType::PROP_BACK_STEP, "PROP_BACK_STEP"},
});
