#pragma once

#include "art/kit/canvas.h"

// The parts of windows. Each function fills its whole canvas, so it can be used for all sizes.
namespace tint {
constexpr Color GREEN = hex(0x62C92A);
constexpr Color ORANGE = hex(0xFF9A1F);
constexpr Color BLUE = hex(0x37A4F2);
constexpr Color RED = hex(0xF2503C);
constexpr Color PURPLE = hex(0x9C63E6);
constexpr Color GREY = hex(0xA9B2BD);
constexpr Color CREAM = hex(0xFFF5DF);
constexpr Color GOLD = hex(0xFFC52E);
constexpr Color WOOD = hex(0xC98748);
} // namespace tint

void paintButton(Canvas& canvas, Color color, bool pressed);
void paintRoundButton(Canvas& canvas, Color color, bool pressed);
void paintPanel(Canvas& canvas);
// A bright area on a panel, for a row or a group of things.
void paintField(Canvas& canvas, Color color, double cornerRadius = 18);
void paintRibbon(Canvas& canvas, Color color);
void paintBarFrame(Canvas& canvas);
void paintBarFill(Canvas& canvas, Color color);
void paintTickBox(Canvas& canvas, bool ticked);
// A dark rounded background for a number.
void paintCounter(Canvas& canvas);
