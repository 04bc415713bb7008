/*
 * Builds five places of Rio out of solids and flat drawings, and joins them with the land, the
 * mountains on the horizon and the traffic in one table for makeCity. Each paint function reads
 * its sizes from byStage and adds parts with from(n) as the place grows through five stages.
 * Counts such as rows of houses or arches come from the same lists, so loops and positions follow
 * the stage. Distant parts are painted before near ones, because nothing else decides what covers
 * what.
 */
#include "art/city/city.h"

#include <algorithm>
#include <cmath>

namespace {
// The buildings
constexpr Color SAND = hex(0xFFE9B4);
constexpr Color PROMENADE = hex(0xF4F1EA);

// A cone of concrete with glass from the ground to the sky.
void paintMetropolitanCathedral(const Site& site) {
    site.ground(hex(0xA8DC78), PROMENADE);
    const double height = site.byStage({42, 70, 98, 120, 134});
    const double radius = site.byStage({24, 30, 34, 37, 38});
    site.plant({-38, 6, 3}, Plant::PALM, 0.9);
    site.cylinder({0, 0, 3}, radius + 3, 5, PROMENADE);
    // The top radius is 0.44 of the bottom one. The rings drawn below narrow by 0.56 over the full
    // height to match, so the two factors have to add up to 1.
    site.taper({0, 0, 8}, radius, radius * 0.44, height, hex(0xC9BDAE));
    site.upright({0, 0, 8}, [&](Canvas& canvas) {
        const double wide = radius * 0.99;
        // This gives twelve rings, from 0.08 up to 0.905 of the height. At the last stage the
        // lowest one is about 35.9 to each side, where the foot has a radius of 38.
        for (double part = 0.08; part < 0.96; part += 0.075) {
            const double at = wide * (1 - part * 0.56);
            // The middle point lies lower than the two ends by half the ring's half width, so each
            // line bends like the front of a round wall.
            canvas.line(curve({{-at, -height * part}, {0, -height * part + at * 0.5}, {at, -height * part}}),
                        hex(0x6A5A50, 0.45), 2.2);
        }
        const Color glass[] = {hex(0xF0503A), hex(0x3F8FE8), hex(0xFFC83A), hex(0x3FB060)};
        // The nine panes start 13 below the centre of the foot, because the front of a round base
        // appears lower than its centre. At a height of 134 each step is 136 / 9, about 15.1, of
        // which 1 stays free as a gap. Every pane is 0.28 narrower on each side than the one
        // below, so the strip tapers with the cone.
        for (int i = 0; i < 9; ++i)
            canvas.fill(polygon({{-5.4 + i * 0.28, 13.0 - i * (height + 2) / 9},
                                 {5.4 - i * 0.28, 13.0 - i * (height + 2) / 9},
                                 {5.1 - i * 0.28, 13.0 - (i + 1) * (height + 2) / 9 + 1},
                                 {-5.1 + i * 0.28, 13.0 - (i + 1) * (height + 2) / 9 + 1}}),
                        glass[i % 4]);
    });
    site.from(3).upright({0, 0, 8 + height}, [](Canvas& canvas) {
        canvas.line(curve({{0, 0}, {0, -20}}) + curve({{-6, -13}, {6, -13}}), WHITE, 2.6);
    });
    site.from(4).flag({20, 42, 3}, 38, hex(0x2FA050));
    site.from(5).plant({4, 36, 3}, Plant::FLOWERS, 1.1);
    site.plant({42, 20, 3}, Plant::PALM, 0.8);
}

// Houses up a hill, one above the other, each in a different colour.
void paintHillsideHouses(const Site& site) {
    site.ground(hex(0x7CC85E), hex(0xD8B890));
    const Color paints[] = {hex(0xFF8A5C), hex(0x4FC0D8), hex(0xFFD24A), hex(0xF06AA0),
                            hex(0x8FD05A), hex(0xA88AF0), hex(0xFFF0D0), hex(0x3F9FE0)};
    // byStage returns a floating-point value, and the rows are needed as a whole number for the
    // loop.
    const int rows = static_cast<int>(site.byStage({1, 3, 4, 5, 6}));
    int painted = 0;
    // The last row is the farthest and the tallest, so it has to be painted first for the lower
    // houses to stand in front of it.
    for (int row = rows - 1; row >= 0; --row) {
        // From the front, the rows hold 4, 4, 3, 3, 3 and 2 houses, 19 at the last stage. The
        // division by 2 drops the remainder. The lower limit of 1 takes effect only if there are
        // more than seven rows.
        const int count = std::max(1, (row >= 4 ? 7 - row : 4 - row / 2));
        for (int i = 0; i < count; ++i) {
            // Centres the row on 0: four houses lie at -34.5, -11.5, 11.5 and 34.5.
            const double along = (i - (count - 1) / 2.0) * 23;
            const double depth = 30 - row * 15;
            // The colour depends on row and place alone, so a house keeps it when more rows
            // appear. Within a row the steps of 5 modulo 8 give 0, 5, 2 and 7, so no two houses in
            // it match.
            const Color paint = paints[(row * 3 + i * 5) % 8];
            // Varies the roofs by 0 to 8 without random numbers, so each run gives the same
            // picture.
            const double bump = (row * 7 + i * 11) % 9;
            // A row runs diagonally across the site: x grows as much as y shrinks, and their sum
            // stays equal to depth. The last house in the front row stands at about (39.8, -9.8).
            // All houses start at ground level, and only their height makes the hill.
            const Spot foot = {depth / 2 + along * 0.72, depth / 2 - along * 0.72, 3};
            site.block(
                foot, {25, 25, 24 + row * 23 + bump}, paint,
                {.opening = Opening::WINDOW, .across = 12, .up = 15, .glass = hex(0x5F9FC8), .frame = WHITE});
            // The counter goes up for every house, whether or not it gets a tank. It starts with
            // the back row, so the tanks move when rows are added: in the front row they are on
            // houses 0 and 3 with one row, but on house 2 with three.
            if ((painted++ + row) % 3 == 0)
                site.cylinder({foot.x - 4, foot.y - 4, 27 + row * 23 + bump}, 4, 6, hex(0x3F8FD8));
        }
    }
    site.from(4).flag({0, -40, 3 + 23 * 5}, 40, hex(0xFFD24A));
    site.from(5).upright({34, 34, 40}, [](Canvas& canvas) {
        canvas.line(curve({{0, 0}, {-30, -12}, {-64, -12}}), hex(0x5A5A6A), 1);
        const Color shirts[] = {WHITE, hex(0xFF5A4A), hex(0xFFD24A), hex(0x4FB0F0)};
        // Each shirt hangs 13 further left and 2 higher than the last, so that they follow the
        // rope as it rises.
        for (int i = 0; i < 4; ++i)
            canvas.body(polygon({{-4, 0}, {4, 0}, {4, 9}, {-4, 9}}, 1).at(-10.0 - i * 13, -5.0 - i * 2),
                        shirts[i], {.rim = 0.7, .depth = 1.2});
    });
    site.plant({44, 40, 3}, Plant::PALM, 0.8);
}

void paintCopacabana(const Site& site) {
    site.ground(SAND, PROMENADE);
    // The pavement has a pattern of waves.
    site.flat({-33, 0, 3.7}, [](Canvas& canvas) {
        // The waves reach from -10 to 10, but the strip is only 17 wide, so clipping is what gives
        // it straight edges. The white box below is larger than the strip and leaves no bare rim.
        canvas.within(box(17, 80, 2), [&] {
            canvas.fill(box(20, 84), WHITE);
            for (double y = -44; y < 44; y += 9)
                canvas.line(curve({{-10, y}, {-5, y + 4}, {0, y}, {5, y - 4}, {10, y}}), hex(0x3A3A48), 3.4);
        });
    });
    site.flat({34, 0, 3.7}, [](Canvas& canvas) {
        canvas.fill(box(16, 80, 2), hex(0x2FC4E0));
        canvas.line(curve({{-8, -40}, {-5, -24}, {-9, -8}, {-5, 8}, {-9, 24}, {-7, 40}}), WHITE, 3);
    });
    // The Site passed in decides when a parasol appears. One is there from the start, and stages
    // 2, 3 and 4 add one each. The towel is laid out first so that the parasol stands over it.
    const auto parasol = [&](const Site& when, Spot foot, Color color) {
        when.flat({foot.x + 9, foot.y + 6, 3.8},
                  [&](Canvas& canvas) { canvas.fill(box(7, 16, 1), lighter(color, 0.3)); });
        when.upright(foot, [&](Canvas& canvas) {
            canvas.line(curve({{0, 0}, {2, -22}}), hex(0x7A5A4A), 1.8);
            // The outline ends at its starting point (-15, -17). It is kept in a variable because
            // it serves twice, as the body and as the clip for the stripes.
            Shape roof;
            roof.moveTo(-15, -17)
                .curveTo(-12, -32, 14, -34, 19, -20)
                .curveTo(12, -15, -6, -13, -15, -17)
                .close();
            canvas.body(roof, color, {.rim = 1, .depth = 2});
            // Both stripes start at the tip (2, -33) and run down to -10, past the lower edge of
            // the roof, and the clip cuts them off there.
            canvas.within(roof, [&] {
                for (const double x : {-9.0, 4.0})
                    canvas.fill(polygon({{2, -33}, {x, -10}, {x + 6.5, -10}}), WHITE);
            });
        });
    };
    site.from(2).plant({-22, -32, 3}, Plant::PALM, 1);
    parasol(site, {0, -18, 3}, hex(0xF0503A));
    parasol(site.from(2), {14, 10, 3}, hex(0x3F9FF0));
    parasol(site.from(3), {-12, 6, 3}, hex(0xFFC22E));
    parasol(site.from(4), {2, 32, 3}, hex(0x3FB068));
    site.from(3).upright({14, -34, 3}, [](Canvas& canvas) {
        // The second post stands 6 lower on the canvas than the first. Both lines of the net drop
        // by the same 6, so it seems to run across the sand at an angle.
        canvas.line(curve({{-13, 0}, {-13, -17}}) + curve({{13, 6}, {13, -11}}), hex(0x6A5A5A), 1.8);
        canvas.line(curve({{-13, -17}, {13, -11}}) + curve({{-13, -9}, {13, -3}}), WHITE, 1.4);
        canvas.body(circle(3.4).at(4, -26), hex(0xFFD24A), {.rim = 0.8, .depth = 1.4});
    });
    site.from(5).upright({35, 20, 4}, [](Canvas& canvas) {
        // The scale applies to everything painted inside, so hull and sails keep their proportions
        // when the boat is resized here.
        canvas.placed({.scale = 0.66}, [&] {
            canvas.body(polygon({{-15, -5}, {15, -5}, {10, 3}, {-10, 3}}, 2), hex(0xF0503A),
                        {.rim = 1, .depth = 2});
            canvas.body(polygon({{1, -7}, {1, -40}, {16, -11}}, 1), WHITE, {.rim = 1, .depth = 2});
            canvas.body(polygon({{-2, -9}, {-2, -33}, {-12, -11}}, 1), hex(0xFFD24A), {.rim = 1, .depth = 2});
        });
    });
    site.plant({-24, 40, 3}, Plant::PALM, 0.9);
}

// White arches, two on top of each other, and the yellow tram.
void paintLapaArches(const Site& site) {
    site.ground(hex(0xA8DC78), PROMENADE);
    const int tall = static_cast<int>(site.byStage({1, 2, 2, 2, 2}));
    const double length = site.byStage({52, 62, 80, 88, 88});
    // Each row of arches takes 29, and 5 more remain as wall above the top one: 34 for one row and
    // 63 for two.
    const double height = tall * 29 + 5;
    site.plant({-20, -34, 3}, Plant::PALM, 0.95);
    site.block({0, 0, 3}, {length, 15, height}, WHITE);
    site.onLeft({0, 7.5, 3}, [&](Canvas& canvas) {
        // Rounds down to whole arches, then shares the full length among them. A length of 52
        // gives 3 arches 17.3 apart, and 80 gives 5 that are 16 apart, so the row always fills the
        // wall.
        const int count = static_cast<int>(length / 15);
        for (int row = 0; row < tall; ++row)
            for (int i = 0; i < count; ++i) {
                const Shape arch = archway(length / count * 0.66, 23)
                                       .at((i - (count - 1) / 2.0) * length / count, -row * 29.0);
                // The gradient covers 60, enough for both rows, so the upper arches get more of
                // the first colour than the lower ones.
                canvas.fill(arch, Paint::down(-60, hex(0x7AA0B8), 0, hex(0xA8CCA0)));
                canvas.line(arch, hex(0xC8D0D8), 1.4);
            }
    });
    // This is the top of the wall, and the deck and both cars are placed from it. The deck is 3
    // thick, the cars float 2 above it, and their roofs start at rails + 20, where the 15 high
    // bodies end.
    const double rails = 3 + height;
    site.block({0, 0, rails}, {length + 2, 18, 3}, hex(0xEFE8DC));
    site.from(3).block(
        {8, 0, rails + 5}, {30, 11, 15}, hex(0xFFC22E),
        {.opening = Opening::WINDOW, .across = 7, .up = 13, .glass = hex(0xD8F2FF), .frame = WHITE});
    site.from(3).block({8, 0, rails + 20}, {34, 14, 3}, hex(0xF6F0E0));
    site.from(4).block(
        {-28, 0, rails + 5}, {22, 11, 15}, hex(0xFFC22E),
        {.opening = Opening::WINDOW, .across = 7, .up = 13, .glass = hex(0xD8F2FF), .frame = WHITE});
    site.from(4).block({-28, 0, rails + 20}, {26, 14, 3}, hex(0xF6F0E0));
    // The steps that somebody tiled in all colours
    for (int step = 4; step >= 0; --step) {
        // The step farthest back is also the highest and comes first. Step 4 has its front at y 20
        // and is 25 high; step 0 has it at y 40 and is 5 high.
        const double near = 40 - step * 5.0, up = 5;
        site.from(5).block({10, near - 2.5, 3}, {36, 5, (step + 1) * up}, PROMENADE);
        // Only the top 5 of each block gets tiles, because the next step covers the rest. The
        // colour moves on by one for each step, which makes diagonal stripes.
        site.from(5).onLeft({10, near, 3 + step * up}, [&](Canvas& canvas) {
            const Color tiles[] = {hex(0xF0503A), hex(0xFFD24A), hex(0x3FA860), hex(0x3F8FE8)};
            for (int i = 0; i < 6; ++i)
                canvas.fill(box(5.2, up - 1, 0.4).at(-15 + i * 6, -up / 2), tiles[(i + step) % 4]);
        });
    }
    site.plant({-22, 40, 3}, Plant::PALM, 0.85);
    site.from(2).plant({42, 26, 3}, Plant::BUSH, 0.9);
}

void paintMaracana(const Site& site) {
    site.ground(hex(0xC8D0D8), PROMENADE);
    const double height = site.byStage({12, 18, 24, 28, 30});
    const double wide = site.byStage({48, 58, 64, 68, 70});
    site.upright({0, 0, 4}, [&](Canvas& canvas) {
        // The stadium is drawn flat with ellipses instead of solids, so this one ratio sets how
        // steeply the viewer looks down on it. The bowl, ribs, stands and pitch all depend on it.
        const double deep = wide * 0.52;
        Shape bowl;
        // The foot is 0.94 of the width at the rim, so the walls lean outwards. A curve of this
        // kind reaches only three quarters of the way to its control points, so 1.2 brings the
        // bottom to 0.9 of deep, close to where the ribs start.
        bowl.moveTo(-wide * 0.94, 0)
            .curveTo(-wide * 0.94, deep * 1.2, wide * 0.94, deep * 1.2, wide * 0.94, 0);
        bowl.lineTo(wide, -height)
            .curveTo(wide, -height - deep * 1.3, -wide, -height - deep * 1.3, -wide, -height)
            .close();
        canvas.line(bowl, hex(0x4A5468), 2.4);
        canvas.fill(bowl, Paint::along({-wide, 0}, WHITE, {wide, 0}, hex(0xA8B4C4)));
        // The angles run from -1.52 to 1.52, just short of a right angle, so all 17 ribs stay on
        // the front half. Equal angles bring them closer together towards the sides, as on a round
        // wall.
        for (int i = -8; i <= 8; ++i) {
            const double x = wide * std::sin(i * 0.19);
            const double y = deep * 0.92 * std::cos(i * 0.19);
            canvas.line(curve({{x * 0.94, y}, {x, y - height}}), hex(0x7A90B0), 2);
        }
        canvas.line(ellipse(wide * 0.99, deep).at(0, -height), hex(0x4A5468), 2.2);
        canvas.fill(ellipse(wide * 0.98, deep * 0.98).at(0, -height),
                    Paint::along({-wide, 0}, WHITE, {wide, 0}, hex(0xD0DAE6)));
        // The stands go from the outside in, each smaller ellipse covering the middle of the last.
        // The inner ones also move down by 3 and 5, which makes the bowl look deep.
        canvas.fill(ellipse(wide * 0.72, deep * 0.68).at(0, -height), hex(0x2F78C8));
        canvas.fill(ellipse(wide * 0.66, deep * 0.6).at(0, -height + 3), hex(0xFFD24A));
        const Shape pitch = ellipse(wide * 0.52, deep * 0.44).at(0, -height + 5);
        canvas.fill(pitch, hex(0x4FB84A));
        canvas.within(pitch, [&] {
            // Five stripes, with gaps as wide as the stripes themselves. They are taller than the
            // pitch, as is the line through the centre, and the clip trims both to its edge.
            for (int i = -4; i <= 4; i += 2)
                canvas.fill(box(wide * 0.12, 60).at(i * wide * 0.12, -height), hex(0x6ACB5C));
            canvas.line(ellipse(wide * 0.12, deep * 0.12).at(0, -height + 5) +
                            curve({{0, -height - 30}, {0, -height + 40}}),
                        WHITE, 1.3);
        });
    });
    site.from(3).flag({-34, 26, 3}, 44, hex(0x2FA050));
    site.from(4).flag({34, 26, 3}, 44, hex(0xFFD24A));
    site.from(5).upright({38, 42, 3}, [](Canvas& canvas) {
        canvas.body(circle(8).at(0, -8), WHITE, {.rim = 1.1, .depth = 2.4});
        canvas.fill(star(5, 4, 2.6).at(0, -8), INK);
    });
    site.plant({-42, 42, 3}, Plant::PALM, 0.75);
}

// Members that are left out, such as plantCount, keep their defaults. Both roads contain the point
// (-20, 10), where the second branches off, so it has to be moved in both. The lake extends to x
// 400, past the ends of the roads at 380.
const City RIO = {
    .ground =
        {
            .city = 10,
            .grass = hex(0x6CCB5E),
            .soil = hex(0xB98A64),
            .water = hex(0x20B8D8),
            .shore = hex(0xFFE7A8),
            .road = hex(0xB8B4B0),
            .kerb = hex(0xFFFFFF),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    // The range is painted through a callback, so that paintHazy can apply its
                    // haze to all of it. Its outline starts and ends at -70 and peaks at -210, a
                    // little left of the middle.
                    paintHazy(canvas, 0.3, [&] {
                        paintRange(canvas, hex(0x58B078),
                                   {{-330, -70},
                                    {-250, -160},
                                    {-170, -170},
                                    {-90, -210},
                                    {0, -180},
                                    {90, -196},
                                    {230, -150},
                                    {330, -70}});
                    });
                },
            .landmark = {176, -132, 1.8, 0},
            .lakes =
                {{{-60, 128}, {40, 114}, {130, 112}, {210, 70}, {290, 20}, {400, 0}, {400, 240}, {-60, 240}}},
            .roads = {{{{-380, 60}, {-230, 84}, {-90, 74}, {-20, 10}, {60, -30}, {80, -100}, {76, -190}}, 24},
                      {{{-20, 10}, {80, 14}, {190, 10}, {290, -40}, {380, -60}}, 20}},
            .plants = {Plant::PALM, Plant::PALM, Plant::PALM, Plant::TREE, Plant::FLOWERS, Plant::BUSH},
        },
    .houses = {paintMetropolitanCathedral, paintHillsideHouses, paintCopacabana, paintLapaArches,
               paintMaracana},
    .traffic = {"bus", "redCar"},
};
} // namespace

// paris.cpp has a function with this same signature, so the two files belong in separate programs.
void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, RIO);
}
