/*
 * Paints five New York landmarks and hands them to makeCity together with the ground, the skyline
 * and the traffic. The towers are stacks of solids whose upper parts get their z from running sums
 * of stage heights, so a change low down moves all that rests on it. Arches, signs and cables are
 * painted on canvases, some by lambdas that return a painter. Three stages are told apart by
 * byStage, from and only, and the calls go roughly from back to front because later ones cover
 * earlier ones.
 */
#include "art/city/city.h"

#include <algorithm>

namespace {
constexpr Color LIMESTONE = hex(0xE9D9BC);
constexpr Color BRICK = hex(0xC9694C);
constexpr Color STEEL = hex(0xAFC3D8);
constexpr Color PAVEMENT = hex(0xC9CBD2);
constexpr Color KERB = hex(0xEDEBE4);

void paintEmpireStateBuilding(const Site& site) {
    site.ground(PAVEMENT, KERB);
    site.plant({-34, -34, 3}, Plant::TREE, 0.7);
    const Wall windows = {.opening = Opening::TALL, .across = 8, .up = 11, .glass = hex(0x6FA8D0)};
    // These three are running totals above z = 3: 24, 38, 38 in the first stage and 32, 58, 166 in
    // the last. Each tier's height is the difference of two neighbours. In the first stage top
    // equals shoulder, and the shaft between them waits for from(2).
    const double base = site.byStage({24, 28, 32});
    const double shoulder = base + site.byStage({14, 22, 26});
    const double top = shoulder + site.byStage({0, 54, 108});
    site.block({0, 0, 3}, {68, 68, base}, LIMESTONE, {.opening = Opening::ARCH, .across = 11, .up = 13});
    site.block({0, 0, 3 + base}, {54, 54, shoulder - base}, LIMESTONE, windows);
    site.from(2).block({0, 0, 3 + shoulder}, {40, 40, top - shoulder}, LIMESTONE, windows);
    site.from(3).block({0, 0, 3 + top}, {28, 28, 14}, LIMESTONE, windows);
    // The last stage puts a block 14 high on the shaft, so the crown moves from top + 3 to top +
    // 17, exactly onto it.
    const double crown = top + site.byStage({3, 3, 17});
    site.block({0, 0, crown}, {20, 20, 9}, lighter(LIMESTONE, 0.3));
    // The mast is a chain of offsets from the crown: 9, 21, 33 and 57 are each the end of the part
    // before. In the last stage the crown is at 183 and the lamp at 240.
    site.from(2).cylinder({0, 0, crown + 9}, 7, 12, STEEL, {.opening = Opening::TALL, .across = 5, .up = 12});
    site.from(2).taper({0, 0, crown + 21}, 6, 1.5, 12, STEEL);
    site.from(3).taper({0, 0, crown + 33}, 1.5, 0.4, 24, STEEL);
    site.from(3).lamp({0, 0, crown + 57}, 2, hex(0xFF6A5A));
    // Stands where the mast begins later, so it must vanish after the first stage.
    site.only(1).flag({0, 0, crown + 9}, 20, hex(0xE8503A));
    site.plant({38, 38, 3}, Plant::BUSH, 0.7);
    site.from(2).plant({-30, 40, 3}, Plant::TREE, 0.7);
}

// Its crown of steel arches, each with a fan of windows.
void paintArches(Canvas& canvas, double width) {
    // Three arches, each 9 higher and narrower by 0.26 of the full width: 32, 23.68 and 15.36.
    // They are 13 high, so each upper one covers the top of the one below and leaves no gap.
    for (int i = 0; i < 3; ++i) {
        const Shape arch = archway(width * (1 - i * 0.26), 13).at(0, -i * 9.0);
        canvas.line(arch, darker(STEEL, 0.5), 1.4);
        canvas.fill(arch, Paint::down(-34, WHITE, 0, STEEL));
        for (const double side : {-0.26, 0.0, 0.26})
            canvas.fill(
                polygon({{-1.8, 0}, {0, -5}, {1.8, 0}}).at(side * width * (1 - i * 0.26), -i * 9.0 - 3),
                hex(0x4C86B8));
    }
}

void paintChryslerBuilding(const Site& site) {
    site.ground(PAVEMENT, KERB);
    const Wall windows = {.opening = Opening::WINDOW, .across = 8, .up = 10, .glass = hex(0x5F93C0)};
    const Color wall = hex(0xD8DCE4);
    const double base = site.byStage({30, 34, 38});
    const double top = base + site.byStage({0, 62, 112});
    site.plant({-36, 20, 3}, Plant::TREE, 0.7);
    site.block({0, 0, 3}, {66, 66, base}, wall, windows);
    site.from(2).block({0, 0, 3 + base}, {40, 40, top - base}, wall, windows);
    // A stub 8 high takes the place of the shaft in the first stage. The 8 in crown below stands
    // for it, so the crown rests on it at 3 + 30 + 8 = 41.
    site.only(1).block({0, 0, 3 + base}, {40, 40, 8}, wall);
    const double crown = 3 + top + site.byStage({8, 0, 0});
    site.block({0, 0, crown}, {34, 34, 13}, STEEL);
    site.block({0, 0, crown + 13}, {24, 24, 10}, STEEL);
    site.onLeft({0, 17, crown}, [](Canvas& canvas) { paintArches(canvas, 32); });
    site.onRight({17, 0, crown}, [](Canvas& canvas) { paintArches(canvas, 32); });
    site.taper({0, 0, crown + 22}, 8, 1, site.byStage({12, 20, 26}), STEEL);
    // Begins inside the needle, which ends at crown + 42 or crown + 48, so the two stay joined.
    // The 0 is never drawn, as from(2) skips the first stage.
    site.from(2).taper({0, 0, crown + 40}, 1.2, 0.3, site.byStage({0, 16, 32}), WHITE);
    site.plant({40, 10, 3}, Plant::BUSH, 0.7);
}

// As thin as an iron at its front corner.
void paintFlatironBuilding(const Site& site) {
    site.ground(PAVEMENT, KERB);
    const Wall windows = {.opening = Opening::WINDOW, .across = 8, .up = 11, .glass = hex(0x6F9CC0)};
    const double height = site.byStage({42, 92, 140});
    const Color stone = hex(0xE2C49A);
    // Gives the ground plan for a size, with s as half of it. Swapping x and y maps the four
    // corners onto each other, so the blunt tip between the second and third points straight at
    // the viewer. For 74 these two are (38.85, 31.82) and (31.82, 38.85).
    const auto iron = [](double size) {
        const double s = size / 2;
        return std::vector<Point>{{s * 0.4, -s}, {s * 1.05, s * 0.86}, {s * 0.86, s * 1.05}, {-s, s * 0.4}};
    };
    site.plant({-30, -30, 3}, Plant::TREE, 0.8);
    site.prism({0, 0, 3}, iron(74), 17, darker(stone, 0.1),
               {.opening = Opening::ARCH, .across = 11, .up = 16});
    // The base takes the first 17, so height has to be larger than that; the smallest is 42. The
    // cornice after it is wider, 78 against 69, and overhangs.
    site.prism({0, 0, 20}, iron(69), height - 17, stone, windows);
    site.prism({0, 0, 3 + height}, iron(78), 6, lighter(stone, 0.3));
    site.from(3).cylinder({-12, -12, 9 + height}, 7, 10, hex(0x9A6A4A));
    site.from(3).taper({-12, -12, 19 + height}, 8, 0, 8, hex(0x7A4A34));
    site.from(2).flag({16, 16, 9 + height}, 18, hex(0x3E7FD8));
    site.plant({-8, 38, 3}, Plant::TREE, 0.7);
    site.from(2).plant({40, -4, 3}, Plant::TREE, 0.7);
    site.plant({24, 42, 3}, Plant::LAMP, 0.9);
}

void paintBroadwayTheatre(const Site& site) {
    site.ground(PAVEMENT, KERB);
    const double height = site.byStage({38, 56, 74});
    site.block({-4, -4, 3}, {66, 60, height}, BRICK,
               {.opening = Opening::WINDOW, .across = 12, .up = 15, .foot = 22});
    site.block({-4, -4, 3 + height}, {70, 64, 5}, LIMESTONE);
    // A curtain of bulbs over the doors
    site.onLeft({-4, 27, 3}, [](Canvas& canvas) {
        for (const double x : {-18.0, 0.0, 18.0})
            canvas.fill(archway(11, 15).at(x, 0), hex(0x7A2F3A));
    });
    site.block({-4, 32, 20}, {58, 12, 7}, hex(0xE8402E));
    for (int i = 0; i < 8; ++i)
        site.lamp({-30.0 + i * 7.4, 38, 23}, 1.4, hex(0xFFD95A));
    // Returns a painter for a sign that stands on its origin. The inner lambda must copy width,
    // tall and color: they are parameters of the outer call and are gone when the sign is painted.
    // The board behind is 4 larger, which leaves a frame of 2.
    const auto sign = [&](double width, double tall, Color color) {
        return [=](Canvas& canvas) {
            canvas.fill(box(width + 4, tall + 4, 3).at(0, -tall / 2), hex(0xFFD24A));
            canvas.fill(box(width, tall, 2).at(0, -tall / 2), color);
            canvas.fill(star(5, width * 0.3, width * 0.13).at(0, -tall / 2), hex(0xFFF0B0));
        };
    };
    site.from(2).onRight({29, -4, 30}, sign(22, 28, hex(0x7A3FD0)));
    site.from(2).onLeft({-4, 26, 34}, sign(30, 20, hex(0x2F7FE0)));
    site.from(3).block({-18, -8, 8 + height}, {6, 40, 34}, hex(0x39416A));
    // The sign hangs on the right face of the panel, at -18 + 6 / 2 = -15.
    site.from(3).onRight({-15, -8, 10 + height}, sign(34, 28, hex(0xE8307A)));
    site.from(3).lamp({-15, -8, 44 + height}, 2.4, hex(0xFFE27A));
    site.plant({38, 38, 3}, Plant::LAMP, 0.9);
}

void paintBrooklynBridge(const Site& site) {
    const Color stone = hex(0xCDA982);
    const double height = site.byStage({58, 92, 134});
    // The height of the road, and how far it reaches in both directions.
    constexpr double ROAD = 26, BANK = 38, EDGE = 15;
    site.ground(hex(0x4FB4E6), hex(0xD9D2C0));
    // From the tower to one of the banks
    const auto deck = [&](int way) {
        site.block({way * BANK, 0, 3}, {11, 2 * EDGE + 6, ROAD - 3}, darker(stone, 0.12));
        site.block({way * BANK / 2, 0, ROAD}, {BANK + 9, 2 * EDGE, 5}, hex(0x8C7264));
        site.flat({way * BANK / 2, 0, ROAD + 5}, [](Canvas& canvas) {
            for (double x = -18; x <= 18; x += 9)
                canvas.fill(box(5, 1.6).at(x, 0), hex(0xFFE9A8));
        });
    };
    const auto cables = [&](double side) {
        return [=](Canvas& canvas) {
            // seen turns places on the site into canvas points. It fits because both callers put
            // the canvas at the site's origin.
            const Point top = seen({0, side, height + 6});
            for (const double end : {-BANK, BANK}) {
                const Point foot = seen({end, side, ROAD + 6});
                // Six hangers at sevenths of the span, with none at the tower or the bank itself.
                // Their upper ends follow a parabola, steep at the tower and flat at the bank:
                // halfway it has dropped by 1 - 0.25 = 0.75, the same share as the middle point of
                // the cable below.
                for (int i = 1; i < 7; ++i) {
                    const double part = i / 7.0;
                    const Point hanger = seen({end * part, side, ROAD + 5});
                    const double y = top.y + (foot.y - top.y) * (1 - (1 - part) * (1 - part));
                    canvas.line(curve({{hanger.x, hanger.y}, {hanger.x, y}}), hex(0x5A6478), 0.9);
                }
                canvas.line(curve({top, {top.x * 0.5 + foot.x * 0.5, top.y + (foot.y - top.y) * 0.75}, foot}),
                            hex(0x3F4A60), 1.8);
            }
        };
    };
    // The far half and its cables come before the tower, the near half and its cables after it.
    // Otherwise the tower would not stand between the two.
    deck(-1);
    site.from(2).upright({}, cables(-EDGE));
    site.block({0, 0, 3}, {15, 56, height}, stone);
    site.onRight({7.5, 0, ROAD + 5}, [&](Canvas& canvas) {
        for (const double side : {-12.0, 12.0}) {
            // The openings start on the road at 31 and end at least 7 below the tower's top. They
            // are 23 and 57 high in the first stages; in the last the limit of 64 holds, which is
            // also where the sky gradient starts.
            const Shape arch = archway(14, std::min(height - ROAD - 9, 64.0)).at(side, 0);
            canvas.line(arch, lighter(stone, 0.4), 2.4);
            canvas.fill(arch, Paint::down(-64, hex(0x8FCBF0), 0, hex(0xD8F0FA)));
        }
    });
    site.block({0, 0, 3 + height}, {20, 61, 7}, lighter(stone, 0.25));
    deck(1);
    site.from(2).upright({}, cables(EDGE));
    site.from(3).flag({0, 0, 10 + height}, 24, hex(0xE8503A));
}

const City NEW_YORK = {
    .ground =
        {
            .city = 1,
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.3, [&] {
                        canvas.placed({.x = -20, .y = -134}, [&] {
                            paintSkyline(canvas, hex(0x7FA6D8),
                                         {40, 62, 54, 96, 70, 118, 84, 60, 100, 66, 48, 36}, 24);
                        });
                    });
                },
            .landmark = {272, -146, 1.5, 96},
            .rivers = {{{{380, -50}, {262, -84}, {140, -40}, {72, 44}, {92, 120}, {120, 200}}, 46}},
            .roads = {{{{-380, 62}, {-240, 76}, {-90, 74}, {40, 62}, {150, 98}, {250, 92}, {370, 40}}, 26},
                      {{{-74, 74}, {-84, 20}, {-66, -50}, {-38, -110}, {-30, -190}}, 22}},
            .plants = {Plant::TREE, Plant::TREE, Plant::POPLAR, Plant::BUSH, Plant::FLOWERS, Plant::LAMP},
        },
    .houses = {paintEmpireStateBuilding, paintChryslerBuilding, paintFlatironBuilding, paintBroadwayTheatre,
               paintBrooklynBridge},
    .traffic = {"taxi", "redCar", "taxi"},
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, NEW_YORK);
}
