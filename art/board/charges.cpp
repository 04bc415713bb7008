/*
 * Paints the pieces that act on others: egg and nest, satchel, ball bomb and firecracker. Each is
 * built from back to front, as later shapes hide the edges of earlier ones. The whole egg, the
 * cracked egg and its halves share one outline and one seam, so they fit over each other when
 * painted around the same point. The open satchel is spread over several functions, so that a bomb
 * can be put between its flap and its bag.
 */
#include "art/board/charges.h"

#include "art/board/creatures.h"

namespace {
const Color SHELL = hex(0xFFF1DA);
const Color LEATHER = hex(0xB9703A);

// Has to be painted before the shape itself, which then leaves only the lower right edge of the
// shadow in view.
void shadow(Canvas& canvas, const Shape& shape) {
    canvas.soft(shape.at(1.5, 4), hex(0x0C1E40, 0.4), 2.5);
}

Shape eggShape() {
    // The points run down the right side from top to bottom; twin adds the left side.
    return twin({{0, -35}, {13, -30}, {23, -12}, {25, 6}, {16, 22}, {0, 27}});
}

// Where the egg breaks in two.
const std::vector<Point> SEAM = {{-30, -3}, {-20, -8}, {-12, 1}, {-3, -7},
                                 {5, 2},    {13, -7},  {20, 1},  {30, -4}};

// Closes the seam into an area that holds one half of the egg. The seam runs from left to right,
// so the far corners must follow from right to left, or the outline would cross itself. The edge
// at 50 lies well beyond the egg, which ends at -35 and 27.
Shape half(bool upper) {
    std::vector<Point> corners = SEAM;
    const double edge = upper ? -50 : 50;
    corners.push_back({40, edge});
    corners.push_back({-40, edge});
    return polygon(corners);
}

Shape jagged() {
    Shape line;
    line.moveTo(SEAM.front().x, SEAM.front().y);
    for (const Point point : SEAM)
        line.lineTo(point.x, point.y);
    return line;
}

// The foxes' sign on the shell tells the player what is inside.
void paintShell(Canvas& canvas) {
    canvas.body(eggShape(), SHELL, {.rim = 2, .depth = 6, .gloss = 0.6});
    canvas.within(eggShape(), [&] {
        // Sign and colour are taken from the jewel, so the egg follows when either changes there.
        const Color sign = namesOf(Jewel::RED).color;
        canvas.fill(emblem(Jewel::RED, 17).at(0, 9), sign);
        canvas.fill(emblem(Jewel::RED, 10).at(-15, -10), lighter(sign, 0.3));
        canvas.fill(emblem(Jewel::RED, 10).at(13, -16), lighter(sign, 0.3));
        canvas.fill(emblem(Jewel::RED, 8).at(-3, -25), lighter(sign, 0.3));
    });
}
} // namespace

void paintNest(Canvas& canvas) {
    const Color straw = hex(0xD9A04A);
    const Shape bowl =
        blob({{-35, 12}, {-20, 18}, {0, 20}, {20, 18}, {35, 12}, {30, 30}, {12, 37}, {-12, 37}, {-30, 30}});
    shadow(canvas, bowl);
    canvas.body(bowl, straw, {.rim = 2, .depth = 5});
    canvas.within(bowl, [&] {
        // The two sets of straws lean against each other and so look woven: the first starts at
        // -38 and ends at -26, the second runs from -22 back to -36. They end below the bowl and
        // are cut off at its edge.
        for (int i = 0; i < 8; ++i)
            canvas.line(curve({{-38.0 + i * 10, 16}, {-26.0 + i * 9, 38}}), darker(straw, 0.45), 1.8);
        for (int i = 0; i < 7; ++i)
            canvas.line(curve({{-22.0 + i * 10, 14}, {-36.0 + i * 10, 36}}), lighter(straw, 0.35), 1.8);
    });
}

void paintEgg(Canvas& canvas, bool cracked) {
    paintShell(canvas);
    if (!cracked)
        return;
    // The seam reaches 30 to each side but the egg only about 25, so the crack has to be clipped.
    canvas.within(eggShape(), [&] {
        canvas.line(jagged(), clear(WHITE, 0.8), 6);
        canvas.line(jagged(), hex(0x7A4A30), 3.2);
        // The three side cracks begin at corners of SEAM; if those move, these starting points
        // must move with them.
        canvas.line(curve({{5, 2}, {9, 9}, {6, 14}}) + curve({{-12, 1}, {-15, 8}, {-11, 13}}) +
                        curve({{-3, -7}, {-7, -14}, {-4, -19}}),
                    hex(0x7A4A30), 2.4);
    });
}

void paintEggHalf(Canvas& canvas, bool upper) {
    canvas.within(half(upper), [&] { paintShell(canvas); });
    // The broken edge is clipped by the egg and not by the half, so its dark line keeps its full
    // width. The white line is moved 2.4 into the half that is painted: up for the upper one, down
    // for the lower.
    canvas.within(eggShape(), [&] {
        canvas.line(jagged(), hex(0x7A4A30), 3);
        canvas.line(jagged().at(0, upper ? -2.4 : 2.4), WHITE, 2.2);
    });
}

void paintSatchelFlap(Canvas& canvas) {
    // The flap reaches down to y 2, below the bag's upper edge, so a bag painted later covers
    // where they join.
    const Shape flap = blob({{-29, 2}, {-27, -18}, {-12, -27}, {12, -27}, {27, -18}, {29, 2}});
    canvas.body(flap, darker(LEATHER, 0.35), {.rim = 2, .depth = 4});
    canvas.line(blob({{-24, 0}, {-22, -15}, {-10, -22}, {10, -22}, {22, -15}, {24, 0}}), hex(0xF4C98A, 0.8),
                1.6);
}

// An awake satchel gets no flap here. To show it open, paint paintSatchelFlap first, then the
// bomb, then this.
void paintSatchel(Canvas& canvas, bool awake) {
    const Shape bag =
        blob({{-31, -4}, {-12, -7}, {12, -7}, {31, -4}, {34, 14}, {27, 34}, {0, 37}, {-27, 34}, {-34, 14}});
    shadow(canvas, bag);
    if (!awake) // the strap lies over the buckled bag
        canvas.line(curve({{-20, -8}, {-16, -27}, {0, -33}, {16, -27}, {20, -8}}), darker(LEATHER, 0.5), 7);
    canvas.body(bag, LEATHER, {.rim = 2, .depth = 7, .gloss = 0.35});
    if (!awake) {
        const Shape flap =
            blob({{-33, -6}, {-14, -16}, {14, -16}, {33, -6}, {30, 8}, {10, 13}, {-10, 13}, {-30, 8}});
        canvas.body(flap, darker(LEATHER, 0.18), {.rim = 2, .depth = 5});
        canvas.line(curve({{-28, 4}, {-10, 9}, {10, 9}, {28, 4}}), hex(0xF4C98A, 0.8), 1.6);
        canvas.body(box(11, 11, 3).at(0, 12), hex(0xFFC22E), {.rim = 1.6, .depth = 2, .gloss = 0.7});
    }
    // The sleeping face sits 10 points lower, since the closed flap and its buckle reach down to
    // about 17.
    const double y = awake ? 11 : 21;
    for (const double side : {-1.0, 1.0}) {
        if (awake) {
            canvas.body(circle(7.6).at(side * 12, y), WHITE, {.rim = 1.5, .depth = 2});
            // The pupils sit 1 point further in and 1.5 higher than the whites, so the satchel
            // looks up a little.
            canvas.fill(circle(4.2).at(side * 11, y - 1.5), INK);
            canvas.fill(circle(1.5).at(side * 11 - 1.4, y - 3), WHITE);
        } else {
            canvas.line(arc(5, 20, 160).at(side * 14, y), INK, 2.3);
        }
        canvas.soft(ellipse(4.4, 3).at(side * 22, y + 7), hex(0xFF5E5E, 0.6), 1.5);
    }
    if (awake) {
        const Shape mouth = blob({{-8, 21}, {0, 23}, {8, 21}, {5, 29}, {-5, 29}});
        canvas.fill(mouth, hex(0x6A1F2A));
        canvas.within(mouth, [&] { canvas.fill(ellipse(5, 3).at(0, 29), hex(0xFF7A86)); });
    } else {
        canvas.line(arc(3.6, 20, 160).at(0, 26), INK, 2);
    }
}

void paintBallBomb(Canvas& canvas) {
    canvas.line(curve({{4, -17}, {8, -25}, {15, -26}}), hex(0xE8D3A8), 3.4);
    // Fuse and neck come before the ball, which hides the lower end of the neck.
    canvas.body(box(13, 8, 2.5).turned(14).at(4, -17), hex(0x6A7390), {.rim = 1.6, .depth = 2});
    canvas.body(circle(18), hex(0x4A3F78), {.rim = 2, .depth = 6, .gloss = 0.8});
    canvas.fill(star(5, 9, 4.4, 1.2).at(0, 1), hex(0xFFD84A));
}

void paintFirecracker(Canvas& canvas) {
    const Color paper = hex(0xE8352F);
    const Shape tube = box(34, 50, 5);
    shadow(canvas, tube);
    for (const double side : {-1.0, 1.0}) {
        // The arrow heads show in which directions it bursts.
        canvas.body(polygon({{-12, side * 27}, {12, side * 27}, {0, side * 38}}, 2), hex(0xFFD84A),
                    {.rim = 1.7, .depth = 2.5});
    }
    canvas.body(tube, paper, {.rim = 2, .depth = 6, .gloss = 0.5});
    // The bands are 39 wide against the tube's 34, so they stand out by 2.5 on both sides and
    // cover its ends.
    for (const double side : {-1.0, 1.0})
        canvas.body(box(39, 9, 3).at(0, side * 21), hex(0xFFC22E), {.rim = 1.7, .depth = 2.5});
    canvas.body(circle(13), hex(0xFFF0C0), {.rim = 1.6, .depth = 2});
    canvas.fill(star(8, 10.5, 5, 0.6), hex(0xFF7A1E));
    canvas.fill(circle(4), WHITE);
}
