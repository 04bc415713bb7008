// What a tap does: clear a plain group, or fire a combination of touching bombs.
#pragma once

#include "base/enumKeys.h"

#include <cstdint>

enum class ClearInfoType : uint8_t {
    MORE_JEWEL = 1,           // a group of one colour; each bomb in it fires alone
    SINGLE_ROW_BOMB = 2,      // no tap yields this one and the next two
    SINGLE_COLUMN_BOMB = 3,   //
    SINGLE_SURROUND_BOMB = 4, //
    MORE_GHOST_BOMB = 5,      // two or more ghost bombs
    SINGLE_GHOST_BOMB = 6,    // a ghost bomb alone
    GHOST_AND_ROW_COLUMN_BOMB = 7,
    GHOST_AND_SURROUND_BOMB = 8,
    THREE_ROW_THREE_COLUMN_BOMB = 9, // three or more bombs, none of them a ghost
    THREE_COLUMN_BOMB = 10,          // a surround and a column bomb
    THREE_ROW_BOMB = 11,             // a surround and a row bomb
    FIVE_MULTIPLE_FIVE_BOMB = 12,    // two surround bombs; clears seven by seven cells
    ONE_ROW_ONE_COLUMN_BOMB = 13,    // two bombs, each a row or a column bomb
};

template <>
inline constexpr auto enumKeys<ClearInfoType> = std::to_array<EnumKey<ClearInfoType>>({
    {ClearInfoType::MORE_JEWEL, "MORE_JEWEL"},
    {ClearInfoType::SINGLE_ROW_BOMB, "SINGLE_ROW_BOMB"},
    {ClearInfoType::SINGLE_COLUMN_BOMB, "SINGLE_COLUMN_BOMB"},
    {ClearInfoType::SINGLE_SURROUND_BOMB, "SINGLE_SURROUND_BOMB"},
    {ClearInfoType::MORE_GHOST_BOMB, "MORE_GHOST_BOMB"},
    {ClearInfoType::SINGLE_GHOST_BOMB, "SINGLE_GHOST_BOMB"},
    {ClearInfoType::GHOST_AND_ROW_COLUMN_BOMB, "GHOST_AND_ROW_COLUMN_BOMB"},
    {ClearInfoType::GHOST_AND_SURROUND_BOMB, "GHOST_AND_SURROUND_BOMB"},
    {ClearInfoType::THREE_ROW_THREE_COLUMN_BOMB, "THREE_ROW_THREE_COLUMN_BOMB"},
    {ClearInfoType::THREE_COLUMN_BOMB, "THREE_COLUMN_BOMB"},
    {ClearInfoType::THREE_ROW_BOMB, "THREE_ROW_BOMB"},
    {ClearInfoType::FIVE_MULTIPLE_FIVE_BOMB, "FIVE_MULTIPLE_FIVE_BOMB"},
    {ClearInfoType::ONE_ROW_ONE_COLUMN_BOMB, "ONE_ROW_ONE_COLUMN_BOMB"},
});
