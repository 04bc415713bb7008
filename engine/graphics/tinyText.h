// Letters of three by five pixels, for what must be readable before any font is: the names on placeholders
// and the frame statistics.
#pragma once

#include "base/color.h"
#include "engine/graphics/picture.h"

#include <string_view>

inline constexpr int TINY_LETTER_WIDTH = 4; // with the gap behind it
inline constexpr int TINY_LINE_HEIGHT = 6;

// Writes from (x, y), the top left, with pixels of `scale` by `scale`. What doesn't fit is left out.
void drawTinyText(Pixels& pixels, std::string_view text, int x, int y, int scale, Color color);
