#include "engine/graphics/pageCurl.h"

#include "engine/graphics/canvas.h"
#include "engine/stage/displayList.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr int COLUMNS = 26, ROWS = 4;
constexpr double RADIUS = 70;  // points; the paper bends over an invisible roll with this radius
constexpr double SLANT = 0.22; // the upper edge is turned later than the lower one

struct Bent {
    Vec2 flat;
    Vec2 place;
    double angle = 0; // place on the roll: 0 is flat, and half a turn shows the back
};

// The paper is flat up to `fold`. There it bends around the roll, and behind that it lies upside down above
// itself.
Bent bend(Vec2 point, double fold) {
    const double way = point.x - fold;
    if (way <= 0)
        return {point, point, 0};
    const double angle = way / RADIUS;
    if (angle < std::numbers::pi)
        return {
            point, {fold + RADIUS * std::sin(angle), point.y + RADIUS * 0.12 * (1 - std::cos(angle))}, angle};
    return {point, {fold - (way - std::numbers::pi * RADIUS), point.y + RADIUS * 0.24}, std::numbers::pi};
}

// The light comes from above, so the paper is darker where it turns away.
Color shade(Color color, double angle) {
    const double light = 1 - 0.35 * std::sin(angle) * std::sin(angle);
    return color * Color{static_cast<uint8_t>(255 * light), static_cast<uint8_t>(255 * light),
                         static_cast<uint8_t>(255 * light)};
}

} // namespace

void PageCurl::setTurned(double newProgress) {
    progress = std::clamp(newProgress, 0.0, 1.0);
    setVisible(progress < 1);
    if (progress == 0 || progress == 1)
        face.reset();
}

void PageCurl::list(DisplayList& displayList, const DrawState& inherited) const {
    if (!isVisible())
        return;
    const DrawState own = stateBelow(inherited);
    displayList.add(*this, own);
    if (!face)
        for (const NodePtr& shown : children())
            displayList.addTree(*shown, stateForChildren(own, inherited));
    displayList.addAfterChildren(*this, own);
}

void PageCurl::draw(Canvas& canvas) const {
    if (isBent() && !face)
        canvas.beginMasked();
}

void PageCurl::drawAfterChildren(Canvas& canvas) const {
    if (!isBent())
        return;
    if (!face)
        face = canvas.endKept();
    const Transform toPixels = canvas.pixelTransform();
    const auto onFace = [&](Vec2 flat) {
        const Vec2 pixel = toPixels.apply(flat);
        return face ? Vec2{pixel.x / face->width, pixel.y / face->height} : Vec2();
    };
    const Size page = size();
    const double slant = SLANT * page.height;
    const double start = page.width + slant, end = -std::numbers::pi * RADIUS - slant;
    const double lowest = start + (end - start) * progress;
    const auto corner = [&](int column, int row) {
        const Vec2 flat{page.width * column / COLUMNS, page.height * row / ROWS};
        return bend(flat, lowest + slant * row / ROWS);
    };
    // Higher parts must be drawn later. In the direction of the roll, that is first the front and then the
    // back.
    std::vector<Vertex> front, back;
    for (int column = 0; column < COLUMNS; ++column)
        for (int row = 0; row < ROWS; ++row) {
            const Bent corners[] = {corner(column, row), corner(column + 1, row), corner(column + 1, row + 1),
                                    corner(column, row + 1)};
            const double middle = (corners[0].angle + corners[2].angle) / 2;
            const bool isFace = middle < std::numbers::pi / 2;
            for (const int i : {0, 1, 2, 0, 2, 3}) {
                const Bent& bent = corners[i];
                (isFace ? front : back)
                    .push_back(
                        {bent.place, onFace(bent.flat), shade(isFace ? WHITE : backColor, bent.angle)});
            }
        }
    canvas.triangles(face.get(), front);
    canvas.triangles(nullptr, back);
}

Action turnPage(double seconds, double to) {
    return Action(seconds, [to](Node& node) -> Action::Move {
        auto& page = static_cast<PageCurl&>(node);
        return [&page, from = page.turned(), to](double part) { page.setTurned(from + (to - from) * part); };
    });
}
