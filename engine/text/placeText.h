// Finds the place of each character of a text in a box.
#pragma once

#include "engine/text/placedText.h"

#include <string_view>

enum class Alignment { START, CENTER, END }; // left or top, centre, right or bottom

struct TextBox {
    Size size; // 0 stands for as wide, or as high, as the text
    Alignment horizontal = Alignment::CENTER;
    Alignment vertical = Alignment::CENTER;
    bool breaksLines = true; // at the width; otherwise only at line ends
};

// Answers the size that the box has with this text.
Size placeText(PlacedText& placed, std::string_view text, const TextStyle& style, const TextBox& box);
