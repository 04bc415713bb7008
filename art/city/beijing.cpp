#include "art/city/city.h"

namespace {
constexpr Color RED = hex(0xD9402E);
constexpr Color GOLD = hex(0xF2B233);
constexpr Color MARBLE = hex(0xF4F1EA);
constexpr Color GREY = hex(0x9EA4AC);
constexpr Color JADE = hex(0x3E9F8A);

// It widens towards the sky like an old wine cup.
void paintChinaZun(const Site& site) {
    site.ground(hex(0xCFD3DA), MARBLE);
    // The number of slabs, at most 17, so that i / 16.0 runs from 0 at the foot to 1 at the top.
    const int parts = static_cast<int>(site.byStage({4, 10, 17}));
    for (int i = 0; i < parts; ++i) {
        const double part = i / 16.0;
        // A parabola with its waist at 62 percent of the full height. The slabs are about 54 wide
        // at the foot, 36 near the waist and 42.8 at the top. Since part is measured against the
        // finished tower, slabs already built keep their width when later stages add more.
        const double size = 36 + 47 * (part - 0.62) * (part - 0.62);
        // Slabs are 14.4 high but only 14 apart, so each runs 0.4 into the next and hides the
        // seam.
        site.block({0, 0, 3 + i * 14.0}, {size, size, 14.4}, hex(0x9CC6E4),
                   {.opening = Opening::TALL,
                    .across = 6,
                    .up = 14,
                    .glass = hex(0x4F8FC4),
                    .frame = hex(0xC8E2F4)});
    }
    site.block({0, 0, 3 + parts * 14.0}, {30, 30, 5}, hex(0xD8E8F4));
    // The cap ends at 8 + parts * 14, and the lamp hangs 2 above it in the last stage.
    site.from(3).lamp({0, 0, 10 + parts * 14.0}, 2.4, hex(0xFFE08A));
    site.plant({40, 36, 3}, Plant::GINKGO, 0.75);
    site.from(2).plant({-36, 40, 3}, Plant::GINKGO, 0.75);
}

void paintHutongCourtyard(const Site& site) {
    site.ground(hex(0xC9C2B6), GREY);
    const Color roof = hex(0x7F8894);
    const Wall windows = {
        .opening = Opening::TALL, .across = 10, .up = 17, .glass = hex(0xFFE6B0), .frame = RED};
    // Builds one house for whichever stage the given Site stands for. The roof starts 1 below the
    // top of the walls and stands out by 4 on every side. The flag x > y follows the longer side,
    // true for the 58 by 18 hall and false for the 16 by 40 wings.
    const auto house = [&](const Site& when, Spot foot, double x, double y) {
        when.block(foot, {x, y, 18}, GREY, windows);
        when.gable({foot.x, foot.y, foot.z + 17}, {x + 8, y + 8, 13}, roof, GREY, x > y);
    };
    house(site, {0, -30, 3}, 58, 18);
    house(site.from(2), {-32, 6, 3}, 16, 40);
    site.from(2).plant({0, 2, 3}, Plant::GINKGO, 1.25);
    house(site.from(2), {32, 6, 3}, 16, 40);
    // The two halves of the front wall end at x = -3 and x = 3. The red gate, 15 wide, fills that
    // opening and overlaps both ends.
    site.from(3).block({-20, 34, 3}, {34, 8, 13}, GREY);
    site.from(3).block({20, 34, 3}, {34, 8, 13}, GREY);
    site.from(3).block({0, 34, 3}, {15, 11, 21}, RED);
    // The gate's front is at 34 + 5.5 = 39.5, so the door at 40 stands just before it.
    site.from(3).onLeft({0, 40, 3}, [](Canvas& canvas) { canvas.fill(box(9, 16).at(0, -8), hex(0x7A1F1C)); });
    site.from(3).eaves({0, 34, 23}, {30, 24, 12}, roof, 0.3);
    // A small tree for the empty yard. From stage 2 the large one above takes over.
    site.only(1).plant({10, 16, 3}, Plant::GINKGO, 0.9);
    for (const double x : {-14.0, 14.0})
        site.from(3).lamp({x, 42, 16}, 3, hex(0xFF5A3A));
    // Somebody flies a kite from the yard.
    site.from(3).upright({0, 0, 0}, [](Canvas& canvas) {
        // The string ends at {38, -98}, within the kite centred at {38, -104}. It is drawn first,
        // so the kite covers its end.
        canvas.line(curve({{4, -30}, {20, -70}, {38, -98}}), clear(WHITE, 0.9), 1);
        canvas.placed({.x = 38, .y = -104, .degrees = 18}, [&] {
            canvas.line(curve({{0, 10}, {-5, 20}, {2, 28}, {-4, 38}}), RED, 2);
            canvas.body(polygon({{0, -13}, {13, -2}, {0, 13}, {-13, -2}}, 1), GOLD, {.rim = 1, .depth = 2});
            canvas.fill(circle(4).at(0, -1), RED);
        });
    });
}

void paintTempleOfHeaven(const Site& site) {
    site.ground(hex(0xB4D67C), MARBLE);
    // Counts the red halls. The marble terrace below has all its three steps from the first stage,
    // which is why its loop does not use this number.
    const int tiers = static_cast<int>(site.byStage({1, 2, 3}));
    double z = 3;
    for (int tier = 0; tier < 3; ++tier) {
        // The radii 44, 40 and 36 leave a step of 4 all round. Afterwards z is 21, the floor of
        // the first hall.
        site.cylinder({0, 0, z}, 44 - tier * 4, 6, MARBLE);
        z += 6;
    }
    const Color blue = hex(0x2F66B8);
    const double radii[] = {30, 23, 16};
    for (int tier = 0; tier < tiers; ++tier) {
        const double radius = radii[tier + 3 - tiers > 2 ? 2 : tier];
        site.cylinder(
            {0, 0, z}, radius, 20, RED,
            {.opening = Opening::TALL, .across = 11, .up = 17, .glass = hex(0x2F8A6A), .frame = GOLD});
        site.cylinder({0, 0, z + 22}, radius + 2, 4, GOLD);
        // The topmost roof runs to a near point and is 30 high; a lower one stops at 62 percent of
        // its hall's radius and is 17 high.
        site.taper({0, 0, z + 26}, radius + 11, tier == tiers - 1 ? 2 : radius * 0.62,
                   tier == tiers - 1 ? 30 : 17, blue);
        // After the last roof, z is exactly its tip, 26 + 30 = 56 higher. A lower roof ends at 43,
        // so the next hall starts 3 inside it. With three halls z goes 21, 61, 101, 157.
        z += tier == tiers - 1 ? 56 : 40;
    }
    site.cylinder({0, 0, z - 1}, 2.6, 5, GOLD);
    site.dome({0, 0, z + 4}, 3.6, 6, GOLD);
    site.plant({42, 30, 3}, Plant::PINE, 0.75);
    site.from(2).plant({-42, 22, 3}, Plant::PINE, 0.75);
}

// A stadium woven of steel.
void paintBirdsNest(const Site& site) {
    site.ground(hex(0xC4CCD4), MARBLE);
    const double height = site.byStage({18, 32, 46});
    site.upright({0, 0, 4}, [&](Canvas& canvas) {
        const double wide = site.byStage({50, 60, 66});
        const double deep = wide * 0.5;
        // The outline starts at the narrower foot, 84 percent of the width, sags along the front,
        // flares to full width at the rim and returns over the back.
        Shape bowl;
        bowl.moveTo(-wide * 0.84, 0)
            .curveTo(-wide * 0.84, deep * 1.1, wide * 0.84, deep * 1.1, wide * 0.84, 0);
        bowl.lineTo(wide, -height)
            .curveTo(wide, -height - deep * 1.3, -wide, -height - deep * 1.3, -wide, -height)
            .close();
        canvas.line(bowl, hex(0x4A3A40), 2.4);
        canvas.fill(bowl, Paint::along({-wide, 0}, hex(0xF0584A), {wide, 0}, hex(0xA82A2A)));
        canvas.within(bowl, [&] {
            // The bands start as far out as 9 * 0.16 = 1.44 times the half width. Those beyond the
            // edge are needed because the bands lean, and would otherwise leave the sides bare.
            for (int i = -9; i <= 9; ++i) {
                const double x = i * wide * 0.16;
                canvas.line(curve({{x - 26, deep + 6}, {x + 14, -height - deep}}), hex(0xE8ECF0), 2.6);
                canvas.line(curve({{x + 30, deep + 6}, {x - 16, -height - deep}}), hex(0xBFC8D2), 2.6);
            }
        });
        const Shape rim = ellipse(wide * 0.98, deep).at(0, -height);
        const Shape inside = ellipse(wide * 0.62, deep * 0.56).at(0, -height);
        canvas.line(rim, hex(0xDCE2E8), 3);
        canvas.fill(inside,
                    Paint::down(-height - deep * 0.5, hex(0xB83A34), -height + deep * 0.5, hex(0xE86A5A)));
        canvas.fill(ellipse(wide * 0.44, deep * 0.36).at(0, -height + 2), hex(0x5FBE50));
        // Repeats the ellipse of the lawn, so both must change together.
        canvas.line(ellipse(wide * 0.44, deep * 0.36).at(0, -height + 2), WHITE, 1.4);
    });
    site.from(2).flag({-40, 10, 3}, 40, RED);
    site.from(3).flag({40, 10, 3}, 40, GOLD);
    site.plant({42, 42, 3}, Plant::GINKGO, 0.7);
}

void paintDrumTower(const Site& site) {
    site.ground(hex(0xC9C2B6), GREY);
    const double height = site.byStage({22, 38, 48});
    site.block({0, 0, 3}, {66, 54, height}, hex(0xC4584A));
    // Shared shape for the front: a middle gate 14 wide and 66 percent of the wall's height, with
    // a 9 wide gate of half the height on either side. The test x == 0 is exact because the values
    // are literals.
    const auto gates = [&](Canvas& canvas) {
        for (const double x : {-18.0, 0.0, 18.0})
            canvas.fill(archway(x == 0 ? 14 : 9, height * (x == 0 ? 0.66 : 0.5)).at(x, 0), hex(0x5A2A2C));
    };
    // The front lies at half the depth, 54 / 2 = 27, and the side wall below at half the width, 66
    // / 2 = 33.
    site.onLeft({0, 27, 3}, gates);
    site.onRight({33, 0, 3}, [&](Canvas& canvas) { canvas.fill(archway(12, height * 0.6), hex(0x4A2226)); });
    site.block({0, 0, 3 + height}, {70, 58, 4}, MARBLE);
    // The floor of the hall, on top of the base: 3 + height + 4. All parts above are counted from
    // here.
    const double hall = height + 7;
    site.block({0, 0, hall}, {50, 36, 17}, RED,
               {.opening = Opening::TALL, .across = 9, .up = 16, .glass = hex(0x2F8A6A), .frame = GOLD});
    site.eaves({0, 0, hall + 15}, {78, 64, 17}, JADE, 0.5);
    site.from(2).block(
        {0, 0, hall + 29}, {38, 24, 15}, RED,
        {.opening = Opening::TALL, .across = 9, .up = 14, .glass = hex(0x2F8A6A), .frame = GOLD});
    site.from(2).eaves({0, 0, hall + 42}, {66, 50, 22}, JADE, 0.3);
    site.from(2).gable({0, 0, hall + 61}, {26, 12, 9}, GOLD, GOLD);
    // A simple ridge closes the lower roof in stage 1, where the second storey is not there yet.
    site.only(1).gable({0, 0, hall + 28}, {40, 24, 11}, JADE, GOLD);
    site.from(3).upright({26, 34, 17}, [](Canvas& canvas) {
        canvas.body(ellipse(11, 11), RED, {.rim = 1.2, .depth = 3});
        canvas.body(ellipse(8, 8), hex(0xFFF0D0), {.rim = 1, .depth = 2});
        canvas.line(curve({{-6, 10}, {-9, 17}}) + curve({{6, 10}, {9, 17}}), hex(0x6A3A2A), 2);
    });
    site.plant({-40, 42, 3}, Plant::GINKGO, 0.7);
}

// The pond point lies inside the lake's outline, and the second road starts at {-34, 108} on the
// line of the first. Keep these together when moving either. The painters are plain functions, so
// they have to stand above this table.
const City BEIJING = {
    .ground =
        {
            .city = 4,
            .grass = hex(0x9CCB62),
            .shore = hex(0xE6E0D2),
            .road = hex(0xC8C2B4),
            .kerb = hex(0xA8483A),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    // The hills are painted inside the callback so that the haze applies to the
                    // whole range at once. The range begins and ends at the same height, -70.
                    paintHazy(canvas, 0.3, [&] {
                        paintRange(canvas, hex(0x78B874),
                                   {{-330, -70},
                                    {-220, -160},
                                    {-110, -190},
                                    {10, -170},
                                    {120, -190},
                                    {240, -176},
                                    {330, -70}});
                    });
                },
            .landmark = {196, -142, 1.25, 0},
            .rivers = {{{{380, -20}, {292, -30}, {262, 30}, {210, 84}, {220, 200}}, 40}},
            .lakes = {{{176, -4}, {236, -30}, {288, 0}, {270, 50}, {212, 62}, {176, 34}}},
            .roads = {{{{-380, 96}, {-230, 108}, {-70, 106}, {40, 118}, {150, 112}, {300, 96}, {380, 80}},
                       26},
                      {{{-34, 108}, {-36, 20}, {-56, -34}, {-90, -190}}, 24}},
            .plants = {Plant::PINE, Plant::WILLOW, Plant::GINKGO, Plant::GINKGO, Plant::BUSH, Plant::FLOWERS},
        },
    .houses = {paintChinaZun, paintHutongCourtyard, paintTempleOfHeaven, paintBirdsNest, paintDrumTower},
    .traffic = {"bicycle", "redCar", "bicycle"},
    .pond = Point{236, -4},
};
} // namespace

// Everything else is local to the file, which lets each city reuse names such as RED. This
// function is not, so only one city fits into a program.
void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, BEIJING);
}
