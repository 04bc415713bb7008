/*
 * Builds the art of one city: a painter for each of five buildings, and a table with the ground,
 * water, roads, plants, houses and traffic that makeArt hands to makeCity. A painter describes all
 * three stages of its building in one go, since byStage picks one of three numbers and from(n)
 * adds a part only from stage n on. Positions are x, y and z, where z is the height above the
 * ground and the faces that can be seen are those towards greater x and y. Parts are therefore
 * painted from back to front and from the bottom up, and a change in their order changes what
 * covers what.
 */
#include "art/city/city.h"

#include <algorithm>

namespace {
constexpr Color VERMILION = hex(0xEE4B32);
constexpr Color PLASTER = hex(0xFFF8EC);
constexpr Color SLATE = hex(0x5A7396);
constexpr Color GRAVEL = hex(0xE4DCCB);
constexpr Color GRANITE = hex(0xB9B2A6);

// Orange and white by turns, as planes should see it.
void paintLattice(Canvas& canvas, double width, double height) {
    // Starts at the left foot, runs up to a tip 4.4 wide and down to the right foot. The last
    // curve cuts the arch between the legs: its middle lies at 1.5 - 0.0975 * height, so about 16
    // above the ground for a height of 176.
    Shape tower;
    tower.moveTo(-width, 0).curveTo(-width * 0.42, -height * 0.3, -width * 0.16, -height * 0.6, -2.2,
                                    -height);
    tower.lineTo(2.2, -height).curveTo(width * 0.16, -height * 0.6, width * 0.42, -height * 0.3, width, 0);
    tower.lineTo(width * 0.62, 6)
        .curveTo(width * 0.3, -height * 0.13, -width * 0.3, -height * 0.13, -width * 0.62, 6)
        .close();
    // The edge is drawn before the filling, which then covers the inner half of the line and
    // leaves a thin rim outside.
    canvas.line(tower, darker(VERMILION, 0.75), 2.4);
    canvas.fill(tower, Paint::along({-width * 0.5, 0}, lighter(VERMILION, 0.15), {width * 0.5, 0},
                                    darker(VERMILION, 0.2)));
    canvas.within(tower, [&] {
        // The height is split into eight bands and the odd ones become white, counted from 0 at
        // the ground. For a height of 176 a band is 22 tall, and band 1 reaches from 22 to 44. The
        // boxes are wider than the tower, and the clipping trims them to its shape.
        for (int band = 1; band < 8; band += 2)
            canvas.fill(box(width * 3, height / 8).at(0, -height * (band + 0.5) / 8),
                        Paint::along({-width * 0.5, 0}, WHITE, {width * 0.5, 0}, hex(0xD8CFCF)));
        // Each step of 8 draws a pair of crossing struts that climb by 18, so neighbouring pairs
        // overlap into a lattice. It starts at 8, below the ground, so that the feet are covered
        // too.
        for (double y = 8; y > -height; y -= 8) {
            canvas.line(curve({{-width, y}, {width, y - 18}}), hex(0x7A2A22, 0.5), 0.9);
            canvas.line(curve({{width, y}, {-width, y - 18}}), hex(0x7A2A22, 0.5), 0.9);
        }
    });
}

void paintTokyoTower(const Site& site) {
    site.ground(GRAVEL, PLASTER);
    site.plant({-36, -20, 3}, Plant::CHERRY, 0.75);
    site.block({0, 0, 3}, {40, 40, 13}, PLASTER, {.opening = Opening::STRIP, .up = 12});
    const double height = site.byStage({62, 116, 176});
    // The tower's foot is at z = 6, inside the flat building around it. The decks below count from
    // the same 6, so all of these must move together.
    site.upright({4, 4, 6}, [&](Canvas& canvas) {
        paintLattice(canvas, site.byStage({24, 34, 40}), height);
    });
    // Decks sit at fixed shares of the height. With the 176 of the last stage the lower one starts
    // at 6 + 77.4 = 83.4 and the upper one at 6 + 128.5 = 134.5.
    site.from(2).block({0, 0, 6 + height * 0.44}, {25, 25, 11}, PLASTER,
                       {.opening = Opening::STRIP, .up = 9});
    site.from(3).block({0, 0, 6 + height * 0.73}, {13, 13, 8}, PLASTER, {.opening = Opening::STRIP, .up = 7});
    // The tower ends at 6 + height. The mast starts 2 lower, so that no gap shows between them.
    site.from(2).taper({0, 0, 4 + height}, 1.6, 0.4, site.byStage({0, 14, 22}), VERMILION);
    site.plant({38, -24, 3}, Plant::CHERRY, 0.75);
    site.plant({36, 36, 3}, Plant::BUSH, 0.8);
    site.from(2).plant({-20, 40, 3}, Plant::CHERRY, 0.7);
}

void paintFiveStoriedPagoda(const Site& site) {
    site.ground(GRAVEL, GRANITE);
    const int floors = static_cast<int>(site.byStage({1, 3, 5}));
    site.block({0, 0, 3}, {66, 66, 7}, GRANITE);
    // The top of the stone base, 3 + 7.
    double z = 10;
    // A floor takes 33 in height: walls of 21, and eaves that start 19 above the floor's foot and
    // so hide the upper edge of the walls. The next floor begins inside that roof. Floors shrink
    // by 4, from 44 at the bottom to 28 for the fifth, and the roofs shrink with them.
    for (int floor = 0; floor < floors; ++floor) {
        const double size = 44 - floor * 4;
        site.block({0, 0, z}, {size, size, 21}, VERMILION,
                   {.opening = Opening::TALL, .across = 11, .up = 15, .glass = hex(0xFFEBC0)});
        site.eaves({0, 0, z + 19}, {size + 30, size + 30, 15}, SLATE, 0.4);
        z += 33;
    }
    // After the loop z is where the next floor would stand, 10 + 5 * 33 = 175 with five floors.
    // The spire grows with their number, here to 12 + 25 = 37.
    site.taper({0, 0, z}, 2.2, 0.6, 12 + floors * 5.0, hex(0xE8B030));
    site.plant({40, 40, 3}, Plant::CHERRY, 0.75);
    site.from(2).plant({-40, 36, 3}, Plant::PINE, 0.7);
}

// A crossing below large screens, which people cross in all directions at once.
void paintShibuya(const Site& site) {
    site.ground(hex(0x7F8698), PLASTER);
    // Seven white stripes, 3 wide and 6 apart. They lie at 3.4, a little above the 3 on which the
    // buildings stand.
    site.flat({30, 30, 3.4}, [](Canvas& canvas) {
        for (int i = -3; i <= 3; ++i)
            canvas.fill(box(3, 16).at(i * 6, 6), WHITE);
    });
    const Wall windows = {.opening = Opening::STRIP, .up = 11, .glass = hex(0x79C3E8)};
    // Makes a painter for a screen whose lower edge is at y = 0 and which reaches up to -tall. The
    // inner function copies width, tall, color and picture, because it is used after this call has
    // returned. Picture 0 is the cat, 1 a heart, and any other number a column of dots.
    const auto screen = [](double width, double tall, Color color, int picture) {
        return [=](Canvas& canvas) {
            canvas.fill(box(width + 3, tall + 3, 2).at(0, -tall / 2), hex(0x2E3350));
            canvas.fill(box(width, tall, 1).at(0, -tall / 2),
                        Paint::down(-tall, lighter(color, 0.4), 0, color));
            const double size = std::min(width, tall) * 0.3;
            if (picture == 0) { // a cat that waves
                // One ear is described and mirrored for the other side. As size is 0.3 of the
                // shorter side of the screen, the head fits both wide and tall screens.
                const Shape ear =
                    polygon({{-size, -size * 1.2}, {-size * 0.9, 0}, {-size * 0.1, -size * 0.7}}, 1);
                canvas.fill((ear + ear.mirrored() + circle(size)).at(0, -tall / 2), WHITE);
                for (const double side : {-1.0, 1.0})
                    canvas.fill(circle(size * 0.15).at(side * size * 0.4, -tall / 2 - size * 0.1), INK);
            } else if (picture == 1) {
                canvas.fill(heart(size * 2).at(0, -tall / 2), WHITE);
            } else {
                // The number of dots follows from the height: a screen 49 tall has them at -44,
                // -36, -28, -20, -12 and -4, which makes six.
                for (double y = -tall + 5; y < -3; y += 8)
                    canvas.fill(circle(2.2).at(0, y), WHITE);
            }
        };
    };
    // The back tower has no height in the first stage. That works because whatever uses high is
    // added from stage 2 or 3 on; a new part that uses it needs the same condition.
    const double low = site.byStage({34, 52, 70});
    const double high = site.byStage({0, 72, 108});
    site.from(2).block({-16, -14, 3}, {38, 44, high}, hex(0xDCE4F2), windows);
    // A screen must lie exactly on a wall. The right wall of the tower is at x = -16 + 38 / 2 = 3,
    // so a change to the block's place or width has to be repeated here.
    site.from(2).onRight({3, -14, 3 + high * 0.62}, screen(26, high * 0.26, hex(0x8A5AE8), 1));
    site.from(3).cylinder({-16, -14, 3 + high}, 12, 9, hex(0xF0F4FA));
    site.from(3).onLeft({-26, 8, 3 + high * 0.4}, screen(9, high * 0.52, hex(0xF0407A), 2));
    site.block({8, 12, 3}, {44, 34, low}, hex(0xF2EEE6), windows);
    // The left wall of the front building is at y = 12 + 34 / 2 = 29, and its right wall at x = 8
    // + 44 / 2 = 30. The screens end at 0.88 and 0.9 of the height, below the roof.
    site.onLeft({8, 29, 3 + low * 0.3}, screen(34, low * 0.58, hex(0x2FA0E8), 0));
    site.onRight({30, 12, 3 + low * 0.2}, screen(10, low * 0.7, hex(0xFF9A2E), 2));
    site.from(2).lamp({30, 29, 6 + low}, 2, hex(0xFF70B0));
    site.plant({-38, 38, 3}, Plant::CHERRY, 0.7);
}

void paintEdoCastle(const Site& site) {
    site.ground(hex(0xA8D27A), GRANITE);
    const int floors = static_cast<int>(site.byStage({1, 2, 4}));
    const Wall windows = {
        .opening = Opening::WINDOW, .across = 11, .up = 13, .glass = hex(0x5A6478), .frame = PLASTER};
    // The sloping stone base ends at 3 + 26 = 29, which is where the first floor starts.
    site.hip({0, 0, 3}, {78, 78, 26}, GRANITE, 0.8);
    double z = 29;
    // Works like the floors of the pagoda, with the same step of 33, but each floor is 8.5
    // narrower: 56, 47.5, 39 and 30.5 when there are four.
    for (int floor = 0; floor < floors; ++floor) {
        const double size = 56 - floor * 8.5;
        site.block({0, 0, z}, {size, size, 21}, PLASTER, windows);
        site.eaves({0, 0, z + 19}, {size + 22, size + 22, 16}, hex(0x4F8F9A), 0.55);
        site.from(3).gable({size / 2 + 1, 0, z + 18}, {12, 20, 12}, hex(0x4F8F9A), PLASTER);
        z += 33;
    }
    // The last eaves reach up to z + 2, so the ridge starts 4 below their top and grows out of the
    // roof. The two golden lamps stand at x = -13 and 13, the ends of its width of 26, and 1 above
    // its top.
    site.gable({0, 0, z - 2}, {26, 16, 12}, hex(0x4F8F9A), PLASTER);
    site.from(2).lamp({-13, 0, z + 11}, 1.8, hex(0xFFC93A));
    site.from(2).lamp({13, 0, z + 11}, 1.8, hex(0xFFC93A));
    site.plant({42, 30, 3}, Plant::PINE, 0.75);
    site.plant({-30, 44, 3}, Plant::CHERRY, 0.75);
}

void paintThunderGate(const Site& site) {
    site.ground(GRAVEL, GRANITE);
    const double height = site.byStage({34, 46, 50});
    // The back row of columns comes first, then the side walls, then the front row, so that the
    // nearer parts cover the others.
    site.columns({-26, -14, 3}, {26, -14, 3}, 4, height, VERMILION, 3.6);
    site.from(2).block({-24, 0, 3}, {14, 26, height - 8}, hex(0x4FA070),
                       {.opening = Opening::TALL, .across = 10, .up = 28, .glass = hex(0x8A3A30)});
    site.from(2).block({24, 0, 3}, {14, 26, height - 8}, hex(0x4FA070),
                       {.opening = Opening::TALL, .across = 10, .up = 28, .glass = hex(0x8A3A30)});
    // Two columns in the first stage and four later. The comparison turns the number from byStage
    // into a whole count.
    site.columns({-26, 14, 3}, {26, 14, 3}, site.byStage({2, 4, 4}) > 2 ? 4 : 2, height, VERMILION, 3.6);
    site.block({0, 0, height}, {66, 38, 7}, VERMILION);
    // Paints the lantern around its middle, so it reaches size up and down. In the last stage its
    // middle is at 50 - 15 = 35, and with a size of 14 its top is at 49, just under the beam at
    // 50.
    const auto lantern = [](double size) {
        return [=](Canvas& canvas) {
            const Shape paper = ellipse(size * 0.8, size);
            canvas.line(paper, hex(0x5A1A1A), 2);
            canvas.fill(paper,
                        Paint::round({-size * 0.3, -size * 0.3}, hex(0xFF8A60), size * 1.5, hex(0xC8201E)));
            for (const double y : {-0.5, 0.0, 0.5})
                canvas.line(curve({{-size * 0.7, y * size}, {0, y * size + 2}, {size * 0.7, y * size}}),
                            hex(0x8A1818, 0.6), 1);
            canvas.fill(box(size, 3.6, 1).at(0, -size) + box(size, 3.6, 1).at(0, size), hex(0x3A2A30));
        };
    };
    site.upright({4, 18, height - 15}, lantern(site.byStage({9, 13, 14})));
    site.eaves({0, 0, height + 6}, {92, 62, 22}, SLATE, 0.34);
    // The upper storey starts at height + 22, while the lower roof reaches up to height + 28, so
    // its foot is hidden in the roof.
    site.from(3).block({0, 0, height + 22}, {40, 18, 18}, VERMILION,
                       {.opening = Opening::TALL, .across = 9, .up = 15, .glass = hex(0xFFE9B8)});
    site.from(3).eaves({0, 0, height + 38}, {76, 50, 24}, SLATE, 0.3);
    site.from(3).gable({0, 0, height + 58}, {32, 14, 9}, SLATE, hex(0xE8B030));
    site.plant({42, 38, 3}, Plant::LAMP, 0.9);
}

// The river and the long road begin and end beyond the outline, so that they run off the land
// instead of stopping on it. The traffic names are entries of TRAVELLERS and have to be spelled as
// they are there.
const City TOKYO = {
    .ground =
        {
            .city = 2,
            .grass = hex(0x9AD66A),
            .road = hex(0x9AA0B4),
            // The second building stands behind this low edge.
            .outline = {{-342, 8},
                        {-322, -70},
                        {-250, -122},
                        {-168, -126},
                        {-120, -104},
                        {-56, -97},
                        {12, -106},
                        {70, -146},
                        {160, -158},
                        {256, -130},
                        {322, -70},
                        {340, 4},
                        {326, 82},
                        {246, 126},
                        {128, 166},
                        {0, 172},
                        {-122, 164},
                        {-250, 134},
                        {-320, 74}},
            .landmark = {190, -112, 1.5, 0},
            .rivers = {{{{-380, -40}, {-262, -70}, {-250, 0}, {-262, 60}, {-190, 128}, {-150, 220}}, 34}},
            .lakes = {{{192, -70}, {232, -86}, {286, -66}, {276, -34}, {226, -24}, {196, -42}}},
            .roads = {{{{-380, 108}, {-240, 124}, {-70, 96}, {20, 76}, {120, 100}, {240, 80}, {370, 96}}, 26},
                      {{{-10, 80}, {-52, 20}, {-60, -40}, {130, -72}, {180, -180}}, 20}},
            .plants = {Plant::CHERRY, Plant::CHERRY, Plant::CHERRY, Plant::PINE, Plant::BUSH, Plant::FLOWERS,
                       Plant::LAMP},
            .plantCount = 54,
        },
    .houses = {paintTokyoTower, paintFiveStoriedPagoda, paintShibuya, paintEdoCastle, paintThunderGate},
    .traffic = {"blueCar", "redCar", "bicycle"},
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, TOKYO);
}
