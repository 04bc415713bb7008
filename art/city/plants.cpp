/*
 * Paints one plant, or a thing that stands among plants such as a lamp or a snowman, on a canvas
 * with its foot at (0, 0) and up as negative y. paintPlant lays a shadow first and then picks the
 * painter for the kind. The painters share a trunk, a crown and two outline styles, and keep no
 * state between calls. Inside each painter the order matters, since later shapes hide the joints
 * of earlier ones.
 */
#include "art/city/plants.h"

namespace {
// SLIM is for the large masses such as crowns and snowballs, FINE for small parts, where the wider
// rim would take up too much of the shape.
constexpr Solid SLIM = {.rim = 0.9, .depth = 3};
constexpr Solid FINE = {.rim = 0.6, .depth = 1.2};
constexpr Color BARK = hex(0x9A6238);

// The height is given as a positive number and negated here. The trunk narrows from 5.2 at the
// foot to 3.4 at the top. Crowns are painted afterwards and cover its upper end.
void paintTrunk(Canvas& canvas, double height, Color color = BARK) {
    canvas.body(polygon({{-2.6, 0}, {-1.7, -height}, {1.7, -height}, {2.6, 0}}, 0.8), color, FINE);
}

// The highlight has a fixed place around (-5, -31), so a crown has to cover that area to show it.
// Clipping to the crown matters for narrow ones: the poplar is only about 5.7 wide to the left at
// that height, and the highlight would stick out.
void paintCrown(Canvas& canvas, const Shape& crown, Color color) {
    canvas.body(crown, color, SLIM);
    canvas.within(crown, [&] { canvas.fill(ellipse(6, 3.6).turned(-28).at(-5, -31), clear(WHITE, 0.3)); });
}

void paintRoundTree(Canvas& canvas, Color color) {
    paintTrunk(canvas, 16);
    // The three circles are added into one shape, so the highlight is clipped to the whole crown
    // and not to a single circle. The top is at 27 + 11 = 38.
    paintCrown(canvas, circle(9.5).at(-6, -19) + circle(9.5).at(7, -18) + circle(11).at(0, -27), color);
}

void paintPine(Canvas& canvas, bool isSnowy) {
    paintTrunk(canvas, 8);
    // The tiers go from the lowest to the highest. Each is 17 high but starts only 9 above the
    // last, so it covers the tip of the one below. The half widths are 12, 9.2 and 6.4.
    for (int tier = 0; tier < 3; ++tier) {
        const double half = 12 - tier * 2.8;
        const double foot = -6.0 - tier * 9;
        canvas.body(polygon({{-half, foot}, {0, foot - 17}, {half, foot}}, 2.2),
                    isSnowy ? hex(0x3FA57A) : hex(0x2F8F5B), SLIM);
        // The snow is painted within the same round, so that the next tier covers its upper end.
        // Its x values scale with the tier, while its y values are fixed offsets from the foot.
        if (isSnowy)
            canvas.body(blob({{0, foot - 17},
                              {half * 0.76, foot - 4},
                              {half * 0.4, foot - 5},
                              {half * 0.08, foot - 1.6},
                              {-half * 0.34, foot - 5.4},
                              {-half * 0.84, foot - 2.4}}),
                        hex(0xF4FAFF), FINE);
    }
}

void paintWillow(Canvas& canvas) {
    paintTrunk(canvas, 18);
    const Color green = hex(0x9CCB4E);
    // The lower points switch between about -6 and -16, which gives the crown its hanging strands.
    canvas.body(blob({{0, -38},
                      {11, -32},
                      {15, -18},
                      {13, -6},
                      {9, -16},
                      {5, -8},
                      {0, -17},
                      {-5, -7},
                      {-9, -16},
                      {-14, -5},
                      {-15, -18},
                      {-11, -32}}),
                green, SLIM);
    // Each strand starts at 0.6 of its x and ends at 1.1 of it, so the strands fan out downwards:
    // the one for 10 runs from 6 to 11.
    for (const double x : {-9.0, -4.0, 1.0, 6.0, 10.0})
        canvas.line(curve({{x * 0.6, -31}, {x, -22}, {x * 1.1, -13}}), darker(green, 0.25), 0.8);
}

void paintPalm(Canvas& canvas) {
    const Shape trunk = curve({{0, 0}, {1, -12}, {5, -27}});
    // An open curve has no area to fill, so the outline is made from two strokes. The dark one is
    // 4.6 wide and the light one 3, which leaves 0.8 of dark on each side.
    canvas.line(trunk, darker(BARK, 0.75), 4.6);
    canvas.line(trunk, lighter(BARK, 0.15), 3);
    const Color green = hex(0x3FB04F);
    // Each leaf is shifted up, turned around the origin, and then moved to the top of the trunk,
    // so that all of them spread from one point. Angles beyond 90 make a leaf droop. The drooping
    // ones come first, and the upright ones lie over them.
    for (const double angle : {-112.0, 112.0, -74.0, 74.0, -34.0, 36.0})
        canvas.body(leaf(6.5, 19).at(0, -10).turned(angle).at(5, -28), green, FINE);
    canvas.body(circle(2).at(3.4, -26.5) + circle(2).at(6.8, -26), hex(0xA0622E), FINE);
}

void paintAcacia(Canvas& canvas) {
    // The second branch starts at (-1, -12), a point of the first, so the two look like one fork.
    // The crowns painted later cover both upper ends.
    const Shape branches = curve({{0, 0}, {-1, -12}, {-10, -23}}) + curve({{-1, -12}, {9, -24}});
    canvas.line(branches, darker(BARK, 0.75), 4);
    canvas.line(branches, BARK, 2.4);
    const Color green = hex(0x8DAF3C);
    canvas.body(ellipse(13, 4.5).at(-7, -23), green, SLIM);
    canvas.body(ellipse(16, 5.5).at(4, -28), green, SLIM);
}

void paintBamboo(Canvas& canvas) {
    for (const double x : {-6.0, 1.0, 7.0}) {
        // The middle stem is 7 higher than the others. The comparison is exact because x comes
        // straight from the list above.
        const double top = x == 1 ? -38 : -31;
        canvas.line(curve({{x, 0}, {x + 0.6, top / 2}, {x + 2, top}}), hex(0x2F7A34), 3.4);
        canvas.line(curve({{x, 0}, {x + 0.6, top / 2}, {x + 2, top}}), hex(0x86CF52), 2);
        for (int i = 0; i < 4; ++i)
            canvas.fill(
                leaf(3.6, 11).turned(i % 2 == 0 ? 62 : -62).at(x + (i % 2 == 0 ? 6 : -4), top + 2 + i * 5.5),
                i % 2 == 0 ? hex(0x55B043) : hex(0x6CC450));
    }
}

void paintCactus(Canvas& canvas) {
    const Color green = hex(0x57A860);
    canvas.body(polygon({{-9, -13}, {-9, -23}, {-5, -23}, {-5, -16}, {0, -16}, {0, -11}, {-7, -11}}, 2),
                green, FINE);
    canvas.body(polygon({{9, -17}, {9, -28}, {5, -28}, {5, -20}, {0, -20}, {0, -15}, {7, -15}}, 2), green,
                FINE);
    // The stem comes after the arms. Both arms end at x 0, behind its width of 7, so their inner
    // ends stay hidden.
    canvas.body(box(7, 35, 3.5).at(0, -17), green, SLIM);
    canvas.fill(circle(2.2).at(0, -35), hex(0xFF7FB0));
}

void paintFlowers(Canvas& canvas) {
    const Color petals[] = {hex(0xFF7FB5), WHITE, hex(0xFFD84A), hex(0xB98CFF), hex(0xFF7A5C)};
    const Point places[] = {{-8, -2}, {-3, -5}, {3, -1}, {8, -4}, {0, 1}};
    // Colours and places are paired by index, so both arrays need as many entries as this loop has
    // rounds.
    for (int i = 0; i < 5; ++i) {
        canvas.fill(circle(2.3).at(places[i].x, places[i].y), darker(petals[i], 0.35));
        // The petals sit 0.3 higher than the dark disc below them. That leaves a rim of 0.8 at the
        // bottom and 0.2 at the top, which looks like shade.
        canvas.fill(circle(1.8).at(places[i].x, places[i].y - 0.3), petals[i]);
        canvas.fill(circle(0.7).at(places[i].x, places[i].y - 0.3), hex(0xFFB020));
    }
}

void paintTulips(Canvas& canvas) {
    const Color petals[] = {hex(0xF2405A), hex(0xFFC72E), hex(0xFF8AC0), hex(0xF2405A), hex(0xFFF6E6)};
    for (int i = 0; i < 5; ++i) {
        const double x = -8 + i * 4;
        // Every second tulip stands 2.5 higher, so the row looks two deep. The stem ends at y - 6,
        // and the cup reaches down to y - 5 and hides its end.
        const double y = i % 2 == 0 ? 0 : -2.5;
        canvas.line(curve({{x, y}, {x, y - 6}}), hex(0x3E9A3E), 1.2);
        canvas.body(
            polygon({{x - 2.2, y - 10}, {x, y - 8.6}, {x + 2.2, y - 10}, {x + 1.6, y - 5}, {x - 1.6, y - 5}},
                    0.7),
            petals[i], {.rim = 0.4, .depth = 1});
    }
}

void paintSnowman(Canvas& canvas) {
    const Color snow = hex(0xF6FBFF);
    canvas.body(circle(9).at(0, -7), snow, SLIM);
    canvas.body(circle(6.6).at(0, -19), snow, SLIM);
    // The scarf runs across the place where the head overlaps the body, and so hides the seam.
    canvas.line(curve({{-6, -14}, {0, -12.4}, {6, -14}}), hex(0xF2503C), 3);
    for (const double side : {-1.0, 1.0})
        canvas.fill(circle(1).at(side * 2.4, -20.4), INK);
    canvas.fill(polygon({{0, -19.4}, {6, -18}, {0, -17}}), hex(0xFF8A1C));
    canvas.body(box(12, 2.4, 1).at(0, -25) + box(7.4, 6, 1).at(0, -28), hex(0x3E5A9E), FINE);
}

void paintLamp(Canvas& canvas) {
    canvas.line(curve({{0, 0}, {0, -22}}), hex(0x3C4258), 1.8);
    // The glow goes below the bulb. Painted after it, it would wash out the bulb's edge.
    canvas.soft(circle(5).at(0, -24), hex(0xFFE48A, 0.6), 2.5);
    canvas.body(circle(3).at(0, -24), hex(0xFFE9A0), FINE);
}
} // namespace

void paintPlant(Canvas& canvas, Plant plant) {
    // Flowers and tulips get no shadow here, since one broad ellipse would not suit several
    // separate stems.
    const bool isLow = plant == Plant::FLOWERS || plant == Plant::TULIPS;
    if (!isLow)
        canvas.fill(ellipse(plant == Plant::LAMP ? 4 : 11, plant == Plant::LAMP ? 1.5 : 3.4).at(3, 0.6),
                    hex(0x12341C, 0.28));
    // Every kind has a case and there is no default, so a compiler that checks switches over enums
    // can report a new kind that was forgotten. Such a kind would get a shadow and nothing else.
    switch (plant) {
    case Plant::TREE:
        return paintRoundTree(canvas, hex(0x4DB04F));
    case Plant::CHERRY:
        return paintRoundTree(canvas, hex(0xFFA9CC));
    case Plant::GINKGO:
        return paintRoundTree(canvas, hex(0xF7C23A));
    case Plant::POPLAR:
        paintTrunk(canvas, 10);
        // The crown spans 6 to 40 above the ground, which uses the full height that plants may
        // have.
        return paintCrown(canvas, ellipse(6.5, 17).at(0, -23), hex(0x3E9F58));
    case Plant::PINE:
        return paintPine(canvas, false);
    case Plant::SNOWY_PINE:
        return paintPine(canvas, true);
    case Plant::WILLOW:
        return paintWillow(canvas);
    case Plant::PALM:
        return paintPalm(canvas);
    case Plant::ACACIA:
        return paintAcacia(canvas);
    case Plant::BAMBOO:
        return paintBamboo(canvas);
    case Plant::CACTUS:
        return paintCactus(canvas);
    case Plant::BUSH:
        return canvas.body(circle(5).at(-4, -4) + circle(5).at(4, -4) + circle(6).at(0, -7), hex(0x5CB84C),
                           SLIM);
    case Plant::FLOWERS:
        return paintFlowers(canvas);
    case Plant::TULIPS:
        return paintTulips(canvas);
    case Plant::LAMP:
        return paintLamp(canvas);
    case Plant::ROCK:
        return canvas.body(blob({{-9, 0}, {-6, -7}, {1, -9}, {8, -4}, {9, 1}}), hex(0xB9B2A8), SLIM);
    case Plant::SNOWMAN:
        return paintSnowman(canvas);
    }
}
