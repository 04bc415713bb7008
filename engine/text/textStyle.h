// The style of a text.
#pragma once

#include "base/color.h"

#include <string>

struct TextStyle {
    std::string font = "font/3333.ttf"; // name of the font file
    double size = 24;                   // height of a Chinese character, in points
    Color color = WHITE;
    double outline = 0; // width around each character, in points; 0 for no outline
    Color outlineColor = BLACK;

    bool operator==(const TextStyle&) const = default;
};
