// Letters of three by five pixels, for texts that must be readable even without a font: the names on
// placeholders, and the statistics.
#pragma once

#include "base/color.h"
#include "engine/graphics/picture.h"

#include <string_view>

inline constexpr int TINY_LETTER_WIDTH = 4; // including the gap after the letter
inline constexpr int TINY_LINE_HEIGHT = 6;

// Writes a text whose upper left corner is at (x, y). Each of its pixels becomes a square of `scale` by
// `scale`. Letters that don't fit are left out.
void drawTinyText(Pixels& pixels, std::string_view text, int x, int y, int scale, Color color);
