#include "engine/text/lines.h"

#include <string_view>

namespace {

bool isBlank(char32_t character) {
    return character == ' ' || character == 0x3000;
}

// Whether a character stands for itself, as Chinese ones do, and isn't part of a word.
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
    Line line;                   // as far as it would be kept if it broke at the last chance
    size_t begin = 0, next = 0;  // of the line; `next` is where the one after it would begin
    double reached = 0, end = 0; // with and without the blanks at the end
    size_t lastInk = 0;          // behind the last part that is no blank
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
            const bool isInsideWord = next == begin; // one word fills the line: it breaks where the line ends
            lines.push_back(isInsideWord ? Line{begin, lastInk, end} : line);
            startLine(isInsideWord ? i : next);
            i = begin - 1; // the rest of the word goes to the new line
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
