// Places the characters of a text in a box.
#pragma once

#include "engine/text/placedText.h"

#include <string_view>

enum class Alignment { START, CENTER, END }; // for both directions: left or top, centre, right or bottom

struct TextBox {
    Size size; // with 0, the width or the height is that of the text
    Alignment horizontal = Alignment::CENTER;
    Alignment vertical = Alignment::CENTER;
    bool breaksLines = true; // also breaks lines at the box's width, not only at line breaks in the text
};

// Returns the size of the box with this text.
Size placeText(PlacedText& placed, std::string_view text, const TextStyle& style, const TextBox& box);
