// Breaks a row of characters and pictures into lines.
#pragma once

#include <cstddef>
#include <vector>

// One character or picture in a line. A picture has the character PICTURE.
struct LinePart {
    static constexpr char32_t PICTURE = 0xFFFC;

    char32_t character = 0; // '\n' ends the line
    double width = 0;
};

struct Line {
    size_t begin = 0, end = 0; // indexes of the parts; blanks and the line break at the end aren't included
    double width = 0;
};

// Breaks the parts into lines that are at most `width` wide; 0 means no limit. Words are only broken when
// they are too long for a line. Chinese and Japanese can be broken anywhere, except before closing and after
// opening punctuation, and before small kana.
std::vector<Line> breakIntoLines(const std::vector<LinePart>& parts, double width);

// Makes as few lines, but as equal ones as possible, since a last line with a single character looks lost.
// Chinese lines may differ by a few characters, so that most words stay whole.
std::vector<Line> breakEvenly(const std::vector<LinePart>& parts, double width);
