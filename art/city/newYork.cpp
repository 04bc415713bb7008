#include "art/city/city.h"

namespace {
constexpr Color limestone = hex(0xE9D9BC);
constexpr Color brick = hex(0xC9694C);
constexpr Color steel = hex(0xAFC3D8);
constexpr Color pavement = hex(0xC9CBD2);
constexpr Color kerb = hex(0xEDEBE4);

void paintEmpireStateBuilding(const Site& site) {
    site.ground(pavement, kerb);
    site.plant({-34, -34, 3}, Plant::TREE, 0.7);
    const Wall windows = {.opening = Opening::TALL, .across = 8, .up = 11, .glass = hex(0x6FA8D0)};
    const double base = site.byStage({24, 28, 32});
    const double shoulder = base + site.byStage({14, 22, 26});
    const double top = shoulder + site.byStage({0, 54, 108});
    site.block({0, 0, 3}, {68, 68, base}, limestone, {.opening = Opening::ARCH, .across = 11, .up = 13});
    site.block({0, 0, 3 + base}, {54, 54, shoulder - base}, limestone, windows);
    site.from(2).block({0, 0, 3 + shoulder}, {40, 40, top - shoulder}, limestone, windows);
    site.from(3).block({0, 0, 3 + top}, {28, 28, 14}, limestone, windows);
    const double crown = top + site.byStage({3, 3, 17});
    site.block({0, 0, crown}, {20, 20, 9}, lighter(limestone, 0.3));
    site.from(2).cylinder({0, 0, crown + 9}, 7, 12, steel, {.opening = Opening::TALL, .across = 5, .up = 12});
    site.from(2).taper({0, 0, crown + 21}, 6, 1.5, 12, steel);
    site.from(3).taper({0, 0, crown + 33}, 1.5, 0.4, 24, steel);
    site.from(3).lamp({0, 0, crown + 57}, 2, hex(0xFF6A5A));
    site.only(1).flag({0, 0, crown + 9}, 20, hex(0xE8503A));
    site.plant({38, 38, 3}, Plant::BUSH, 0.7);
    site.from(2).plant({-30, 40, 3}, Plant::TREE, 0.7);
}

// Its crown of steel arches, each with a fan of windows.
void paintArches(Canvas& canvas, double width) {
    for (int i = 0; i < 3; ++i) {
        const Shape arch = archway(width * (1 - i * 0.26), 13).at(0, -i * 9.0);
        canvas.line(arch, darker(steel, 0.5), 1.4);
        canvas.fill(arch, Paint::down(-34, white, 0, steel));
        for (const double side : {-0.26, 0.0, 0.26})
            canvas.fill(
                polygon({{-1.8, 0}, {0, -5}, {1.8, 0}}).at(side * width * (1 - i * 0.26), -i * 9.0 - 3),
                hex(0x4C86B8));
    }
}

void paintChryslerBuilding(const Site& site) {
    site.ground(pavement, kerb);
    const Wall windows = {.opening = Opening::WINDOW, .across = 8, .up = 10, .glass = hex(0x5F93C0)};
    const Color wall = hex(0xD8DCE4);
    const double base = site.byStage({30, 34, 38});
    const double top = base + site.byStage({0, 62, 112});
    site.plant({-36, 20, 3}, Plant::TREE, 0.7);
    site.block({0, 0, 3}, {66, 66, base}, wall, windows);
    site.from(2).block({0, 0, 3 + base}, {40, 40, top - base}, wall, windows);
    site.only(1).block({0, 0, 3 + base}, {40, 40, 8}, wall);
    const double crown = 3 + top + site.byStage({8, 0, 0});
    site.block({0, 0, crown}, {34, 34, 13}, steel);
    site.block({0, 0, crown + 13}, {24, 24, 10}, steel);
    site.onLeft(
        {0, 17, crown}, [](Canvas& canvas) { paintArches(canvas, 32); });
    site.onRight({17, 0, crown}, [](Canvas& canvas) { paintArches(canvas, 32); });
    site.taper({0, 0, crown + 22}, 8, 1, site.byStage({12, 20, 26}), steel);
    site.from(2).taper({0, 0, crown + 40}, 1.2, 0.3, site.byStage({0, 16, 32}), white);
    site.plant({40, 10, 3}, Plant::BUSH, 0.7);
}

// As thin as an iron at its front corner.
void paintFlatironBuilding(const Site& site) {
    site.ground(pavement, kerb);
    const Wall windows = {.opening = Opening::WINDOW, .across = 8, .up = 11, .glass = hex(0x6F9CC0)};
    const double height = site.byStage({42, 88, 132});
    const Color stone = hex(0xE2C49A);
    site.plant({-30, -36, 3}, Plant::TREE, 0.75);
    site.block({-6, -6, 3}, {62, 62, 16}, darker(stone, 0.1),
               {.opening = Opening::ARCH, .across = 12, .up = 16});
    site.block({-6, -6, 19}, {58, 58, height - 16}, stone, windows);
    site.block({-6, -6, 3 + height}, {66, 66, 5}, lighter(stone, 0.3));
    site.from(2).block({-6, -6, 8 + height}, {50, 50, 6}, stone);
    site.from(3).cylinder({-14, -14, 14 + height}, 8, 10, hex(0x9A6A4A));
    site.from(3).taper({-14, -14, 24 + height}, 9, 0, 8, hex(0x7A4A34));
    site.from(2).flag({20, 20, 8 + height}, 16, hex(0x3E7FD8));
    site.plant({36, 36, 3}, Plant::LAMP, 0.9);
    site.from(2).plant({-32, 40, 3}, Plant::TREE, 0.7);
    site.from(3).plant({40, -30, 3}, Plant::TREE, 0.7);
}

void paintBroadwayTheatre(const Site& site) {
    site.ground(pavement, kerb);
    const double height = site.byStage({38, 56, 74});
    site.block({-4, -4, 3}, {66, 60, height}, brick,
               {.opening = Opening::WINDOW, .across = 12, .up = 15, .foot = 22});
    site.block({-4, -4, 3 + height}, {70, 64, 5}, limestone);
    // A curtain of bulbs over the doors
    site.onLeft({-4, 27, 3}, [](Canvas& canvas) {
        for (const double x : {-18.0, 0.0, 18.0})
            canvas.fill(archway(11, 15).at(x, 0), hex(0x7A2F3A));
    });
    site.block({-4, 32, 20}, {58, 12, 7}, hex(0xE8402E));
    for (int i = 0; i < 8; ++i)
        site.lamp({-30.0 + i * 7.4, 38, 23}, 1.4, hex(0xFFD95A));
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
    site.from(3).onRight({-15, -8, 10 + height}, sign(34, 28, hex(0xE8307A)));
    site.from(3).lamp({-15, -8, 44 + height}, 2.4, hex(0xFFE27A));
    site.plant({38, 38, 3}, Plant::LAMP, 0.9);
}

void paintBrooklynBridge(const Site& site) {
    const Color stone = hex(0xC9A67E);
    site.ground(hex(0x4FB4E6), hex(0xD9D2C0));
    const double height = site.byStage({44, 96, 132});
    const auto tower = [&](double x) {
        site.block({x, 0, 3}, {17, 52, height}, stone);
        site.onRight({x + 8.5, 0, 34}, [&](Canvas& canvas) {
            if (height < 60)
                return;
            for (const double side : {-11.0, 11.0})
                canvas.fill(archway(12, height - 50).at(side, 0), hex(0x6FB8E8));
        });
        site.block({x, 0, 3 + height}, {22, 57, 6}, lighter(stone, 0.25));
    };
    const double deck = 26;
    site.from(2).block({-28, 0, deck}, {34, 26, 5}, hex(0x8A6A5A));
    tower(-4);
    site.block({24, 0, deck}, {40, 26, 5}, hex(0x8A6A5A));
    site.only(1).block({24, 0, 3}, {12, 22, deck - 3}, stone);
    site.from(2).upright({0, 0, 0}, [&](Canvas& canvas) {
        const Point top = seen({4, 14, height + 8}), end = seen({44, 14, deck + 6});
        const Point farTop = seen({4, -14, height + 8}), farEnd = seen({44, -14, deck + 6});
        for (int i = 0; i <= 7; ++i) {
            const double part = i / 7.0;
            const Point foot = seen({8 + 36 * part, 14, deck + 5});
            const double y = top.y + (end.y - top.y) * (1 - (1 - part) * (1 - part));
            canvas.line(curve({{foot.x, foot.y}, {foot.x, y}}), hex(0x5A6478), 0.9);
        }
        for (const auto& [from, to] : {std::pair{top, end}, std::pair{farTop, farEnd}})
            canvas.line(curve({from, {(from.x + to.x) / 2, from.y + (to.y - from.y) * 0.76}, to}),
                        hex(0x4A5468), 2);
    });
    site.from(3).flag({-4, 0, 9 + height}, 22, hex(0xE8503A));
}

const City newYork = {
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
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, newYork);
}
