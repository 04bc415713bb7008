// Pictures of players, and the parts of rankings. All windows that show players use these.
#include "art/board/animals.h"
#include "art/board/pieces.h"
#include "art/interface/widgets.h"
#include "art/kit/lettering.h"
#include "art/kit/sheet.h"

namespace {
// The tile, the window in it and the size of the saved picture all follow from this side.
constexpr double SIDE = 96;

// An animal on a tile of its own colour.
struct Head {
    // The faces are drawn in different sizes by their painters, so scale and y fit each one into
    // the same window. The defaults suit the creatures; the whale needs 0.39.
    Color ground;
    Sheet::Painter face;
    double scale = 1.06;
    double y = 4;
};

// The position in this list becomes the file name: the first head is 1.png and the whale, the
// ninth, is 9.png. Add new heads at the end, or the pictures behind the existing numbers change.
const Head HEADS[] = {
    {hex(0xFFE08A), [](Canvas& canvas) { paintCreature(canvas, Jewel::RED); }},
    {hex(0xFFC3DA), [](Canvas& canvas) { paintCreature(canvas, Jewel::GREEN); }},
    {hex(0xFFD9A0), [](Canvas& canvas) { paintCreature(canvas, Jewel::BLUE); }},
    {hex(0xB9E8A6), [](Canvas& canvas) { paintCreature(canvas, Jewel::YELLOW); }},
    {hex(0xBFE6FF), [](Canvas& canvas) { paintCreature(canvas, Jewel::PURPLE); }},
    {hex(0xD6C7FF), [](Canvas& canvas) { paintCreature(canvas, Jewel::PINK); }},
    {hex(0xC6F0E2), paintPig, 1.08, 2},
    {hex(0xFFF0B8), paintHedgehog, 0.98, 2},
    {hex(0x8FD0F5), [](Canvas& canvas) { paintWhale(canvas); }, 0.39, 4},
};

void paintHead(Canvas& canvas, const Head& head) {
    const Shape tile = box(SIDE - 8, SIDE - 8, 22);
    canvas.body(tile, head.ground, {.rim = 3, .depth = 4});
    const Shape window = box(SIDE - 16, SIDE - 16, 17);
    // Faces may be larger than the window, and this cuts off whatever reaches over its edge.
    canvas.within(window, [&] {
        canvas.soft(circle(34).at(-10, -16), clear(WHITE, 0.55), 14);
        canvas.placed({.y = head.y, .scale = head.scale}, [&] { head.face(canvas); });
    });
    // The white line comes after the face and outside the clipping, so it covers the cut edge and
    // keeps its full width.
    canvas.line(window, clear(WHITE, 0.9), 3);
}

// Gold, silver and bronze, each with its place.
void paintMedal(Canvas& canvas, int place) {
    // The place picks from both lists by place - 1, so it must be 1, 2 or 3.
    const Color metals[] = {hex(0xFFC52E), hex(0xC3D3E3), hex(0xE59A5C)};
    const Color ribbons[] = {tint::RED, tint::BLUE, tint::GREEN};
    const Color metal = metals[place - 1];
    // The two ribbons are the same strip, turned by 24 degrees and moved by 10 to opposite sides.
    // They are painted first so that the star hides the ends where they meet.
    for (const double side : {-1.0, 1.0})
        canvas.body(polygon({{-11, -34}, {9, -34}, {9, 0}, {-11, 0}}, 2).turned(side * -24).at(side * 10, 2),
                    ribbons[place - 1], {.rim = 2, .depth = 3});
    canvas.body(star(12, 26, 23, 3).at(0, 8), metal, {.rim = 2.4, .depth = 5, .gloss = 0.5});
    canvas.fill(circle(17.5).at(0, 8), lighter(metal, 0.35));
    canvas.innerShade(circle(17.5).at(0, 8), clear(darker(metal, 0.7), 0.7), 0, 2, 2);
    // The number is moved down by 8, as are the star and the disc, because the ribbons take up the
    // space above. All of these offsets have to change together.
    canvas.placed({.y = 8}, [&] { canvas.text(std::to_string(place), 30, darker(metal, 0.95), WHITE, 4); });
}

void paintRow(Canvas& canvas) {
    const Shape row = box(canvas.width() - 6, canvas.height() - 6, 20);
    canvas.fill(row, Paint::down(-canvas.height() / 2, hex(0xFFFDF6), canvas.height() / 2, hex(0xFBE6BF)));
    canvas.innerShade(row, hex(0xB98A4A, 0.4), 0, -3, 2);
    canvas.line(row, hex(0xDDB479), 2.5);
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    {
        // The inner block ends the life of this sheet before the second one, which has the same
        // variable name, begins.
        Sheet sheet(folder, "icon/headimg/headimg");
        int number = 1;
        for (const Head& head : HEADS)
            sheet.add("icon/headimg/" + std::to_string(number++) + ".png", SIDE, SIDE,
                      [&](Canvas& canvas) { paintHead(canvas, head); });
    }
    Sheet sheet(folder, "ui/infiniteMode/infiniteMode");
    // The painter refers to the loop variable, so it has to run before the loop moves on to the
    // next place.
    for (const int place : {1, 2, 3})
        sheet.add("ui/infiniteMode/infinite_rankIconm" + std::to_string(place) + ".png", 64, 76,
                  [&](Canvas& canvas) { paintMedal(canvas, place); });
    sheet.add("ui/infiniteMode/rankRow.png", 580, 78, paintRow);
}
