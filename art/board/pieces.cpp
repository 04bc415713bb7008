/*
 * Paints the things that lie on the board's cells, such as ice, snow, cages, locks, chests and
 * doors. Each painter draws around the origin, with y growing downwards, and works from back to
 * front, so the order of its calls decides what hides what. Nothing is kept between calls: a layer
 * count, a stage of growth or a door's state comes in as an argument and picks the shapes and
 * colours. Larger pieces are put together from smaller painters, as the sack is from apples and
 * the door frame from posts, by moving, turning or scaling the canvas around them.
 */
#include "art/board/pieces.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {
constexpr Color SNOW_WHITE = hex(0xF4FBFF);
constexpr Color STONE = hex(0x9AA3B5);

// Has to be called before the piece itself is painted, since only the part that sticks out to the
// right and below should remain visible.
void shadow(Canvas& canvas, const Shape& shape) {
    canvas.soft(shape.at(1.5, 4), hex(0x0C1E40, 0.4), 2.5);
}

// A grumpy or sleepy look for things that stand in the way.
void paintGlare(Canvas& canvas, double x, double y, double size, Color white_) {
    // Everything is a multiple of size and mirrored by side. The pupils sit a quarter of size
    // nearer the middle than the eyes, and the brows fall towards the middle, from 1.5 to 0.7
    // times size above y, which makes the frown.
    for (const double side : {-1.0, 1.0}) {
        const Shape eye = ellipse(size, size * 0.9).at(x + side * size * 1.35, y);
        canvas.body(eye, white_, {.rim = 1, .depth = 1.5});
        canvas.fill(circle(size * 0.5).at(x + side * size * 1.1, y + size * 0.15), INK);
        canvas.line(curve({{x + side * size * 0.3, y - size * 0.7}, {x + side * size * 2.6, y - size * 1.5}}),
                    INK, 2.8);
    }
}
} // namespace

// When a jewel covers the ice, only the corners and a narrow edge can be seen. So the number of layers is
// shown there: clear glass, a slab with cut corners, and a block covered with snow.
void paintIce(Canvas& canvas, int layers) {
    const Shape plate = box(75, 75, 12);
    // There is one colour for each number of layers, so layers must be 1, 2 or 3; any other value
    // reads outside the array.
    const Color colors[] = {hex(0x8FE4FF, 0.62), hex(0x52B4F2, 0.95), hex(0x2F86DC)};
    canvas.fill(plate, colors[layers - 1]);
    canvas.innerShade(plate, hex(0x0F5FA8, 0.7), -2, -3, 4);
    canvas.innerShade(plate, clear(WHITE, 0.95), 1.5, 2, 2.5);
    canvas.line(plate, hex(0xE8FAFF), layers == 1 ? 3.5 : 4.5);
    // A single layer gets only thin scratches, kept near the corners and edges where a jewel
    // leaves them visible, and none of the slabs below.
    if (layers == 1) {
        canvas.line(curve({{-34, 22}, {-22, 34}}) + curve({{20, -35}, {35, -20}}) +
                        curve({{-36, -20}, {-28, -24}, {-24, -35}}) + curve({{36, 20}, {28, 26}, {26, 35}}),
                    WHITE, 2.6);
        return;
    }
    canvas.line(curve({{-14, 2}, {2, -14}}) + curve({{-12, 15}, {15, -12}}) + curve({{2, 16}, {16, 2}}),
                clear(WHITE, 0.75), 4); // only visible without a jewel
    // One corner is described, the upper left, and turned around the middle of the cell by 0, 90,
    // 180 and 270 degrees.
    for (int corner = 0; corner < 4; ++corner) {
        const Shape facet = polygon({{-37, -37}, {-13, -37}, {-37, -13}}, 5).turned(corner * 90.0);
        canvas.body(facet, hex(0xC9EEFF), {.rim = 1.8, .depth = 3});
    }
    if (layers == 2)
        return;
    // The third layer is added to the second instead of replacing it: the snow lies over the cut
    // corners and largely hides them.
    const Shape snow =
        blob({{-38, -10}, {-39, -30}, {-30, -39}, {-8, -38}, {-16, -32}, {-22, -26}, {-29, -24}, {-32, -16}});
    for (int corner = 0; corner < 4; ++corner)
        canvas.body(snow.turned(corner * 90.0), SNOW_WHITE, {.rim = 1.8, .depth = 3});
}

// The pile grows by only 3.6 with each layer while its foot stays at y = 38, so the slabs get
// thinner. One layer is 55.6 high; three are 62.8 high, with the top at -24.8 and about 20.9 for
// each slab. The height is divided by layers, which must therefore be at least 1.
void paintSnow(Canvas& canvas, int layers) {
    // A pile of slabs, so that a player can see their number at once.
    const double height = 52 + 3.6 * layers;
    const double bottom = 38, top = bottom - height;
    const double slab = height / layers;
    shadow(canvas, box(70, height, 13).at(0, top + height / 2));
    // Goes from the bottom up, so each slab covers the extra 6 at the top of the one before.
    // Without this overlap, gaps would show between the rounded corners.
    for (int i = 0; i < layers; ++i) {
        const double hidden = i + 1 < layers ? 6 : 0; // this part is covered by the next slab
        // Moving the centre up by half of hidden keeps the lower edge in place, so the slab grows
        // only upwards. With three layers the mix runs 0.2, 0.4, 0.6, which sets neighbouring
        // slabs apart.
        canvas.body(box(74 - i * 1.2, slab + hidden, 11).at(0, bottom - slab * (i + 0.5) - hidden / 2),
                    mix(hex(0xB4DDF6), SNOW_WHITE, layers == 1 ? 0.45 : 0.2 + 0.6 * i / layers),
                    {.rim = 1.9, .depth = 4});
    }
    // The snow cap is always on the highest slab.
    const double half = 34 - layers * 0.6;
    // Shortens the drips on thin slabs, so that the cap doesn't cover the edge below and spoil the
    // count. Five layers give slabs of 14 and a factor of about 0.64, so the longest drip reaches
    // 9.5 below the top instead of 15.
    const double drip = std::min(1.0, slab / 22);
    const Shape cap = blob({{-half, top + 9 * drip},
                            {-half * 0.75, top - 1},
                            {-half * 0.3, top + 1},
                            {0, top - 3},
                            {half * 0.4, top + 1},
                            {half * 0.8, top - 1},
                            {half, top + 9 * drip},
                            {half * 0.6, top + 14 * drip},
                            {half * 0.2, top + 10 * drip},
                            {-half * 0.25, top + 15 * drip},
                            {-half * 0.7, top + 11 * drip}});
    canvas.body(cap, WHITE, {.rim = 1.5, .depth = 3});
    canvas.fill(star(4, 5, 1.5, 0.5).at(-half * 0.45, top + 4), hex(0xA6DCFF));
    canvas.fill(star(4, 3.6, 1.1, 0.4).at(half * 0.5, top + 6), hex(0xA6DCFF));
}

// A null jewel stands for snow of all colours: the block gets every colour and no emblem.
void paintColorSnow(Canvas& canvas, const Jewel* jewel) {
    const Shape block = box(70, 64, 17).at(0, 4);
    shadow(canvas, block);
    if (jewel)
        canvas.body(block, namesOf(*jewel).color, {.rim = 2, .depth = 6});
    else
        paintAllColors(canvas, block);
    // The lowest drips end at y = -4, which leaves the front of the block free for the emblem
    // around y = 15.
    const Shape cap = blob({{-37, -12},
                            {-31, -29},
                            {-14, -33},
                            {2, -36},
                            {20, -33},
                            {33, -27},
                            {37, -11},
                            {29, -4},
                            {20, -14},
                            {9, -6},
                            {-2, -15},
                            {-14, -5},
                            {-24, -13},
                            {-31, -4}});
    canvas.body(cap, SNOW_WHITE, {.rim = 1.7, .depth = 4});
    if (jewel)
        canvas.placed({.y = 15}, [&] { paintEmblem(canvas, *jewel, 25); });
}

void paintCage(Canvas& canvas) {
    const Color gold = hex(0xF2A93B);
    // Nothing is painted between the bars, so whatever is in the cage shows through the gaps of
    // 22.
    for (const double x : {-29.0, 0.0, 29.0}) {
        const Shape bar = box(7, 66, 3).at(x, 0);
        canvas.soft(bar.at(1.5, 2.5), hex(0x2A1404, 0.5), 1.5);
        canvas.body(bar, gold, {.rim = 1.5, .depth = 2});
    }
    // The rails are painted over the ends of the bars. These end at 33 above and below the middle,
    // inside the rails, which reach from 25.5 to 36.5.
    for (const double y : {-31.0, 31.0}) {
        const Shape rail = box(74, 11, 5).at(0, y);
        canvas.soft(rail.at(1, 2.5), hex(0x2A1404, 0.5), 1.5);
        canvas.body(rail, hex(0xD9822B), {.rim = 1.8, .depth = 2.5});
        for (const double x : {-31.0, 31.0})
            canvas.body(circle(2.6).at(x, y), hex(0xFFE08A), {.rim = 0.9, .depth = 0.8});
    }
}

void paintLotus(Canvas& canvas, double open) {
    const Shape pad = ellipse(35, 14).at(0, 22);
    shadow(canvas, pad);
    canvas.body(pad, hex(0x21A98C), {.rim = 1.9, .depth = 4});
    canvas.line(curve({{0, 22}, {-25, 17}}) + curve({{0, 22}, {-22, 29}}) + curve({{0, 22}, {22, 29}}) +
                    curve({{0, 22}, {25, 17}}),
                hex(0x0F6B5A, 0.6), 1.8);
    const Color petal = hex(0xFFD7F3);
    // Painted from the outermost petals inwards. They are spread wide when the flower is open.
    const std::array<double, 7> turns = {-62, 62, -40, 40, -19, 19, 0};
    for (const double turn : turns) {
        // Opening spreads the petals and shortens the outer ones, as if they tipped towards the
        // viewer. The outermost goes from about 45 degrees and a height of 47 at open = 0 to about
        // 76 degrees and 40 at open = 1. The middle petal, with a turn of 0, never changes.
        const double degrees = turn * (0.72 + 0.5 * open);
        const double height = 56 - std::abs(turn) * (0.14 + 0.12 * open);
        // The order of these steps matters. The leaf is first raised by half its height, so that
        // its base is at the origin; then it turns around that base, and only then moves onto the
        // pad. Turning it last would swing it around the middle of the cell.
        const Shape shape = leaf(29, height).at(0, -height / 2).turned(degrees).at(0, 24);
        canvas.body(shape, mix(petal, WHITE, 0.1 + std::abs(turn) * 0.004), {.rim = 1.7, .depth = 4});
        // The pink tip takes the same turn and move as its petal, and is cut off at the petal's
        // outline so it doesn't stain its neighbours.
        canvas.within(shape, [&] {
            canvas.soft(ellipse(8, 12).at(0, -height * 0.95).turned(degrees).at(0, 24), hex(0xF048B4, 0.75),
                        4);
        });
    }
}

void paintApple(Canvas& canvas) {
    const Shape fruit = twin({{0, -18}, {12, -24}, {27, -19}, {33, 0}, {26, 22}, {12, 33}, {0, 30}});
    shadow(canvas, fruit);
    // Stalk and leaf come before the fruit, which hides their lower ends. The dark spot painted at
    // the end makes the hollow they grow from.
    canvas.line(curve({{0, -15}, {1, -26}, {6, -34}}), hex(0x5A3318), 6);
    canvas.body(leaf(16, 28).turned(62).at(16, -27), hex(0x6BD03A), {.rim = 1.7, .depth = 3});
    canvas.body(fruit, hex(0xD81E3A), {.rim = 2, .depth = 7, .gloss = 0.85});
    canvas.soft(ellipse(9, 4).at(0, -17), hex(0x6B0A1A, 0.6), 2.5);
}

void paintAppleSack(Canvas& canvas, int apples) {
    const auto apple = [&](double x, double y, double degrees) {
        canvas.placed({.x = x, .y = y, .degrees = degrees, .scale = 0.52}, [&] { paintApple(canvas); });
    };
    const Shape sack = twin({{0, -8}, {20, -9}, {30, 2}, {33, 20}, {24, 34}, {0, 36}});
    shadow(canvas, sack);
    canvas.fill(ellipse(22, 7).at(0, -8), hex(0x5A3A1C));
    // The count isn't shown exactly: more than one apple is drawn as three, anything else as one.
    if (apples > 1) {
        apple(-14, -17, -16);
        apple(15, -17, 14);
        apple(0, -21, 0);
    } else {
        apple(0, -14, -6);
    }
    // The front of the sack is painted after the apples and covers their lower halves, so they
    // seem to be inside it.
    canvas.body(sack, hex(0xDDA45E), {.rim = 2, .depth = 7});
    for (const double y : {4.0, 14.0, 24.0})
        canvas.line(curve({{-26, y}, {0, y + 4}, {26, y}}), hex(0x9A6A30, 0.35), 1.6);
    canvas.body(box(50, 8, 4).at(0, -7), hex(0xC07A3A), {.rim = 1.7, .depth = 2});
    const Shape patch = heart(19).at(0, 16);
    canvas.fill(patch, hex(0xE8384F));
    canvas.innerShade(patch, clear(WHITE, 0.5), 1, 1.5, 1);
}

void paintPeapod(Canvas& canvas) {
    canvas.placed({.degrees = -38}, [&] {
        const Shape pod =
            blob({{-42, -1}, {-24, -17}, {0, -20}, {24, -17}, {42, -1}, {24, 15}, {0, 19}, {-24, 15}});
        shadow(canvas, pod);
        canvas.line(curve({{40, -1}, {47, -6}}), hex(0x2C7A1E), 6);
        canvas.body(pod, hex(0x3FA82F), {.rim = 2, .depth = 5});
        const Shape inside =
            blob({{-33, -1}, {-18, -12}, {0, -14}, {18, -12}, {33, -1}, {18, 9}, {0, 12}, {-18, 9}});
        canvas.fill(inside, hex(0x1F6E22));
        // The middle pea comes last because it is larger and overlaps both others by 3: it reaches
        // to 12.5, while they begin at 9.5.
        for (const double x : {-20.0, 20.0, 0.0}) {
            const double size = x == 0 ? 12.5 : 10.5;
            canvas.body(circle(size).at(x, -1), hex(0xB5EB4A), {.rim = 1.5, .depth = 4, .gloss = 0.8});
            for (const double side : {-1.0, 1.0})
                canvas.fill(ellipse(1.6, 2.2).at(x + side * 3.8, -1), INK);
            canvas.line(arc(2.6, 25, 155).at(x, 1.2), INK, 1.3);
        }
    });
}

void paintShrub(Canvas& canvas, double grown) {
    // The shrub rises from the bottom of the cell as it grows. At grown = 0 it has a quarter of
    // its size and its centre is 32 below the middle; at 1 the scale is 0.91 and the centre is 2
    // above the middle.
    canvas.placed({.y = 34 * (1 - grown) - 2, .scale = 0.25 + 0.66 * grown}, [&] {
        const Shape thorns = star(13, 39, 27, 2).turned(6).at(0, 1);
        shadow(canvas, thorns);
        canvas.body(thorns, hex(0x2F7A4E), {.rim = 2, .depth = 5});
        const Shape leaves = circle(14).at(-14, -10) + circle(15).at(12, -12) + circle(15).at(-13, 12) +
                             circle(15).at(14, 11) + circle(16);
        canvas.body(leaves, hex(0x3E9A5A), {.rim = 1.5, .depth = 6});
        for (const Point berry : {Point{-22, -13}, Point{23, -2}, Point{-14, 22}, Point{14, 23}})
            canvas.body(circle(4.6).at(berry.x, berry.y), hex(0xB03AE0),
                        {.rim = 1.2, .depth = 1.8, .gloss = 0.9});
        paintGlare(canvas, 0, -2, 7, hex(0xFFF17A));
        canvas.line(curve({{-9, 13}, {-4, 10}, {0, 13}, {4, 10}, {9, 13}}), INK, 2.6);
    });
}

void paintPig(Canvas& canvas) {
    const Color clay = hex(0xE8A070);
    const Shape body = ellipse(34, 29).at(0, 5);
    shadow(canvas, body);
    // A width factor of -1 mirrors the right ear for the left side. The body is painted next and
    // covers the inner edges of both.
    for (const double side : {-1.0, 1.0})
        canvas.body(polygon({{12, -15}, {31, -34}, {32, -8}}, 6).sized(side, 1), clay,
                    {.rim = 2, .depth = 4});
    canvas.body(body, clay, {.rim = 2, .depth = 7, .gloss = 0.8});
    canvas.fill(box(22, 4.6, 2.3).at(0, -15), hex(0x6B3318));
    for (const double side : {-1.0, 1.0}) {
        canvas.fill(ellipse(3.8, 4.6).at(side * 17, -1), INK);
        // The glint is moved left in both eyes, not mirrored, so that the light seems to come from
        // one direction.
        canvas.fill(circle(1.5).at(side * 17 - 1, -2.6), WHITE);
    }
    const Shape snout = ellipse(13, 9.5).at(0, 11);
    canvas.body(snout, hex(0xF7C09A), {.rim = 1.6, .depth = 3});
    for (const double side : {-1.0, 1.0})
        canvas.fill(ellipse(2.4, 3.4).at(side * 5, 11), hex(0x8A4526));
    // The painted flowers show that it is made of clay.
    for (const double side : {-1.0, 1.0})
        for (int i = 0; i < 5; ++i)
            canvas.fill(ellipse(1.8, 2.6).at(0, -3).turned(i * 72).at(side * 24, 15), clear(WHITE, 0.8));
}

void paintNumberedKey(Canvas& canvas) {
    const Color gold = hex(0xFFBE2B);
    // The number is painted on the round head.
    canvas.placed({.x = -8, .y = -12, .degrees = -38}, [&] {
        // The shaft begins at y = 13, under the head with its radius of 22, so the joint is hidden
        // when the head is painted over it.
        const Shape shaft = box(10, 38, 3).at(0, 32);
        const Shape teeth = box(16, 7, 2).at(8, 47) + box(13, 6.5, 2).at(6, 37);
        shadow(canvas, circle(22) + shaft);
        // Shaft and teeth are outlined as one shape and then filled, so the fill hides the lines
        // where they overlap.
        canvas.line(shaft + teeth, darker(gold, 0.75), 4);
        canvas.fill(shaft + teeth, gold);
        canvas.innerShade(shaft + teeth, clear(darker(gold, 0.6), 0.7), -2, -1.5, 1.5);
        canvas.body(circle(22), gold, {.rim = 2, .depth = 5});
        // The key turns around the middle of its head, so this pale disc stays at (-8, -12)
        // whatever the angle. A number painted on the key has to be centred there.
        canvas.body(circle(15), hex(0xFFF6DC), {.rim = 1.5, .depth = 2});
    });
}

void paintLock(Canvas& canvas) {
    const Shape body = box(56, 44, 12).at(0, 11);
    shadow(canvas, body);
    // The shackle's ends stop at y = -8, behind the top of the body at -11, so the body must be
    // painted after it.
    const Shape shackle = curve({{-16, -8}, {-16, -18}, {-8, -29}, {8, -29}, {16, -18}, {16, -8}});
    canvas.line(shackle, hex(0x3E4A66), 13);
    canvas.line(shackle, hex(0xC3CDDD), 8.5);
    canvas.line(shackle.at(-1.5, -1.5), WHITE, 2);
    canvas.body(body, hex(0xFFBE2B), {.rim = 2, .depth = 6});
    // The same size as the disc on the key, so that a number fits both. Its middle is at (0, 8).
    canvas.body(circle(15).at(0, 8), hex(0xFFF6DC), {.rim = 1.5, .depth = 2});
    for (const double x : {-22.0, 22.0})
        for (const double y : {-4.0, 26.0})
            canvas.body(circle(2.4).at(x, y), hex(0xFFE9A8), {.rim = 0.8, .depth = 0.8});
}

void paintChest(Canvas& canvas, bool open) {
    const Color wood = hex(0xB5652C);
    const Color gold = hex(0xFFC22E);
    const Shape trunk = box(68, 34, 5).at(0, 18);
    shadow(canvas, trunk);
    // Takes the height of the lid's lower edge, so one drawing serves both states. Its top is 27
    // above that edge. The gold bands are longer than the lid and are cut off along its curve.
    const auto lid = [&](double y) {
        Shape dome;
        dome.moveTo(-35, y)
            .lineTo(-35, y - 12)
            .curveTo(-35, y - 32, 35, y - 32, 35, y - 12)
            .lineTo(35, y)
            .close();
        canvas.body(dome, wood, {.rim = 2, .depth = 6});
        for (const double x : {-24.0, 24.0})
            canvas.within(dome,
                          [&] { canvas.body(box(9, 60, 1).at(x, y - 10), gold, {.rim = 1.2, .depth = 2}); });
    };
    // The open lid ends at y = -10 and the trunk starts at 1. The dark inside and its glow fill
    // this gap and must come before the trunk, which covers their lower part. The closed lid
    // reaches down to 3 and leaves no gap.
    if (open) {
        lid(-10);
        canvas.fill(box(62, 14, 3).at(0, -2), hex(0x4A2410));
        canvas.soft(ellipse(26, 10).at(0, -3), hex(0xFFF0A0), 5);
    } else {
        lid(3);
    }
    canvas.body(trunk, wood, {.rim = 2, .depth = 5});
    canvas.line(curve({{-30, 18}, {30, 18}}), hex(0x6B3412, 0.6), 1.8);
    for (const double x : {-24.0, 24.0})
        canvas.body(box(9, 35, 1).at(x, 18), gold, {.rim = 1.2, .depth = 2});
    if (!open) {
        canvas.body(box(18, 20, 5).at(0, 5), gold, {.rim = 1.8, .depth = 3});
        canvas.fill(circle(3.2).at(0, 3) + box(3, 8, 1).at(0, 7), hex(0x5A2E10));
    }
}

void paintHat(Canvas& canvas, Jewel jewel) {
    const Color color = namesOf(jewel).color;
    // All hats have the same place on the head, except where an eye would be covered.
    const Canvas::Place place = jewel == Jewel::GREEN  ? Canvas::Place{6, -10, 46, 0.6}
                                : jewel == Jewel::BLUE ? Canvas::Place{4, -10, 32, 0.72}
                                                       : Canvas::Place{0, 0, 30, 0.8};
    canvas.placed(place, [&] {
        const Shape cone = polygon({{-13, 11}, {0, -16}, {13, 11}}, 3);
        canvas.soft(cone.at(1, 3), hex(0x0C1E40, 0.45), 2);
        canvas.body(cone, lighter(color, 0.3), {.rim = 2, .depth = 3});
        canvas.within(cone, [&] {
            int i = 0;
            // One slanted stripe for each jewel, 5 higher each time and 3.6 wide, so the hat's own
            // colour shows in between. They are wider than the cone and cut to it.
            for (const JewelNames& other : JEWELS) {
                canvas.line(curve({{-16, 14.0 - i * 5}, {16, 8.0 - i * 5}}), other.color, 3.6);
                ++i;
            }
        });
        canvas.innerShade(cone, clear(INK, 0.4), -2, -1, 2);
        canvas.body(box(30, 7, 3.5).at(0, 11), WHITE, {.rim = 1.6, .depth = 2});
        canvas.body(circle(4.6).at(0, -16), WHITE, {.rim = 1.6, .depth = 1.6});
    });
}

void paintDoorPost(Canvas& canvas) {
    const Shape post = box(72, 74, 18);
    shadow(canvas, post);
    canvas.body(post, hex(0xC98A4E), {.rim = 2, .depth = 6});
    canvas.body(circle(28), hex(0x6E4420), {.rim = 1.5, .depth = 3});
    for (const double x : {-27.0, 27.0})
        for (const double y : {-28.0, 28.0})
            canvas.body(circle(3.2).at(x, y), hex(0xFFD56B), {.rim = 1, .depth = 1});
}

void paintDoorFrame(Canvas& canvas) {
    // Two rails behind the middle cell hold the posts together.
    for (const double y : {-24.0, 24.0})
        canvas.body(box(170, 9, 4).at(0, y), hex(0x9A6232), {.rim = 1.8, .depth = 2.5});
    for (const double x : {-78.0, 78.0})
        canvas.placed({.x = x}, [&] { paintDoorPost(canvas); });
}

void paintDoorSign(Canvas& canvas, const Jewel* jewel) {
    // Without a jewel, the sign is a plain grey disc.
    const Color color = jewel ? namesOf(*jewel).color : hex(0x8E99AD);
    const Shape sign = jewel ? emblem(*jewel, 40) : circle(17);
    canvas.soft(sign, clear(lighter(color, 0.5), 0.8), 3);
    canvas.body(sign, color, {.rim = 2.2, .depth = 5, .gloss = 0.8});
}

void paintRockDoor(Canvas& canvas, int state) {
    // States 1 to 3 are open and 4 to 6 closed, and in both groups the lamps count down from three
    // to one. State 2 is open with two lamps; state 6 is closed with one.
    const bool open = state <= 3;
    const int lamps = open ? 4 - state : 7 - state;
    const Shape frame = box(76, 76, 12);
    if (open) {
        canvas.fill(frame, hex(0x1B2438, 0.72));
        canvas.innerShade(frame, hex(0x05080F, 0.8), 2, 5, 5);
        canvas.line(box(70, 70, 11), darker(STONE, 0.7), 9);
        canvas.line(box(70, 70, 11), STONE, 5.5);
        canvas.line(box(71, 71, 11).at(-0.6, -0.8), lighter(STONE, 0.5), 1.4);
    } else {
        shadow(canvas, frame);
        paintRockSlab(canvas, true);
        paintRockSlab(canvas, false);
    }
    // These corners can be seen below a jewel.
    const std::array<Point, 3> corners = {{{-30, -30}, {30, -30}, {30, 30}}};
    // The lamps go out from the end of the list, so the one at the upper left is the last still
    // lit. Green means open and orange closed; unlit lamps are grey in both cases and have no glow
    // or gloss.
    for (int i = 0; i < 3; ++i) {
        const bool lit = i < lamps;
        const Color color = !lit ? hex(0x4A5368) : open ? hex(0x7DF04A) : hex(0xFFB42E);
        if (lit)
            canvas.soft(circle(6).at(corners[i].x, corners[i].y), clear(color, 0.9), 2.5);
        canvas.body(circle(5).at(corners[i].x, corners[i].y), color,
                    {.rim = 1.6, .depth = 1.6, .gloss = lit ? 0.9 : 0});
    }
}

void paintRockSlab(Canvas& canvas, bool left) {
    const double side = left ? -1 : 1;
    // The two halves meet in a jagged line.
    const Shape half =
        left ? polygon({{-37, -37}, {3, -37}, {-5, -18}, {5, 0}, {-5, 18}, {3, 37}, {-37, 37}}, 5)
             : polygon({{3, -37}, {37, -37}, {37, 37}, {3, 37}, {-5, 18}, {5, 0}, {-5, -18}}, 5);
    canvas.body(half, STONE, {.rim = 1.6, .depth = 5});
    canvas.line(curve({{side * 32, -8}, {side * 22, -4}, {side * 20, 4}}) +
                    curve({{side * 15, 31}, {side * 18, 22}}),
                darker(clear(STONE, 0.7), 0.5), 1.8);
    // Each half carries its part of a ring: 110 to 250 degrees on the left, -70 to 70 on the
    // right. This leaves the ring open at the top and bottom, where the crack runs.
    canvas.line(arc(15, left ? 110 : -70, left ? 250 : 70).at(side * 3, 0), darker(clear(STONE, 0.8), 0.5),
                4);
    // The same arc again, thin, pale and slightly lower, looks like light on the edge of a groove.
    canvas.line(arc(15, left ? 110 : -70, left ? 250 : 70).at(side * 3 + 0.8, 1.2), clear(WHITE, 0.4), 1.4);
}
