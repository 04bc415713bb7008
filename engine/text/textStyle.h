// How a text looks.
#pragma once

#include "base/color.h"

#include <string>

struct TextStyle {
    std::string font = "font/3333.ttf"; // a file
    double size = 24;                   // points, of a Chinese character
    Color color = WHITE;
    double outline = 0; // points of its width around each character; 0 is none
    Color outlineColor = BLACK;

    bool operator==(const TextStyle&) const = default;
};
