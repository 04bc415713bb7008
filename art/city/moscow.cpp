/*
 * Paints Moscow in the snow: five buildings, the colours of its ground and a range on the horizon,
 * gathered in the table that makeArt passes to makeCity. Each building is a stack of solids, and
 * the foot of a part is the sum of the heights below it. Parts also come and go: from starts one
 * at a stage, only keeps it to certain stages, and so a plain early form can give way to a richer
 * one in the same place. Shapes that a building repeats are local lambdas; some take the Site to
 * build on, and with it the stages in which they appear.
 */
#include "art/city/city.h"

namespace {
// The buildings
constexpr Color RED = hex(0xC8443A);
constexpr Color GOLD = hex(0xF2BE42);
constexpr Color CREAM = hex(0xF7E8C8);
constexpr Color SNOW = hex(0xF6FAFF);
constexpr Color ICE = hex(0xB4D2F2);
constexpr Color WARM = hex(0xFFCB5A); // lit windows
constexpr Color GREEN = hex(0x4FA67C);

// Shops under a roof of glass.
void paintGumArcade(const Site& site) {
    site.ground(SNOW, ICE);
    const Wall arches = {.opening = Opening::ARCH, .across = 11, .up = 18, .glass = WARM, .frame = WHITE};
    const double height = site.byStage({26, 36, 48, 56});
    const double width = site.byStage({52, 64, 76, 76});
    site.block({0, 0, 3}, {width, 54, height}, CREAM, arches);
    // This slab is 4 thick, so whatever stands on the roof starts at 3 + height + 4, the 7 +
    // height below.
    site.block({0, 0, 3 + height}, {width + 4, 58, 4}, lighter(CREAM, 0.4));
    site.from(2).gable({0, 0, 7 + height}, {width - 6, 26, 16}, hex(0x9FD4EE), CREAM);
    // The snowy roof is for stage 1 alone, as the glass one takes its place from stage 2.
    site.only(1).hip({0, 0, 7 + height}, {width, 52, 12}, SNOW, 0.5);
    site.from(3).upright({0, 0, 7 + height}, [](Canvas& canvas) {
        for (int i = -3; i <= 3; ++i) {
            // The ribs follow the near slope of the glass roof, which is 26 deep and 16 high, and
            // stay one point inside it. The outer ones are at 28.2 to each side, within the roof's
            // 35 at these stages.
            const Point foot = seen({i * 9.4, 12, 0}), top = seen({i * 9.4, 0, 15});
            canvas.line(curve({foot, top}), clear(WHITE, 0.9), 1.2);
        }
    });
    // The far pair of turrets comes before the near pair. They keep 8 points from the ends of the
    // roof, so a width of 76 puts them at x = -30 and 30.
    for (const double y : {-20.0, 20.0})
        for (const double x : {-width / 2 + 8, width / 2 - 8}) {
            site.from(3).block({x, y, 7 + height}, {13, 13, 10}, CREAM);
            site.from(3).hip({x, y, 17 + height}, {16, 16, 20}, GREEN);
            // The turret is 10 of wall and 20 of roof, which ends at 37 + height, so the lamp is
            // one point above the tip.
            site.from(4).lamp({x, y, 38 + height}, 1.6, GOLD);
        }
    site.from(4).flag({0, 0, 23 + height}, 18, RED);
    site.plant({40, 40, 3}, Plant::LAMP, 0.9);
    site.from(2).plant({-40, 42, 3}, Plant::SNOWY_PINE, 0.75);
}

void paintSaintBasilsCathedral(const Site& site) {
    site.ground(SNOW, ICE);
    const Wall arches = {.opening = Opening::ARCH, .across = 10, .up = 16, .glass = WARM, .frame = WHITE};
    // Stacks a shaft, a white ring of 4, a narrower neck of 5 and the onion, which therefore
    // starts 9 above the shaft. The widths follow the radius, so 8.5 gives a ring of 10.1 and an
    // onion about 8 wide to each side and 24.65 high. The Site passed in decides at which stages
    // the tower stands.
    const auto tower = [&](const Site& when, Spot foot, double radius, double height, Color color,
                           Color stripes) {
        when.cylinder(foot, radius, height, RED,
                      {.opening = Opening::ARCH, .across = 9, .up = 17, .glass = WARM, .frame = WHITE});
        when.cylinder({foot.x, foot.y, foot.z + height}, radius + 1.6, 4, WHITE);
        when.cylinder({foot.x, foot.y, foot.z + height + 4}, radius * 0.6, 5, GREEN);
        when.onion({foot.x, foot.y, foot.z + height + 9}, radius * 0.94, radius * 2.9, color, stripes);
    };
    // The base is 15 high from z = 3, which is why the towers have their feet at 18.
    site.block({0, 0, 3}, {72, 72, 15}, hex(0xD8604C), arches);
    const double grown = site.byStage({0, 10, 22, 30});
    tower(site.from(2), {-4, -28, 18}, 8.5, 30 + grown, hex(0x3E8FE0), WHITE);
    tower(site.from(2), {-28, -4, 18}, 8.5, 34 + grown, hex(0x3FA860), hex(0xFFD84A));
    // Stage 1 has a low block with one onion in the middle. Its top is at 18 + 18 = 36, and the
    // great tower replaces both from stage 2.
    site.only(1).block({0, 0, 18}, {30, 30, 18}, RED, arches);
    site.only(1).onion({0, 0, 36}, 13, 34, hex(0x3FA860), hex(0xFFD84A));
    // This is the z of the great tower's upper edge, not its height, so the shaft is top - 18
    // high. The ring of 4 follows, and the spire starts at top + 4.
    const double top = site.byStage({0, 56, 76, 92});
    site.from(2).cylinder({0, 0, 18}, 15, top - 18, RED,
                          {.opening = Opening::ARCH, .across = 10, .up = 20, .glass = WARM, .frame = WHITE});
    site.from(2).cylinder({0, 0, top}, 17, 4, WHITE);
    site.from(2).taper({0, 0, top + 4}, 15, 4, site.byStage({0, 36, 52, 64}), hex(0xE86A4A));
    site.from(3).upright({0, 0, top + 4}, [&](Canvas& canvas) {
        // Each stripe is 9 points above the last and 1.4 shorter at both ends, as the spire
        // narrows. The middle hangs 4 lower than the ends, so the stripe seems to bend around the
        // near side.
        for (int i = 0; i < 6; ++i)
            canvas.line(curve({{-12 + i * 1.4, 4.0 - i * 9}, {0, 8.0 - i * 9}, {12 - i * 1.4, 4.0 - i * 9}}),
                        i % 2 == 0 ? WHITE : GREEN, 1.8);
    });
    // The spire ends at top + 40, top + 56 and top + 68. The onion starts 2 points lower each
    // time, so that it sits over the tip without a gap.
    site.from(2).onion({0, 0, top + site.byStage({0, 38, 54, 66})}, 6.4, 20, GOLD, lighter(GOLD, 0.4));
    tower(site.from(3), {28, -10, 18}, 8, 22 + grown, hex(0xE84A5A), hex(0xFFF0D8));
    tower(site.from(3), {-10, 28, 18}, 8, 20 + grown, hex(0x8A5AD0), hex(0xFFD84A));
    tower(site.from(4), {26, 26, 18}, 9.5, 26, hex(0x2FA8B8), hex(0xFF9A4A));
    // The same corner as the line above, so the stages must not overlap: a small tower up to stage
    // 3, the larger one at stage 4.
    tower(site.only(1, 3), {26, 26, 18}, 8, 12, hex(0x2FA8B8), hex(0xFF9A4A));
    site.plant({44, -16, 3}, Plant::SNOWY_PINE, 0.75);
}

// A house of logs, carved around the windows.
void paintWoodenIzba(const Site& site) {
    site.ground(SNOW, ICE);
    const Color log = hex(0xC98A4E);
    const Wall windows = {
        .opening = Opening::WINDOW, .across = 19, .up = 24, .glass = WARM, .frame = hex(0x4FB0E0)};
    // Builds walls, log lines and roof from one set of sizes. The roof is 10 wider and deeper than
    // the walls, so the eaves stand out 5 on each side, and its height follows the depth: 38 gives
    // 23.56.
    const auto house = [&](const Site& when, Spot foot, double x, double y, double height, Color roof) {
        when.block(foot, {x, y, height}, log, windows);
        const auto logs = [=](double width) {
            return [=](Canvas& canvas) {
                // A line every 5 points from 4 above the foot, stopping short of the top of the
                // wall. A height of 22 has lines at 4, 9, 14 and 19.
                for (double up = -4; up > -height; up -= 5)
                    canvas.line(curve({{-width / 2, up}, {width / 2, up}}), clear(darker(log, 0.6), 0.3), 1);
            };
        };
        when.onLeft({foot.x, foot.y + y / 2, foot.z}, logs(x));
        when.onRight({foot.x + x / 2, foot.y, foot.z}, logs(y));
        when.gable({foot.x, foot.y, foot.z + height}, {x + 10, y + 10, y * 0.62}, roof, log, true);
    };
    site.plant({-34, -34, 3}, Plant::SNOWY_PINE, 0.75);
    house(site.from(3), {-16, -18, 3}, 40, 34, 34, SNOW);
    house(site, {4, 8, 3}, site.byStage({36, 46, 50, 50}), 38, site.byStage({22, 24, 26, 26}), SNOW);
    // The chimney starts at 46, inside the roof, whose ridge is between 50 and 53 at these stages.
    // Its top at 62 is the foot of the smoke.
    site.from(2).block({-10, 4, 46}, {8, 8, 16}, RED);
    site.from(2).upright({-10, 4, 62}, [](Canvas& canvas) {
        // Each puff is further right and higher than the last, larger and fainter: the radius goes
        // from 4 to 7.6 and the strength from 0.8 to 0.4.
        for (int i = 0; i < 3; ++i)
            canvas.fill(circle(4.0 + i * 1.8).at(3.0 + i * 5, -5.0 - i * 8), clear(WHITE, 0.8 - i * 0.2));
    });
    // Each of these dolls fits into the next one.
    const auto doll = [&](Spot foot, double scale, Color scarf) {
        site.from(4).upright(foot, [&](Canvas& canvas) {
            // The scale works from the foot of the doll, so a small one still stands on the
            // ground.
            canvas.placed({.scale = scale}, [&] {
                // The points give the right half alone, from the top of the head to the foot. Both
                // ends have x = 0, so the two halves close.
                canvas.body(twin({{0, -40}, {9, -36}, {9, -26}, {14, -14}, {10, 0}, {0, 2}}), scarf,
                            {.rim = 1.2, .depth = 3});
                canvas.fill(ellipse(6.4, 6.8).at(0, -29), hex(0xFFE4C8));
                for (const double side : {-1.0, 1.0}) {
                    canvas.fill(circle(1.1).at(side * 2.6, -29.5), INK);
                    canvas.fill(circle(1.4).at(side * 3.8, -26.6), hex(0xFF9A8A));
                }
                canvas.fill(ellipse(8, 8.4).at(0, -10), hex(0xFFF0D0));
                canvas.fill(star(5, 5, 2.8).at(0, -10), hex(0xE8402E));
            });
        });
    };
    doll({40, 18, 3}, 0.62, hex(0x3F8FE8));
    doll({41, 30, 3}, 0.78, GOLD);
    doll({36, 43, 3}, 0.95, RED);
    site.plant({-40, 40, 3}, Plant::SNOWMAN, 0.9);
}

void paintBolshoiTheatre(const Site& site) {
    site.ground(SNOW, ICE);
    const double height = site.byStage({28, 36, 40, 42});
    const Wall windows = {.opening = Opening::TALL, .across = 11, .up = 20, .glass = WARM, .frame = WHITE};
    site.block({0, -8, 3}, {62, 50, height + site.byStage({0, 0, 12, 14})}, CREAM, windows);
    site.from(3).gable({0, -8, 3 + height + 13}, {66, 54, 16}, GREEN, CREAM, false);
    site.only(1, 2).hip({0, -8, 3 + height}, {66, 54, 12}, SNOW, 0.3);
    site.block({0, 24, 3}, {60, 16, 4}, WHITE);
    // The columns stand on the step, whose top is at 3 + 4 = 7. Being height - 6 high, they end at
    // 1 + height, just where the beam above them starts.
    site.columns({-25, 30, 7}, {25, 30, 7}, static_cast<int>(site.byStage({4, 6, 8, 8})), height - 6, WHITE,
                 2.4);
    site.block({0, 24, 1 + height}, {62, 20, 5}, WHITE);
    site.gable({0, 24, 6 + height}, {62, 20, 15}, GREEN, CREAM, false);
    site.from(2).onLeft({0, 34, 8 + height}, [](Canvas& canvas) { canvas.fill(circle(3).at(0, -4), GOLD); });
    // A golden lyre over the portico
    site.from(4).upright({0, 32, height + 20}, [](Canvas& canvas) {
        // One arm is enough, as its mirror image makes the other. The wide dark line goes first,
        // then the strings, then the narrower gold, which covers the ends of the strings and
        // leaves a dark edge.
        const Shape arm = curve({{3, -2}, {10, -9}, {6, -18}, {11, -26}});
        canvas.line(arm + arm.mirrored(), darker(GOLD, 0.6), 5.4);
        for (const double x : {-3.0, 0.0, 3.0})
            canvas.line(curve({{x, -4}, {x, -21}}), GOLD, 1.2);
        canvas.line(arm + arm.mirrored(), GOLD, 3.4);
        canvas.body(box(16, 3, 1.2).at(0, -21), GOLD, {.rim = 0.8, .depth = 1});
        canvas.body(box(13, 5, 1.5).at(0, -1), GOLD, {.rim = 0.8, .depth = 1.4});
    });
    site.plant({42, 40, 3}, Plant::LAMP, 0.9);
    site.from(2).plant({-42, 36, 3}, Plant::LAMP, 0.9);
}

void paintSpasskayaTower(const Site& site) {
    site.ground(SNOW, ICE);
    const double height = site.byStage({32, 40, 44, 46});
    const auto wall = [&](Spot foot, Spot size) {
        site.block(foot, size, RED);
        // Five battlements along the longer side, with the outer ones centred 4 points from its
        // ends. A wall of 22 by 14 runs along x and has them from -7 to 7 around its middle; along
        // y they stay at 0.
        for (int i = 0; i < 5; ++i)
            site.block({foot.x + (size.x > size.y ? -size.x / 2 + 4 + i * (size.x - 8) / 4 : 0),
                        foot.y + (size.x > size.y ? 0 : -size.y / 2 + 4 + i * (size.y - 8) / 4),
                        foot.z + size.z},
                       {4.6, 4.6, 6}, RED);
    };
    wall({-32, 0, 3}, {22, 14, 22});
    site.block({0, 0, 3}, {36, 36, height}, RED,
               {.opening = Opening::ARCH, .across = 14, .up = 26, .foot = 22, .glass = WARM, .frame = WHITE});
    // The gate is 22 high, and the windows of this block start at 22 to leave it free. The dark
    // filling comes after the white line and covers its inner half.
    site.onLeft({0, 18, 3}, [](Canvas& canvas) {
        canvas.line(archway(15, 22), WHITE, 2.4);
        canvas.fill(archway(15, 22), hex(0x5A2A2A));
    });
    wall({32, 0, 3}, {22, 14, 22});
    site.block({0, 0, 3 + height}, {40, 40, 4}, WHITE);
    const double clock = 7 + height;
    site.from(2).block({0, 0, clock}, {27, 27, 25}, RED);
    // The centre is at -12.5, half the height of the clock's block of 25. The same face serves
    // both visible walls, which lie 13.5 from the middle.
    const auto face = [](Canvas& canvas) {
        canvas.fill(circle(10.6).at(0, -12.5), GOLD);
        canvas.fill(circle(8.6).at(0, -12.5), hex(0x2A2A38));
        canvas.line(curve({{0, -12.5}, {0, -19}}) + curve({{0, -12.5}, {4, -10}}), GOLD, 1.5);
    };
    site.from(2).onLeft({0, 13.5, clock}, face);
    site.from(2).onRight({13.5, 0, clock}, face);
    // The foot of what stands above the clock. Stage 1 has no clock yet, so the roof rests
    // straight on the white ledge.
    const double spire = clock + site.byStage({0, 25, 25, 25});
    site.from(3).cylinder({0, 0, spire}, 11, 12, RED,
                          {.opening = Opening::ARCH, .across = 7, .up = 11, .glass = WARM, .frame = WHITE});
    // From stage 3 the round lantern of 12 stands under the roof and lifts it by as much.
    site.hip({0, 0, spire + site.byStage({0, 0, 12, 12})}, {25, 25, site.byStage({20, 26, 36, 46})}, GREEN);
    // With the lantern the roof ends at 48 and then 58 above spire, so the star is 2 and then 3
    // points over its tip.
    site.from(3).upright({0, 0, spire + site.byStage({0, 0, 50, 61})}, [](Canvas& canvas) {
        canvas.body(star(5, 8, 3.4, 0.4), hex(0xF0402E), {.rim = 1, .depth = 2});
    });
    site.plant({40, 38, 3}, Plant::SNOWY_PINE, 0.75);
}

const City MOSCOW = {
    .ground =
        {
            .city = 5,
            .grass = hex(0xE2F0FF), // snow
            .soil = hex(0xA07C6C),
            .water = hex(0x6FC2F5),
            .shore = hex(0xFFFFFF),
            .road = hex(0xB3CBEA),
            .kerb = hex(0xF6FAFF),
            .hasMarkings = false,
            .isSnowy = true,
            .blossoms = {hex(0xBFD8FF), WHITE, hex(0xD3C4FF), hex(0xBFE6FF)}, // crocuses
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.25, [&] {
                        // As y grows downward, -190 in the middle is the highest point, and the
                        // range falls to -70 at both ends.
                        paintRange(canvas, hex(0xBBD3E8),
                                   {{-330, -70},
                                    {-230, -160},
                                    {-120, -184},
                                    {0, -190},
                                    {130, -176},
                                    {250, -166},
                                    {330, -70}});
                    });
                },
            .landmark = {-236, -122, 1.55, 0},
            .rivers = {{{{-380, -50}, {-262, -44}, {-252, 34}, {-150, 70}, {-80, 100}, {-70, 210}}, 42}},
            .roads = {{{{-380, 110}, {-230, 110}, {-90, 62}, {-50, 0}, {90, -40}, {190, -50}, {380, -40}},
                       24},
                      {{{110, -42}, {106, 30}, {130, 90}, {190, 200}}, 22}},
            .plants = {Plant::SNOWY_PINE, Plant::SNOWY_PINE, Plant::SNOWY_PINE, Plant::SNOWY_PINE,
                       Plant::LAMP},
        },
    .houses = {paintGumArcade, paintSaintBasilsCathedral, paintWoodenIzba, paintBolshoiTheatre,
               paintSpasskayaTower},
    .traffic = {"sleigh", "blueCar"},
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, MOSCOW);
}
