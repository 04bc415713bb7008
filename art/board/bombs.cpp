/*
 * Paints bombs in layers around (0, 0): a golden or many-coloured shape at the back, the jewel's
 * creature over it and, for the ghost, a crown on top. paintBomb puts this whole picture together,
 * while paintBombTip paints only a small sign, moved to the spot that bombSignPlace gives. Nothing
 * is kept between calls, so a frame follows from its arguments and the fixed tables alone. The
 * same crown serves the ghost's bomb and its sign, in two widths.
 */
#include "art/board/bombs.h"
#include "art/kit/motion.h"

// A new kind needs a row here, a larger array size and its own case in paintBombBack and
// bombSignPlace.
const std::array<BombNames, 4> BOMBS = {{
    {Bomb::ROW, "row_bomb", "Row"},
    {Bomb::COLUMN, "column_bomb", "Column"},
    {Bomb::SURROUND, "surround_bomb", "Surround"},
    {Bomb::GHOST, "ghost_bomb", "Ghost"},
}};

namespace {
constexpr Color GOLD = hex(0xFFC22E);
constexpr double FACE_SCALE = 0.72; // leaves room for what stands behind

Shape arrowHead(double size) {
    return polygon({{-size * 0.45, -size * 0.8}, {size * 0.65, 0}, {-size * 0.45, size * 0.8}}, size * 0.32);
}

// A broad arrow that points both ways along its line.
void paintTwoWayArrow(Canvas& canvas, Color color, double time) {
    const double push = 1.5 * wave(time);
    // Only the two tips move; the corners at 18 stay, so the arrow stretches instead of growing.
    // The small heads get the same push and so stay 10 points behind the tips (32 against 42).
    const double tip = 42 + push;
    const double head = 18;
    const Shape arrow = polygon({{-tip, 0},
                                 {-head, -35},
                                 {-head, -27},
                                 {head, -27},
                                 {head, -35},
                                 {tip, 0},
                                 {head, 35},
                                 {head, 27},
                                 {-head, 27},
                                 {-head, 35}},
                                4.5);
    canvas.soft(arrow, clear(hex(0xFFE27A), 0.8), 3);
    canvas.body(arrow, GOLD, {.rim = 2, .depth = 4});
    for (const double side : {-1.0, 1.0})
        canvas.fill(arrowHead(9).sized(side, 1).at(side * (32 + push), 0), hex(0xFFFBE8));
    // Covers the arrow's shaft with a dark plate in the jewel's colour, against which the creature
    // stands out.
    canvas.body(box(46, 46, 17), darker(color, 0.5), {.rim = 1.5, .depth = 3});
}
} // namespace

void paintBombBack(Canvas& canvas, Jewel jewel, Bomb bomb, double time) {
    const Color color = namesOf(jewel).color;
    switch (bomb) {
    case Bomb::ROW:
        return paintTwoWayArrow(canvas, color, time);
    case Bomb::COLUMN:
        return canvas.placed({.degrees = 90}, [&] { paintTwoWayArrow(canvas, color, time); });
    case Bomb::SURROUND: {
        const double pulse = 1 + 0.03 * wave(time);
        // A star of ten points looks the same after 360 / 10 = 36 degrees, so at time 1 the rays
        // stand as they did at time 0. With another number of points the angle must change too.
        const Shape rays = star(10, 41, 30, 5).turned(time * 36).sized(pulse);
        canvas.soft(rays, clear(hex(0xFFE27A), 0.8), 3);
        canvas.body(rays, GOLD, {.rim = 2, .depth = 4});
        canvas.body(circle(29), darker(color, 0.5), {.rim = 1.5, .depth = 3});
        return;
    }
    case Bomb::GHOST:
        canvas.soft(circle(38), clear(WHITE, 0.9), 2.5);
        return paintAllColors(canvas, circle(37), time);
    }
}

void paintBombSign(Canvas& canvas, Bomb bomb) {
    if (bomb == Bomb::GHOST)
        return paintCrown(canvas, 34);
    const Shape arrow = polygon(
        {{-16, 0}, {-6, -10}, {-6, -4}, {6, -4}, {6, -10}, {16, 0}, {6, 10}, {6, 4}, {-6, 4}, {-6, 10}}, 1.6);
    const Shape sign = bomb == Bomb::ROW      ? arrow
                       : bomb == Bomb::COLUMN ? arrow.turned(90)
                                              : star(8, 14.5, 8.5, 2).turned(22.5);
    canvas.soft(sign.at(0.5, 2), clear(INK, 0.55), 2.5);
    canvas.line(sign, WHITE, 7.5); // keeps the sign visible on a yellow jewel
    // This line is 4 wide and the white one below it 7.5, so 1.75 of white stays visible around
    // the brown.
    canvas.line(sign, hex(0x8F3B0C), 4);
    canvas.fill(sign, Paint::down(-12, hex(0xFFF3A0), 12, hex(0xFFAE14)));
    if (bomb == Bomb::SURROUND)
        canvas.fill(circle(4), WHITE);
}

// The row's arrow reaches 16 sideways but 10 up and down, so it sits nearer the middle in x: it
// ends at 18 + 16 = 34 across and 27 + 10 = 37 down. The column's arrow is turned, so its two
// numbers are swapped.
Point bombSignPlace(Bomb bomb) {
    switch (bomb) {
    case Bomb::ROW:
        return {18, 27};
    case Bomb::COLUMN:
        return {27, 18};
    case Bomb::SURROUND:
        return {24, 24};
    case Bomb::GHOST:
        return {0, -26};
    }
    return {};
}

void paintBombTip(Canvas& canvas, Bomb bomb) {
    const Point place = bombSignPlace(bomb);
    canvas.placed({.x = place.x, .y = place.y}, [&] { paintBombSign(canvas, bomb); });
}

void paintCrown(Canvas& canvas, double width) {
    // The crown is drawn 40 wide, from -20 to 20, and then scaled: a width of 26 gives a factor of
    // 0.65.
    canvas.placed({.scale = width / 40}, [&] {
        const Shape crown =
            polygon({{-17, 12}, {-20, -9}, {-9, 0}, {0, -15}, {9, 0}, {20, -9}, {17, 12}}, 2.5);
        canvas.soft(crown.at(0, 2), clear(INK, 0.4), 2);
        canvas.body(crown, GOLD, {.rim = 2, .depth = 3});
        canvas.fill(box(31, 3.4, 1.7).at(0, 8), hex(0xFFF0B0));
        canvas.body(circle(3.4).at(0, 1), hex(0xF2442E), {.rim = 0.8, .depth = 1.2});
        for (const double side : {-1.0, 1.0})
            canvas.body(circle(2.4).at(side * 10, 3), hex(0x2F9BF0), {.rim = 0.8, .depth = 1});
        canvas.body(circle(3).at(0, -15), hex(0xFFE27A), {.rim = 1.2, .depth = 1});
    });
}

void paintBomb(Canvas& canvas, Jewel jewel, Bomb bomb, Mood mood, double time) {
    paintBombBack(canvas, jewel, bomb, time);
    const double tilt = mood == Mood::WILD ? 5 * wave(time * 2) : 0;
    canvas.placed({.y = 1, .degrees = tilt, .scale = mood == Mood::WILD ? 0.8 : FACE_SCALE},
                  [&] { paintCreature(canvas, jewel, mood); });
    if (bomb == Bomb::GHOST)
        canvas.placed({.y = -30}, [&] { paintCrown(canvas, 26); });
}
