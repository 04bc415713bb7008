/*
 * Paints five monuments of New Delhi and passes them, with ground and traffic, to makeCity. The
 * painters stack solids upwards from z = 3 and draw arches, flutes, petals and water on flat
 * canvases laid against a face, upright or on the ground. Sizes come from byStage with three
 * values, and from(2) or from(3) adds parts later, so the heights of upper parts are derived from
 * the stage's lower ones. Calls run roughly from back to front, since later paint covers earlier
 * paint. paintPavilion is shared by the corners of the tomb's roof.
 */
#include "art/city/city.h"

#include <array>
#include <cmath>

namespace {
constexpr Color SANDSTONE = hex(0xD8724E);
constexpr Color MARBLE = hex(0xFFF8EC);
constexpr Color GOLD = hex(0xF0B73A);

// A little dome on four columns, as they stand on every roof here.
void paintPavilion(const Site& site, Spot foot, double size, Color color) {
    // All measures are shares of size, so the parts stay joined at any scale. For 12 the columns
    // stand 4.32 from the middle and are 8.4 high, the slab ends at 10.08 and the dome starts
    // there, at 0.84 of the size. The dome is marble whatever the color.
    const double reach = size * 0.36;
    site.columns({foot.x - reach, foot.y - reach, foot.z}, {foot.x + reach, foot.y - reach, foot.z}, 2,
                 size * 0.7, color, size * 0.09);
    site.columns({foot.x - reach, foot.y + reach, foot.z}, {foot.x + reach, foot.y + reach, foot.z}, 2,
                 size * 0.7, color, size * 0.09);
    site.block({foot.x, foot.y, foot.z + size * 0.7}, {size * 1.1, size * 1.1, size * 0.14}, color);
    site.dome({foot.x, foot.y, foot.z + size * 0.84}, size * 0.42, size * 0.5, MARBLE);
}

void paintQutubMinar(const Site& site) {
    site.ground(hex(0xB8D66A), hex(0xE8C9A0));
    // One, three or five storeys. The loop carries z and radius from one storey to the next, so
    // the dome lands on top for each count.
    const int floors = static_cast<int>(site.byStage({1, 3, 5}));
    site.block({0, 0, 3}, {58, 58, 6}, hex(0xE8C9A0));
    double z = 9;
    double radius = 19;
    for (int floor = 0; floor < floors; ++floor) {
        // The storeys shrink by 5: 41, 36, 31, 26 and 21. The formula stays positive for at most
        // nine of them.
        const double height = 41 - floor * 5;
        const Color color = floor < 3 ? SANDSTONE : floor == 3 ? MARBLE : lighter(SANDSTONE, 0.2);
        site.taper({0, 0, z}, radius, radius * 0.84, height, color);
        site.upright({0, 0, z}, [&](Canvas& canvas) {
            // Seven flutes, spread over 0.84 of the radius to both sides and drawn together by
            // 0.84 at the top, as the wall itself tapers. The i * i term lifts the outer ones by
            // up to 4.5, so their ends follow a curve and the shaft looks round.
            for (int i = -3; i <= 3; ++i) {
                const double x = i * radius * 0.28;
                canvas.line(curve({{x, 5 - i * i * 0.5}, {x * 0.84, -height + 4 - i * i * 0.5}}),
                            hex(0x7A2F20, 0.4), 1.2);
            }
            for (const double part : {0.35, 0.7})
                canvas.line(curve({{-radius * 0.96, -height * part},
                                   {0, -height * part + radius * 0.42},
                                   {radius * 0.96, -height * part}}),
                            lighter(SANDSTONE, 0.5), 1.8);
        });
        // The balcony is 5 thick and starts 2 below the storey's end, which covers the tops of the
        // flutes. Its upper side is the 3 added afterwards. The first storey runs from 9 to 50,
        // its balcony from 48 to 53, and the next storey starts at 53.
        z += height;
        site.cylinder({0, 0, z - 2}, radius * 0.98, 5, lighter(color, 0.35));
        z += 3;
        // The next storey begins narrower than the 0.84 at which this one ended, so a ledge
        // remains at each balcony.
        radius *= 0.8;
    }
    site.dome({0, 0, z}, radius * 0.9, 8, MARBLE);
    site.plant({40, 36, 3}, Plant::TREE, 0.7);
    site.from(2).plant({-38, 38, 3}, Plant::PALM, 0.8);
    site.from(2).block({36, -30, 3}, {16, 16, 14}, SANDSTONE,
                       {.opening = Opening::ARCH, .across = 14, .up = 13});
}

// Four lawns between channels of water.
void paintMughalGarden(const Site& site) {
    site.ground(hex(0x8ECF5C), hex(0xF0D6B0));
    // The drawing lies at 3.6, slightly above the ground's 3, where the solids stand.
    site.flat({0, 0, 3.6}, [&](Canvas& canvas) {
        const Shape channels = box(80, 12) + box(12, 80);
        canvas.line(channels, hex(0xF0D6B0), 3);
        canvas.fill(channels, hex(0x4FC0EE));
        for (const double x : {-24.0, 24.0})
            for (const double y : {-24.0, 24.0}) {
                canvas.fill(box(26, 26, 3).at(x, y), hex(0x6FBE4C));
                // Twelve flowers in four columns and three rows: i % 4 picks the column and the
                // whole-number division i / 4 the row. The mask keeps the colour index between 0
                // and 3 for negative sums as well; -47 & 3 is 1, while -47 % 4 would be -3 and
                // point outside the array.
                for (int i = 0; i < 12; ++i)
                    canvas.fill(circle(2).at(x - 10 + i % 4 * 6.7, y - 8 + i / 4 * 8),
                                std::array{hex(0xFF5A7A), hex(0xFFD24A), hex(0xFF9A3A),
                                           WHITE}[(i + static_cast<int>(x + y)) & 3]);
            }
    });
    for (const double x : {-38.0, 0.0, 38.0})
        site.from(2).plant({x, -40, 3}, Plant::POPLAR, 0.75);
    site.from(3).block({-2, -34, 3}, {34, 14, 5}, SANDSTONE);
    site.from(3).columns({-16, -30, 8}, {12, -30, 8}, 4, 15, MARBLE, 1.8);
    site.from(3).block({-2, -34, 23}, {38, 18, 4}, SANDSTONE);
    site.from(3).dome({-2, -34, 27}, 9, 13, MARBLE);
    site.from(2).plant({-40, 0, 3}, Plant::POPLAR, 0.75);
    site.cylinder({0, 0, 3}, 11, 4, MARBLE);
    site.from(2).cylinder({0, 0, 7}, 4, 8, MARBLE);
    // The water starts 1 above whatever carries it: the basin ends at 7 in the first stage, and
    // the pillar added in the second ends at 15.
    site.upright({0, 0, site.byStage({8, 16, 16})}, [&](Canvas& canvas) {
        const double height = site.byStage({12, 22, 32});
        // The jets lose 14 percent of their height per step from the middle. With 32 the five
        // reach 23.04, 27.52, 32, 27.52 and 23.04, and they land up to 10 to the side.
        for (int i = -2; i <= 2; ++i)
            canvas.line(curve({{0, 0}, {i * 2.4, -height * (1 - std::abs(i) * 0.14)}, {i * 5.0, 4}}),
                        clear(hex(0xE4F8FF), 0.95), 1.9);
    });
    site.from(2).plant({40, 12, 3}, Plant::POPLAR, 0.75);
    site.plant({38, 38, 3}, Plant::FLOWERS, 1);
}

void paintHumayunsTomb(const Site& site) {
    site.ground(hex(0xB8D66A), hex(0xF0D6B0));
    const Wall niches = {
        .opening = Opening::ARCH, .across = 13, .up = 16, .glass = hex(0x8A3E2C), .frame = MARBLE};
    site.block({0, 0, 3}, {80, 80, 14}, SANDSTONE, niches);
    const double height = site.byStage({26, 36, 46});
    const double size = site.byStage({40, 52, 56});
    site.from(3).block({-24, -24, 17}, {16, 16, 30}, SANDSTONE);
    // The spacing of the arches is a share of the wall, so their number stays about three across
    // and two up while the building grows.
    site.block({0, 0, 17}, {size, size, height}, SANDSTONE,
               {.opening = Opening::ARCH,
                .across = size / 3.2,
                .up = height / 2.1,
                .glass = hex(0x8A3E2C),
                .frame = MARBLE});
    // One painter serves both visible faces, as the plan is square. Its origin is the bottom
    // middle of a face; the panel is 5 higher than the wall and so rises above the roof line.
    const auto gate = [&](Canvas& canvas) {
        canvas.fill(box(size * 0.46, height + 5).at(0, -height / 2 - 2.5), lighter(SANDSTONE, 0.12));
        canvas.line(box(size * 0.46, height + 5).at(0, -height / 2 - 2.5), MARBLE, 1.8);
        canvas.fill(archway(size * 0.32, height * 0.82), hex(0x7A3426));
        canvas.line(archway(size * 0.32, height * 0.82), MARBLE, 1.6);
    };
    site.onLeft({0, size / 2, 17}, gate);
    site.onRight({size / 2, 0, 17}, gate);
    const double roof = 17 + height;
    // A pavilion of size 12 has a slab 13.2 wide. Set in by 7, it stays 0.4 inside the edge of the
    // roof.
    const double corner = size / 2 - 7;
    {
        // The rear pavilions come before the drum and the dome and the front ones after them, so
        // that the dome stands between the pairs.
        paintPavilion(site.from(2), {-corner, -corner, roof}, 12, SANDSTONE);
        paintPavilion(site.from(2), {corner, -corner, roof}, 12, SANDSTONE);
        site.cylinder({0, 0, roof}, size * 0.27, 11, MARBLE,
                      {.opening = Opening::ARCH, .across = 8, .up = 10, .glass = hex(0xB8C4D0)});
        site.dome({0, 0, roof + 11}, size * 0.34, size * 0.7, MARBLE);
        // Starts 1 below the top of the dome, which ends at roof + 11 + size * 0.7, so that the
        // two join.
        site.taper({0, 0, roof + 10 + size * 0.7}, 1.6, 0.4, 11, GOLD);
        paintPavilion(site.from(2), {-corner, corner, roof}, 12, SANDSTONE);
        paintPavilion(site.from(2), {corner, corner, roof}, 12, SANDSTONE);
    }
    site.plant({44, 44, 3}, Plant::BUSH, 0.8);
}

// Petals of marble over blue pools.
void paintLotusTemple(const Site& site) {
    site.ground(hex(0xA6D868), hex(0xF6E2C2));
    site.flat({0, 0, 3.6}, [](Canvas& canvas) {
        canvas.fill(circle(39), hex(0xF6E2C2));
        canvas.fill(circle(35), hex(0x4FC0EE));
    });
    site.cylinder({0, 0, 3}, 25, 6, MARBLE);
    site.upright({0, 0, 12}, [&](Canvas& canvas) {
        const double size = site.byStage({0.6, 0.92, 1.3});
        // Draws one petal, its base at x and its tip at height, leaning by an angle in degrees.
        // The outline is built around 0, turned and only then moved; turning after the move would
        // swing the petal around the canvas origin instead of its own base.
        const auto petal = [&](double x, double angle, double width, double height) {
            Shape shape;
            shape.moveTo(-width * 0.42, 0)
                .curveTo(-width * 0.72, -height * 0.5, -width * 0.2, -height * 0.8, 0, -height);
            shape.curveTo(width * 0.2, -height * 0.8, width * 0.72, -height * 0.5, width * 0.42, 0).close();
            const Shape placed = shape.turned(angle).at(x, 0);
            canvas.line(placed, hex(0x8A9AB8), 1.8);
            canvas.fill(placed,
                        Paint::along({x - width * 0.5, 0}, WHITE, {x + width * 0.6, 0}, hex(0xC6D4EA)));
            // The rib is worked out by hand and needs radians, hence the factor 0.01745. For
            // petal(30, 48, 26, 36) it ends near (54.1, -20.7), short of the tip.
            canvas.line(curve({{x, -4},
                               {x + height * 0.9 * std::sin(angle * 0.01745),
                                -height * 0.86 * std::cos(angle * 0.01745)}}),
                        hex(0xB8C6DE), 0.9);
        };
        canvas.placed({.scale = size}, [&] {
            // The order sets the depth: the tall petals go first and the short ones of 38 and 30
            // last, in front of their feet.
            petal(0, 0, 34, 74);
            petal(-13, -9, 32, 68);
            petal(13, 9, 32, 68);
            petal(-24, -24, 30, 54);
            petal(24, 24, 30, 54);
            petal(-8, -5, 32, 52);
            petal(10, 7, 32, 50);
            petal(-30, -48, 26, 36);
            petal(30, 48, 26, 36);
            petal(0, 0, 36, 38);
            petal(-19, -26, 28, 30);
            petal(19, 26, 28, 30);
        });
    });
    site.from(2).plant({-38, 40, 3}, Plant::PALM, 0.75);
}

void paintRedFort(const Site& site) {
    site.ground(hex(0xE6C79A), hex(0xF6E2C2));
    const double height = site.byStage({32, 48, 62});
    const Wall arches = {.opening = Opening::ARCH,
                         .across = 11,
                         .up = 19,
                         .foot = 4,
                         .glass = hex(0x7A2F26),
                         .frame = hex(0xF0A880)};
    site.from(3).block({-8, -22, 3}, {30, 22, 30}, MARBLE,
                       {.opening = Opening::ARCH, .across = 9, .up = 22, .glass = hex(0xB8A8A0)});
    site.from(3).dome({-8, -22, 33}, 10, 17, MARBLE);
    site.from(2).plant({26, -28, 3}, Plant::TREE, 0.8);
    site.block({0, 8, 3}, {84, 14, height * 0.62}, SANDSTONE, arches);
    // Twelve small posts stand on the wall like battlements. Their z repeats the wall's 3 + height
    // * 0.62, so both have to change together.
    site.columns({-38, 13, 3 + height * 0.62}, {38, 13, 3 + height * 0.62}, 12, 6, lighter(SANDSTONE, 0.15),
                 2.2);
    site.block({9, 14, 3}, {34, 20, height}, SANDSTONE);
    site.onLeft({9, 24, 3}, [&](Canvas& canvas) {
        canvas.line(archway(18, height * 0.76), MARBLE, 3);
        canvas.fill(archway(18, height * 0.76), hex(0x6A2A22));
    });
    for (int i = -2; i <= 2; ++i)
        site.from(2).dome({9 + i * 5.6, 20, 3 + height}, 2.8, 8, MARBLE);
    // The towers stand 19 to either side of the gate's middle at x = 9.
    for (const double x : {-10.0, 28.0}) {
        site.cylinder({x, 22, 3}, 8.5, height + 5, SANDSTONE,
                      {.opening = Opening::ARCH,
                       .across = 9,
                       .up = 18,
                       .glass = hex(0x7A2F26),
                       .frame = hex(0xF0A880)});
        site.cylinder({x, 22, 8 + height}, 10.5, 4, lighter(SANDSTONE, 0.25));
        site.from(2).columns({x - 4, 24, 12 + height}, {x + 4, 24, 12 + height}, 3, 9, MARBLE, 1.3);
        // In the first stage the dome sits on the platform, which ends at height + 12. From the
        // second on, columns 9 high stand between them and lift it to height + 21; the finial
        // rises by the same 9.
        site.dome({x, 22, height + site.byStage({12, 21, 21})}, 8, 13, MARBLE);
        site.taper({x, 22, height + site.byStage({24, 33, 33})}, 1, 0.3, 7, GOLD);
    }
    site.from(3).flag({9, 14, 3 + height}, 46, hex(0xFF9A3A));
    site.plant({42, 40, 3}, Plant::BUSH, 0.8);
    site.from(2).plant({-28, 32, 3}, Plant::FLOWERS, 1);
}

const City NEW_DELHI = {
    .ground =
        {
            .city = 3,
            .grass = hex(0xB9D35C),
            .soil = hex(0xC9855A),
            .shore = hex(0xE8A878),
            .road = hex(0xD98E62),
            .kerb = hex(0xF6DEB8),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.35, [&] {
                        paintRange(canvas, hex(0xE0B070),
                                   {{-330, -70},
                                    {-230, -168},
                                    {-110, -186},
                                    {20, -176},
                                    {140, -200},
                                    {250, -166},
                                    {330, -70}});
                    });
                },
            .landmark = {206, -128, 1.45, 0},
            .rivers = {{{{-380, -10}, {-250, 6}, {-160, 64}, {-60, 100}, {-20, 210}}, 44}},
            .roads =
                {{{{-380, 60}, {-270, 96}, {-130, 130}, {20, 120}, {60, 30}, {110, -30}, {260, 20}, {380, 6}},
                  24},
                 {{{110, -30}, {90, -60}, {-40, -80}, {-70, -190}}, 20}},
            .plants = {Plant::PALM, Plant::TREE, Plant::TREE, Plant::FLOWERS, Plant::BUSH, Plant::FLOWERS},
        },
    .houses = {paintQutubMinar, paintMughalGarden, paintHumayunsTomb, paintLotusTemple, paintRedFort},
    .traffic = {"rickshaw", "bus", "rickshaw"},
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, NEW_DELHI);
}
