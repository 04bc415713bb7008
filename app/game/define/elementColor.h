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
    NONE,   // an uncoloured element, or a clear that no group's colour drives
    RANDOM, // only in level designs: a colour is drawn when the element is made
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

// The word in the names of animations and pictures; empty for a value that is no colour.
constexpr std::string_view getColorString(ElementColor color) {
    constexpr std::array<std::string_view, 9> texts{"",       "red",  "green", "blue",  "yellow",
                                                    "purple", "pink", "none",  "random"};
    const auto index = static_cast<size_t>(color);
    return index < texts.size() ? texts[index] : std::string_view{};
}
