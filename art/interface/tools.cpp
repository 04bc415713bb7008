/*
 * Paints the signs of the tools, the rocket and the energy bottles around the origin, in units of
 * a few dozen, so that callers can move, turn and scale them as they need. Arrows are built up in
 * layers: a wide dark stroke, the head, a narrower coloured stroke and, in some, a thin light
 * line. That order makes the head and the stroke look like one piece. The other signs go from back
 * to front in the same way, and no state is kept between calls.
 */
#include "art/interface/tools.h"

#include "art/board/bombs.h"
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/lettering.h"

namespace {
// An arrow along the middle of a stroke. Its head is at the end, and is turned by `degrees` from pointing to
// the right.
void paintArrow(Canvas& canvas, const Shape& bow, Point tip, double degrees, Color color) {
    // The head is turned while it still lies at the origin and only then moved to the tip. The
    // other way round, it would swing around the middle of the picture.
    const Shape head = polygon({{-9, -15}, {13, 0}, {-9, 15}}, 2.5).turned(degrees).at(tip.x, tip.y);
    canvas.soft((bow + head).at(1, 3), clear(INK, 0.35), 2.5);
    canvas.line(bow, darker(color, 0.85), 16);
    canvas.body(head, color, {.rim = 2.6, .depth = 3});
    // Being 5 narrower than the dark stroke, the colour leaves an outline of 2.5 on both sides. It
    // must follow the head to cover the rim where the two meet.
    canvas.line(bow, color, 11);
    canvas.line(bow.at(-0.5, -1.6), lighter(color, 0.5), 2.6);
}
} // namespace

void paintSwitchTool(Canvas& canvas) {
    paintArrow(canvas, curve({{-24, -4}, {-14, -15}, {8, -15}}), {13, -15}, 0, tint::BLUE);
    // This is the first arrow after half a turn: every coordinate has the opposite sign, and the
    // head points to the left.
    paintArrow(canvas, curve({{24, 4}, {14, 15}, {-8, 15}}), {-13, 15}, 180, tint::ORANGE);
}

void paintRearrangeTool(Canvas& canvas) {
    for (int i = 0; i < 3; ++i) {
        // One arrow is drawn near the right side, and turning the canvas by 0, 120 and 240 degrees
        // completes the ring. Its bow ends just above the head, which points down and so leads on
        // around the circle.
        canvas.placed({.degrees = i * 120.0}, [&] {
            const Color color = i == 0 ? tint::RED : i == 1 ? tint::BLUE : tint::GOLD;
            const Shape bow = arc(20, -80, 5);
            const Shape head = polygon({{9, 3}, {31, 3}, {20, 17}}, 2.5);
            canvas.line(bow, darker(color, 0.8), 14);
            canvas.body(head, color, {.rim = 2.4, .depth = 2.5});
            canvas.line(bow, color, 9.5);
        });
    }
}

void paintBackStep(Canvas& canvas) {
    const Shape bow = arc(19, -180, 60).at(2, 2);
    // The head sits at the start of the bow, near (-17, 2), not at its end, so the arrow runs
    // backwards.
    const Shape head = polygon({{-30, 0}, {-4, 0}, {-17, 17}}, 3);
    canvas.line(bow, darker(tint::BLUE, 0.85), 17);
    canvas.body(head, tint::BLUE, {.rim = 3, .depth = 3});
    canvas.line(bow, tint::BLUE, 11.5);
    canvas.line(bow.at(-0.6, -1.6), lighter(tint::BLUE, 0.5), 3);
}

void paintMoreSteps(Canvas& canvas, const std::string& words) {
    canvas.body(circle(29), tint::GREEN, {.rim = 2.6, .depth = 6, .gloss = 0.7});
    paintLettering(canvas, words, {.size = 33, .top = WHITE, .bottom = hex(0xFFF3B0), .rim = hex(0x1F6B1A)});
}

void paintRocket(Canvas& canvas, double flame) {
    // At zero or less there is no fire. Otherwise its length and its distance grow together: a
    // flame of 1 gives 26 at y = 28, and 2 gives 52 at y = 38. It is painted first so that the
    // hull covers its root.
    if (flame > 0) {
        const Shape fire = drop(17, 26 * flame).turned(180).at(0, 18 + 10 * flame);
        canvas.soft(fire, hex(0xFFE27A, 0.8), 3);
        canvas.body(fire, hex(0xFF8A1F), {.rim = 1.8, .depth = 2});
        canvas.fill(drop(8, 14 * flame).turned(180).at(0, 17 + 5 * flame), hex(0xFFF3A0));
    }
    const Shape fin = polygon({{9, 0}, {22, 13}, {21, 22}, {9, 16}}, 2.5);
    canvas.soft((fin + fin.mirrored()).at(0, 3), clear(INK, 0.35), 2.5);
    for (const double side : {1.0, -1.0})
        canvas.body(fin.sized(side, 1), tint::BLUE, {.rim = 2.2, .depth = 3});
    // Just the right half of the outline is given, from the nose down to the tail; the left half
    // mirrors it.
    const Shape hull = twin({{0, -32}, {8, -24}, {13, -10}, {13, 6}, {9, 18}, {0, 19}});
    canvas.body(hull, hex(0xFFF6E6), {.rim = 2.5, .depth = 5, .gloss = 0.5});
    canvas.within(hull, [&] {
        // The red bands are 40 wide and the hull at most 26, so clipping shapes their ends.
        canvas.fill(box(40, 16).at(0, -29), tint::RED);
        canvas.innerShade(hull, clear(INK, 0.3), -2, -2, 3);
        canvas.fill(box(40, 5).at(0, 13), tint::RED);
    });
    canvas.body(circle(6.5).at(0, -6), tint::GOLD, {.rim = 1.6, .depth = 1.5});
    canvas.fill(circle(4.2).at(0, -6), hex(0x5FC4F5));
    canvas.fill(circle(1.5).at(-1.4, -7.6), WHITE);
}

// A wand, with the sign of a bomb.
void paintBombMaker(Canvas& canvas) {
    canvas.placed({.x = 7, .y = -8, .scale = 1.5}, [&] { paintBombSign(canvas, Bomb::SURROUND); });
    const Shape wand = curve({{-26, 28}, {-7, 9}});
    canvas.line(wand.at(1, 3), clear(INK, 0.35), 10);
    canvas.line(wand, hex(0x4A2470), 11);
    canvas.line(wand, tint::PURPLE, 6.5);
    // The white tip repeats the last part of the wand with slightly wider strokes, so it covers
    // the purple and keeps a dark edge.
    canvas.line(curve({{-10, 12}, {-7, 9}}), hex(0x4A2470), 12);
    canvas.line(curve({{-10, 12}, {-7, 9}}), WHITE, 7.5);
    const struct {
        double x, y, size;
    } sparks[] = {{-22, -20, 8}, {26, 18, 7}, {-2, -30, 5}};
    for (const auto& [x, y, size] : sparks) {
        canvas.soft(star(4, size * 1.2, size * 0.4).at(x, y), hex(0xFFC22E), 2);
        canvas.fill(star(4, size, size * 0.32, 0.8).at(x, y), WHITE);
    }
}

void paintEnergyBottle(Canvas& canvas, int size) {
    const Color colors[] = {hex(0x4DB7F5), hex(0x7BD13E), hex(0xFF6FA8)};
    // The size picks the colour and must be 1, 2 or 3.
    const Color color = colors[size - 1];
    // Larger bottles are also raised: size 1 has a scale of 0.9 at y = 4, and size 3 has 1.14 at y
    // = 0.
    canvas.placed({.y = 6.0 - size * 2, .scale = 0.78 + size * 0.12}, [&] {
        const double wide = 17 + size * 2.5;
        const Shape glass =
            twin({{0, -17}, {8, -17}, {9, -8}, {wide - 2, 4}, {wide, 17}, {wide * 0.68, 27}, {0, 28}});
        canvas.soft(glass.at(1, 4), clear(INK, 0.35), 2.5);
        canvas.body(glass, mix(color, WHITE, 0.55), {.rim = 2.5, .depth = 4});
        canvas.within(glass, [&] {
            // The liquid is wider and deeper than the glass and is cut to its shape, so just its
            // wavy surface near y = 0 needs drawing.
            canvas.fill(blob({{-30, 0}, {-12, -3}, {6, 2}, {30, -2}, {30, 40}, {-30, 40}}),
                        Paint::down(-3, lighter(color, 0.15), 28, darker(color, 0.2)));
        });
        canvas.body(box(20, 9, 3.5).at(0, -21), hex(0xC98748), {.rim = 2.2, .depth = 2.5});
        // The number of energy signs equals the size, and they are centred as a row: two lie at
        // -5.75 and 5.75, three at -11.5, 0 and 11.5.
        for (int i = 0; i < size; ++i)
            canvas.placed({.x = (i - (size - 1) / 2.0) * 11.5, .y = 12, .scale = 0.36},
                          [&] { paintEnergy(canvas); });
        canvas.fill(ellipse(3, 7).turned(24).at(-wide * 0.55, 2), clear(WHITE, 0.8));
    });
}
