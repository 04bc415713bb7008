/*
 * Paints twelve landmarks, one for each city number, and lets paintLandmark choose among them.
 * Each painter is a plain function that draws around its own origin, with the foot near y = 0 and
 * the rest at negative y, so the caller can place and scale them all alike. They share nothing but
 * two presets for edges and depth. Within a painter, later calls cover earlier ones, and many
 * joints, line ends and outlines are hidden that way, so the order of the calls matters.
 */
#include "art/city/landmarks.h"

#include <array>
#include <cmath>

namespace {
// For the larger parts; FINE has a thinner rim and less depth, for small parts that SLIM would
// overwhelm. The mountains and hills set a greater depth themselves.
constexpr Solid SLIM = {.rim = 1, .depth = 3};
constexpr Solid FINE = {.rim = 0.7, .depth = 1.5};

void paintStatueOfLiberty(Canvas& canvas) {
    const Color copper = hex(0x7CCDB4);
    const Color stone = hex(0xE8CFA0);
    canvas.body(polygon({{-21, 0}, {-17, -12}, {17, -12}, {21, 0}}, 1), stone, SLIM);
    canvas.body(polygon({{-12, -12}, {-9, -36}, {9, -36}, {12, -12}}, 1), stone, SLIM);
    canvas.body(box(22, 4, 1).at(0, -36), lighter(stone, 0.3), FINE);
    // The raised arm comes before the robe, which then covers its shoulder end.
    canvas.body(polygon({{7, -68}, {13, -88}, {17, -87}, {12, -62}}, 2), copper, FINE);
    canvas.body(polygon({{-10, -38}, {-7, -60}, {-8, -71}, {0, -74}, {8, -71}, {8, -58}, {10, -38}}, 3),
                copper, SLIM);
    // The folds draw together towards the top: they are spread over 11 at y = -40, from -5 to 6,
    // but over 5.5 at y = -64.
    for (const double x : {-5.0, -1.0, 3.0, 6.0})
        canvas.line(curve({{x, -40}, {x * 0.7 - 1, -52}, {x * 0.5 + 2, -64}}), darker(copper, 0.35), 0.8);
    canvas.body(polygon({{-12, -56}, {-11, -67}, {-4, -65}, {-5, -54}}, 1), lighter(copper, 0.25), FINE);
    // Seven rays fan out from the crown. The middle one ends highest, at -90, and the outer ones
    // at -85.8. They start at -82, where the crown's band, painted after them, hides their inner
    // ends.
    for (int ray = -3; ray <= 3; ++ray)
        canvas.line(curve({{ray * 1.3, -82}, {ray * 3.2, -90 + std::abs(ray) * 1.4}}), darker(copper, 0.2),
                    1.3);
    canvas.body(ellipse(4.6, 5.6).at(0, -78), copper, FINE);
    canvas.body(box(10, 2.6, 1).at(0, -82), copper, FINE);
    canvas.body(polygon({{12, -88}, {18.5, -87}, {17, -93}, {13, -94}}, 1), hex(0xD9A32E), FINE);
    canvas.soft(circle(7).at(15.5, -98), hex(0xFFD84A, 0.7), 3);
    canvas.fill(drop(6, 11).at(15.5, -98), hex(0xFFB02E));
}

void paintFuji(Canvas& canvas) {
    const Color rock = hex(0x6C86C9);
    Shape mountain;
    mountain.moveTo(-98, 0)
        .curveTo(-56, -18, -36, -62, -16, -96)
        .lineTo(-6, -100)
        .lineTo(4, -96)
        .lineTo(15, -99);
    mountain.curveTo(36, -62, 56, -18, 98, 0).close();
    canvas.body(mountain, rock, {.rim = 1, .depth = 8});
    canvas.within(mountain, [&] {
        // The snow reaches well above the summit and beyond the slopes, and the mountain's shape
        // cuts it off there. Just the zigzag along its lower edge shows as drawn, so the peak can
        // change without a change to the snow.
        canvas.fill(polygon({{-60, -110},
                             {60, -110},
                             {46, -56},
                             {35, -70},
                             {26, -50},
                             {13, -68},
                             {3, -44},
                             {-9, -66},
                             {-20, -52},
                             {-30, -70},
                             {-46, -54}},
                            4),
                    Paint::along({-30, -80}, WHITE, {40, -50}, hex(0xC3D6F8)));
    });
}

void paintIndiaGate(Canvas& canvas) {
    const Color stone = hex(0xE9B57C);
    canvas.body(box(64, 7, 1).at(0, -3.5), stone, SLIM);
    canvas.body(box(54, 72, 1).at(0, -42), stone, SLIM);
    // The parts are stacked by their middles: this ledge covers -74.5 to -67.5, and the next
    // block, 11 high around -80, starts exactly on it at -74.5. A new height for one part means
    // moving those above it.
    canvas.body(box(62, 7, 1).at(0, -71), lighter(stone, 0.3), FINE);
    canvas.body(box(42, 11, 1).at(0, -80), stone, SLIM);
    canvas.body(box(28, 7, 1).at(0, -89), stone, SLIM);
    canvas.body(ellipse(9, 5).at(0, -95), lighter(stone, 0.2), FINE);
    Shape arch;
    arch.moveTo(-12, -6).lineTo(-12, -42).curveTo(-12, -60, 12, -60, 12, -42).lineTo(12, -6).close();
    // The fill below covers the inner half of this line, which leaves a frame 2.5 wide. The arch's
    // top is at about -55.5, not at -60, since a curve does not reach its control points.
    canvas.line(arch, lighter(stone, 0.4), 5);
    canvas.fill(arch, Paint::down(-60, hex(0x8A5A3C), -6, hex(0xBFE0F0)));
    for (const double side : {-1.0, 1.0})
        canvas.fill(box(7, 16, 3.5).at(side * 20, -22), darker(stone, 0.35));
}

// It climbs from hill to hill; towers stand where it turns.
void paintGreatWall(Canvas& canvas) {
    const Color hill = hex(0x7DB765);
    const Color stone = hex(0xD9C6A2);
    canvas.body(
        blob({{-100, 2}, {-72, -38}, {-38, -46}, {-8, -28}, {28, -64}, {62, -70}, {104, -24}, {118, 2}}),
        hill, {.rim = 1, .depth = 8});
    const Shape way = curve({{-92, -12}, {-66, -36}, {-36, -42}, {-8, -26}, {26, -58}, {58, -66}, {98, -26}});
    // Three lines on the same path make the wall: 13 wide for a dark edge of 1 on both sides, 11
    // for the wall itself, and a narrower light one, 2 higher, for the walkway.
    canvas.line(way, darker(stone, 0.7), 13);
    canvas.line(way, darker(stone, 0.2), 11);
    canvas.line(way.at(0, -2), lighter(stone, 0.35), 6);
    const auto tower = [&](double x, double y, double scale) {
        canvas.placed({.x = x, .y = y, .scale = scale}, [&] {
            canvas.body(polygon({{-11, 6}, {-9, -20}, {9, -20}, {11, 6}}, 1), stone, SLIM);
            canvas.body(box(24, 5, 0.5).at(0, -21), lighter(stone, 0.2), FINE);
            for (const double tooth : {-9.5, -3.2, 3.2, 9.5})
                canvas.body(box(4, 5, 0.5).at(tooth, -25), stone, FINE);
            canvas.fill(box(5, 8, 2.5).at(0, -9), hex(0x6A4A36));
        });
    };
    // These places are chosen to match the path of the wall but are not taken from it, so they
    // have to be moved by hand when it changes. A tower's foot reaches 6 below its place, which
    // sets it into the wall.
    tower(-64, -36, 0.85);
    tower(-8, -28, 0.8);
    tower(48, -68, 1.1);
}

// One of the stepped towers under a red star.
void paintMoscowTower(Canvas& canvas) {
    const Color wall = hex(0xF2DDB4);
    canvas.body(box(108, 20, 1).at(0, -10), wall, SLIM);
    // The tiers all reach down to the ground, each narrower and taller than the one before, so
    // there are no seams between them.
    canvas.body(box(66, 36, 1).at(0, -18), wall, SLIM);
    canvas.body(box(34, 62, 1).at(0, -31), wall, SLIM);
    canvas.body(box(22, 14, 1).at(0, -67), wall, SLIM);
    // Five columns reach from -12 to 12 and ten rows from -8 up to -58.4. That just fits the
    // middle tower, which is 34 wide and 62 high.
    for (int row = 0; row < 10; ++row)
        for (int column = -2; column <= 2; ++column)
            canvas.fill(box(2.6, 3.4).at(column * 6, -8 - row * 5.6), hex(0x7A8FB0));
    for (const double side : {-1.0, 1.0}) {
        canvas.body(polygon({{-4, 0}, {0, -13}, {4, 0}}, 0.5).at(side * 28, -36), hex(0x6FB98A), FINE);
        canvas.body(polygon({{-4, 0}, {0, -10}, {4, 0}}, 0.5).at(side * 48, -20), hex(0x6FB98A), FINE);
    }
    canvas.body(polygon({{-7, -73}, {0, -96}, {7, -73}}, 0.5), hex(0x6FB98A), FINE);
    canvas.body(star(5, 5.5, 2.4, 0.3).at(0, -99), hex(0xE8402E), FINE);
}

// The sign at the city's gate, full of bulbs.
void paintVegasSign(Canvas& canvas) {
    for (const double side : {-1.0, 1.0})
        canvas.body(box(4.5, 80, 1).at(side * 17, -40), hex(0x5A78C8), FINE);
    const Shape board = polygon({{-46, -52}, {0, -76}, {46, -52}, {0, -24}}, 9);
    // The red border is the board itself, made larger. Scaling from the origin moves its middle
    // from y = -50 to -56, and the shift by 6 brings it back, so the border is as wide above as
    // below.
    canvas.body(board.sized(1.12).at(0, 6), hex(0xE8402E), SLIM);
    canvas.body(board, hex(0xFFF6DC), SLIM);
    for (int i = 0; i < 20; ++i) {
        // Spreads 20 bulbs over four sides, five on each. The whole part is the side and the rest
        // is the way along it: bulb 7 gives 1.4, so it sits 0.4 of the way along side 1, at (18.4,
        // -66.6). Dividing by 20.0 keeps the fraction.
        const double along = i / 20.0 * 4;
        const int side = static_cast<int>(along);
        // The first corner is repeated at the end, so that side 3 also finds its end at side + 1.
        const std::array<Point, 5> corners = {{{-46, -51}, {0, -77}, {46, -51}, {0, -22}, {-46, -51}}};
        const double part = along - side;
        canvas.fill(circle(1.7).at(corners[side].x + (corners[side + 1].x - corners[side].x) * part,
                                   corners[side].y + (corners[side + 1].y - corners[side].y) * part),
                    hex(0xFFC42E));
    }
    const Color dots[] = {hex(0xE8402E), hex(0x3FA0F0), hex(0xE8402E), hex(0x3FA0F0)};
    for (int i = 0; i < 4; ++i)
        canvas.body(circle(6.2).at(-21 + i * 14, -52), dots[i], FINE);
    canvas.body(heart(9).at(0, -37), hex(0xE8402E), FINE);
    canvas.soft(star(8, 20, 6).at(0, -88), hex(0xFFE27A, 0.6), 4);
    canvas.body(star(8, 15, 5.5, 0.5).at(0, -88), hex(0xFF5A3C), SLIM);
    canvas.fill(star(8, 7, 3).at(0, -88), hex(0xFFE27A));
}

void paintJunk(Canvas& canvas) {
    const Color sailColor = hex(0xE8523A);
    const auto sail = [&](double x, double width, double top, double bottom) {
        canvas.line(curve({{x, -10}, {x, top - 3}}), hex(0x6A4028), 2.2);
        const Shape cloth = polygon({{x - width * 0.42, bottom},
                                     {x - width * 0.36, top + 14},
                                     {x + width * 0.1, top},
                                     {x + width * 0.56, top + 18},
                                     {x + width * 0.6, bottom + 1}},
                                    3);
        canvas.body(cloth, sailColor, SLIM);
        canvas.within(cloth, [&] {
            // The battens run far beyond the cloth and are cut off at its edge. The middle sail,
            // from -100 to -17, gets seven of them, at -84 to -24.
            for (double y = top + 16; y < bottom; y += 10)
                canvas.line(curve({{x - width, y + 3}, {x + width, y - 1}}), darker(sailColor, 0.5), 1.1);
        });
    };
    // The middle sail comes last of the three to overlap the others. The masts go down to y = -10,
    // and the hull, painted after them, hides their feet.
    sail(-30, 36, -68, -18);
    sail(30, 34, -62, -20);
    sail(0, 50, -100, -17);
    Shape hull;
    hull.moveTo(-60, -26)
        .curveTo(-40, -12, 30, -12, 58, -22)
        .lineTo(48, 2)
        .curveTo(20, 6, -30, 6, -44, 2)
        .close();
    canvas.body(hull, hex(0xA4623A), SLIM);
    canvas.line(curve({{-54, -17}, {-20, -6}, {30, -6}, {54, -13}}), hex(0xFFC95A), 1.8);
    // The foam covers the bottom of the hull, so that the ship sits in the water.
    canvas.fill(ellipse(66, 5).at(2, 3), hex(0xD8F4FF, 0.85));
}

void paintWindmill(Canvas& canvas) {
    const Color thatch = hex(0x9A6E4A);
    canvas.body(polygon({{-24, 0}, {-20, -20}, {20, -20}, {24, 0}}, 1), hex(0xD9744E), SLIM);
    canvas.body(polygon({{-18, -22}, {-11, -66}, {11, -66}, {18, -22}}, 1), thatch, SLIM);
    // This gallery reaches from -24 to -20 and hides the gap between the base and the tower.
    canvas.body(box(48, 4, 1).at(0, -22), WHITE, FINE);
    canvas.body(twin({{0, -78}, {9, -74}, {13, -64}}), darker(thatch, 0.3), SLIM);
    for (const double y : {-34.0, -50.0})
        canvas.body(box(6, 8, 1).at(0, y), WHITE, FINE);
    canvas.fill(box(9, 13, 4).at(0, -7), hex(0x2E7A4E));
    for (int i = 0; i < 4; ++i) {
        // One arm is drawn upright and turned about the hub, to 22, 112, 202 and 292 degrees. The
        // .0 makes the sum a double; braces do not accept a variable int for one.
        canvas.placed({.x = 0, .y = -66, .degrees = 22.0 + i * 90}, [&] {
            // The cloth lies from x = 1 to 11, on one side of the spar only, so the four sails
            // seem to turn the same way.
            canvas.body(box(10, 32, 0.5).at(6, -26), hex(0xFFF4DC), FINE);
            for (int line = 0; line < 5; ++line)
                canvas.line(curve({{1, -14.0 - line * 6}, {11, -14.0 - line * 6}}), hex(0xB09070), 0.8);
            canvas.line(curve({{0, 0}, {0, -43}}), hex(0x6A4028), 2.2);
        });
    }
    // Covers the point where the four spars meet.
    canvas.body(circle(3.4).at(0, -66), hex(0xE8402E), FINE);
}

void paintKilimanjaro(Canvas& canvas) {
    Shape mountain;
    // The slopes end at -72 and -70 and a flat curve joins them, with its top at about -77. That
    // gives a broad summit in place of a peak.
    mountain.moveTo(-108, 0).curveTo(-76, -16, -58, -52, -36, -72).curveTo(-16, -80, 16, -78, 34, -70);
    mountain.curveTo(56, -52, 76, -16, 108, 0).close();
    canvas.body(mountain, hex(0x8F86B8), {.rim = 1, .depth = 8});
    canvas.within(mountain, [&] {
        canvas.fill(polygon({{-70, -90},
                             {70, -90},
                             {52, -46},
                             {36, -60},
                             {24, -50},
                             {10, -62},
                             {-4, -48},
                             {-16, -61},
                             {-30, -50},
                             {-44, -58}},
                            4),
                    Paint::along({-30, -80}, WHITE, {50, -50}, hex(0xD3D6F4)));
    });
}

// The statue with open arms on its steep green rock, and the loaf beside it in the bay.
void paintCorcovado(Canvas& canvas) {
    const Color forest = hex(0x4FA866);
    // The outline is given around x = 0 and moved to 70 afterwards. It comes before the green
    // hill, which hides its left foot: the loaf begins at 46 and the hill ends at 62.
    canvas.body(twin({{0, -38}, {13, -32}, {20, -12}, {24, 4}}).at(70, 0), mix(forest, hex(0xA08878), 0.5),
                {.rim = 1, .depth = 6});
    canvas.body(blob({{-70, 4}, {-46, -22}, {-26, -44}, {-8, -58}, {8, -58}, {22, -38}, {44, -16}, {62, 4}}),
                forest, {.rim = 1, .depth = 8});
    const Color stone = hex(0xFFF8EA);
    canvas.body(box(9, 7, 1).at(0, -59), hex(0xC9B8A0), FINE);
    canvas.body(polygon({{-4.4, -62}, {-3.6, -84}, {3.6, -84}, {4.4, -62}}, 1), stone, FINE);
    // Both arms are one shape that passes through the body, so no joints show at the shoulders.
    canvas.body(polygon({{-21, -84.5}, {-21, -81}, {-4, -77}, {4, -77}, {21, -81}, {21, -84.5}}, 1), stone,
                FINE);
    canvas.body(ellipse(2.6, 3.4).at(0, -89), stone, FINE);
}

// A panda with its bamboo, larger than life.
void paintPanda(Canvas& canvas) {
    const Color black = hex(0x3B3A4A);
    const Color fur = hex(0xFFFDF6);
    for (const double x : {-36.0, -28.0, 37.0}) {
        // The outer stem on the left is shorter than the other two. The leaves are counted down
        // from the top, so they follow it.
        const double top = x < -30 ? -84 : -96;
        canvas.line(curve({{x, 0}, {x + 1, top / 2}, {x - 1, top}}), hex(0x3E8F3A), 5);
        canvas.line(curve({{x, 0}, {x + 1, top / 2}, {x - 1, top}}), hex(0x7CCB4E), 3);
        for (int i = 0; i < 4; ++i) {
            const double side = i % 2 == 0 ? 1 : -1;
            canvas.body(leaf(6, 19).turned(side * 64).at(x + side * 9, top + 5 + i * 12), hex(0x58B848),
                        FINE);
        }
    }
    // The ears come before the head, which covers their lower halves.
    const Shape ear = circle(8).at(-16, -80);
    canvas.body(ear + ear.mirrored(), black, SLIM);
    canvas.body(ellipse(27, 27).at(0, -25), fur, SLIM);
    canvas.body(ellipse(25, 21).at(0, -62), fur, SLIM);
    // The patch is turned before it is mirrored, so the two lean in opposite directions.
    const Shape patch = ellipse(6, 7.6).turned(28).at(-10, -63);
    canvas.fill(patch + patch.mirrored(), black);
    for (const double side : {-1.0, 1.0}) {
        canvas.fill(circle(2.9).at(side * 9.4, -64), WHITE);
        // The pupils sit 0.4 closer to the middle than the whites, so the panda looks slightly
        // inwards.
        canvas.fill(circle(1.8).at(side * 9, -64), INK);
        canvas.body(ellipse(9, 15).turned(side * -38).at(side * 20, -34), black, SLIM);
        canvas.body(ellipse(11, 9).at(side * 17, -7), black, SLIM);
    }
    canvas.fill(ellipse(3.6, 2.6).at(0, -56), INK);
    canvas.line(curve({{-5, -51}, {-2, -49}, {0, -52}, {2, -49}, {5, -51}}), INK, 1.2);
}

void paintEiffelTower(Canvas& canvas) {
    const Color iron = hex(0xB98858);
    Shape tower;
    tower.moveTo(-27, 0)
        .curveTo(-14, -26, -6, -48, -2, -94)
        .lineTo(2, -94)
        .curveTo(6, -48, 14, -26, 27, 0)
        .lineTo(15, 0);
    tower.curveTo(9, -20, -9, -20, -15, 0).close();
    canvas.body(tower, iron, SLIM);
    canvas.within(tower, [&] {
        // The lattice lines run from edge to edge of the widest part, and the tower's shape trims
        // them. The last pair starts at 25 * 3.8 = 95, just above the tower's top at 94, so a
        // taller tower would need more steps.
        for (int i = 0; i < 26; ++i) {
            const double y = -i * 3.8;
            canvas.line(curve({{-28, y}, {28, y - 14}}), clear(darker(iron, 0.5), 0.6), 0.7);
            canvas.line(curve({{28, y}, {-28, y - 14}}), clear(darker(iron, 0.5), 0.6), 0.7);
        }
    });
    canvas.body(box(32, 4, 0.8).at(0, -22), lighter(iron, 0.3), FINE);
    canvas.body(box(19, 3.6, 0.8).at(0, -42), lighter(iron, 0.3), FINE);
    canvas.body(box(7, 3.4, 0.8).at(0, -86), lighter(iron, 0.3), FINE);
    canvas.line(curve({{0, -93}, {0, -101}}), darker(iron, 0.4), 1.4);
}
} // namespace

void paintLandmark(Canvas& canvas, int city) {
    // The order is the numbering of the cities: the first entry belongs to city 1 and the seventh,
    // the junk, to city 7. An entry put in the middle would shift the landmarks of all cities
    // after it. The array's type is deduced, so all painters need the same signature.
    constexpr std::array PAINTERS = {paintStatueOfLiberty, paintFuji,      paintIndiaGate, paintGreatWall,
                                     paintMoscowTower,     paintVegasSign, paintJunk,      paintWindmill,
                                     paintKilimanjaro,     paintCorcovado, paintPanda,     paintEiffelTower};
    // Cities count from 1, the array from 0. at() checks the range and throws std::out_of_range
    // for 13; 0 becomes -1, which turns into a huge unsigned index and throws as well.
    PAINTERS.at(city - 1)(canvas);
}
