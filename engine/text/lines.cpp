#include "engine/text/lines.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>
#include <string_view>
#include <utility>

namespace {

bool isBlank(char32_t character) {
    return character == ' ' || character == 0x3000;
}

// Whether the character is a word by itself, as in Chinese. Korean puts blanks between its words.
bool standsAlone(char32_t character) {
    const bool isKorean =
        (character >= 0x3130 && character < 0x3190) || (character >= 0xAC00 && character < 0xD7B0);
    return character >= 0x2E80 && !isKorean;
}

constexpr std::u32string_view CLOSING = U"，。、！？；：）》」』】”’…%％,.!?;:)]}";
constexpr std::u32string_view OPENING = U"（《「『【“‘([{";
// Japanese characters that belong to the one before them.
constexpr std::u32string_view ATTACHED = U"ー々ゝゞヽヾ・ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";

bool mayBreakBetween(char32_t before, char32_t after) {
    if (isBlank(before))
        return true;
    if (CLOSING.find(after) != CLOSING.npos || OPENING.find(before) != OPENING.npos ||
        ATTACHED.find(after) != ATTACHED.npos)
        return false;
    return standsAlone(before) || standsAlone(after);
}

// Chinese shows no ends of words. Most of them can be told from a few frequent characters, though. Returns
// how much a line break here would disturb, from 0 after a comma to 3 where it surely tears something.
int tearing(char32_t before, char32_t after) {
    constexpr std::u32string_view COUNTS = U"0123456789一二三四五六七八九十百千两几每";
    constexpr std::u32string_view ENDS = U"的了着过们是在里上去来个子吧吗呢啊啦";
    constexpr std::u32string_view BEGINS = U"我你他她它这那就都也还和把被从让给再又很最不没会可";
    const auto isIn = [](std::u32string_view set, char32_t one) { return set.find(one) != set.npos; };
    if (isBlank(before) || isIn(CLOSING, before) || isIn(OPENING, after))
        return 0;
    if (isIn(COUNTS, before) || isIn(ENDS, after))
        return 3;
    return isIn(ENDS, before) || isIn(BEGINS, after) || !standsAlone(after) ? 1 : 2;
}

// The line from one part to another, without the blanks at its end.
Line lineOf(const std::vector<LinePart>& parts, size_t begin, size_t end) {
    while (end > begin && isBlank(parts[end - 1].character))
        --end;
    double width = 0;
    for (size_t i = begin; i < end; ++i)
        width += parts[i].width;
    return {begin, end, width};
}

// Where a line may begin between these two parts, and both themselves.
std::vector<size_t> findPlaces(const std::vector<LinePart>& parts, size_t begin, size_t end) {
    std::vector<size_t> places{begin};
    for (size_t i = begin + 1; i < end; ++i)
        if (!isBlank(parts[i].character) && mayBreakBetween(parts[i - 1].character, parts[i].character))
            places.push_back(i);
    places.push_back(end);
    return places;
}

// Breaks a paragraph anew into as many lines as before: as equal ones as possible that tear few words.
// Changes nothing if a word is too long for a line.
void arrange(const std::vector<LinePart>& parts, std::span<Line> lines, double width) {
    // What a torn word costs. A line costs the square of how many letters it is longer or shorter than
    // average.
    constexpr double TEARING = 7;
    const size_t end = lines.back().end;
    const std::vector<size_t> places = findPlaces(parts, lines.front().begin, end);
    const double average = lineOf(parts, places.front(), end).width / static_cast<double>(lines.size());
    const double letter = std::ranges::max(parts, {}, &LinePart::width).width;

    // The best way to fill each number of lines up to each place
    struct Way {
        double cost = std::numeric_limits<double>::infinity();
        size_t from = 0; // where its last line begins
    };
    std::vector<std::vector<Way>> ways(lines.size() + 1, std::vector<Way>(places.size()));
    ways[0][0].cost = 0;
    for (size_t to = 1; to < places.size(); ++to) {
        const size_t place = places[to];
        const double torn =
            place == end ? 0 : TEARING * tearing(parts[place - 1].character, parts[place].character);
        for (size_t from = to; from-- > 0;) {
            const double length = lineOf(parts, places[from], place).width;
            if (length > width)
                break;
            const double uneven = (length - average) / letter;
            for (size_t count = 1; count <= lines.size(); ++count) {
                const double cost = ways[count - 1][from].cost + uneven * uneven + torn;
                if (cost < ways[count][to].cost)
                    ways[count][to] = {cost, from};
            }
        }
    }
    size_t to = places.size() - 1;
    if (std::isinf(ways[lines.size()][to].cost))
        return;
    for (size_t count = lines.size(); count > 0; --count) {
        const size_t from = ways[count][to].from;
        lines[count - 1] = lineOf(parts, places[from], places[to]);
        to = from;
    }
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
    constexpr size_t MOST_LINES = 20; // in longer paragraphs nobody sees a difference, and it would take long
    std::vector<Line> lines = breakIntoLines(parts, width);
    for (size_t first = 0, next = 1; first < lines.size(); first = next++) {
        while (next < lines.size() && parts[lines[next].begin - 1].character != '\n')
            ++next;
        if (const size_t count = next - first; count > 1 && count <= MOST_LINES)
            arrange(parts, std::span(lines).subspan(first, count), width);
    }
    return lines;
}
