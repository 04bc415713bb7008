/*
 * Paints one whole city: five painters for its buildings, and a table that joins them with the
 * ground, the horizon and the traffic. makeArt passes the table to makeCity; nothing here calls a
 * painter directly. The painters keep no state and work from the site they are given: byStage
 * picks one of four values for the stage of growth, and from(n) is for parts that join at stage n.
 * Later calls cover earlier ones, so parts at the back and at the bottom come first.
 */
#include "art/city/city.h"

#include <algorithm>

namespace {
// The buildings
constexpr Color CONCRETE = hex(0xDCE0E6);
constexpr Color RED = hex(0xE0442E);
constexpr Color GOLD = hex(0xF6BC3A);
constexpr Color JADE = hex(0x3FA88A);

// A bowl on two legs, high over the harbour.
void paintPeakTower(const Site& site) {
    site.ground(hex(0x86CC6A), CONCRETE);
    const double grown = site.byStage({0.5, 0.7, 0.86, 1});
    site.from(2).plant({-34, -30, 3}, Plant::TREE, 0.9);
    site.block({0, 0, 3}, {66 * grown, 36, 20 * grown + 6}, CONCRETE, {.opening = Opening::STRIP, .up = 11});
    // Top of the base, which starts at 3 and is 20 * grown + 6 high: 29 at the last stage, 19 at
    // the first. Legs, bowl and flag are placed from here, so a new base height needs a change
    // here too.
    const double deck = 9 + 20 * grown;
    site.from(2).block({-16, 0, deck}, {12, 20, 40 * grown}, CONCRETE, {.opening = Opening::STRIP, .up = 10});
    site.from(2).block({16, 0, deck}, {12, 20, 40 * grown}, CONCRETE, {.opening = Opening::STRIP, .up = 10});
    // In the first stage there are no legs yet and the bowl rests on the base, hence the 0. After
    // that the offset rises with the legs, which are 28, 34.4 and 40 high.
    site.upright({0, 0, deck + site.byStage({0, 34, 38, 42})}, [&](Canvas& canvas) {
        const double wide = 62 * grown;
        Shape bowl;
        bowl.moveTo(-wide, -26 * grown)
            .curveTo(-wide * 0.5, 18 * grown, wide * 0.5, 18 * grown, wide, -26 * grown);
        bowl.curveTo(wide * 0.5, -12 * grown, -wide * 0.5, -12 * grown, -wide, -26 * grown).close();
        const Shape deckTop = ellipse(wide * 0.93, 11 * grown).at(0, -23 * grown);
        // The outline goes first, so that the fills cover its inner half and just a thin dark edge
        // is left.
        canvas.line(bowl + deckTop, hex(0x4A5468), 2.2);
        canvas.fill(bowl, Paint::along({-wide, 0}, WHITE, {wide, 0}, hex(0x9AA6B8)));
        canvas.fill(deckTop, hex(0xEFF3F8));
        canvas.within(bowl, [&] {
            canvas.line(curve({{-wide, -12 * grown}, {0, 4 * grown}, {wide, -12 * grown}}), hex(0x4FA0D0), 4);
        });
        for (int i = -3; i <= 3; ++i)
            canvas.body(circle(2.2).at(i * wide * 0.22, -25 * grown), i % 2 == 0 ? RED : GOLD,
                        {.rim = 0.5, .depth = 1});
    });
    site.from(4).flag({0, 0, deck + 64}, 18, RED);
    site.plant({38, 38, 3}, Plant::TREE, 0.8);
    site.plant({-38, 40, 3}, Plant::BUSH, 0.9);
}

void paintFloatingRestaurant(const Site& site) {
    site.ground(hex(0x2FA8C8), hex(0xE8E0D0));
    // The last two stages both have three floors; the fourth adds the two turrets instead.
    const int floors = static_cast<int>(site.byStage({1, 2, 3, 3}));
    const Wall windows = {
        .opening = Opening::TALL, .across = 9, .up = 15, .glass = hex(0xFFE08A), .frame = GOLD};
    site.block({0, 0, 3}, {78, 44, 12}, hex(0xB8402E));
    site.onLeft({0, 22, 3}, [](Canvas& canvas) { canvas.line(curve({{-38, -8}, {38, -8}}), GOLD, 2); });
    // Starts at the top of the hull, 3 + 12. After the loop it is where a further floor would
    // begin, 15 + 3 * 28 = 99 with three floors, so the turrets and the gable placed from it rise
    // with the building.
    double z = 15;
    for (int floor = 0; floor < floors; ++floor) {
        const double x = 66 - floor * 14, y = 34 - floor * 6;
        site.block({0, 0, z}, {x, y, 18}, RED, windows);
        // The roof begins 2 below the top of the wall and juts out 8 and 9 beyond its sides. It
        // ends at z + 29 and the next floor starts at z + 28, so no gap shows between them.
        site.eaves({0, 0, z + 16}, {x + 16, y + 18, 13}, JADE, 0.6);
        z += 28;
    }
    site.from(4).block({-20, 0, z - 3}, {12, 12, 14}, RED, windows);
    site.from(4).eaves({-20, 0, z + 9}, {28, 28, 14}, JADE, 0.2);
    site.from(4).block({20, 0, z - 3}, {12, 12, 14}, RED, windows);
    site.from(4).eaves({20, 0, z + 9}, {28, 28, 14}, JADE, 0.2);
    site.gable({0, 0, z - 3}, {30, 12, 9}, GOLD, GOLD);
    for (int i = 0; i < 6; ++i)
        site.from(2).lamp({-33.0 + i * 13, 25, 26}, 2.4, hex(0xFF6A3A));
}

// Signs grow out of every wall, and a tram rings below.
void paintNeonStreet(const Site& site) {
    site.ground(hex(0x8A90A2), CONCRETE);
    const Wall windows = {
        .opening = Opening::WINDOW, .across = 9, .up = 11, .glass = hex(0x8FC8E8), .frame = WHITE};
    const Color walls[] = {hex(0xF2C078), hex(0x8FD0B8), hex(0xF0988A)};
    // One row for each house, one column for each stage. The zeros are stages in which a house
    // does not stand yet; they must agree with from() in the loop, where row 1 starts at stage 2
    // and row 2 at stage 3.
    const double heights[3][4] = {{30, 50, 84, 112}, {0, 64, 96, 132}, {0, 0, 74, 98}};
    // Counts down to paint the house at x = -28 first and the one at x = 24, nearest to the
    // viewer, last.
    for (int i = 2; i >= 0; --i) {
        const Site when = site.from(i == 0 ? 1 : i + 1);
        const double height = site.byStage({heights[i][0], heights[i][1], heights[i][2], heights[i][3]});
        const double x = i == 0 ? 24 : i == 1 ? -2 : -28;
        when.block({x, -10, 3}, {25, 42, height}, walls[i], windows);
        when.block({x, -10, 3 + height}, {27, 44, 4}, lighter(walls[i], 0.3));
    }
    // Makes a painter for a sign that stands on its origin and reaches up to -tall. The inner
    // lambda copies the values, because the parameters are gone by the time it runs.
    const auto sign = [](double wide, double tall, Color color, int strokes) {
        return [=](Canvas& canvas) {
            canvas.fill(box(wide + 5, tall + 5, 3).at(0, -tall / 2), clear(color, 0.4));
            canvas.fill(box(wide, tall, 2).at(0, -tall / 2), hex(0x2E2A48));
            canvas.line(box(wide - 2.4, tall - 2.4, 1.6).at(0, -tall / 2), color, 1.5);
            for (int i = 0; i < strokes; ++i) {
                // The symbols sit in the middle of equal shares of the height. Where the row of
                // symbols starts depends on their number: three begin with the circle, four with
                // the heart.
                const double size = wide * 0.26;
                const Shape signs[] = {circle(size), heart(size * 2.2), star(5, size * 1.2, size * 0.5)};
                canvas.line(signs[(i + strokes) % 3].at(0, -tall + (i + 0.5) * tall / strokes),
                            lighter(color, 0.5), 1.2);
            }
        };
    };
    // The house fronts lie at y = -10 + 21 = 11, so signs at 18 to 22 hang out over the street.
    site.onLeft({24, 18, 14}, sign(11, 16, hex(0xFF5A8A), 1));
    site.from(2).onLeft({17, 20, 30}, sign(10, 34, hex(0xFF4F6A), 3));
    site.from(2).onLeft({-4, 20, 26}, sign(11, 42, hex(0x4FE0FF), 4));
    site.from(3).onLeft({-28, 20, 28}, sign(11, 38, hex(0xFFD23A), 3));
    site.from(3).onLeft({30, 20, 52}, sign(10, 26, hex(0x7AFF9A), 2));
    site.from(4).onLeft({4, 22, 84}, sign(12, 36, hex(0xFF8AF0), 3));
    site.from(4).onRight({37, -10, 40}, sign(20, 44, hex(0xFF5A4A), 3));
    site.from(2).block(
        {-4, 34, 4}, {34, 11, 22}, hex(0x2F8A5A),
        {.opening = Opening::WINDOW, .across = 7, .up = 10, .glass = hex(0xFFF0B8), .frame = WHITE});
}

void paintBankOfChinaTower(const Site& site) {
    site.ground(CONCRETE, WHITE);
    const Color glass = hex(0x86BCE4);
    const double height = site.byStage({44, 96, 150, 192});
    // Four shafts of triangles, of which one after the other ends
    const double s = 24;
    const auto shaft = [&](const std::vector<Point>& corners, double tall) {
        site.prism({0, 0, 3}, corners, tall, glass);
    };
    const auto edges = [&](double width, double tall) {
        return [=](Canvas& canvas) {
            // Stacks crossed squares from the foot up and cuts the last one off at the top. With a
            // width of 48 and a height of 126.72 the panels end at -48, -96 and -126.72. A rest of
            // 10 or less gets no panel.
            for (double y = 0; y > -tall + 10; y -= width) {
                const double top = std::max(y - width, -tall);
                canvas.line(curve({{-width / 2, y}, {width / 2, top}}) +
                                curve({{width / 2, y}, {-width / 2, top}}),
                            WHITE, 2.2);
                canvas.line(curve({{-width / 2, top}, {width / 2, top}}), clear(WHITE, 0.8), 1.4);
            }
        };
    };
    // The four triangles share the corner (0, 0) and together fill a square. The two at the back
    // are the tallest and are painted first, so the lower ones in front cover their feet but not
    // their tops.
    shaft({{-s, -s}, {s, -s}, {0, 0}}, height);
    site.from(2).prism({0, 0, 3}, {{-s, -s}, {0, 0}, {-s, s}}, height * 0.84, glass);
    shaft({{s, -s}, {s, s}, {0, 0}}, height * 0.66);
    shaft({{s, s}, {-s, s}, {0, 0}}, height * 0.5);
    // The lattices must use the same factors as the shafts whose outer walls they cover: 0.5 at y
    // = s and 0.66 at x = s.
    site.onLeft({0, s, 3}, edges(s * 2, height * 0.5));
    site.onRight({s, 0, 3}, edges(s * 2, height * 0.66));
    // Both masts stand within the triangle of the tallest shaft, the one that reaches 3 + height.
    site.from(3).taper({-6, -14, 3 + height}, 1.5, 0.5, 34, WHITE);
    site.from(3).taper({4, -18, 3 + height}, 1.5, 0.5, 34, WHITE);
    site.plant({40, 36, 3}, Plant::PALM, 0.75);
    site.plant({-36, 40, 3}, Plant::BUSH, 0.9);
}

void paintClockTower(const Site& site) {
    site.ground(hex(0xE0D6C8), WHITE);
    const Color brick = hex(0xD0694E);
    const double height = site.byStage({30, 48, 64, 74});
    site.from(3).block(
        {-24, -18, 3}, {36, 30, 22}, brick,
        {.opening = Opening::ARCH, .across = 11, .up = 19, .glass = hex(0x8FB8D0), .frame = WHITE});
    site.from(3).hip({-24, -18, 25}, {40, 34, 10}, hex(0x8A98A8), 0.4);
    site.block({6, 6, 3}, {38, 38, 8}, hex(0xE8DCC8));
    for (int part = 0; part < 3; ++part) {
        // The first part stands on the base, 3 + 8 = 11. Three equal parts add up to height, so
        // the clock's room can be placed from height alone.
        const double foot = 11 + part * height / 3;
        site.block(
            {6, 6, foot}, {28, 28, height / 3}, brick,
            {.opening = Opening::ARCH, .across = 20, .up = 40, .glass = hex(0x6A8AA0), .frame = WHITE});
        site.block({6, 6, foot + height / 3 - 1}, {32, 32, 4}, WHITE);
    }
    const double clock = 15 + height;
    const auto face = [](Canvas& canvas) {
        canvas.fill(circle(9.4).at(0, -11), hex(0x6A4A3A));
        canvas.fill(circle(7.8).at(0, -11), WHITE);
        canvas.line(curve({{0, -11}, {0, -17}}) + curve({{0, -11}, {4, -11}}), INK, 1.4);
    };
    site.block({6, 6, clock}, {26, 26, 21}, brick);
    site.onLeft({6, 19, clock}, face);
    site.onRight({19, 6, clock}, face);
    site.block({6, 6, clock + 21}, {30, 30, 3}, WHITE);
    site.from(2).columns({-1, 13, clock + 24}, {13, 13, clock + 24}, 3, 9, WHITE, 1.8);
    site.from(2).columns({13, 13, clock + 24}, {13, -1, clock + 24}, 3, 9, WHITE, 1.8);
    // The dome sits on the ledge at first. From stage 2 the columns, 9 high, stand between them,
    // which lifts it from 24 to 33.
    site.dome({6, 6, clock + site.byStage({24, 33, 33, 33})}, 12, 16, hex(0xEDE6DA));
    site.from(4).flag({6, 6, clock + 48}, 18, RED);
    site.plant({40, -20, 3}, Plant::PALM, 0.85);
    site.plant({-30, 42, 3}, Plant::PALM, 0.8);
}

// The number 7 chooses the island's outline and, through paintLandmark, the junk. The fields must
// stay in the order in which Ground declares them, and outline needs city to be set before it. The
// water has the same colour as the ground of the floating restaurant, and the road that of the
// neon street; change them in pairs to keep them alike.
const City HONG_KONG = {
    .ground =
        {
            .city = 7,
            .grass = hex(0x7CC86A),
            .water = hex(0x2FA8C8),
            .road = hex(0x8A90A2),
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.25, [&] {
                        // The hills come first, so that the skyline stands in front of them.
                        paintRange(canvas, hex(0x5FAE7C),
                                   {{-160, -120},
                                    {-80, -196},
                                    {10, -222},
                                    {90, -206},
                                    {190, -214},
                                    {280, -150},
                                    {330, -70}});
                        canvas.placed({.x = 70, .y = -150}, [&] {
                            paintSkyline(canvas, hex(0x8FB4D8),
                                         {50, 78, 60, 104, 84, 126, 72, 96, 64, 88, 46}, 20);
                        });
                    });
                },
            .landmark = {-232, -112, 1.35, 0},
            .lakes = {{{-380, -60},
                       {-250, -130},
                       {-150, -180},
                       {-120, -130},
                       {-130, -70},
                       {-210, -56},
                       {-270, -20},
                       {-380, 10}},
                      {{-380, 140},
                       {-230, 90},
                       {-90, 84},
                       {40, 104},
                       {130, 96},
                       {250, 120},
                       {250, 240},
                       {-250, 240}}},
            .roads = {{{{-380, 50},
                        {-230, 56},
                        {-90, 56},
                        {-66, 0},
                        {60, -66},
                        {110, -60},
                        {126, 20},
                        {200, 66},
                        {380, 66}},
                       24}},
            .plants = {Plant::TREE, Plant::PALM, Plant::BUSH, Plant::FLOWERS, Plant::LAMP},
        },
    .houses = {paintPeakTower, paintFloatingRestaurant, paintNeonStreet, paintBankOfChinaTower,
               paintClockTower},
    .traffic = {"bus", "taxi"},
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, HONG_KONG);
}
