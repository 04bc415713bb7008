// Breaks a row of characters and pictures into lines.
#pragma once

#include <cstddef>
#include <vector>

// One thing in a line. A picture counts as the character PICTURE.
struct LinePart {
    static constexpr char32_t PICTURE = 0xFFFC;

    char32_t character = 0; // '\n' ends its line
    double width = 0;
};

struct Line {
    size_t begin = 0, end = 0; // of the parts; the blanks or the end of line behind them belong to no line
    double width = 0;
};

// Lines of at most `width`; 0 stands for any. Words stay whole unless one alone is too long; Chinese breaks
// anywhere but before closing punctuation and behind opening one.
std::vector<Line> breakIntoLines(const std::vector<LinePart>& parts, double width);
