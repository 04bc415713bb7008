#pragma once

#include <cstdint>

// A colour with its opacity; all four from 0 to 1.
struct Color {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 1;
};

// From the digits that every colour picker shows: hex(0xFF8040).
constexpr Color hex(std::uint32_t digits, double alpha = 1) {
    return {(digits >> 16 & 255) / 255.0, (digits >> 8 & 255) / 255.0, (digits & 255) / 255.0, alpha};
}
constexpr Color clear(Color color, double alpha) {
    color.alpha = alpha;
    return color;
}
constexpr Color mix(Color from, Color to, double amount) {
    return {from.red + (to.red - from.red) * amount, from.green + (to.green - from.green) * amount,
            from.blue + (to.blue - from.blue) * amount, from.alpha + (to.alpha - from.alpha) * amount};
}
// Towards warm light.
constexpr Color lighter(Color color, double amount) {
    return mix(color, {1, 1, 0.94, color.alpha}, amount);
}
// Towards the colour's own deep tone: strong channels give way last, so the result stays colourful.
Color darker(Color color, double amount);

constexpr Color white = {1, 1, 1, 1};
constexpr Color ink = hex(0x3A2430); // eyes, mouths, letters: softer than black
