/*
 * Measures the characters of a text, breaks the row into lines and gives each remaining character
 * a pen position in the box. The typeface's values are for a size of 1, so they are multiplied by
 * the style's size. Heights count upwards: the first line has the highest baseline, and later ones
 * go down from it.
 */
#include "engine/text/placeText.h"

#include "engine/engine.h"
#include "engine/text/fonts.h"
#include "engine/text/lines.h"
#include "engine/text/utf8.h"

namespace {

// Room is negative when the text is larger than the box. A centred text then sticks out equally on
// both sides, one at the END sticks out at the beginning.
double roomBefore(double room, Alignment alignment) {
    return alignment == Alignment::START ? 0 : alignment == Alignment::CENTER ? room / 2 : room;
}

} // namespace

Size placeText(PlacedText& placed, std::string_view text, const TextStyle& style, const TextBox& box) {
    const Typeface& typeface = engine().fonts.typeface(style.font);
    std::vector<LinePart> parts;
    for (const char32_t character : charactersOf(text))
        parts.push_back({character, typeface.advance(character) * style.size});
    const auto breakLines = box.horizontal == Alignment::CENTER ? breakEvenly : breakIntoLines;
    const std::vector<Line> lines = breakLines(parts, box.breaksLines ? box.size.width : 0);

    const double lineHeight = (typeface.ascent() + typeface.descent()) * style.size;
    const double height = lineHeight * static_cast<double>(lines.size());
    double width = 0;
    for (const Line& line : lines)
        width = std::max(width, line.width);
    const Size size{box.size.width > 0 ? box.size.width : width,
                    box.size.height > 0 ? box.size.height : height};

    PlacedText::Run run{style, 1, {}};
    run.characters.reserve(parts.size());
    // With a box 100 high and one line of size 50, ascent 0.98 and descent 0.22, the text is 60
    // high. Centred, 20 stay free above it, and the baseline is at 100 - 20 - 49 = 31.
    double baseline =
        size.height - roomBefore(size.height - height, box.vertical) - typeface.ascent() * style.size;
    for (const Line& line : lines) {
        double x = roomBefore(size.width - line.width, box.horizontal);
        for (size_t i = line.begin; i < line.end; ++i) {
            run.characters.push_back({parts[i].character, {x, baseline}});
            x += parts[i].width;
        }
        baseline -= lineHeight;
    }
    placed.set({std::move(run)});
    return size;
}
