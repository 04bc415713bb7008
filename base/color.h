// A colour without its opacity, which nodes keep apart.
#pragma once

#include <cstdint>

struct Color {
    uint8_t red = 255;
    uint8_t green = 255;
    uint8_t blue = 255;

    bool operator==(const Color&) const = default;
    // What a white picture of the first colour looks like under a light of the second.
    Color operator*(Color other) const {
        return {static_cast<uint8_t>(red * other.red / 255), static_cast<uint8_t>(green * other.green / 255),
                static_cast<uint8_t>(blue * other.blue / 255)};
    }
};

inline constexpr Color WHITE{255, 255, 255};
inline constexpr Color BLACK{0, 0, 0};
