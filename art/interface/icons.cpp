/*
 * Paints the icons and button signs shared by the pictures of the interface. Each painter works
 * around the origin, so a caller moves, turns or scales it with Canvas::placed, and some icons
 * hold another one in this way, such as the bolt on the bottle or the star on the phone. The
 * pictures are built from back to front, so the order of the calls decides which part hides the
 * joints of the others. The painters keep nothing between calls; what varies comes in as a colour,
 * a flag or a Sign.
 */
#include "art/interface/icons.h"

#include "art/interface/widgets.h"

namespace {
// Both leaves share these steps and differ in their shapes and colour. The stalk is painted before
// the blade, which hides its upper end, and the veins come last to lie on top.
void paintLeaf(Canvas& canvas, Color color, const Shape& blade, const Shape& stalk, const Shape& veins) {
    canvas.soft(blade.at(1, 4), clear(INK, 0.35), 2.5);
    canvas.line(stalk, darker(color, 0.85), 7);
    canvas.line(stalk, color, 3.4);
    canvas.body(blade, color, {.rim = 2.4, .depth = 5, .gloss = 0.8});
    canvas.line(veins, clear(darker(color, 0.6), 0.6), 2);
}
} // namespace

// The two leaves that pay have outlines of their own: not everybody sees which one is green.
void paintGoldLeaf(Canvas& canvas) {
    canvas.placed({.x = -3.5, .y = 0.5, .degrees = 14}, [&] {
        // The points describe only the right half, from the tip down to the middle line again;
        // twin adds the mirrored left half. The veins aren't mirrored for us, so both side veins
        // are written out.
        const Shape blade = twin({{0, -31},
                                  {7.5, -19},
                                  {8.5, -10},
                                  {18, -17},
                                  {28, -17},
                                  {24, -6},
                                  {17, 2},
                                  {22, 8},
                                  {13, 13},
                                  {0, 13}});
        paintLeaf(canvas, hex(0xFFC21C), blade, curve({{0, 9}, {-1, 21}, {-4, 28}}),
                  curve({{0, 12}, {0, -19}}) + curve({{0, 8}, {19, -8}}) + curve({{0, 8}, {-19, -8}}));
    });
}

void paintGreenLeaf(Canvas& canvas) {
    // The veins are given as they lie on the blade after its turn of 28 degrees. Whoever turns the
    // blade further has to move these points too.
    Shape veins = curve({{-9, 20}, {3, 0}, {14, -24}});
    for (const double step : {0.0, 1.0, 2.0}) {
        // Each step goes up along the middle vein: (-4, 12), (1.5, 1) and (7, -10). One vein
        // leaves to each side from there, the right one flatter than the left.
        const double x = -4 + step * 5.5;
        const double y = 12 - step * 11;
        veins = veins + curve({{x, y}, {x + 9, y - 3}}) + curve({{x, y}, {x - 4, y - 9}});
    }
    paintLeaf(canvas, hex(0x5CCB3A), leaf(40, 56).turned(28).at(3, -3),
              curve({{-9, 20}, {-16, 27}, {-19, 28}}), veins);
}

void paintEnergy(Canvas& canvas) {
    const Shape bolt = polygon({{6, -30}, {-20, 4}, {-4, 4}, {-9, 30}, {20, -7}, {4, -7}, {13, -30}}, 3);
    canvas.soft(bolt.at(1, 4), clear(INK, 0.35), 2.5);
    // The light glow lies between the shadow and the bolt, so it shows only around the outline.
    canvas.soft(bolt, hex(0xFFF6A8), 3);
    canvas.body(bolt, hex(0xFFB21A), {.rim = 2.8, .depth = 4});
    // A smaller copy of the bolt, shifted to the upper left, serves as its light. Clipping keeps
    // the blur from spilling over the rim.
    canvas.within(bolt, [&] { canvas.soft(bolt.sized(0.7).at(-3, -4), hex(0xFFF3A0, 0.9), 3); });
}

void paintStar(Canvas& canvas, bool won) {
    // An empty star keeps the same outline and loses only the gold, some gloss and the inner
    // light, so the two can be exchanged in place.
    const Color color = won ? tint::GOLD : hex(0x8FA3BF);
    const Shape shape = star(5, 30, 15.5, 6).at(0, 1);
    canvas.soft(shape.at(0, 4), clear(INK, 0.35), 2.5);
    canvas.body(shape, color, {.rim = 2.8, .depth = 6, .gloss = won ? 0.85 : 0.4});
    if (won)
        canvas.within(shape, [&] { canvas.soft(circle(9).at(-4, -5), hex(0xFFF7B8, 0.7), 4); });
}

void paintHand(Canvas& canvas) {
    // A glove that points to the upper left.
    canvas.placed({.degrees = -24}, [&] {
        const Shape palm = box(30, 28, 11).at(3, 10);
        const Shape finger = box(12, 34, 6).at(-5, -12);
        const Shape folded = box(10, 18, 5).at(5, -2) + box(10, 16, 5).at(13, 1);
        const Shape thumb = box(11, 22, 5.5).turned(-38).at(-13, 8);
        // The parts are joined before they are outlined. Outlined one by one, they would show
        // lines across the palm. The borders between the fingers are added afterwards, at x 0 and
        // 9.
        const Shape all = palm + finger + folded + thumb;
        canvas.soft(all.at(2, 4), clear(INK, 0.4), 2.5);
        canvas.line(all, hex(0x6B4A3A), 5);
        canvas.fill(all, Paint::down(-30, WHITE, 26, hex(0xFFE7D2)));
        canvas.innerShade(all, hex(0xD79A78, 0.6), -2, -3, 3);
        canvas.line(curve({{0, -4}, {0, 4}}) + curve({{9, -3}, {9, 4}}), hex(0xB98A70), 1.6);
        // The cuff comes last, as it has to cover the lower edge of the palm.
        canvas.body(box(32, 10, 4).at(3, 27), tint::BLUE, {.rim = 2.4, .depth = 2.5});
    });
}

void paintHammer(Canvas& canvas) {
    canvas.placed({.degrees = 36}, [&] {
        canvas.soft(box(44, 24, 7).at(2, -13), clear(INK, 0.35), 2.5);
        canvas.body(box(10, 46, 5).at(0, 10), hex(0xF0B567), {.rim = 2.4, .depth = 3});
        // The head is painted over the upper end of the handle, which begins at y -13, well inside
        // it. The golden bands are 2 higher than the head and so stand out by 1 above and below.
        canvas.body(box(46, 25, 8).at(0, -17), hex(0xD57E3C), {.rim = 2.6, .depth = 5, .gloss = 0.5});
        for (const double x : {-16.0, 16.0})
            canvas.body(box(7, 27, 3).at(x, -17), tint::GOLD, {.rim = 1.6, .depth = 2});
    });
}

void paintKeyIcon(Canvas& canvas, Color color) {
    canvas.placed({.degrees = -42}, [&] {
        const Shape shaft = box(8, 36, 3).at(0, 12);
        const Shape teeth = box(13, 7, 2).at(6, 25) + box(10, 6, 2).at(5, 15);
        canvas.soft(shaft.at(2, 3) + circle(15).at(2, -12), clear(INK, 0.35), 2.5);
        // Shaft and teeth are outlined as one shape, so no line parts them. The round bow is
        // painted later and hides the upper end of the shaft.
        canvas.line(shaft + teeth, darker(color, 0.75), 5);
        canvas.fill(shaft + teeth, color);
        canvas.innerShade(shaft + teeth, clear(darker(color, 0.6), 0.7), -1.5, -1.5, 1.5);
        canvas.body(circle(16).at(0, -14), color, {.rim = 2.5, .depth = 4, .gloss = 0.6});
        // The hole is painted and not cut out: what lies behind the key doesn't show through it.
        // The shade on the next line makes it look deep.
        canvas.fill(circle(7).at(0, -15), darker(color, 0.9));
        canvas.innerShade(circle(7).at(0, -15), hex(0x000000, 0.4), 1, 1.5, 1.5);
    });
}

void paintBottle(Canvas& canvas, Color color) {
    const Shape glass = twin({{0, -17}, {8, -17}, {9, -8}, {20, 4}, {22, 17}, {14, 27}, {0, 28}});
    canvas.soft(glass.at(1, 4), clear(INK, 0.35), 2.5);
    canvas.body(glass, mix(color, WHITE, 0.55), {.rim = 2.5, .depth = 4});
    canvas.within(glass, [&] {
        // The liquid is drawn far larger than the glass, out to x 30 and down to y 40, and is then
        // clipped. Only its wavy surface between y 0 and 5 is seen as drawn; the rest takes the
        // shape of the bottle.
        canvas.fill(blob({{-30, 3}, {-12, 0}, {6, 5}, {30, 1}, {30, 40}, {-30, 40}}),
                    Paint::down(0, lighter(color, 0.15), 28, darker(color, 0.2)));
    });
    canvas.body(box(20, 9, 3.5).at(0, -21), hex(0xC98748), {.rim = 2.2, .depth = 2.5});
    canvas.placed({.y = 13, .scale = 0.36}, [&] { paintEnergy(canvas); });
    canvas.fill(ellipse(3, 8).turned(24).at(-12, 6), clear(WHITE, 0.8));
}

void paintGift(Canvas& canvas, Color color) {
    // A yellowish or very light gift gets a red ribbon, because the pale yellow one would hardly
    // stand out on it. With red 1.0 and green 0.8 the ribbon is red; with green 0.3 it stays
    // yellow, as both conditions must hold.
    const Color band = color.red > 0.9 && color.green > 0.7 ? hex(0xF2503C) : hex(0xFFE07A);
    const Shape chest = box(48, 34, 6).at(0, 12);
    canvas.soft(chest.at(1, 4), clear(INK, 0.4), 2.5);
    canvas.body(chest, color, {.rim = 2.4, .depth = 5});
    canvas.body(box(11, 35, 1).at(0, 12), band, {.rim = 0, .depth = 2.5});
    const Shape lid = box(56, 15, 5).at(0, -8);
    canvas.body(lid, lighter(color, 0.12), {.rim = 2.4, .depth = 4});
    canvas.body(box(12, 16, 1).at(0, -8), band, {.rim = 0, .depth = 2.5});
    for (const double side : {-1.0, 1.0})
        canvas.body(drop(15, 21).turned(-62).at(-10, -20).sized(side, 1), band, {.rim = 2, .depth = 3});
    canvas.body(circle(5.5).at(0, -17), band, {.rim = 2, .depth = 2.5});
}

void paintBag(Canvas& canvas) {
    const Shape sack = twin({{0, -14}, {9, -13}, {24, 4}, {25, 20}, {14, 28}, {0, 29}});
    canvas.soft(sack.at(1, 4), clear(INK, 0.4), 2.5);
    // The open neck ends at y -14, where the sack begins. The red cord is painted over both and
    // hides the seam.
    canvas.body(polygon({{-15, -30}, {0, -24}, {15, -30}, {9, -14}, {-9, -14}}, 4), hex(0xE0A45C),
                {.rim = 2.4, .depth = 3});
    canvas.body(sack, hex(0xD9954A), {.rim = 2.4, .depth = 6, .gloss = 0.4});
    canvas.body(box(24, 6, 3).at(0, -14), hex(0xF2503C), {.rim = 1.8, .depth = 2});
    canvas.placed({.y = 9, .scale = 0.42}, [&] { paintGoldLeaf(canvas); });
}

void paintPhone(Canvas& canvas) {
    canvas.body(box(44, 70, 9), hex(0x4A6FD6), {.depth = 5});
    const Shape screen = box(34, 50, 4).at(0, -3);
    canvas.fill(screen, Paint::down(-28, hex(0xAEE6FF), 22, hex(0xF2FBE8)));
    // The hills reach below the screen, which ends at y 22, so they have to be clipped to it.
    canvas.within(screen, [&] {
        canvas.fill(ellipse(22, 12).at(-8, 22), hex(0x7CCB52));
        canvas.fill(ellipse(20, 10).at(12, 24), hex(0x5DB33C));
        canvas.placed({.y = -6, .scale = 0.36}, [&] { paintStar(canvas, true); });
    });
    canvas.innerShade(screen, hex(0x24386E, 0.5), 1, 2, 2);
    canvas.fill(circle(3).at(0, 28.5), hex(0xDCE6FF));
}

void paintHouseIcon(Canvas& canvas) {
    canvas.body(box(48, 34, 5).at(0, 11), hex(0xFFE9BE), {.rim = 2.2, .depth = 4});
    canvas.body(box(9, 15, 2).at(15, -18), hex(0xC9713A), {.rim = 2, .depth = 2});
    // The roof follows the walls and the chimney, since it covers the upper edge of the one and
    // the foot of the other.
    canvas.body(polygon({{-32, -3}, {0, -29}, {32, -3}}, 5), hex(0xF2503C),
                {.rim = 2.4, .depth = 4, .gloss = 0.4});
    canvas.body(box(13, 21, 5).at(-8, 17), hex(0x9A5A2C), {.rim = 2, .depth = 2});
    canvas.body(box(13, 12, 3).at(11, 11), hex(0x8FD8FF), {.rim = 2, .depth = 1});
}

void paintSign(Canvas& canvas, Sign sign) {
    // Both helpers paint a shadow 2 lower and then the white shape, one for strokes and one for
    // areas. Signs made of both kinds call them in turn, so the shadow of the second part may fall
    // on the first.
    const auto drawn = [&](const Shape& shape, double width) {
        canvas.line(shape.at(0, 2), clear(INK, 0.35), width);
        canvas.line(shape, WHITE, width);
    };
    const auto filled = [&](const Shape& shape) {
        canvas.fill(shape.at(0, 2), clear(INK, 0.35));
        canvas.fill(shape, WHITE);
    };
    // There is no default: a value without a case paints nothing, and compilers can warn when a
    // new sign is left out here.
    switch (sign) {
    case Sign::CLOSE:
        return drawn(curve({{-11, -11}, {11, 11}}) + curve({{11, -11}, {-11, 11}}), 8);
    case Sign::BACK:
        return drawn(curve({{3, -13}, {-10, 0}}) + curve({{-10, 0}, {3, 13}}) + curve({{-9, 0}, {14, 0}}), 7);
    case Sign::PAUSE:
        return filled(box(8, 28, 3).at(-8, 0) + box(8, 28, 3).at(8, 0));
    case Sign::PLAY:
        return filled(polygon({{-10, -15}, {16, 0}, {-10, 15}}, 4));
    case Sign::PLUS:
        return drawn(curve({{-13, 0}, {13, 0}}) + curve({{0, -13}, {0, 13}}), 8);
    case Sign::SOUND:
        filled(polygon({{-17, -6}, {-9, -6}, {1, -15}, {1, 15}, {-9, 6}, {-17, 6}}, 2));
        // Angles are in degrees, with 0 to the right and 90 downwards, so -42 to 42 opens the
        // waves to the right.
        return drawn(arc(8, -42, 42).at(3, 0) + arc(15, -42, 42).at(3, 0), 4);
    case Sign::MUSIC:
        filled(ellipse(6.5, 5).turned(-20).at(-9, 12) + ellipse(6.5, 5).turned(-20).at(11, 8));
        return drawn(
            curve({{-4, 11}, {-4, -12}}) + curve({{-4, -12}, {16, -16}}) + curve({{16, -16}, {16, 7}}), 4.5);
    case Sign::HOME:
        filled(polygon({{-19, 0},
                        {0, -18},
                        {19, 0},
                        {13, 0},
                        {13, 15},
                        {4, 15},
                        {4, 5},
                        {-4, 5},
                        {-4, 15},
                        {-13, 15},
                        {-13, 0}},
                       2));
        return;
    case Sign::GEAR: {
        Shape teeth;
        // The eight teeth reach from 8.5 to 19.5 from the centre. The ring covers 6.5 to 13.5, so
        // they are rooted in it and the hole in the middle stays free.
        for (int i = 0; i < 8; ++i)
            teeth = teeth + box(8, 11, 2.5).at(0, -14).turned(i * 45);
        drawn(circle(10), 7);
        return filled(teeth);
    }
    case Sign::AGAIN:
        // The arc leaves a quarter open at the top. The arrowhead sits at its end at -50 degrees,
        // near (7.7, -9.2), and has to move if that angle changes.
        drawn(arc(12, -50, 220), 6);
        return filled(polygon({{2, -19}, {17, -14}, {5, -3}}, 1.5));
    case Sign::BAN:
        // This sign is red and not white, so it brings its own darker edge: a width of 12 below
        // one of 8 leaves 2 on either side.
        canvas.line(circle(24) + curve({{-16, -16}, {16, 16}}), darker(tint::RED, 0.8), 12);
        canvas.line(circle(24) + curve({{-16, -16}, {16, 16}}), tint::RED, 8);
        return canvas.line(arc(24, 190, 260), clear(WHITE, 0.6), 2.5);
    case Sign::TICK:
        return drawn(curve({{-14, 0}, {-4, 11}}) + curve({{-4, 11}, {15, -12}}), 8);
    case Sign::EXCHANGE:
        // The lower arrow is the upper one turned by half a circle, with both signs of each point
        // reversed: (20, -7) becomes (-20, 7). Changing one means changing the other.
        drawn(curve({{-14, -7}, {10, -7}}) + curve({{14, 7}, {-10, 7}}), 6);
        return filled(polygon({{8, -17}, {20, -7}, {8, 3}}, 1.5) +
                      polygon({{-8, 17}, {-20, 7}, {-8, -3}}, 1.5));
    case Sign::INFO:
        filled(circle(4.2).at(0, -13));
        return filled(box(8, 21, 3.5).at(0, 6));
    }
}
