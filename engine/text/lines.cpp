#include "engine/text/lines.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace {

bool isBlank(char32_t character) {
    return character == ' ' || character == 0x3000;
}

// Whether the character is a word by itself, as in Chinese.
bool standsAlone(char32_t character) {
    return character >= 0x2E80;
}

bool mayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view CLOSING = U"，。、！？；：）》」』】”’…%％,.!?;:)]}";
    constexpr std::u32string_view OPENING = U"（《「『【“‘([{";
    if (isBlank(before))
        return true;
    if (CLOSING.find(after) != CLOSING.npos || OPENING.find(before) != OPENING.npos)
        return false;
    return standsAlone(before) || standsAlone(after);
}

} // namespace

std::vector<Line> breakIntoLines(const std::vector<LinePart>& parts, double width) {
    std::vector<Line> lines;
    Line line;                   // the line, if it were broken at the last possible place
    size_t begin = 0, next = 0;  // first part of the line; `next` is where the following line would begin
    double reached = 0, end = 0; // width with and without the blanks at the end
    size_t lastInk = 0;          // index after the last part that isn't blank
    const auto startLine = [&](size_t first) {
        begin = next = lastInk = first;
        reached = end = 0;
        line = {first, first, 0};
    };
    for (size_t i = 0; i < parts.size(); ++i) {
        const LinePart& part = parts[i];
        if (part.character == '\n') {
            lines.push_back({begin, lastInk, end});
            startLine(i + 1);
            continue;
        }
        if (i > begin && mayBreakBetween(parts[i - 1].character, part.character)) {
            line = {begin, lastInk, end};
            next = i;
        }
        const bool isInk = !isBlank(part.character);
        if (isInk && width > 0 && reached + part.width > width && i > begin) {
            const bool isInsideWord = next == begin; // a single word fills the line, so it is broken
            lines.push_back(isInsideWord ? Line{begin, lastInk, end} : line);
            startLine(isInsideWord ? i : next);
            i = begin - 1; // continues with the rest of the word in the new line
            continue;
        }
        reached += part.width;
        if (isInk) {
            lastInk = i + 1;
            end = reached;
        }
    }
    lines.push_back({begin, lastInk, end});
    return lines;
}

std::vector<Line> breakEvenly(const std::vector<LinePart>& parts, double width) {
    std::vector<Line> lines = breakIntoLines(parts, width);
    if (width <= 0 || lines.size() < 2)
        return lines;
    double word = 0, tooNarrow = 0; // no word may be broken for this
    for (size_t i = 0; i < parts.size(); ++i) {
        const bool isNew = i == 0 || mayBreakBetween(parts[i - 1].character, parts[i].character);
        word = isNew ? parts[i].width : word + parts[i].width;
        tooNarrow = std::max(tooNarrow, word);
    }
    constexpr double PRECISION = 1; // points
    while (width - tooNarrow > PRECISION) {
        const double middle = (width + tooNarrow) / 2;
        std::vector<Line> narrower = breakIntoLines(parts, middle);
        if (narrower.size() > lines.size()) {
            tooNarrow = middle;
        } else {
            width = middle;
            lines = std::move(narrower);
        }
    }
    return lines;
}
