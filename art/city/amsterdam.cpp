/*
 * Paints five plots of a canal city and hands them, with a map of rivers and roads, to makeCity.
 * AMSTERDAM lists the painters as function pointers, and each gets a Site, through which it stacks
 * solids and draws flat pictures on a Canvas. The plots grow in four stages: byStage picks a
 * measure for the current one, and from(n) gives a Site for parts that arrive with stage n. The
 * height of a part is summed by hand from the sizes below it, so a changed size must be followed
 * upwards. On a Canvas, up is negative y.
 */
#include "art/city/city.h"

namespace {
// The buildings
constexpr Color BRICK = hex(0xC4583E);
constexpr Color STUCCO = hex(0xFFF8EA);
constexpr Color COBBLE = hex(0xD8B8A0);
constexpr Color CANAL = hex(0x4A9ED8);

// Narrow houses shoulder to shoulder, each with a gable of its own.
void paintCanalHouses(const Site& site) {
    site.ground(COBBLE, hex(0xF0E0CC));
    const Color walls[] = {hex(0x7A4A3E), hex(0xE0A050), hex(0x4F7A9A), hex(0xC4583E)};
    const double heights[] = {58, 72, 64, 80};
    // Counted from 0, so 1 is added below. The houses at index 0, 2, 3 and 1 arrive in stages 1 to
    // 4, which leaves a gap in the row until the last stage fills it.
    const int order[] = {0, 3, 1, 2}; // which stage brings them
    // One factor for the whole row, so the houses keep their proportions while they grow: the
    // first is 58 * 0.72 = 41.76 high in stage 1 and 58 in stage 4.
    const double grown = site.byStage({0.72, 0.84, 0.94, 1});
    for (int i = 0; i < 4; ++i) {
        const Site when = site.from(order[i] + 1);
        // The step of 20.6 leaves 0.6 between walls that are 20 wide. The roofs are 21 wide and so
        // close that gap.
        const double x = -31 + i * 20.6;
        const double height = heights[i] * grown;
        when.block(
            {x, -4, 3}, {20, 42, height}, walls[i],
            {.opening = Opening::TALL, .across = 8, .up = 17, .glass = hex(0xB8DCF0), .frame = STUCCO});
        when.gable({x, -4, 3 + height}, {21, 44, 20}, hex(0x8A5A4A), walls[i], false);
        // The front wall lies at y = 17, which is -4 plus half the depth of 42. Change the depth
        // and both pictures on this wall must move with it.
        when.onLeft({x, 17, 3 + height}, [&](Canvas& canvas) {
            // Steps, a bell or a neck
            const Shape gable =
                i % 2 == 0
                    ? polygon({{-10, 0},
                               {-10, -7},
                               {-6, -7},
                               {-6, -14},
                               {-3, -14},
                               {-3, -22},
                               {3, -22},
                               {3, -14},
                               {6, -14},
                               {6, -7},
                               {10, -7},
                               {10, 0}})
                    : blob({{-10, 1}, {-8, -8}, {-4, -13}, {-3, -21}, {3, -21}, {4, -13}, {8, -8}, {10, 1}});
            // The outline goes first, so that the fill lies over its inner part and leaves a pale
            // edge around the gable.
            canvas.line(gable, STUCCO, 2.6);
            canvas.fill(gable, lighter(walls[i], 0.1));
            canvas.fill(circle(2.4).at(0, -10), hex(0xB8DCF0));
        });
        // The door is 13 high and centred 6.5 up, which puts its lower edge on the foot of the
        // wall.
        when.onLeft({x, 17, 3},
                    [&](Canvas& canvas) { canvas.fill(box(6, 13, 1).at(0, -6.5), hex(0x2F6A4A)); });
    }
    // A bicycle
    site.from(3).upright({10, 34, 3}, [](Canvas& canvas) {
        // The wheels have a radius of 4.6 and are centred 4.6 up, so they touch the ground. The
        // frame below starts and ends at these same centres.
        canvas.line(circle(4.6).at(-7, -4.6) + circle(4.6).at(7, -4.6), INK, 1.4);
        canvas.line(curve({{-7, -4.6}, {-3, -11}}) + curve({{-3, -11}, {5, -11}}) +
                        curve({{5, -13}, {7, -4.6}}) + curve({{-3, -11}, {0, -4.6}}) +
                        curve({{0, -4.6}, {5, -11}}),
                    hex(0xE8402E), 1.7);
    });
    site.plant({-26, 40, 3}, Plant::TULIPS, 1);
    site.plant({40, 40, 3}, Plant::TREE, 0.8);
}

// A long hall with two towers and a middle bay between them. The hall's height is the one measure
// that grows for all walls; towers, roofs and bay add fixed amounts to it, so they keep their
// distance from each other in every stage.
void paintRijksmuseum(const Site& site) {
    site.ground(hex(0xA8D878), hex(0xF0E0CC));
    const Wall windows = {
        .opening = Opening::ARCH, .across = 12, .up = 21, .glass = hex(0xA8C8E0), .frame = STUCCO};
    const Color roof = hex(0x5F7088);
    const double height = site.byStage({26, 38, 48, 54});
    site.block({0, -10, 3}, {78, 46, height}, BRICK, windows);
    site.hip({0, -10, 3 + height}, {82, 50, 18}, roof, 0.55);
    for (const double x : {-20.0, 20.0}) {
        // A tower starts at 3 and is height + 22 tall, so it ends at 25 + height. The ledge of 3
        // sits there, and the spire begins at 28 + height.
        site.from(2).block({x, 14, 3}, {17, 17, height + 22}, BRICK, windows);
        site.from(2).block({x, 14, 25 + height}, {20, 20, 3}, STUCCO);
        // The 0 only fills the place of stage 1, where from(2) leaves the spire out.
        site.from(2).hip({x, 14, 28 + height}, {20, 20, site.byStage({0, 30, 42, 50})}, roof);
        // The full spire ends at 28 + 50 = 78 above height, and the lamp hangs 1 over that tip.
        // The 79 fits only the last spire, which is why the lamp waits for stage 4.
        site.from(4).lamp({x, 14, 79 + height}, 1.7, hex(0xFFD24A));
    }
    // The bay is 24 wide and reaches x = 12, just past the towers' inner sides at 11.5, so no slit
    // shows between them. Its front is at 14 + 7 = 21, where the doorway is drawn.
    site.block({0, 14, 3}, {24, 14, height + 4}, BRICK);
    site.gable({0, 14, 7 + height}, {26, 16, 16}, roof, lighter(BRICK, 0.2), false);
    site.onLeft({0, 21, 3}, [&](Canvas& canvas) {
        canvas.line(archway(13, 24), STUCCO, 2.4);
        canvas.fill(archway(13, 24), hex(0x5A3A3A));
        // This disc climbs with the wall: 21 above the foot when height is 26, and 49 when it is
        // 54.
        canvas.fill(circle(4).at(0, -height + 5), hex(0xFFE08A));
    });
    site.from(3).plant({-28, 34, 3}, Plant::TULIPS, 1.1);
    site.plant({2, 42, 3}, Plant::TULIPS, 1.1);
    site.from(3).plant({40, 34, 3}, Plant::TULIPS, 1.1);
}

// A church hall of fixed size beside a tower that gains height and then tiers. The variable z
// carries the current top of the tower from tier to tier and finally to the crown.
void paintWesterkerk(const Site& site) {
    site.ground(COBBLE, hex(0xF0E0CC));
    const Wall arches = {
        .opening = Opening::ARCH, .across = 13, .up = 30, .glass = hex(0x9AB8D0), .frame = STUCCO};
    const double height = site.byStage({28, 50, 72, 80});
    site.block({-10, -16, 3}, {56, 40, 32}, BRICK, arches);
    site.gable({-10, -16, 35}, {62, 46, 24}, hex(0x6A7A90), BRICK);
    site.block({12, 14, 3}, {34, 34, height}, BRICK, arches);
    site.block({12, 14, 3 + height}, {38, 38, 4}, STUCCO);
    // The top of the ledge: foot 3, shaft height, and the ledge's own 4.
    double z = 7 + height;
    const double sizes[] = {27, 21, 15};
    for (int tier = 0; tier < 3; ++tier) {
        const Site when = site.from(tier + 2);
        const double size = sizes[tier];
        when.block({12, 14, z}, {size, size, 27}, tier == 0 ? STUCCO : hex(0xD8DCE4),
                   {.opening = Opening::ARCH, .across = size * 0.8, .up = 24, .glass = hex(0x5A6A80)});
        when.block({12, 14, z + 27}, {size + 4, size + 4, 3}, STUCCO);
        // Here byStage returns the stage number itself, so z rises only past tiers that are really
        // there. In stage 3 tiers 0 and 1 count, and the crown lands at 7 + 72 + 60 = 139. Each
        // step of 30 is the tier's 27 plus its ledge of 3.
        if (tier + 2 <= site.byStage({1, 2, 3, 4}))
            z += 30;
    }
    // The emperor's crown
    site.dome({12, 14, z}, site.byStage({14, 11, 9, 8}), 17, hex(0x2F7FD0));
    // The dome is 17 high, so a start at 16 sinks the foot of the pole by 1 and leaves no gap.
    site.upright({12, 14, z + 16}, [](Canvas& canvas) {
        canvas.line(curve({{0, 0}, {0, -16}}), hex(0xF0B830), 1.8);
        canvas.body(circle(4), hex(0xFFC83A), {.rim = 0.9, .depth = 1.6});
    });
    site.plant({-30, 40, 3}, Plant::TREE, 0.85);
    site.from(2).plant({42, -20, 3}, Plant::TREE, 0.8);
}

void paintTulipGarden(const Site& site) {
    site.ground(hex(0x8ECF5C), hex(0xC49A70));
    const Color rows[] = {hex(0xF2405A), hex(0xFFC72E), hex(0xFF8AC0), hex(0xB06AE8), hex(0xFF7A2E), WHITE};
    // The count indexes rows, which holds six colours, so no stage may ask for more than 6 without
    // another colour. Stage 4 adds shoes instead of tulips.
    const int count = static_cast<int>(site.byStage({2, 4, 6, 6}));
    site.from(3).block(
        {-26, -30, 3}, {26, 18, 13}, hex(0xC8ECF4),
        {.opening = Opening::TALL, .across = 6, .up = 12, .glass = hex(0xE4FAFF), .frame = WHITE});
    // The roof rests on walls that end at 3 + 13 = 16, and stands out by 1 on each side.
    site.from(3).gable({-26, -30, 16}, {28, 20, 9}, hex(0xD8F4FA), hex(0xC8ECF4));
    for (int row = 0; row < count; ++row)
        for (int i = 0; i < 11; ++i) {
            // Eleven flowers run from x = -36 to 34. The rows go from y = -14 to 36, so the first
            // one stays clear of the glass house, whose front is at -30 + 9 = -21.
            const Spot foot = {-36.0 + i * 7, -14.0 + row * 10, 3};
            // Row is held by reference, so the picture has to be painted before the loop moves on.
            site.upright(foot, [&](Canvas& canvas) {
                const Color petals = rows[row];
                canvas.line(curve({{0, 0}, {0, -7}}), hex(0x3E8E3A), 1.5);
                canvas.fill(leaf(2.6, 7).turned(24).at(2, -3), hex(0x58B848));
                const Shape cup = polygon({{-3.2, -12.6},
                                           {-1.4, -10.8},
                                           {0, -13.2},
                                           {1.4, -10.8},
                                           {3.2, -12.6},
                                           {2.4, -6},
                                           {-2.4, -6}},
                                          0.9);
                canvas.line(cup, darker(petals, 0.6), 1);
                canvas.fill(cup, Paint::along({-3, 0}, lighter(petals, 0.3), {3, 0}, darker(petals, 0.1)));
            });
        }
    site.from(2).upright({34, -34, 3}, [](Canvas& canvas) {
        // The mill is drawn in handy large numbers and shrunk as a whole: its 54 units become
        // about 33.
        canvas.placed({.scale = 0.62}, [&] {
            canvas.body(polygon({{-15, 0}, {-10, -40}, {10, -40}, {15, 0}}, 2), WHITE,
                        {.rim = 1.6, .depth = 4});
            canvas.body(polygon({{-13, -38}, {0, -54}, {13, -38}}, 2), hex(0xE8603E),
                        {.rim = 1.6, .depth = 3});
            // Each sail is drawn pointing straight up from the hub, 42 above the foot, and then
            // turned. The angles are 30, 120, 210 and 300 degrees, so the sails form a slanting
            // cross.
            for (int i = 0; i < 4; ++i)
                canvas.placed({.y = -42, .degrees = 30.0 + i * 90}, [&] {
                    canvas.line(curve({{0, 0}, {0, -34}}), hex(0x6A4028), 2.4);
                    canvas.fill(box(8, 24, 1).at(5, -21), hex(0xFFE9C0));
                });
        });
    });
    // Wooden shoes
    site.from(4).upright({42, 42, 3}, [](Canvas& canvas) {
        // The same outline is shifted by x. Each shoe is about 13 wide but they stand 11 apart, so
        // the second covers the edge of the first.
        for (const double x : {-6.0, 5.0})
            canvas.body(
                blob({{x - 6, -1}, {x - 7, -6}, {x - 2, -5}, {x + 3, -7}, {x + 6, -7}, {x + 6, -1}, {x, 1}}),
                hex(0xF6BE4A), {.rim = 0.9, .depth = 2});
    });
}

// The bridge can be opened for boats.
void paintSkinnyBridge(const Site& site) {
    site.ground(CANAL, hex(0xC87858));
    const double grown = site.byStage({0.56, 0.64, 0.72, 0.8});
    const Color timber = WHITE;
    // The underside of the roadway. The piers reach from 3 up to it, the slab adds 4, and
    // everything that stands on the bridge therefore starts at deck + 4.
    const double deck = 15;
    site.from(4).upright({-20, 20, 4}, [](Canvas& canvas) {
        canvas.body(polygon({{-20, -8}, {18, -8}, {13, 3}, {-15, 3}}, 3), hex(0xB84A3A),
                    {.rim = 1.1, .depth = 2});
        canvas.body(box(18, 8, 1.5).at(-1, -12), hex(0xFFF0D0), {.rim = 1, .depth = 1.5});
        for (const double x : {-6.0, 0.0, 6.0})
            canvas.fill(circle(1.8).at(x - 1, -12), hex(0x6AB8E0));
    });
    for (const double x : {-34.0, 34.0})
        site.block({x, 0, 3}, {16, 26, deck - 3}, hex(0xB8705A));
    site.block({0, 0, deck}, {86, 22, 4}, hex(0xA87A5A));
    // Builds one gate across the roadway at x: two posts, a beam over them, and from stage 2 two
    // long balance beams on top. Heights are stacked as deck + 4 for the posts, plus height for
    // the crossbeam, plus 4 more for the balance beams.
    const auto gate = [&](double x) {
        const double height = 38 * grown;
        site.block({x, -11, deck + 4}, {4, 4, height}, timber);
        site.block({x, 0, deck + 4 + height}, {5, 30, 4}, timber);
        site.block({x, 11, deck + 4}, {4, 4, height}, timber);
        // The factor 0.42 pulls the beams towards the middle. For x = -16 the centre is -6.72 and
        // the beam reaches from -23.72 to 10.28, so it overlaps the one from the other gate.
        site.from(2).block({x * 0.42, -11, deck + 8 + height}, {34, 3, 3}, timber);
        site.from(2).block({x * 0.42, 11, deck + 8 + height}, {34, 3, 3}, timber);
    };
    gate(-16);
    gate(16);
    for (int i = 0; i < 9; ++i)
        site.block({-40.0 + i * 10, 11, deck + 4}, {1.6, 1.6, 7}, timber);
    // The rail spans deck + 10 to deck + 12 and so wraps the tops of the posts, which end at deck
    // + 11. The lamps sit 1 above it.
    site.block({0, 11, deck + 10}, {86, 2, 2}, timber);
    for (int i = 0; i < 9; ++i)
        site.from(3).lamp({-40.0 + i * 10, 12, deck + 13}, 1.5, hex(0xFFE08A));
}

// The fields must stay in the order in which the struct declares them, and those left out keep
// their defaults. Points shared by two lines make the junctions: the second river ends at {-60,
// 100}, a bend of the first, and the last road starts at {130, 0}, a bend of the main road. Move
// such a point in both places.
const City AMSTERDAM = {
    .ground =
        {
            .city = 8,
            .grass = hex(0x86D060),
            .water = hex(0x4A9ED8),
            .shore = hex(0xC87858),
            .road = hex(0xC98A70),
            .kerb = hex(0xF0E0CC),
            .hasMarkings = false,
            .landmark = {222, -134, 1.5, 120},
            // Canals, ring around ring
            .rivers = {{{{-380, -10},
                         {-230, -20},
                         {-140, -40},
                         {-50, -66},
                         {90, -36},
                         {90, 10},
                         {20, 70},
                         {-60, 100},
                         {-80, 210}},
                        34},
                       {{{-380, 84}, {-260, 96}, {-160, 90}, {-60, 100}}, 30},
                       {{{60, 40}, {180, 90}, {380, 80}}, 30}},
            .roads = {{{{-380, 34}, {-260, 40}, {-160, 44}, {-20, 54}, {130, 0}, {90, -60}, {110, -190}}, 20},
                      {{{-230, 38}, {-236, -40}, {-240, -190}}, 18},
                      {{{130, 0}, {250, 86}, {280, 200}}, 18}},
            .plants = {Plant::TULIPS, Plant::TULIPS, Plant::TULIPS, Plant::TREE, Plant::TREE, Plant::BUSH,
                       Plant::LAMP},
            .plantCount = 64,
        },
    .houses = {paintCanalHouses, paintRijksmuseum, paintWesterkerk, paintTulipGarden, paintSkinnyBridge},
    .traffic = {"bicycle", "bicycle", "blueCar", "bicycle"},
};
} // namespace

// The only name here that other files can see. The other cities define the same function, so a
// program can link just one of them.
void makeArt(const std::filesystem::path& folder) {
    makeCity(folder, AMSTERDAM);
}
