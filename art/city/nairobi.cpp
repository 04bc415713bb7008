/*
 * Paints five sights and the savannah around them, and hands them to makeCity in one table. A
 * painter gets a Site, builds its subject from solids placed by x, y and z, and turns to a flat
 * Canvas for curved figures, where up is negative y. byStage picks a size out of five and from(n)
 * holds a part back until stage n, so one painter serves the first small state and the finished
 * one. Later pieces cover earlier ones, so the order of calls runs roughly from back to front. The
 * other cities define makeArt too, so a program can link only one.
 */
#include "art/city/city.h"

#include <array>

namespace {
// The buildings
constexpr Color CLAY = hex(0xD98A5A);
constexpr Color STRAW = hex(0xE8BE62);
constexpr Color TIMBER = hex(0x9A6238);
constexpr Color EARTH = hex(0xE6C07A);

void paintConferenceCentre(const Site& site) {
    site.ground(EARTH, hex(0xF6DEB0));
    const double height = site.byStage({34, 66, 98, 126, 142});
    site.cylinder(
        {-6, -6, 3}, 24, 12, CLAY,
        {.opening = Opening::ARCH, .across = 12, .up = 12, .glass = hex(0x6A3A2A), .frame = hex(0xF6DEB0)});
    site.cylinder(
        {-6, -6, 15}, 17, height, hex(0xE09A68),
        {.opening = Opening::TALL, .across = 8, .up = 13, .glass = hex(0x5A4A50), .frame = hex(0xF6DEB0)});
    // The hall stands nearer to the viewer than the tower, with a larger x and y, so it has to
    // come after the shaft to cover its foot.
    site.from(2).taper({22, 24, 3}, 22, 6, 25, hex(0xF0C090)); // the hall
    // The shaft starts at 15, on top of the 12 high drum that starts at 3. All the parts above are
    // stacked from this value: the flare takes 8, the disc 8 and the upper drum 9, which puts the
    // flag at top + 25. In the last stage top is 15 + 142 = 157 and the flag stands at 182.
    const double top = 15 + height;
    site.taper({-6, -6, top}, 17, 27, 8, CLAY);
    site.cylinder({-6, -6, top + 8}, 27, 8, hex(0xF0D0A0),
                  {.opening = Opening::STRIP, .across = 9, .up = 8, .glass = hex(0x5A8AB0)});
    site.from(3).cylinder({-6, -6, top + 16}, 14, 9, CLAY);
    site.from(4).flag({-6, -6, top + 25}, 22, hex(0xD8402E));
    site.from(5).flag({8, -6, top + 16}, 20, hex(0x3E9A4E));
    site.plant({40, -16, 3}, Plant::PALM, 0.8);
    site.plant({-20, 42, 3}, Plant::ACACIA, 0.8);
}

void paintBalloonSafari(const Site& site) {
    site.ground(hex(0xDCC060), hex(0xC8734A));
    // The height of the basket's origin above the ground. It is 0 in the first stage, so the
    // balloon rests on the ground and the ropes shrink to short stubs.
    const double up = site.byStage({0, 10, 30, 48, 66});
    const double size = site.byStage({0.62, 0.76, 0.88, 0.96, 1.04});
    site.plant({-32, -36, 3}, Plant::ACACIA, 1);
    site.block({-20, -6, 3}, {28, 24, 15}, CLAY,
               {.opening = Opening::WINDOW, .across = 12, .up = 14, .glass = hex(0xFFE08A), .frame = TIMBER});
    site.hip({-20, -6, 17}, {42, 38, 18}, STRAW);
    site.upright({18, 6, 4}, [&](Canvas& canvas) {
        canvas.fill(ellipse(22, 8), hex(0x5A3A1A, 0.25));
        // The ropes are drawn outside the scaled part below, because their lower ends must stay on
        // the ground while their upper ends follow -up.
        canvas.line(curve({{-6, -up}, {-12, 2}}) + curve({{6, -up}, {14, 4}}), hex(0x7A5A3A), 1.2);
        // From here on the origin is the bottom of the basket, lifted by up and scaled around that
        // point. The balloon can grow without its basket leaving the ropes.
        canvas.placed({.y = -up, .scale = size}, [&] {
            canvas.line(curve({{-6, -12}, {-17, -38}}) + curve({{6, -12}, {17, -38}}) +
                            curve({{0, -12}, {0, -36}}),
                        hex(0x7A5A3A), 1.2);
            canvas.body(box(15, 12, 2).at(0, -7), TIMBER, {.rim = 1.1, .depth = 2});
            canvas.fill(drop(4, 8).at(0, -20), hex(0xFF9A2E));
            const Shape balloon = twin({{0, -112}, {26, -102}, {36, -76}, {24, -48}, {9, -34}, {0, -33}});
            const Color stripes[] = {hex(0xF0503A), hex(0xFFC83A), hex(0x3FA860), hex(0xFFC83A)};
            // The outline goes first: the fill then covers its inner half, and about 1.1 of the
            // 2.2 stays visible around the shape.
            canvas.line(balloon, hex(0x6A2A1A), 2.2);
            canvas.fill(balloon, stripes[0]);
            canvas.within(balloon, [&] {
                // The widest ellipse has to come first. The half widths are 37, 27, 17 and 7, so
                // each one leaves only a band of the one before it uncovered, and the clip cuts
                // off what reaches past the balloon. Counting upwards would end with the widest
                // one hiding the rest.
                for (int i = 3; i >= 0; --i)
                    canvas.fill(ellipse(7.0 + i * 10, 46).at(0, -72), stripes[i % 4]);
                canvas.fill(balloon, Paint::round({-14, -88}, clear(WHITE, 0.55), 66, hex(0x3A1030, 0.32))
                                         .via(0.4, clear(WHITE, 0)));
            });
        });
    });
    // A zebra
    site.from(3).upright({36, 34, 3}, [](Canvas& canvas) {
        const Shape body = ellipse(9, 5.4).at(0, -10);
        // The legs come before the body, which hides their upper ends.
        canvas.line(curve({{-6, -8}, {-6, 0}}) + curve({{-2, -7}, {-2, 1}}) + curve({{4, -7}, {4, 1}}) +
                        curve({{7, -8}, {7, 0}}),
                    INK, 2.6);
        canvas.body(body + ellipse(3.2, 7).turned(-24).at(-9, -16) + ellipse(5, 2.8).turned(-24).at(-13, -21),
                    WHITE, {.rim = 1, .depth = 1.6});
        // Gives five stripes, at -6, -2.8, 0.4, 3.6 and 6.8. They must follow the body, or its
        // white would cover them.
        for (double x = -6; x < 8; x += 3.2)
            canvas.line(curve({{x, -14.4}, {x + 0.8, -10}, {x, -6}}), INK, 1.3);
        canvas.fill(circle(0.9).at(-13, -22), INK);
    });
    site.from(4).plant({-38, 36, 3}, Plant::BUSH, 0.9);
}

// Draws a giraffe with its feet around the origin and its head at -height, looking left. Legs and
// trunk keep their size; only the neck stretches, from about -16 to -height. A height must
// therefore lie well above the trunk, as the 34 of the smallest caller does.
void paintGiraffe(Canvas& canvas, double height) {
    const Color fur = hex(0xF6C65A);
    const Color spots = hex(0xB0682E);
    // The same legs are drawn twice, dark at 3.4 and then in fur at 2, which leaves a rim of 0.7
    // on either side. Both lists of points have to stay equal.
    canvas.line(curve({{-5, -14}, {-5, 0}}) + curve({{-1, -13}, {-1, 1}}) + curve({{6, -14}, {6, 0}}) +
                    curve({{9, -15}, {9, -1}}),
                darker(fur, 0.7), 3.4);
    canvas.line(curve({{-5, -14}, {-5, 0}}) + curve({{-1, -13}, {-1, 1}}) + curve({{6, -14}, {6, 0}}) +
                    curve({{9, -15}, {9, -1}}),
                fur, 2);
    canvas.body(ellipse(10, 6.4).at(2, -17) +
                    polygon({{-9, -16}, {-12, -height}, {-7, -height}, {-1, -19}}, 1.6),
                fur, {.rim = 1, .depth = 2});
    canvas.body(ellipse(6.4, 3.6).turned(14).at(-13, -height), fur, {.rim = 1, .depth = 1.6});
    canvas.line(curve({{-10, -height - 3}, {-9, -height - 7}}) +
                    curve({{-7, -height - 3}, {-5.6, -height - 6}}),
                spots, 1.5);
    canvas.fill(circle(1).at(-13, -height - 0.6), INK);
    // Only the first pair names its type. The list takes its element type from it and the other
    // braces are converted.
    for (const auto& [x, y] : {std::pair{-3.0, -18.0}, {2.0, -16.0}, {7.0, -18.0}, {3.0, -21.0}})
        canvas.fill(ellipse(2, 1.6).at(x, y), spots);
    // The spots climb the neck in steps of 6 and end 4 short of the head, moving left with its
    // slant. A height of 34 gives one spot, 52 gives four (-24, -30, -36, -42) and 84 gives ten.
    for (double y = -24; y > -height + 4; y -= 6)
        canvas.fill(ellipse(1.4, 1.7).at(-7 + (y + 24) * 0.09, y), spots);
}

void paintGiraffeManor(const Site& site) {
    site.ground(hex(0xA8C85A), hex(0xF6DEB0));
    const Color stone = hex(0xE8C8A0);
    const Color ivy = hex(0x5FA84A);
    const double height = site.byStage({22, 32, 42, 46, 48});
    const double width = site.byStage({40, 50, 60, 64, 64});
    const Wall windows = {
        .opening = Opening::WINDOW, .across = 13, .up = 19, .glass = hex(0xA8D0E8), .frame = WHITE};
    // This giraffe is 84 tall and stands behind the house. Being painted first, it shows only
    // where it rises above the walls and the roof.
    site.from(3).upright({-34, -30, 3}, [](Canvas& canvas) { paintGiraffe(canvas, 84); });
    site.block({0, -8, 3}, {width, 40, height}, stone, windows);
    site.gable({0, -8, 3 + height}, {width + 6, 46, 24}, hex(0xB86A4A), stone);
    // The wings keep their place in proportion to the front: 50 wide puts them at -14 and 14, 64
    // at about -17.9 and 17.9. They reach 5 further forward than the main block and 4 higher, so
    // their gables start at 7 + height.
    for (const double x : {-width * 0.28, width * 0.28}) {
        site.from(2).block({x, 12, 3}, {17, 10, height + 4}, stone, windows);
        site.from(2).gable({x, 12, 7 + height}, {21, 14, 15}, hex(0xB86A4A), stone, false);
    }
    site.from(3).block({-10, -12, height + 20}, {7, 7, 16}, hex(0xC89A78));
    site.from(2).onRight({width / 2, -8, 3}, [&](Canvas& canvas) {
        // Scatters the leaves without random numbers, so each run gives the same picture. The
        // remainders are taken before the sums: i = 4 gives x = -17 + 20 % 19 = -16 and y = -2 -
        // 28 % 30 = -30. As 19 is prime and larger than 16, no two leaves share an x.
        for (int i = 0; i < 16; ++i)
            canvas.fill(circle(3.4).at(-17 + i * 5 % 19, -2 - i * 7 % 30),
                        i % 2 == 0 ? ivy : lighter(ivy, 0.25));
    });
    site.upright({18, 38, 3}, [&](Canvas& canvas) {
        paintGiraffe(canvas, site.byStage({34, 42, 48, 52, 52}));
    });
    site.from(4).upright({42, 14, 3}, [](Canvas& canvas) {
        // A scale of -1 across and 1 down mirrors the giraffe, so that it looks to the right.
        canvas.placed({.scale = -1, .scaleY = 1}, [&] { paintGiraffe(canvas, 60); });
    });
    site.from(5).plant({-12, 42, 3}, Plant::FLOWERS, 1.1);
    site.plant({-38, 38, 3}, Plant::ACACIA, 0.8);
}

void paintJamiaMosque(const Site& site) {
    site.ground(hex(0xE8D8B8), WHITE);
    const Color wall = hex(0xFFF8E8);
    const Color green = hex(0x4FA88A);
    const Color silver = hex(0xD0DCE6);
    const double height = site.byStage({20, 26, 30, 32, 34});
    const Wall arches = {.opening = Opening::ARCH,
                         .across = 13,
                         .up = height - 4,
                         .glass = hex(0x4F8A78),
                         .frame = hex(0xE8C070)};
    // Builds a minaret upwards from its foot: shaft, rings, balcony at tall, lantern at tall + 3
    // and dome at tall + 12. The stage condition comes in with the Site, so each caller decides
    // when its minaret appears.
    const auto minaret = [&](const Site& when, Spot foot, double tall) {
        when.cylinder(foot, 6, tall, wall);
        // Sets three rings, at 0.3, 0.6 and 0.9 of the shaft. The right minaret passes a height of
        // 0 in the first stage; the step is then 0 too, but 0 < 0 fails at once and the loop ends.
        for (double z = tall * 0.3; z < tall; z += tall * 0.3)
            when.cylinder({foot.x, foot.y, foot.z + z}, 6.4, 3, green);
        when.cylinder({foot.x, foot.y, foot.z + tall}, 8.4, 3.4, hex(0xE8C070));
        when.cylinder({foot.x, foot.y, foot.z + tall + 3}, 4.6, 9, wall);
        when.dome({foot.x, foot.y, foot.z + tall + 12}, 5.4, 11, silver);
    };
    // The two rear minarets come before the hall so that its walls cover their feet. The front one
    // is left until after the domes.
    minaret(site.from(4), {-34, -30, 3}, 76);
    minaret(site.from(2), {34, -30, 3}, site.byStage({0, 52, 66, 82, 88}));
    site.block({0, 0, 3}, {70, 56, height}, wall, arches);
    site.block({0, 0, 3 + height}, {73, 59, 4}, green);
    const double roof = 7 + height;
    site.from(3).cylinder({-20, -10, roof}, 10, 5, wall);
    site.from(3).dome({-20, -10, roof + 5}, 11, 17, silver);
    site.from(3).cylinder({22, -8, roof}, 10, 5, wall);
    site.from(3).dome({22, -8, roof + 5}, 11, 17, silver);
    site.cylinder(
        {0, 4, roof}, 16, 7, wall,
        {.opening = Opening::ARCH, .across = 7, .up = 7, .glass = hex(0x4F8A78), .frame = hex(0xE8C070)});
    site.dome({0, 4, roof + 7}, 18, site.byStage({20, 24, 28, 30, 32}), silver);
    // The spire starts 1 below the top of the dome, so no gap shows. In the first stage the dome
    // ends at roof + 7 + 20 and the spire begins at roof + 26; both lists have to change together.
    site.taper({0, 4, roof + site.byStage({26, 30, 34, 36, 38})}, 1.2, 0.4, 12, hex(0xE8B83A));
    minaret(site.from(5), {-34, 32, 3}, 62);
    site.plant({42, 40, 3}, Plant::PALM, 0.8);
}

void paintTreeHouse(const Site& site) {
    site.ground(hex(0xD8BE5A), hex(0xC8734A));
    const double grown = site.byStage({0.6, 0.76, 0.88, 0.96, 1});
    site.upright({0, 0, 3}, [&](Canvas& canvas) {
        canvas.placed({.scale = grown}, [&] {
            const Shape trunk = polygon({{-17, 6},
                                         {-9, -14},
                                         {-10, -48},
                                         {-34, -84},
                                         {-27, -88},
                                         {-4, -62},
                                         {2, -96},
                                         {9, -96},
                                         {8, -62},
                                         {32, -86},
                                         {37, -80},
                                         {13, -46},
                                         {12, -14},
                                         {20, 6}},
                                        5);
            canvas.body(trunk, TIMBER, {.rim = 1.6, .depth = 6});
            const Color green = hex(0x86B040);
            // The crowns come after the trunk to hide the ends of its branches, and before the
            // hut, which stands in front of them.
            for (const auto& [x, y, wide] : {std::array{-34.0, -92.0, 36.0}, std::array{36.0, -92.0, 36.0},
                                             std::array{2.0, -106.0, 46.0}})
                canvas.body(ellipse(wide, wide * 0.34).at(x, y), green, {.rim = 1.4, .depth = 5});
        });
    });
    // The deck follows the scale of the tree and so stays at the same place on the trunk: 40 * 0.6
    // = 24 at first, 40 when fully grown. Hut, rail, ladder, side platform and lamps all take
    // their height from it.
    const double floor = 40 * grown;
    site.block({4, 10, floor}, {50, 34, 4}, TIMBER);
    site.block(
        {0, 8, floor + 4}, {32, 24, 18}, CLAY,
        {.opening = Opening::WINDOW, .across = 14, .up = 17, .glass = hex(0xFFE08A), .frame = hex(0x6A4028)});
    site.hip({0, 8, floor + 21}, {48, 40, 18}, STRAW);
    for (int i = 0; i < 5; ++i)
        site.from(2).block({-18.0 + i * 11, 26, floor + 4}, {1.8, 1.8, 7}, TIMBER);
    site.from(2).block({4, 26, floor + 10}, {50, 2, 2}, TIMBER);
    // The ladder
    site.upright({10, 28, 3}, [&](Canvas& canvas) {
        canvas.line(curve({{-4, 0}, {-3, -floor}}) + curve({{5, 0}, {4, -floor}}), hex(0x6A4028), 2);
        // Adds rungs as the deck rises: four for a floor of 24, down to -23, and six for 40. The
        // test keeps the last rung below the top.
        for (double y = -5; y > -floor; y -= 6)
            canvas.line(curve({{-4, y}, {5, y}}), hex(0x6A4028), 1.6);
    });
    site.from(3).block({-28, 14, floor * 0.55}, {18, 20, 3}, TIMBER);
    site.from(3).hip({-28, 14, floor * 0.55 + 16}, {24, 26, 10}, STRAW);
    // The posts are 13 high and stand on a platform 3 thick, which is why the small roof starts at
    // 16 above the platform's base.
    site.from(3).columns({-35, 22, floor * 0.55 + 3}, {-21, 22, floor * 0.55 + 3}, 2, 13, TIMBER, 1.3);
    for (int i = 0; i < 6; ++i)
        site.from(4).lamp({-20.0 + i * 10, 27, floor + 1}, 1.9, i % 2 == 0 ? hex(0xFFD24A) : hex(0xFF8A4A));
    site.from(5).flag({28, 26, floor + 4}, 26, hex(0xD8402E));
    site.plant({42, 38, 3}, Plant::BUSH, 0.9);
    site.plant({-40, 40, 3}, Plant::ROCK, 0.9);
}

// The initializers name their members and must keep the order in which the types declare them; a
// member left out takes its default.
const City NAIROBI = {
    .ground =
        {
            .city = 9,
            .grass = hex(0xE2C25E), // dry savannah
            .soil = hex(0xC0623C),
            .shore = hex(0xC99A50),
            .road = hex(0xC8734A),
            .kerb = hex(0xEBB98A),
            .hasMarkings = false,
            .horizon =
                [](Canvas& canvas) {
                    paintHazy(canvas, 0.3, [&] {
                        paintRange(canvas, hex(0xB8B060),
                                   {{-330, -70},
                                    {-220, -150},
                                    {-100, -168},
                                    {30, -180},
                                    {150, -170},
                                    {250, -160},
                                    {330, -70}});
                    });
                },
            .landmark = {-104, -116, 1.6, 0},
            .rivers = {{{{30, 70}, {110, 78}, {180, 110}, {200, 220}}, 30}},
            .lakes = {{{-66, -84}, {-20, -106}, {34, -90}, {28, -62}, {-30, -56}}},
            .roads = {{{{-380, 60},
                        {-230, 80},
                        {-130, 22},
                        {-80, -20},
                        {60, -50},
                        {130, -46},
                        {250, -50},
                        {380, -40}},
                       24},
                      {{{110, -46}, {112, 30}, {60, 90}, {40, 200}}, 22}},
            .plants = {Plant::ACACIA, Plant::ACACIA, Plant::ACACIA, Plant::ROCK, Plant::BUSH, Plant::PALM},
        },
    .houses = {paintConferenceCentre, paintBalloonSafari, paintGiraffeManor, paintJamiaMosque,
               paintTreeHouse},
    .traffic = {"jeep", "jeep"},
};
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, NAIROBI);
}
