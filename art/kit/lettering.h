#pragma once

#include "art/kit/canvas.h"

// Round, shiny words with a thick edge: praise, titles, names and prices.
struct Lettering {
    double size = 80;
    Color top = hex(0xFFF3A0);
    Color bottom = hex(0xFF9A1F);
    Color rim = hex(0x6B1F8A);
    double bow = 0; // how far the ends hang below the middle, in points
};

// The size of a picture that contains all of the words.
Point letteringSize(const std::string& words, const Lettering& lettering);
void paintLettering(Canvas& canvas, const std::string& words, const Lettering& lettering);
