/*
 * Paints animals and a windmill from layered shapes around (0, 0), with y growing downwards. Later
 * calls cover earlier ones, so the order of the calls is the order of depth. Parts that come in
 * pairs are mostly painted in a loop over `side`, -1 for left and 1 for right, which is multiplied
 * into x and into angles. Figures with moving parts are put together from the painters of these
 * parts, so a change to a part also shows in the whole figure. Nothing is kept between calls: a
 * pose depends on the arguments alone.
 */
#include "art/board/animals.h"
#include "art/kit/motion.h"

#include <cmath>
#include <numbers>

namespace {
// A blue whale couldn't be seen between the ice and the dark ground.
constexpr Color WHALE_COLOR = hex(0xF274B4);

// Has to be called before the body that casts it, which then leaves just the lower right edge
// visible.
void shadow(Canvas& canvas, const Shape& shape) {
    canvas.soft(shape.at(1.5, 4), hex(0x0C1E40, 0.4), 2.5);
}

// The glint is moved to the upper left for both eyes of a pair, as if by one light. With size 5 it
// sits 1.4 to the left and 2 up.
void paintBeadEye(Canvas& canvas, double x, double y, double size) {
    canvas.fill(ellipse(size * 0.88, size).at(x, y), INK);
    canvas.fill(circle(size * 0.36).at(x - size * 0.28, y - size * 0.4), WHITE);
}
} // namespace

void paintSpiral(Canvas& canvas, double x, double y, double size, double degrees) {
    std::vector<Point> points;
    // Each point is 45 degrees further and a fourteenth of `size` further out. The last one is at
    // 630 degrees, so the line makes one and three quarter turns and ends at the distance `size`.
    for (int i = 0; i <= 14; ++i) {
        const double angle = i * 45 * std::numbers::pi / 180;
        points.push_back({size * i / 14 * std::cos(angle), size * i / 14 * std::sin(angle)});
    }
    canvas.line(curve(points).turned(degrees).at(x, y), INK, size * 0.26);
}

void paintDizzyStar(Canvas& canvas) {
    canvas.body(star(5, 10, 5, 2), hex(0xFFD03A), {.rim = 1.6, .depth = 2});
}

void paintHedgehogBody(Canvas& canvas, double step) {
    const double swing = wave(step);
    const Color spikes = hex(0x7A5238);
    const Color skin = hex(0xFFDDB0);
    const Shape back = star(17, 37, 29, 2).turned(5 + 3 * swing).sized(1, 0.96).at(0, -1);
    shadow(canvas, back);
    // The maximum lifts one foot at a time. At swing 1 the right foot rises from 32 to 26 while
    // the left stays at 32; a negative swing lifts the left one.
    for (const double side : {-1.0, 1.0})
        canvas.body(ellipse(9, 6).at(side * 13, 32 - std::max(0.0, side * swing) * 6), hex(0xE0A46C),
                    {.rim = 1.7, .depth = 2});
    canvas.body(back, spikes, {.rim = 2, .depth = 6});
    // Nine spines, 22.5 degrees apart, cover the half circle from 180 to 360 degrees. The trunk is
    // painted later and hides what reaches into the face.
    for (int i = 0; i < 9; ++i) {
        const double angle = 180 + i * 22.5;
        canvas.fill(polygon({{21, -3}, {31, 0}, {21, 3}}, 1).turned(angle).at(0, -2), hex(0xB98560));
    }
    for (const double side : {-1.0, 1.0})
        canvas.body(circle(6.5).at(side * 19, -19), hex(0xF0B98A), {.rim = 1.6, .depth = 2});
    // The face is high up, since the animal carries things in front of its belly.
    const Shape trunk = twin({{0, -20}, {14, -21}, {23, -8}, {19, 8}, {21, 22}, {0, 31}});
    canvas.body(trunk, skin, {.rim = 1.7, .depth = 5});
    for (const double side : {-1.0, 1.0}) {
        paintBeadEye(canvas, side * 9.5, -9, 4.6);
        canvas.soft(ellipse(4, 3).at(side * 16, -1), hex(0xFF5E5E, 0.5), 1.3);
    }
    canvas.body(circle(4).at(0, -2.5), hex(0x4A2A20), {.rim = 0, .depth = 1, .gloss = 0.9});
    canvas.line(arc(4, 20, 160).at(0, 2), INK, 1.9);
}

void paintHedgehogPaws(Canvas& canvas, double step) {
    // The paws move against each other: at a lift of 1.5 the right one is at 6.5 and the left one
    // at 3.5.
    const double lift = 1.5 * wave(step);
    for (const double side : {-1.0, 1.0})
        canvas.body(ellipse(7, 5.2).turned(side * -28).at(side * 11, 5 + side * lift), hex(0xF0B98A),
                    {.rim = 1.7, .depth = 2.5});
}

void paintHedgehog(Canvas& canvas) {
    paintHedgehogBody(canvas);
    // The paws come after the body to lie in front of it, and 12 points lower, below the face.
    canvas.placed({.y = 12}, [&] { paintHedgehogPaws(canvas); });
}

void paintSlime(Canvas& canvas, double stretch, bool dizzy) {
    const double tall = 1 + 0.16 * stretch;
    // The width shrinks as the height grows, so the area stays the same: stretch 1 gives 1.16
    // times the height and 0.86 times the width. The shift keeps the point at y = 32 in place,
    // since 32 * 1.16 - 5.12 is 32 again, and the slime stretches from its base.
    canvas.placed({.y = 32 * (1 - tall), .scale = 1 / tall, .scaleY = tall}, [&] {
        const Color color = hex(0x4A4560);
        // A ball of dark fur with eyes that shine out of it.
        const Shape fur = star(19, 38, 31, 2.5).turned(4).at(0, 2);
        shadow(canvas, fur);
        canvas.body(fur, color, {.rim = 2, .depth = 7});
        // The strands form a shallow bow: the middle one is at y = 22, the outermost ones at y =
        // 10.
        for (int i = 0; i < 7; ++i)
            canvas.line(arc(8, 200, 300).at(-20 + i * 8, 22 - std::abs(i - 3) * 4), hex(0x8F88AD, 0.5), 1.8);
        for (const double side : {-1.0, 1.0}) {
            canvas.body(circle(11).at(side * 12, -5), hex(0xFFFBE0), {.rim = 1.5, .depth = 2.5});
            if (dizzy)
                paintSpiral(canvas, side * 12, -5, 8.5, side * 40);
            else
                paintBeadEye(canvas, side * 10.5, -4, 6);
        }
        // The dizzy mouth is a wavy line instead of a smile.
        if (dizzy)
            canvas.line(curve({{-8, 15}, {-3, 12}, {2, 16}, {8, 13}}), hex(0xFFB3C8), 2.8);
        else
            canvas.line(arc(8, 25, 155).at(0, 8), hex(0xFFB3C8), 2.8);
    });
}

void paintWhale(Canvas& canvas) {
    const Color color = WHALE_COLOR;
    const Shape tail =
        blob({{-84, 6}, {-104, -12}, {-118, -34}, {-98, -36}, {-90, -24}, {-78, -38}, {-64, -30}, {-74, -8}});
    // The tail comes before the trunk's shadow, which therefore falls on it too.
    canvas.body(tail, color, {.rim = 2.6, .depth = 6});
    const Shape trunk = blob({{-92, 2},
                              {-54, -18},
                              {-10, -42},
                              {50, -48},
                              {98, -26},
                              {112, 6},
                              {92, 38},
                              {36, 50},
                              {-34, 40},
                              {-74, 18}});
    canvas.soft(trunk.at(2, 7), hex(0x0C1E40, 0.35), 4);
    canvas.body(trunk, color, {.rim = 2.8, .depth = 12, .gloss = 0.6});
    const Shape belly = blob({{-60, 26}, {0, 22}, {60, 20}, {118, 2}, {104, 60}, {0, 70}, {-60, 50}});
    // The belly reaches down to 70 but the trunk just to about 50. Clipping to the trunk gives
    // both the same lower edge.
    canvas.within(trunk, [&] {
        canvas.fill(belly, hex(0xFFF3FA));
        canvas.innerShade(trunk, hex(0x8A2A63, 0.4), -5, -8, 7);
        for (int i = 0; i < 4; ++i)
            canvas.line(curve({{-30, 32.0 + i * 7}, {30, 30.0 + i * 7}, {96, 16.0 + i * 7}}),
                        hex(0xE8A8CC, 0.8), 2);
    });
    // Painted outside the clipping, because the fin hangs out below the trunk.
    canvas.body(ellipse(12, 24).turned(38).at(16, 42), darker(color, 0.1), {.rim = 2.4, .depth = 5});
    paintBeadEye(canvas, 72, -4, 8);
    canvas.soft(ellipse(9, 6).at(58, 12), hex(0xFF6B7E, 0.5), 2.5);
    canvas.line(arc(12, 20, 130).at(94, 4), INK, 3);
}

void paintWhaleFromAbove(Canvas& canvas) {
    const Color color = WHALE_COLOR;
    const Shape tail =
        twin({{0, 118}, {14, 128}, {50, 128}, {92, 146}, {108, 184}, {70, 178}, {26, 168}, {0, 176}});
    const Shape trunk =
        twin({{0, -188}, {62, -180}, {101, -126}, {108, -40}, {90, 50}, {40, 120}, {16, 150}, {0, 156}});
    const Shape fin = blob({{84, -16}, {112, 12}, {114, 62}, {100, 70}, {78, 40}});
    // Tail and fins come first, so that the trunk covers the places where they join it.
    canvas.body(tail, color, {.rim = 5, .depth = 12});
    canvas.body(fin, darker(color, 0.08), {.rim = 5, .depth = 9});
    canvas.body(fin.mirrored(), darker(color, 0.08), {.rim = 5, .depth = 9});
    canvas.body(trunk, color, {.rim = 5, .depth = 26, .gloss = 0.5});
    canvas.within(trunk, [&] {
        canvas.soft(ellipse(46, 120).at(0, -20), hex(0xFFC2E2, 0.65), 14);
        for (const Point spot :
             {Point{-52, 10}, Point{-36, 44}, Point{48, 28}, Point{30, 66}, Point{-14, 92}})
            canvas.fill(ellipse(9, 11).at(spot.x, spot.y), hex(0xFFE0F0, 0.8));
    });
    canvas.fill(ellipse(13, 7).at(0, -42), hex(0x8A2A63));
    for (const double side : {-1.0, 1.0}) {
        canvas.body(circle(21).at(side * 62, -118), WHITE, {.rim = 4, .depth = 4});
        // The pupils sit 2 points nearer to the middle than the whites and 6 further up, so the
        // whale looks ahead.
        canvas.fill(circle(12).at(side * 60, -124), INK);
        // The 4 is not multiplied by `side`: both glints lie on the left of their pupils, at 56
        // and -64.
        canvas.fill(circle(4.5).at(side * 60 - 4, -129), WHITE);
        canvas.soft(ellipse(17, 11).at(side * 74, -84), hex(0xFF6B7E, 0.55), 5);
    }
    canvas.line(arc(28, 25, 155).at(0, -122), hex(0x8A2A63), 6);
}

void paintButterflyWing(Canvas& canvas) {
    const Shape upper = blob({{3, -2}, {10, -24}, {27, -33}, {36, -20}, {29, -4}, {12, 2}});
    const Shape lower = blob({{3, 2}, {18, 3}, {29, 12}, {25, 27}, {12, 25}, {4, 12}});
    // The lower wing comes first, so the upper one overlaps it where they meet.
    canvas.body(lower, hex(0xFF8A3C), {.rim = 2, .depth = 4});
    canvas.body(upper, hex(0x3CC8F0), {.rim = 2, .depth = 5});
    canvas.fill(circle(5).at(25, -20), hex(0xFFF3A8));
    canvas.fill(circle(2.8).at(15, -12), WHITE);
    canvas.fill(circle(3.6).at(18, 15), hex(0xFFE9A0));
}

void paintButterflyBody(Canvas& canvas) {
    canvas.line(curve({{-1, -15}, {-6, -26}, {-11, -29}}) + curve({{1, -15}, {6, -26}, {11, -29}}), INK, 2.2);
    canvas.body(ellipse(5, 17).at(0, 3), hex(0x6B4A8A), {.rim = 1.8, .depth = 2.5});
    canvas.body(circle(6.5).at(0, -13), hex(0x8A66AD), {.rim = 1.8, .depth = 2});
}

void paintButterfly(Canvas& canvas) {
    // A scale of -1 mirrors the right wing to the left. `scaleY` is set to 1 so that the wing
    // isn't turned upside down as well.
    for (const double side : {-1.0, 1.0})
        canvas.placed({.scale = side, .scaleY = 1}, [&] { paintButterflyWing(canvas); });
    // Comes last to cover the inner ends of the wings.
    paintButterflyBody(canvas);
}

void paintWindmillBlade(Canvas& canvas, Color color) {
    // The outline starts 4 points below the fixing point, so the end of the blade is hidden under
    // the hub, whose radius is 9.
    const Shape blade = blob({{0, 4}, {-5, -6}, {-12, -22}, {-8, -33}, {4, -33}, {13, -25}, {10, -10}});
    canvas.soft(blade.at(1, 2), hex(0x0C1E40, 0.35), 1.5);
    canvas.body(blade, color, {.rim = 1.7, .depth = 4});
    canvas.line(curve({{0, 0}, {-1, -14}, {-4, -28}}), clear(WHITE, 0.6), 1.8);
}

void paintWindmillHub(Canvas& canvas) {
    canvas.body(circle(9), hex(0xFFC22E), {.rim = 2, .depth = 3, .gloss = 0.9});
    canvas.fill(circle(3), hex(0x9A5A10));
}

// Spreads the blades evenly, for example every 90 degrees with four. Each takes the jewel colour
// of its index, so there can't be more blades than JEWELS has entries. With 0, just the hub is
// painted.
void paintWindmill(Canvas& canvas, int blades) {
    for (int i = 0; i < blades; ++i)
        canvas.placed({.degrees = i * 360.0 / blades},
                      [&] { paintWindmillBlade(canvas, JEWELS[std::size_t(i)].color); });
    paintWindmillHub(canvas);
}
