/*
 * Paints five plots of a city in five stages and hands them with its map to makeCity. Solids carry
 * the buildings, while bowls, masks, pots and animals are flat pictures drawn on a Canvas around
 * their own origin, with up as negative y. Two such pictures and the octagon are helpers used
 * several times at different sizes. Where a list repeats its last value for stage 5, the main
 * shape is finished and the stage adds only extras such as lamps or another cub. Stacked parts are
 * sunk slightly into those below to hide the joints.
 */
#include "art/city/city.h"

#include <cmath>

namespace {
// The buildings
constexpr Color TILES = hex(0x5A7080);
constexpr Color TIMBER = hex(0x9E5A3A);
constexpr Color RED = hex(0xD8402E);
constexpr Color GOLD = hex(0xF4BC3E);
constexpr Color STONE = hex(0xD4D0C4);
constexpr Color JADE = hex(0x3FA884);

// Corners of a regular octagon in order around the origin. The step 0.7854 is an eighth of a full
// turn in radians, and the added half step puts flat sides, not corners, on the axes. The radius
// is measured to the corners, so octagon(40) reaches only about 36.96 along x.
std::vector<Point> octagon(double radius) {
    std::vector<Point> corners;
    for (int i = 0; i < 8; ++i)
        corners.push_back({radius * std::cos((i + 0.5) * 0.7854), radius * std::sin((i + 0.5) * 0.7854)});
    return corners;
}

// A pavilion by the river, where a poet once made her paper.
void paintRiverPavilion(const Site& site) {
    site.ground(hex(0x9ED070), STONE);
    // Stage 5 keeps four floors and adds the lamps. The radius shrinks by 4 for each floor, 27,
    // 23, 19 and 15, so many more floors would leave nothing to build.
    const int floors = static_cast<int>(site.byStage({1, 2, 3, 4, 4}));
    site.from(2).plant({-38, -26, 3}, Plant::BAMBOO, 1);
    site.prism({0, 0, 3}, octagon(40), 7, STONE);
    // The top of the plinth, 3 + 7. From here on z is the floor level of the storey being built.
    double z = 10;
    for (int floor = 0; floor < floors; ++floor) {
        const double radius = 27 - floor * 4;
        site.prism({0, 0, z}, octagon(radius), 24, RED,
                   {.opening = Opening::TALL, .across = 9, .up = 22, .glass = hex(0xFFE6A8), .frame = GOLD});
        site.taper({0, 0, z + 21}, radius + 15, radius * 0.72, 14, floor % 2 == 0 ? JADE : GOLD);
        // Draws the ribs of the skirt roof with tips that curl up. They are drawn flat over the
        // solid roof, so reach has to follow the roof's lower radius, radius + 15, and stays 1
        // percent inside it.
        site.upright({0, 0, z + 21}, [&](Canvas& canvas) {
            const double reach = (radius + 15) * 0.99;
            // Five ribs cover half a turn, from the left edge over the front to the right edge.
            // The ribs at the back would be hidden by the roof.
            for (int i = 0; i <= 4; ++i) {
                const double angle = i * 0.7854;
                // Halving y flattens the circle as it appears from above at a slant. On the ground
                // floor reach is 41.58, so the front corner comes out at about {0, 20.8}.
                const Point corner = {-reach * std::cos(angle), reach * 0.5 * std::sin(angle)};
                // Each rib starts halfway in and 13 up, drops to 2 above the eave and rises again
                // to 6 at a point 10 percent beyond the corner.
                canvas.line(curve({{corner.x * 0.5, corner.y * 0.5 - 13},
                                   {corner.x * 0.86, corner.y * 0.86 - 2},
                                   {corner.x * 1.1, corner.y * 1.1 - 6}}),
                            lighter(floor % 2 == 0 ? JADE : GOLD, 0.4), 2.2);
            }
        });
        z += 37;
    }
    // Closes whichever floor is the last one. It starts 34 above that floor, 1 below the top of
    // its skirt roof. The lower radius follows the opening left there: 27 * 0.72 = 19.44 takes a
    // roof of 19, and 15 * 0.72 = 10.8 one of 9.
    site.taper({0, 0, z - 3}, site.byStage({19, 16, 12, 9, 9}), 1, 18, JADE);
    site.dome({0, 0, z + 14}, 3.4, 8, GOLD);
    for (int i = 0; i < 5; ++i)
        site.from(5).lamp({-20.0 + i * 14, 36.0 - i * 14, 24}, 2.4, hex(0xFF7A3A));
    site.plant({42, 36, 3}, Plant::BAMBOO, 0.9);
}

// A tea house with bamboo chairs.
void paintTeaHouse(const Site& site) {
    site.ground(hex(0xC8C0A8), STONE);
    // The ground floor widens with the stages, and roof and upper floor are derived from it, so
    // the overhang of 10 on each side stays the same.
    const double width = site.byStage({36, 46, 54, 58, 58});
    site.plant({-38, -34, 3}, Plant::BAMBOO, 1);
    site.block(
        {-4, -12, 3}, {width, 34, 24}, TIMBER,
        {.opening = Opening::TALL, .across = 11, .up = 22, .glass = hex(0xFFE6A8), .frame = hex(0xE8C890)});
    site.eaves({-4, -12, 26}, {width + 20, 54, 18}, TILES, 0.5);
    // The lower roof spans 26 to 44, and the upper floor starts at 41, inside it. Its walls end at
    // 60, with their roof beginning 2 lower.
    site.from(3).block(
        {-4, -12, 41}, {width - 18, 20, 19}, TIMBER,
        {.opening = Opening::TALL, .across = 10, .up = 18, .glass = hex(0xFFE6A8), .frame = hex(0xE8C890)});
    site.from(3).eaves({-4, -12, 58}, {width, 38, 18}, TILES, 0.34);
    // Closes the lower roof with a plain ridge until stage 3 puts the upper floor in the same
    // place.
    site.only(1, 2).gable({-4, -12, 41}, {width - 10, 16, 8}, TILES, TIMBER);
    // The bowl with a lid, as big as a boat
    const double size = site.byStage({0, 0.62, 0.8, 1, 1.1});
    site.from(2).upright({30, 22, 3}, [&](Canvas& canvas) {
        // Painted from the bottom up: saucer, cup, leaves, lid, knob, steam. The lid must follow
        // the cup, since it covers the cup's straight upper edge at -22.
        canvas.placed({.scale = size}, [&] {
            canvas.body(ellipse(19, 5).at(0, -2), JADE, {.rim = 1.2, .depth = 2});
            Shape cup;
            cup.moveTo(-17, -22).curveTo(-16, -8, -10, -3, 0, -3).curveTo(10, -3, 16, -8, 17, -22).close();
            canvas.body(cup, WHITE, {.rim = 1.3, .depth = 4});
            // The angle comes from the position, so the leaves fan out by -32, 0 and 32 degrees.
            for (const double x : {-8.0, 0.0, 8.0})
                canvas.fill(leaf(4, 10).turned(x * 4).at(x, -12), JADE);
            canvas.body(ellipse(18, 5.4).at(0, -23), WHITE, {.rim = 1.2, .depth = 2});
            canvas.body(ellipse(5, 2.4).at(0, -28), JADE, {.rim = 1, .depth = 1.4});
            canvas.line(curve({{-5, -34}, {-9, -42}, {-4, -50}}) + curve({{5, -34}, {9, -43}, {4, -52}}),
                        clear(WHITE, 0.8), 2.4);
        });
    });
    // A small table with two cups and a chair on either side. The Site is passed in so that one
    // group can stand there from the start and the other can wait for stage 4.
    const auto seat = [&](const Site& when, Spot foot) {
        when.upright(foot, [](Canvas& canvas) {
            canvas.body(ellipse(8, 3.4).at(0, -8), hex(0xD8A85A), {.rim = 0.9, .depth = 1.4});
            canvas.line(curve({{0, -6}, {0, 1}}), hex(0x8A5A2A), 2);
            canvas.fill(circle(1.8).at(-2, -10) + circle(1.8).at(3, -9), WHITE);
            for (const double x : {-13.0, 13.0})
                canvas.body(box(6, 9, 2).at(x, -4), hex(0xC8C04A), {.rim = 0.8, .depth = 1.2});
        });
    };
    seat(site, {-14, 36, 3});
    seat(site.from(4), {-36, 14, 3});
    for (int i = 0; i < 5; ++i)
        site.from(5).lamp({-30.0 + i * 13, 12, 27}, 2.6, hex(0xFF6A3A));
    site.plant({42, 42, 3}, Plant::BUSH, 0.8);
}

// A mask as worn by actors who change their faces within a moment.
void paintMask(Canvas& canvas, double size, Color color) {
    // The face is drawn about 50 units high, from -25 to 26, so size is close to the finished
    // height of the mask.
    canvas.placed({.scale = size / 50}, [&] {
        // Only the right half is given, from the top to the chin, and both ends lie on the middle
        // line x = 0. Brows, eyes and cheeks are also drawn for the right and then mirrored.
        const Shape face = twin({{0, -25}, {16, -23}, {21, -8}, {17, 12}, {8, 23}, {0, 26}});
        canvas.body(face, color, {.rim = 2, .depth = 5});
        const Shape brow = polygon({{3, -9}, {9, -17}, {20, -19}, {16, -9}, {9, -6}}, 2);
        canvas.fill(brow + brow.mirrored(), INK);
        const Shape eye = ellipse(5, 3.4).turned(-14).at(9, -3);
        canvas.fill(eye + eye.mirrored(), WHITE);
        // The pupils share the centres of the eyes, 9 to either side and 3 up. Move both together.
        canvas.fill(circle(2).at(9, -3) + circle(2).at(-9, -3), INK);
        const Shape cheek = polygon({{4, 4}, {15, 2}, {15, 10}, {7, 15}}, 2);
        canvas.fill(cheek + cheek.mirrored(), GOLD);
        canvas.fill(polygon({{-2.4, -4}, {2.4, -4}, {4, 7}, {-4, 7}}, 1.4), WHITE);
        canvas.fill(ellipse(6, 3).at(0, 16), hex(0x8A1A1A));
        canvas.fill(star(4, 5, 2).at(0, -17), GOLD);
    });
}

void paintSichuanOpera(const Site& site) {
    site.ground(STONE, hex(0xE8DCC8));
    // All storeys hang on this height. The first roof begins 2 below the top of the walls and ends
    // at height + 21.
    const double height = site.byStage({28, 40, 50, 56, 58});
    site.block({0, -6, 3}, {68, 50, height}, RED,
               {.opening = Opening::TALL, .across = 12, .up = 24, .glass = hex(0x7A2420), .frame = GOLD});
    site.eaves({0, -6, 1 + height}, {88, 70, 20}, TILES, 0.55);
    // The second storey starts 4 below the top of the first roof. The third one and its roof are
    // counted from here too, so they follow any change.
    const double upper = height + 17;
    site.from(3).block(
        {0, -6, upper}, {46, 30, 24}, RED,
        {.opening = Opening::TALL, .across = 11, .up = 22, .glass = hex(0xFFE6A8), .frame = GOLD});
    site.from(3).eaves({0, -6, upper + 21}, {68, 52, 20}, TILES, 0.4);
    site.from(4).block({0, -6, upper + 37}, {24, 16, 17}, RED);
    site.from(4).eaves({0, -6, upper + 52}, {44, 36, 20}, GOLD, 0.2);
    // The columns stand at y = 24, in front of the wall at -6 + 25 = 19. They end at height - 1,
    // just below the start of the roof at height + 1.
    site.columns({-26, 24, 3}, {26, 24, 3}, 4, height - 4, GOLD, 2.4);
    site.onLeft({0, 19, 3}, [](Canvas& canvas) { canvas.fill(box(18, 22, 1).at(0, -11), hex(0x5A1A1A)); });
    const double size = site.byStage({24, 34, 42, 50, 54});
    // The big mask hangs at about two thirds of the wall, 22.5 high in stage 1 and 42.3 in stage
    // 5, and grows along with it. At y = 28 it is in front of the columns.
    site.upright({16, 28, 4 + height * 0.66},
                 [&](Canvas& canvas) { paintMask(canvas, size, hex(0xE8503A)); });
    site.from(4).upright({38, -12, 14 + height * 0.5},
                         [](Canvas& canvas) { paintMask(canvas, 30, hex(0x3F7FD8)); });
    site.from(5).upright({-24, 32, 16 + height * 0.4},
                         [](Canvas& canvas) { paintMask(canvas, 28, hex(0x3A3A48)); });
    site.from(2).lamp({-34, 28, height - 4}, 3, hex(0xFF7A3A));
    site.from(2).lamp({34, 28, height - 4}, 3, hex(0xFF7A3A));
}

void paintHotpotHouse(const Site& site) {
    site.ground(hex(0xC0B8B0), STONE);
    const double height = site.byStage({20, 26, 30, 34, 36});
    // The pot on the roof grows faster than the house: it more than doubles, while the walls go
    // from 20 to 36.
    const double size = site.byStage({0.5, 0.68, 0.84, 0.96, 1.06});
    site.block({0, 0, 3}, {70, 60, height}, hex(0xE0603E),
               {.opening = Opening::TALL, .across = 13, .up = 20, .glass = hex(0xFFE08A), .frame = GOLD});
    site.eaves({0, 0, 1 + height}, {92, 82, 13}, TILES, 0.72);
    // The roof is 13 high from 1 + height, so it ends at 14 + height. The pot starts 2 lower and
    // looks set into it.
    site.upright({0, 0, 12 + height}, [&](Canvas& canvas) {
        canvas.placed({.scale = size}, [&] {
            Shape pot;
            pot.moveTo(-42, -18).curveTo(-38, 14, 38, 14, 42, -18).close();
            canvas.body(pot, hex(0xD8A23A), {.rim = 1.6, .depth = 6});
            // A scale of -1 along x flips the right handle into a left one, and the same sign
            // moves it to the other rim.
            for (const double side : {-1.0, 1.0})
                canvas.line(arc(7, -80, 80).sized(side, 1).at(side * 42, -14), hex(0x8A5A1A), 3.6);
            const Shape soup = ellipse(42, 15).at(0, -18);
            // The wide dark line lies under a narrower light one, which leaves a dark edge on both
            // sides. The fill then covers the inner part, so the three calls must keep this order.
            canvas.line(soup, hex(0x8A5A1A), 3);
            canvas.line(soup, hex(0xF6CE6A), 1.8);
            canvas.fill(soup, hex(0xE83A22));
            canvas.within(soup, [&] {
                Shape mild;
                // An S-shaped edge divides the pot. The shape runs on to x = 60, well past the
                // soup's edge at 42, and relies on the clipping to cut it to the round rim.
                mild.moveTo(0, -36).curveTo(26, -28, -26, -10, 0, 0).lineTo(60, 0).lineTo(60, -36).close();
                canvas.fill(mild, hex(0xFFF0C0));
                canvas.line(curve({{0, -34}, {8, -26}, {-8, -11}, {0, -2}}), hex(0xD8A23A), 3);
            });
            // The dark pieces float on the red left side, the pale balls on the mild right side.
            // Only the first pair names its type, and the others take theirs from it.
            for (const auto& [x, y] : {std::pair{-26.0, -20.0}, {-14.0, -13.0}, {-20.0, -27.0}})
                canvas.fill(ellipse(4.6, 1.8).turned(x * 2).at(x, y), hex(0x8A1414));
            for (const auto& [x, y] : {std::pair{16.0, -22.0}, {26.0, -16.0}})
                canvas.body(circle(3.6).at(x, y), hex(0xF0B080), {.rim = 0.7, .depth = 1.2});
            for (const double x : {-18.0, 2.0, 20.0})
                canvas.line(curve({{x, -36}, {x - 6, -46}, {x + 3, -55}, {x - 3, -66}}), clear(WHITE, 0.75),
                            4);
        });
    });
    // Six lamps from x = -30 to 30. At y = 38 they hang before the wall at 30 but still under the
    // roof, which reaches 41.
    for (int i = 0; i < 6; ++i)
        site.from(3).lamp({-30.0 + i * 12, 38, height - 4}, 2.8, hex(0xFF5A3A));
    site.from(4).upright({42, 40, 3}, [](Canvas& canvas) {
        canvas.body(drop(10, 22).turned(160).at(0, -11), hex(0xE8281E), {.rim = 1, .depth = 2.4});
        canvas.line(curve({{-3, -20}, {-6, -27}}), hex(0x3E9A3A), 2.6);
    });
    site.plant({-42, 38, 3}, Plant::BAMBOO, 0.75);
}

void paintPandaCub(Canvas& canvas, double size) {
    // Drawn with the feet near 0 and the ears at -31, so size is roughly the cub's height and its
    // foot stays on the given spot at any scale.
    canvas.placed({.scale = size / 30}, [&] {
        const Color black = hex(0x3B3A4A);
        // The ears come before the head, which covers their lower parts.
        const Shape ear = circle(4).at(-7.4, -27);
        canvas.body(ear + ear.mirrored(), black, {.rim = 0.9, .depth = 1.4});
        canvas.body(ellipse(11, 9.6).at(0, -8), WHITE, {.rim = 1.1, .depth = 2.4});
        canvas.body(ellipse(11, 9.6).at(0, -20), WHITE, {.rim = 1.1, .depth = 2.4});
        const Shape patch = ellipse(2.8, 3.6).turned(26).at(-4.6, -20);
        canvas.fill(patch + patch.mirrored(), black);
        canvas.fill(circle(1.2).at(-4.2, -20.6) + circle(1.2).at(4.2, -20.6), WHITE);
        canvas.fill(ellipse(1.8, 1.3).at(0, -17), INK);
        // The sign of side mirrors both the place and the tilt of the arms. Arms and feet come
        // last, so they lie over the white belly.
        for (const double side : {-1.0, 1.0}) {
            canvas.body(ellipse(3.6, 6).turned(side * -40).at(side * 8.4, -10), black,
                        {.rim = 0.7, .depth = 1.4});
            canvas.body(ellipse(4.4, 3.6).at(side * 7, -2), black, {.rim = 0.7, .depth = 1.4});
        }
    });
}

void paintPandaNursery(const Site& site) {
    site.ground(hex(0x92D468), hex(0xB88A5A));
    // The two plants at x = -36 and -20 are there from the start, the other two come in stage 2
    // together with the slide.
    for (const double x : {-36.0, -20.0, -4.0, 14.0})
        site.from(x < -10 ? 1 : 2).plant({x, -38, 3}, Plant::BAMBOO, 1.05);
    site.block(
        {-24, -10, 3}, {26, 26, 13}, TIMBER,
        {.opening = Opening::ARCH, .across = 18, .up = 13, .glass = hex(0x4A3028), .frame = hex(0xE8C890)});
    site.hip({-24, -10, 15}, {36, 36, 15}, JADE);
    site.from(2).upright({26, -14, 3}, [](Canvas& canvas) {
        // A slide
        canvas.line(curve({{14, 2}, {14, -30}}) + curve({{22, -2}, {22, -33}}), TIMBER, 3);
        // The outline goes down along the upper edge to the left and comes back along the lower
        // edge, which gives the slide its width.
        Shape chute;
        chute.moveTo(12, -32)
            .curveTo(0, -26, -8, -6, -20, -1)
            .lineTo(-14, 5)
            .curveTo(0, 0, 10, -18, 22, -27)
            .close();
        canvas.body(chute, hex(0xFFC22E), {.rim = 1.1, .depth = 2.4});
    });
    // This cub sits at the top of the slide, 31 above the slide's foot, so it must not arrive
    // before stage 2.
    site.from(4).upright({34, -26, 34}, [](Canvas& canvas) { paintPandaCub(canvas, 22); });
    // Lies 0.7 above the plot's level of 3 so that it shows on top of the ground. The smaller
    // water circle leaves a rim of 2.
    site.flat({-14, 30, 3.7}, [](Canvas& canvas) {
        canvas.fill(circle(13), hex(0xE8DCC8));
        canvas.fill(circle(11), hex(0x4FC8E0));
    });
    // The only cub that grows, from 26 to 32, reached in stage 3. Site is captured for this, while
    // the other cubs have fixed sizes.
    site.upright({4, 14, 3}, [&](Canvas& canvas) {
        paintPandaCub(canvas, site.byStage({26, 30, 32, 32, 32}));
    });
    site.from(3).upright({-32, 26, 3}, [](Canvas& canvas) { paintPandaCub(canvas, 26); });
    // The ball is painted first, so the cub's arm and foot lie over its edge and it seems to hold
    // the ball.
    site.from(3).upright({34, 26, 3}, [](Canvas& canvas) {
        canvas.body(circle(7).at(13, -7), hex(0xF0503A), {.rim = 1, .depth = 2.2});
        canvas.fill(ellipse(7, 2).at(13, -7), WHITE);
        paintPandaCub(canvas, 28);
    });
    site.from(5).upright({14, 42, 3}, [](Canvas& canvas) { paintPandaCub(canvas, 24); });
}

// The second road starts at {-110, 70}, a bend of the first, so both points have to move together.
// The order of the fields must match the struct, and each painter must be defined above this
// table.
const City CHENGDU = {
    .ground =
        {
            .city = 11,
            .grass = hex(0x7CC463),
            .soil = hex(0x9A7458),
            .water = hex(0x4FC2B4),
            .shore = hex(0xD8D4C4),
            .road = hex(0xB4AFA8),
            .kerb = hex(0x8A6A54),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    // All three mountains share one haze. Each is placed by moving the origin, and
                    // the largest is painted first, so the smaller ones come in front wherever
                    // they overlap.
                    paintHazy(canvas, 0.3, [&] {
                        canvas.placed({.x = 40, .y = -146},
                                      [&] { paintMountain(canvas, hex(0x8FA8CC), 130); });
                        canvas.placed({.x = 190, .y = -130},
                                      [&] { paintMountain(canvas, hex(0x86A0C6), 104); });
                        canvas.placed({.x = -100, .y = -140},
                                      [&] { paintMountain(canvas, hex(0x9AB2D2), 92); });
                    });
                },
            .landmark = {-232, -116, 1.5, 0},
            .rivers = {{{{380, -70}, {262, -62}, {130, -30}, {110, 30}, {120, 100}, {60, 130}, {40, 220}},
                        38}},
            .roads = {{{{-380, 70}, {-230, 74}, {-110, 70}, {-70, 10}, {30, -50}, {24, -190}}, 22},
                      {{{-110, 70}, {-30, 118}, {130, 108}, {230, 74}, {380, 80}}, 22}},
            .plants = {Plant::BAMBOO, Plant::BAMBOO, Plant::BAMBOO, Plant::WILLOW, Plant::GINKGO,
                       Plant::BUSH},
            .plantCount = 56,
        },
    .houses = {paintRiverPavilion, paintTeaHouse, paintSichuanOpera, paintHotpotHouse, paintPandaNursery},
    .traffic = {"bicycle", "redCar", "rickshaw"},
};
} // namespace

// Hands the table on unchanged. The folder is only passed through, and nothing here checks it.
void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, CHENGDU);
}
