// The colours of jewels, bombs, boxes and snow.
#pragma once

#include "base/enumKeys.h"

#include <cstdint>

enum class ElementColor : uint8_t {
    RED = 1,
    GREEN,
    BLUE,
    YELLOW,
    PURPLE,
    PINK,
    NONE,   // an element without a colour, or a clear that wasn't caused by a coloured group
    RANDOM, // only in level designs: the colour is drawn when the element is made
};

template <>
inline constexpr auto enumKeys<ElementColor> = std::to_array<EnumKey<ElementColor>>({
    {ElementColor::RED, "RED"},
    {ElementColor::GREEN, "GREEN"},
    {ElementColor::BLUE, "BLUE"},
    {ElementColor::YELLOW, "YELLOW"},
    {ElementColor::PURPLE, "PURPLE"},
    {ElementColor::PINK, "PINK"},
    {ElementColor::NONE, "NONE"},
    {ElementColor::RANDOM, "RANDOM"},
});

// The colour's word in the names of animations and pictures.
constexpr std::string_view getColorString(ElementColor color) {
    constexpr std::array<std::string_view, 9> texts{"",       "red",  "green", "blue",  "yellow",
                                                    "purple", "pink", "none",  "random"};
    const auto index = static_cast<size_t>(color);
    return index < texts.size() ? texts[index] : std::string_view{};
}
