// What the player gets for collecting a GOODS element.
#pragma once

#include "base/enumKeys.h"

#include <cstdint>

enum class GoodsType : uint8_t { NONE, GOLDEN_LEAF, GREEN_LEAF, LOTTERY_KEY };

template <>
inline constexpr auto enumKeys<GoodsType> = std::to_array<EnumKey<GoodsType>>({
    {GoodsType::NONE, "NONE"},
    {GoodsType::GOLDEN_LEAF, "GOLDEN_LEAF"},
    {GoodsType::GREEN_LEAF, "GREEN_LEAF"},
    {GoodsType::LOTTERY_KEY, "LOTTERY_KEY"},
});
