// A colour without opacity, which nodes keep separately.
#pragma once

#include <cstdint>

struct Color {
    uint8_t red = 255;
    uint8_t green = 255;
    uint8_t blue = 255;

    bool operator==(const Color&) const = default;
    // The colour of a white picture that is first painted in this colour, and then lit in the other one.
    Color operator*(Color other) const {
        return {static_cast<uint8_t>(red * other.red / 255), static_cast<uint8_t>(green * other.green / 255),
                static_cast<uint8_t>(blue * other.blue / 255)};
    }
};

inline constexpr Color WHITE{255, 255, 255};
inline constexpr Color BLACK{0, 0, 0};
