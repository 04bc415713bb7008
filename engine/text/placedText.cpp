/*
 * Turns placed characters into textured triangles and keeps them between drawings. Setting new
 * runs only drops the old triangles; the next drawing compares the canvas's scale with that of the
 * last one, and builds them if needed. It then moves them to whole pixels and hands them to the
 * canvas, page by page. All this happens in const methods, so the triangles and the remembered
 * scales are mutable.
 */
#include "engine/text/placedText.h"

#include "engine/engine.h"
#include "engine/text/fonts.h"

#include <cmath>

namespace {

constexpr double LARGEST = 256; // pixels; higher characters are drawn at this height and stretched

// The tolerance is a thousandth of b, so nothing is close to a b of 0. Therefore an empty fineness
// never counts as matching.
bool isClose(Vec2 a, Vec2 b) {
    return std::abs(a.x - b.x) < 1e-3 * b.x && std::abs(a.y - b.y) < 1e-3 * b.y;
}

} // namespace

void PlacedText::set(std::vector<Run> newRuns) {
    runs = std::move(newRuns);
    pieces.clear();
    fineness = {};
}

void PlacedText::draw(Canvas& canvas) const {
    if (runs.empty())
        return;
    const Transform toPixels = canvas.pixelTransform();
    const Vec2 usual = canvas.pixelsPerPoint();
    const Vec2 seen{std::hypot(toPixels.a, toPixels.b), std::hypot(toPixels.c, toPixels.d)};
    if (seen.x <= 0 || seen.y <= 0)
        return;
    // While a node grows from 1 to 2, its triangles are kept and merely stretched; they are built
    // again once two drawings in a row see 2. A change of the unscaled size also counts as
    // standing still, so the text is then built at once. The very first build takes the larger of
    // both scales, so that a text that starts small has enough pixels to grow.
    const bool standsStill = isClose(seen, lastSeen) || (fineness.x > 0 && !isClose(usual, lastUsual));
    lastSeen = seen;
    lastUsual = usual;
    if (standsStill ? !isClose(seen, fineness) : fineness.x == 0)
        build(standsStill ? seen : Vec2{std::max(seen.x, usual.x), std::max(seen.y, usual.y)});
    else if (generation != engine().fonts.generation())
        build(fineness);

    // The shift is in points, hence the division: with tx = 10.3 and a = 2 it is -0.3 / 2 = -0.15.
    // Turned or stretched texts get no shift, which also takes back an earlier one.
    const bool isUpright = toPixels.b == 0 && toPixels.c == 0 && isClose(seen, fineness);
    shift(isUpright ? Vec2{(std::round(toPixels.tx) - toPixels.tx) / toPixels.a,
                           (std::round(toPixels.ty) - toPixels.ty) / toPixels.d}
                    : Vec2());
    for (const Piece& piece : pieces)
        canvas.triangles(piece.page.get(), piece.corners);
}

void PlacedText::build(Vec2 pixelsPerPoint) const {
    pieces.clear();
    // New corners contain no shift yet. With the old value, shift() would move them by a wrong
    // difference.
    shifted = {};
    fineness = pixelsPerPoint;
    // If the pages are replaced meanwhile, the text is built again for the next frame.
    generation = engine().fonts.generation();
    for (const Run& run : runs) {
        if (run.style.outline > 0) // the outlines of all characters are below the characters
            addCharacters(run, run.style.outline, run.style.outlineColor);
        addCharacters(run, 0, run.style.color);
    }
}

void PlacedText::addCharacters(const Run& run, double outline, Color color) const {
    Fonts& fonts = engine().fonts;
    const Typeface& typeface = fonts.typeface(run.style.font);
    // With a size of 200 and 2 pixels for each point, glyphs are drawn at 128 * 2 = 256 pixels and
    // stretched by 200 / 128. The outline is divided by the same factor, so that it has its full
    // width after stretching.
    const double size = std::min(run.style.size, LARGEST / std::max(fineness.x, fineness.y));
    const double stretch = run.style.size / size;
    const double outlineInPixels = outline / stretch * std::sqrt(fineness.x * fineness.y);
    for (const Character& placed : run.characters) {
        const Glyph& glyph = fonts.glyph(typeface, placed.character, fineness * size, outlineInPixels);
        if (!glyph.page)
            continue;
        // Only the last piece is compared, since merging with an earlier one would change which
        // characters lie on top. A page can thus occur in several pieces.
        if (pieces.empty() || pieces.back().page != glyph.page)
            pieces.push_back({glyph.page, {}});
        // The pen is moved to a whole pixel, so that the glyph's pixels match those of the screen.
        const double penX = std::round(placed.pen.x * fineness.x) / fineness.x,
                     penY = std::round(placed.pen.y * fineness.y) / fineness.y;
        const double left = penX + glyph.pixels.x * stretch / fineness.x,
                     right = penX + glyph.pixels.right() * stretch / fineness.x,
                     bottom = penY + glyph.pixels.y * stretch / fineness.y,
                     top = penY + glyph.pixels.top() * stretch / fineness.y;
        const Rect& area = glyph.area;
        // The upper corners get area.y and the lower ones area.top(), because rows on the page
        // count downwards, but heights in the node upwards.
        const Vertex bottomLeft{{left, bottom}, {area.x, area.top()}, color, run.opacity},
            bottomRight{{right, bottom}, {area.right(), area.top()}, color, run.opacity},
            topRight{{right, top}, {area.right(), area.y}, color, run.opacity},
            topLeft{{left, top}, {area.x, area.y}, color, run.opacity};
        std::vector<Vertex>& corners = pieces.back().corners;
        corners.insert(corners.end(), {bottomLeft, bottomRight, topRight, bottomLeft, topRight, topLeft});
    }
}

void PlacedText::shift(Vec2 newShift) const {
    // The corners already contain the old shift, so only the difference is added. A tiny
    // difference is skipped without storing it, so that such differences can't add up unnoticed.
    const Vec2 way = newShift - shifted;
    if (std::abs(way.x) < 1e-6 && std::abs(way.y) < 1e-6)
        return;
    shifted = newShift;
    for (Piece& piece : pieces)
        for (Vertex& corner : piece.corners)
            corner.position += way;
}
