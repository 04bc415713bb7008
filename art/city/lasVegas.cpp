/*
 * Paints Las Vegas: five buildings, each a stack of plain solids on a site, and the mesas of the
 * horizon. The table at the end gathers them with the colours, roads and plants, and makeArt
 * passes it to makeCity. A building takes its sizes from byStage, one value for each of four
 * stages, and from names the stage at which a part begins. Heights are added up by hand from z =
 * 3, where the buildings stand, so a changed height has to be carried into the feet above it. In
 * the flat pictures y grows downward, so up is negative.
 */
#include "art/city/city.h"

#include <cmath>

namespace {
void paintMesa(Canvas& canvas, double width, double height) {
    const Color rock = hex(0xE08050);
    const Shape mesa = polygon({{-width * 0.62, 40},
                                {-width * 0.5, -height * 0.5},
                                {-width * 0.36, -height},
                                {width * 0.3, -height},
                                {width * 0.46, -height * 0.55},
                                {width * 0.64, 40}},
                               8);
    canvas.fill(mesa, Paint::down(-height, lighter(rock, 0.25), 30, rock));
    canvas.within(mesa, [&] {
        // The layers run from -width to width, past both slopes, and within cuts them off at the
        // rock. With a height of 66 they lie at -54, -39, -24, -9 and 6; the next one, 21, is past
        // the limit.
        for (double y = -height + 12; y < 20; y += 15)
            canvas.line(curve({{-width, y + 3}, {0, y - 2}, {width, y + 4}}), clear(darker(rock, 0.35), 0.45),
                        4);
    });
}

// The buildings
constexpr Color SAND = hex(0xF2D9A8);
constexpr Color PINK = hex(0xFF5FA8);
constexpr Color GOLD = hex(0xFFC23A);

// Sets the lamps at equal steps, with one on each end. The count has to be 2 or more, as a single
// lamp would divide 0 by 0. The 1.0 keeps the division out of whole numbers, where part would stay
// 0 up to the last lamp.
void paintBulbs(const Site& site, Spot from, Spot to, int count) {
    for (int i = 0; i < count; ++i) {
        const double part = i / (count - 1.0);
        site.lamp({from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part,
                   from.z + (to.z - from.z) * part},
                  1.3, i % 2 == 0 ? hex(0xFFE27A) : hex(0xFF8AC0));
    }
}

void paintPyramidHotel(const Site& site) {
    site.ground(SAND, hex(0xFFF0D0));
    const double size = site.byStage({44, 58, 70, 78});
    const double height = size * 0.98;
    // The beam starts at 2 + height, one point below the tip of the pyramid, so that no gap shows
    // between them. It fades to nothing 120 points up.
    site.from(4).upright({0, 0, 2 + height}, [](Canvas& canvas) {
        canvas.fill(polygon({{-2, 4}, {-13, -120}, {13, -120}, {2, 4}}),
                    Paint::down(-120, hex(0xFFFFFF, 0), 0, hex(0xFFF8C8, 0.85)));
    });
    site.hip({0, 0, 3}, {size, size, height}, hex(0x4A5A80));
    site.upright({0, 0, 3}, [&](Canvas& canvas) {
        // One row for every 8 points of the side: 44 gives 5 rows and 78 gives 9. The loop leaves
        // out the foot and the tip, so 4 to 8 lines are drawn.
        const int rows = static_cast<int>(size / 8);
        for (int row = 1; row < rows; ++row) {
            const double part = static_cast<double>(row) / rows;
            // The pyramid narrows evenly, so a level at some part of the height has lost the same
            // part of its width. That keeps the lines on the slopes: with size 44, row 1 of 5 has
            // half = 17.6 and up = 8.624.
            const double half = size / 2 * (1 - part);
            const double up = height * part;
            const Point left = seen({-half, half, up}), front = seen({half, half, up}),
                        right = seen({half, -half, up});
            canvas.line(curve({left, front}), hex(0xFFD98A, 0.9), 1.4);
            canvas.line(curve({front, right}), hex(0xC89A60, 0.8), 1.4);
        }
    });
    site.from(2).lamp({0, 0, 3 + height}, 2.6, hex(0xFFF3B0));
    // The sphinx
    site.from(3).upright({22, 42, 3}, [](Canvas& canvas) {
        const Color stone = hex(0xF2C476);
        canvas.body(polygon({{-4, 0}, {-2, -15}, {22, -17}, {26, -9}, {26, 0}}, 5), stone,
                    {.rim = 1.1, .depth = 3});
        canvas.body(box(22, 6, 3).at(-9, -3), stone, {.rim = 1, .depth = 2});
        // The headdress comes before the face, which covers its middle and leaves the cloth at
        // both sides.
        canvas.body(polygon({{-13, -10}, {-9, -31}, {5, -31}, {9, -10}}, 4), hex(0x3F8FD8),
                    {.rim = 1.1, .depth = 2});
        canvas.line(curve({{-10, -16}, {-8, -27}}) + curve({{6, -16}, {4, -27}}), hex(0xFFD24A), 1.8);
        canvas.body(ellipse(6.4, 8).at(-2, -20), stone, {.rim = 0.9, .depth = 2});
        canvas.fill(circle(1.1).at(-4.6, -21) + circle(1.1).at(0.6, -21), INK);
        canvas.line(curve({{-4, -16}, {-2, -15}, {0, -16}}), INK, 1);
    });
    site.plant({-38, 40, 3}, Plant::PALM, 0.75);
    site.from(2).plant({42, -14, 3}, Plant::PALM, 0.75);
}

void paintCasinoPalace(const Site& site) {
    site.ground(hex(0xB8B2C8), hex(0xFFF0D0));
    const Wall windows = {
        .opening = Opening::WINDOW, .across = 9, .up = 11, .glass = hex(0x8FD8F0), .frame = WHITE};
    const Color wall = hex(0xF6C8D8);
    // The 0 is for stage 1, which has no tower yet. The parts that use this height begin at stage
    // 2 or 4.
    const double height = site.byStage({0, 52, 92, 118});
    site.from(2).block({-12, -12, 3}, {46, 46, height}, wall, windows);
    site.from(2).block({-12, -12, 3 + height}, {50, 50, 5}, GOLD);
    site.from(4).dome({-12, -12, 8 + height}, 17, 20, GOLD);
    // The dome starts at 8 + height and is 20 high, so the foot of the flag is sunk one point into
    // its top.
    site.from(4).flag({-12, -12, 27 + height}, 16, PINK);
    site.block({4, 4, 3}, {66, 66, 24}, hex(0x8A4FD0),
               {.opening = Opening::ARCH, .across = 13, .up = 22, .glass = hex(0xFFE08A), .frame = GOLD});
    site.block({4, 4, 27}, {70, 70, 5}, GOLD);
    // The gold ledge is 70 wide around (4, 4), so it reaches from -31 to 39. The rows meet at the
    // corner (39, 39), where the last lamp of one and the first of the other both have an even
    // number and so the same colour.
    paintBulbs(site, {-31, 39, 30}, {39, 39, 30}, 11);
    paintBulbs(site, {39, 39, 30}, {39, -31, 30}, 11);
    // The dice above the door become larger with each stage.
    const auto die = [](const Site& when, Spot foot, double size, Color color, Color dots) {
        // Makes the painter for one side of a die. It has to copy what it uses, since count is
        // gone once side has returned, and the painter runs after that.
        const auto side = [=](int count) {
            return [=](Canvas& canvas) {
                const Point places[] = {{0, 0}, {-0.26, -0.26}, {0.26, 0.26}, {-0.26, 0.26}, {0.26, -0.26}};
                // Place 0 is the middle. An odd count starts there and an even one skips it, so 5
                // uses places 0 to 4 and 4 uses places 1 to 4. The list is long enough for counts
                // up to 5.
                const int first = count % 2 == 1 ? 0 : 1;
                // Places are shares of the size, measured from the middle of the side. The foot is
                // at y = 0, so size / 2 is taken off: a die of 14 has its middle dot at y = -7.
                for (int i = first; i < first + count; ++i)
                    canvas.fill(circle(size * 0.1).at(places[i].x * size, places[i].y * size - size / 2),
                                dots);
            };
        };
        when.block(foot, {size, size, size}, color);
        when.onLeft({foot.x, foot.y + size / 2, foot.z}, side(5));
        when.onRight({foot.x + size / 2, foot.y, foot.z}, side(4));
    };
    // Both dice stand on the ledge, whose top is at 27 + 5 = 32.
    die(site.from(3), {26, -12, 32}, 17, hex(0xFF6A5A), WHITE);
    die(site, {20, 22, 32}, site.byStage({14, 18, 22, 24}), WHITE, hex(0xD8303A));
    site.plant({-40, 42, 3}, Plant::PALM, 0.8);
}

void paintHighWheel(const Site& site) {
    site.ground(hex(0xC8C2D0), hex(0xFFF0D0));
    const double radius = site.byStage({26, 46, 66, 84});
    // The lowest cabin reaches radius + 1 + 4 + 6 below the hub. The 18 therefore keeps it 7
    // points above the foot of the legs, whatever the radius.
    const double hub = radius + 18;
    site.block({0, -12, 3}, {46, 22, 13}, hex(0x8A4FD0),
               {.opening = Opening::WINDOW, .across = 11, .up = 12, .glass = hex(0xFFE08A), .frame = GOLD});
    site.upright({0, 4, 3}, [&](Canvas& canvas) {
        // The legs are drawn twice, wide and dark, then narrower and light, which leaves a dark
        // edge on them.
        canvas.line(curve({{-radius * 0.46, 2}, {0, -hub}}) + curve({{radius * 0.46, 2}, {0, -hub}}),
                    hex(0x5A6088), 6);
        canvas.line(curve({{-radius * 0.46, 2}, {0, -hub}}) + curve({{radius * 0.46, 2}, {0, -hub}}),
                    hex(0xDCE4F8), 3.6);
        // Inside this block the hub is the origin, so spokes, rims and cabins need just an angle
        // and a distance.
        canvas.placed({.y = -hub}, [&] {
            const int cabins = static_cast<int>(site.byStage({8, 10, 14, 16}));
            for (int i = 0; i < cabins; ++i) {
                const double angle = i * 6.2832 / cabins;
                canvas.line(curve({{0, 0}, {radius * std::cos(angle), radius * std::sin(angle)}}),
                            hex(0xF0F4FF, 0.95), 1.3);
            }
            canvas.line(circle(radius), hex(0x6A3FB0), 7);
            canvas.line(circle(radius), PINK, 4.4);
            canvas.line(circle(radius * 0.84), hex(0x8A5AE0), 2);
            canvas.body(circle(radius * 0.1 + 3), GOLD, {.rim = 1.2, .depth = 2});
            const Color colors[] = {hex(0xFF5A4A), hex(0xFFC23A), hex(0x4FC05A), hex(0x3FA0F0),
                                    hex(0xB06AF0)};
            // A second loop over the same angles, so that the cabins cover the rims and the ends
            // of the spokes.
            for (int i = 0; i < cabins; ++i) {
                const double angle = i * 6.2832 / cabins;
                // The 4 is added after the turn, so each cabin hangs straight down from its place
                // on the rim. With 8 cabins, number 2 is at 90 degrees, which is the lowest point.
                const double x = (radius + 1) * std::cos(angle), y = (radius + 1) * std::sin(angle) + 4;
                canvas.body(ellipse(6, 6).at(x, y), colors[i % 5], {.rim = 1, .depth = 2});
                canvas.fill(box(7, 3.4, 1).at(x, y - 0.6), hex(0xD8F4FF));
            }
        });
    });
    site.plant({40, 36, 3}, Plant::PALM, 0.8);
    site.from(2).plant({-34, 42, 3}, Plant::PALM, 0.8);
}

void paintWeddingChapel(const Site& site) {
    site.ground(hex(0xA6D878), WHITE);
    const double height = site.byStage({22, 26, 30, 32});
    site.block(
        {-6, 0, 3}, {54, 38, height}, WHITE,
        {.opening = Opening::ARCH, .across = 14, .up = 20, .glass = hex(0xFFB0D0), .frame = hex(0xFFD8E8)});
    site.gable({-6, 0, 3 + height}, {62, 48, 25}, hex(0xFF8FB8), WHITE);
    // The tower is 26 higher than the hall. Its windows start at 24 to leave room for the door,
    // which is 19 high.
    site.from(2).block({18, 0, 3}, {20, 20, height + 26}, WHITE,
                       {.opening = Opening::ARCH,
                        .across = 18,
                        .up = 26,
                        .foot = 24,
                        .glass = hex(0xFFB0D0),
                        .frame = hex(0xFFD8E8)});
    site.from(2).hip({18, 0, height + 29}, {25, 25, site.byStage({0, 26, 34, 42})}, hex(0xFF8FB8));
    // The door belongs on the foremost wall. At stage 1 that is the hall, which ends at -6 + 27 =
    // 21; later it is the tower, which ends at 18 + 10 = 28.
    site.onRight({site.byStage({21, 28, 28, 28}), 0, 3}, [](Canvas& canvas) {
        canvas.fill(archway(11, 19), hex(0xB0426A));
        canvas.fill(circle(1).at(3, -8), GOLD);
    });
    // The tower's roof is 26, 34 and 42 high from stage 2 on, so the heart is placed 2, 3 and 4
    // points above its tip.
    site.from(2).upright({18, 0, height + 29 + site.byStage({0, 28, 37, 46})}, [](Canvas& canvas) {
        canvas.body(heart(13), hex(0xF0305A), {.rim = 1.1, .depth = 2});
    });
    // An arch of roses
    site.from(3).upright({42, 8, 3}, [](Canvas& canvas) {
        const Shape bow = arc(14, 180, 360).at(0, -14);
        canvas.line(bow + curve({{-14, -14}, {-14, 0}}) + curve({{14, -14}, {14, 0}}), hex(0x4FA050), 4);
        for (int i = 0; i <= 10; ++i) {
            // The roses sit on the same circle as the bow, over its upper half. Rose 0 is at (-14,
            // -14), rose 5 on top at (0, -28) and rose 10 at (14, -14).
            const double angle = 3.1416 * (1 + i / 10.0);
            canvas.body(circle(2.7).at(14 * std::cos(angle), -14 + 14 * std::sin(angle)),
                        i % 2 == 0 ? hex(0xFF5A8A) : WHITE, {.rim = 0.5, .depth = 1});
        }
    });
    site.from(4).lamp({-30, 22, 30}, 2.2, PINK);
    site.from(4).lamp({10, 22, 30}, 2.2, PINK);
    site.plant({-26, 32, 3}, Plant::FLOWERS, 1.1);
    site.plant({4, 36, 3}, Plant::FLOWERS, 1.1);
}

void paintDancingFountains(const Site& site) {
    site.ground(hex(0xE8DCC8), hex(0xFFF6E0));
    site.flat({0, 0, 3.6}, [](Canvas& canvas) {
        canvas.fill(box(74, 74, 24), WHITE);
        canvas.fill(box(69, 69, 22), hex(0x38BCE8));
        canvas.line(box(52, 52, 18), clear(WHITE, 0.5), 1.6);
    });
    const int rings = static_cast<int>(site.byStage({1, 2, 3, 3}));
    // One jet rises to its height at half the lean, falls through half the height and lands at 1.3
    // times the lean. A lean of 8 comes down 10.4 to the right, and a negative one to the left.
    // The wide blue line under the narrow white one gives the water its edge.
    const auto jet = [&](Spot foot, double height, double lean) {
        site.upright(foot, [&](Canvas& canvas) {
            canvas.line(curve({{0, 0}, {lean * 0.5, -height}, {lean, -height * 0.5}, {lean * 1.3, 0}}),
                        hex(0x9FE4FF, 0.7), 4);
            canvas.line(curve({{0, 0}, {lean * 0.5, -height}, {lean, -height * 0.5}, {lean * 1.3, 0}}),
                        clear(WHITE, 0.95), 1.8);
            canvas.fill(ellipse(4, 1.8), clear(WHITE, 0.8));
        });
    };
    // Ring 1 has 5 jets, ring 2 has 10 and ring 3 has 15. Each ring outward is 5 points lower, and
    // every second jet has 0.7 of the height and leans the other way. At stage 1 the one ring has
    // jets of 15 and 10.5.
    for (int ring = rings; ring >= 1; --ring)
        for (int i = 0; i < ring * 5; ++i) {
            const double angle = i * 6.2832 / (ring * 5) - 2.2;
            jet({std::cos(angle) * ring * 9.5, std::sin(angle) * ring * 9.5, 4},
                (site.byStage({20, 26, 32, 40}) - ring * 5) * (i % 2 == 0 ? 1 : 0.7), i % 2 == 0 ? 8 : -8);
        }
    jet({0, 0, 4}, site.byStage({24, 34, 44, 54}), 3);
    jet({0, 0, 4}, site.byStage({22, 30, 40, 49}), -3);
    site.from(4).lamp({30, 30, 6}, 3, PINK);
    site.from(4).lamp({-30, 30, 6}, 3, hex(0x8A8AFF));
    site.from(4).lamp({30, -30, 6}, 3, hex(0x7AFFB0));
    site.from(2).plant({42, 42, 3}, Plant::PALM, 0.7);
}

const City LAS_VEGAS = {
    .ground =
        {
            .city = 6,
            .grass = hex(0xF0CD86), // sand
            .soil = hex(0xC9693F),
            .water = hex(0x35C6E6),
            .road = hex(0x6E7488),
            .horizon =
                [](Canvas& canvas) {
                    // The order matters, as neighbours overlap: the two low mesas come last and
                    // stand in front of the two high ones.
                    paintHazy(canvas, 0.3, [&] {
                        canvas.placed({.x = -196, .y = -130}, [&] { paintMesa(canvas, 130, 66); });
                        canvas.placed({.x = 62, .y = -146}, [&] { paintMesa(canvas, 150, 74); });
                        canvas.placed({.x = -70, .y = -146}, [&] { paintMesa(canvas, 130, 44); });
                        canvas.placed({.x = 190, .y = -134}, [&] { paintMesa(canvas, 130, 50); });
                    });
                },
            .landmark = {262, -120, 1.5, 0},
            .lakes = {{{-286, 44}, {-246, 28}, {-208, 50}, {-216, 86}, {-262, 92}}},
            .roads = {{{{-380, 110}, {-220, 116}, {-10, 92}, {10, 10}, {70, -40}, {80, -190}}, 30},
                      {{{2, 24}, {120, 8}, {250, 0}, {380, 30}}, 24}},
            .plants = {Plant::PALM, Plant::PALM, Plant::CACTUS, Plant::CACTUS, Plant::ROCK, Plant::LAMP},
        },
    .houses = {paintPyramidHotel, paintCasinoPalace, paintHighWheel, paintWeddingChapel,
               paintDancingFountains},
    .traffic = {"redCar", "taxi"},
};
} // namespace

// The other cities' art has a makeArt with this same signature, so one program can link just one
// of them.
void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, LAS_VEGAS);
}
