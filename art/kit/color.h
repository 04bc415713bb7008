#pragma once

#include <cstdint>

// A colour with its opacity. All four values go from 0 to 1.
struct Color {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 1;
};

// Makes a colour from its usual hexadecimal form: hex(0xFF8040).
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
// Makes the colour lighter and a little warmer.
constexpr Color lighter(Color color, double amount) {
    return mix(color, {1, 1, 0.94, color.alpha}, amount);
}
// Makes the colour darker. Strong channels become darker last, so that the result is still colourful.
Color darker(Color color, double amount);

constexpr Color WHITE = {1, 1, 1, 1};
constexpr Color INK = hex(0x3A2430); // for eyes, mouths and letters; softer than black
