/*
 * Builds five Paris landmarks from simple solids and flat drawings, and bundles them with the
 * city's ground, plants and traffic into one table that makeArt hands to makeCity. Each paint
 * function takes a Site and sets its sizes with byStage, which holds one value for each of five
 * stages, while from(n) holds back parts that join at stage n. Later parts are stacked on earlier
 * ones by adding up heights, so a changed height carries through to everything above it. Calls run
 * from back to front, because later paint covers earlier paint.
 */
#include "art/city/city.h"

#include <array>

namespace {
// The buildings
constexpr Color LIMESTONE = hex(0xF2E4C8);
constexpr Color ZINC = hex(0x7F93AE);
constexpr Color GRAVEL = hex(0xE8DCC4);
constexpr Color GOLD = hex(0xF2BE42);

// Solids are centred on their x and y and rise from z, with the ground surface at 3. The front
// block at y 24 is 16 deep, so its face lies at y 32, which is where the drawing of doors and rose
// is placed.
void paintNotreDame(const Site& site) {
    site.ground(GRAVEL, hex(0xF8F2E4));
    const Wall arches = {
        .opening = Opening::ARCH, .across = 12, .up = 27, .glass = hex(0x6A7EA0), .frame = WHITE};
    const double nave = site.byStage({26, 34, 40, 44, 46});
    site.plant({-38, -30, 3}, Plant::TREE, 0.85);
    site.block({0, -14, 3}, {36, 56, nave}, LIMESTONE, arches);
    site.gable({0, -14, 3 + nave}, {40, 60, 22}, ZINC, LIMESTONE, false);
    // The ridge is at 3 + nave + 22, so the spire starts 3 below it and its foot stays sunk in the
    // roof. The zeros belong to the stages that from(4) leaves out.
    site.from(4).taper({0, -18, nave + 22}, 4, 0.4, site.byStage({0, 0, 0, 48, 66}), ZINC);
    // Four buttresses stand 13 apart, at y -36, -23, -10 and 3. Their inner edge is at x 18.5,
    // just outside the nave wall at 18. They are placed on the positive x side alone.
    for (int i = 0; i < 4; ++i)
        site.from(3).block({23, -36.0 + i * 13, 3}, {9, 3.4, nave * 0.7}, lighter(LIMESTONE, 0.2));
    const double front = site.byStage({34, 50, 58, 62, 64});
    site.block({0, 24, 3}, {58, 16, front}, LIMESTONE);
    site.onLeft({0, 32, 3}, [&](Canvas& canvas) {
        for (const double x : {-18.0, 0.0, 18.0}) {
            canvas.line(archway(11, 18).at(x, 0), WHITE, 2.4);
            canvas.fill(archway(11, 18).at(x, 0), hex(0x6A4A40));
        }
        canvas.fill(box(56, 2.4).at(0, -22), WHITE);
        // This leaves only the drawing, not the whole function. The rose reaches 46 above the foot
        // of the wall, so it needs a front of at least 48: at 34 it is left out, and from 50 on it
        // is painted.
        if (front < 48)
            return;
        // The rose
        canvas.fill(circle(10).at(0, -36), WHITE);
        // Each petal is moved out from the origin, turned around it, and only then moved to the
        // centre of the rose. Turning after the last move would swing the petals around the foot
        // of the wall. Twelve petals divide evenly by three colours, so the pattern closes without
        // two equal neighbours.
        for (int i = 0; i < 12; ++i)
            canvas.fill(ellipse(1.7, 3).at(0, -5.6).turned(i * 30).at(0, -36),
                        std::array{hex(0x3F6FD8), hex(0xD83A5A), hex(0x7A4FC8)}[i % 3]);
        canvas.fill(circle(2.2).at(0, -36), hex(0xF2BE42));
    });
    // The towers have no height at the first stage, so both blocks that use this value wait for
    // stage 2. The arches take their height from it too: 24 for a tower of 26.
    const double towers = site.byStage({0, 26, 40, 46, 50});
    for (const double x : {-18.5, 18.5}) {
        site.from(2).block({x, 24, 3 + front}, {20, 15, towers}, LIMESTONE,
                           {.opening = Opening::ARCH,
                            .across = 8,
                            .up = towers - 2,
                            .glass = hex(0x5A6A88),
                            .frame = WHITE});
        site.from(2).block({x, 24, 3 + front + towers}, {23, 18, 4}, WHITE);
    }
    site.plant({44, 42, 3}, Plant::TREE, 0.75);
}

void paintSacreCoeur(const Site& site) {
    site.ground(hex(0xA2D470), hex(0xF8F2E4));
    const Color stone = hex(0xFFFCF4);
    const Wall arches = {
        .opening = Opening::ARCH, .across = 13, .up = 24, .glass = hex(0x9AB0C8), .frame = hex(0xE8E2D4)};
    const double height = site.byStage({22, 30, 36, 40, 42});
    // The hill ends at 17 and the church starts at 16, so the walls reach 1 into it and no gap can
    // show.
    site.hip({0, 0, 3}, {84, 84, 14}, hex(0x86C85C), 0.82);
    site.block({0, 0, 16}, {56, 50, height}, stone, arches);
    const double roof = 16 + height;
    // The caller picks the stage by passing a Site. The parts overlap on purpose: the dome ends 35
    // above the roof, and the golden tip starts at 34.
    const auto turret = [&](const Site& when, double x, double y) {
        when.cylinder({x, y, roof}, 7.4, 12, stone,
                      {.opening = Opening::ARCH,
                       .across = 7,
                       .up = 12,
                       .glass = hex(0x9AB0C8),
                       .frame = hex(0xE8E2D4)});
        when.dome({x, y, roof + 12}, 8.4, 23, stone);
        when.taper({x, y, roof + 34}, 1, 0.4, 7, GOLD);
    };
    // The two turrets at the back come before the drum and the dome, and the two at the front come
    // after them. Drawing all four together would put one pair on the wrong side of the dome.
    turret(site.from(2), -18, -16);
    turret(site.from(2), 18, -16);
    const double drum = site.byStage({8, 14, 22, 26, 28});
    site.cylinder(
        {0, 0, roof}, 16, drum, stone,
        {.opening = Opening::ARCH, .across = 8, .up = drum, .glass = hex(0x9AB0C8), .frame = hex(0xE8E2D4)});
    site.cylinder({0, 0, roof + drum}, 18, 3, stone);
    const double dome = site.byStage({24, 34, 44, 50, 54});
    site.dome({0, 0, roof + drum + 3}, 17, dome, stone);
    // The lantern starts 2 below the top of the dome. At the last stage the roof is at 58, the
    // drum adds 28, the ring 3 and the dome 54, so the dome ends at 143 and the lantern runs from
    // 141 to 155.
    site.taper({0, 0, roof + drum + 1 + dome}, 2.4, 0.6, 14, stone);
    turret(site.from(3), -18, 18);
    turret(site.from(3), 18, 18);
    site.onLeft({0, 25, 16}, [](Canvas& canvas) {
        for (const double x : {-11.0, 0.0, 11.0})
            canvas.fill(archway(8, 16).at(x, 0), hex(0x7A8AA0));
    });
    site.from(4).onLeft({0, 42, 3}, [](Canvas& canvas) {
        // Each step is 2 narrower and 3 higher than the one before, from 24 wide down to 16. The
        // last one ends 14 above the foot, level with the top of the hill.
        for (int step = 0; step < 5; ++step)
            canvas.fill(box(24 - step * 2, 2).at(0, -1 - step * 3.0), step % 2 == 0 ? WHITE : hex(0xD8D0C0));
    });
    site.plant({42, 42, 3}, Plant::POPLAR, 0.8);
    site.from(5).plant({6, 38, 3}, Plant::FLOWERS, 1.1);
}

void paintMoulinRouge(const Site& site) {
    site.ground(hex(0xC4BEC4), hex(0xF8F2E4));
    const Color red = hex(0xE02E3A);
    const double height = site.byStage({24, 34, 42, 46, 46});
    const Wall windows = {
        .opening = Opening::TALL, .across = 12, .up = 20, .glass = hex(0xFFE08A), .frame = WHITE};
    site.from(2).block({-20, -10, 3}, {38, 50, height + 14}, LIMESTONE, windows);
    site.from(2).hip({-20, -10, 17 + height}, {42, 54, 16}, ZINC, 0.6);
    site.block({10, 8, 3}, {50, 50, height}, red, windows);
    site.block({10, 8, 3 + height}, {54, 54, 4}, GOLD);
    // The golden slab is 54 wide around (10, 8), so its edges lie at y 35 and x 37. This row of
    // lamps follows the first edge and the next row the second, both 3 above the slab's underside.
    for (int i = 0; i < 8; ++i)
        site.from(3).lamp({-15.0 + i * 7.2, 35, 6 + height}, 1.5, hex(0xFFE27A));
    for (int i = 0; i < 8; ++i)
        site.from(3).lamp({37, 33.0 - i * 7.2, 6 + height}, 1.5, hex(0xFFE27A));
    const double mill = site.byStage({30, 40, 50, 58, 62});
    site.taper({10, 8, 7 + height}, 15, 10, mill, red);
    site.taper({10, 8, 7 + height + mill}, 12, 1, 14, hex(0xA01E2E));
    // The sails hang near the top of the mill and are painted after it, so they pass in front of
    // both the tower and its cap.
    site.upright({10, 8, 3 + height + mill * 0.96}, [&](Canvas& canvas) {
        const double reach = site.byStage({26, 34, 42, 48, 52});
        for (int i = 0; i < 4; ++i)
            canvas.placed({.y = 6, .degrees = 26.0 + i * 90}, [&] {
                // The panel covers x 1 to 11 and so lies on one side of the spar at x 0. Since all
                // four sails turn around the hub, each panel ends up on the same side of its own
                // spar.
                canvas.body(box(10, reach * 0.74, 0.6).at(6, -reach * 0.6), hex(0xFFF0D0),
                            {.rim = 1, .depth = 1.6});
                // The bars stay within the panel, which ends at 0.97 of the reach. A reach of 26
                // gives three bars, at 7.8, 13.8 and 19.8; a reach of 52 gives six.
                for (double y = -reach * 0.3; y > -reach * 0.94; y -= 6)
                    canvas.line(curve({{1.4, y}, {10.6, y}}), red, 1.4);
                canvas.line(curve({{0, 0}, {0, -reach}}), hex(0x8A1A2A), 2.6);
                if (reach > 40)
                    canvas.fill(circle(2).at(0, -reach), hex(0xFFE27A));
            });
        // The hub comes last to hide the place where the four spars meet.
        canvas.body(circle(4.4).at(0, 6), GOLD, {.rim = 1, .depth = 1.6});
    });
    site.plant({42, 42, 3}, Plant::LAMP, 0.9);
}

void paintTriumphalArch(const Site& site) {
    site.ground(GRAVEL, hex(0xF8F2E4));
    site.flat({0, 0, 3.6}, [](Canvas& canvas) {
        for (int i = 0; i < 12; ++i)
            canvas.fill(polygon({{0, 0}, {-5, -42}, {5, -42}}).turned(i * 30), clear(hex(0xC8B898), 0.7));
        // This disc hides the inner part of the twelve rays, so they show only between 30 and 42
        // from the middle.
        canvas.fill(circle(30), lighter(GRAVEL, 0.3));
    });
    const double height = site.byStage({36, 56, 76, 88, 92});
    const double width = site.byStage({44, 54, 62, 66, 66});
    site.block({0, 0, 3}, {width, 40, height}, LIMESTONE);
    const double arch = height * 0.66;
    site.onLeft({0, 20, 3}, [&](Canvas& canvas) {
        // The outline goes first, and the fill then covers its inner half, which leaves a frame
        // about 1.5 wide around the opening.
        canvas.line(archway(width * 0.36, arch), WHITE, 3);
        canvas.fill(archway(width * 0.36, arch), Paint::down(-arch, hex(0x8A7A6A), 0, hex(0xBFDDEA)));
        // The reliefs cover 0.265 to 0.435 of the width on either side. The opening ends at 0.18,
        // so they stay clear of it at every stage.
        for (const double side : {-1.0, 1.0}) {
            canvas.fill(box(width * 0.17, arch * 0.56, 1).at(side * width * 0.35, -arch * 0.4),
                        darker(LIMESTONE, 0.22));
            canvas.fill(ellipse(2.6, arch * 0.2).at(side * width * 0.35, -arch * 0.38),
                        lighter(LIMESTONE, 0.3));
        }
        canvas.fill(box(width, 3).at(0, -height * 0.75), WHITE);
    });
    site.onRight({width / 2, 0, 3}, [&](Canvas& canvas) {
        canvas.fill(archway(15, arch * 0.74), Paint::down(-arch, hex(0x6A5A50), 0, hex(0x9ABCCC)));
        canvas.fill(box(40, 3).at(0, -height * 0.75), hex(0xE8DCC8));
    });
    // From here each layer starts where the one below ends: the cornice at 3 + height, the attic 5
    // higher, and the white cap 15 above that.
    site.block({0, 0, 3 + height}, {width + 5, 45, 5}, WHITE);
    site.from(2).block({0, 0, 8 + height}, {width - 2, 38, 15}, LIMESTONE);
    site.from(2).onLeft({0, 19, 8 + height}, [&](Canvas& canvas) {
        for (int i = 0; i < 7; ++i)
            canvas.fill(circle(2.8).at((i - 3) * width * 0.13, -7.5), darker(LIMESTONE, 0.24));
    });
    site.from(2).block({0, 0, 23 + height}, {width + 2, 42, 4}, WHITE);
    // Blue, white, red
    site.from(4).upright({0, 20, 6 + arch}, [](Canvas& canvas) {
        // Each stripe drops 2.4 over its width of 5, and the next one starts 2.4 lower, so the
        // slanted edges meet: the first ends at (-2.5, 4.4), where the second begins.
        const Color colors[] = {hex(0x3F6FD8), WHITE, hex(0xE8402E)};
        for (int i = 0; i < 3; ++i)
            canvas.fill(polygon({{-7.5 + i * 5, 2.0 + i * 2.4},
                                 {-2.5 + i * 5, 4.4 + i * 2.4},
                                 {-2.5 + i * 5, 28.0 + i * 2.4},
                                 {-7.5 + i * 5, 26.0 + i * 2.4}}),
                        colors[i]);
    });
    site.from(3).plant({40, 38, 3}, Plant::LAMP, 0.9);
    site.from(5).plant({6, 38, 3}, Plant::FLOWERS, 1.1);
}

void paintGlassPyramid(const Site& site) {
    site.ground(GRAVEL, hex(0xF8F2E4));
    const Wall windows = {
        .opening = Opening::ARCH, .across = 10, .up = 17, .glass = hex(0x8FA8C4), .frame = WHITE};
    // The roof is 4 larger than the walls both ways, which gives eaves of 2 on each side. The 34
    // is used for both the wall height and the foot of the roof, so the two must change together.
    const auto palace = [&](const Site& when, Spot foot, double x, double y) {
        when.block(foot, {x, y, 34}, LIMESTONE, windows);
        when.hip({foot.x, foot.y, foot.z + 34}, {x + 4, y + 4, 17}, ZINC, 0.5);
    };
    palace(site.from(3), {0, -36, 3}, 84, 15);
    palace(site.from(2), {-36, 4, 3}, 15, 66);
    site.from(4).hip({-36, -36, 36}, {24, 24, 36}, ZINC, 0.2);
    site.flat({8, 8, 3.7}, [](Canvas& canvas) {
        canvas.fill(box(64, 64, 4), hex(0x8FCDE8));
        canvas.line(box(64, 64, 4), WHITE, 2);
    });
    const double size = site.byStage({32, 38, 44, 48, 50});
    const double height = size * 0.9;
    site.hip({8, 8, 4}, {size, size, height}, hex(0xA8DDF4));
    site.upright({8, 8, 4}, [&](Canvas& canvas) {
        const double half = size / 2;
        // These are the three base corners in front, turned into canvas points by seen. The fourth
        // corner is hidden behind the glass. The top needs no conversion, as it is straight above
        // the origin of this drawing.
        const Point west = seen({-half, half, 0}), south = seen({half, half, 0}),
                    east = seen({half, -half, 0}), top = {0, -height};
        // Splits one triangular face into six parts per edge. The first line of each round runs
        // parallel to the edge between from and top, the second to the edge between to and top,
        // and the third to the base. At part 2/6 the first is two thirds as long as its edge and
        // the second one third.
        const auto net = [&](Point from, Point to) {
            for (int i = 1; i < 6; ++i) {
                const double part = i / 6.0;
                const auto between = [](Point a, Point b, double t) {
                    return Point{a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t};
                };
                canvas.line(curve({between(from, to, part), between(to, top, 1 - part)}), clear(WHITE, 0.9),
                            1);
                canvas.line(curve({between(from, to, part), between(from, top, part)}), clear(WHITE, 0.9), 1);
                canvas.line(curve({between(from, top, part), between(to, top, part)}), clear(WHITE, 0.6),
                            0.8);
            }
        };
        // Both faces share the edge from south to top, and their lines meet on it because both
        // divide it into the same sixths.
        net(west, south);
        net(south, east);
    });
    site.from(4).hip({34, 34, 4}, {13, 13, 12}, hex(0xA8DDF4));
    site.from(5).hip({-16, 34, 4}, {13, 13, 12}, hex(0xA8DDF4));
    site.from(5).lamp({8, 8, 4 + height}, 2.6, hex(0xFFF0B0));
}

// The designators have to follow the order in which the members are declared. The first road and
// the river meet near (0, 36), and the second road crosses the first near (4, -50), so moving a
// point of one means checking the other.
const City PARIS = {
    .ground =
        {
            .city = 12,
            .grass = hex(0x90CE68),
            .water = hex(0x5AA8C8),
            .shore = hex(0xEADFC8),
            .road = hex(0xBDB6B4),
            .kerb = hex(0xF4EEE0),
            .hasMarkings = false,
            .landmark = {0, -158, 1.9, 0},
            .rivers = {{{{-380, 50},
                         {-260, 50},
                         {-180, 60},
                         {-100, 66},
                         {0, 36},
                         {90, 60},
                         {190, 68},
                         {300, 110},
                         {330, 200}},
                        36}},
            .roads = {{{{0, -190}, {0, -120}, {4, -40}, {0, 40}}, 24},
                      {{{-380, -10}, {-250, -20}, {-120, -64}, {4, -50}, {130, -64}, {250, -10}, {380, -4}},
                       22},
                      {{{-380, 110}, {-240, 110}, {-110, 112}, {-90, 200}}, 20}},
            .plants = {Plant::TREE, Plant::POPLAR, Plant::POPLAR, Plant::FLOWERS, Plant::FLOWERS, Plant::LAMP,
                       Plant::BUSH},
            .plantCount = 58,
        },
    .houses = {paintNotreDame, paintSacreCoeur, paintMoulinRouge, paintTriumphalArch, paintGlassPyramid},
    .traffic = {"blueCar", "bicycle", "redCar"},
};
} // namespace

// rio.cpp defines a function with the same signature, so a program can link only one of these
// cities.
void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, PARIS);
}
