// The map of the journey: three panels that form a ring, the twelve cities, and the pictures for the flight
// from one to the next. The places must fit the layouts in ui/newWorldMap.
#include "art/board/animals.h"
#include "art/city/landmarks.h"
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"
#include "art/scenery/balloon.h"
#include "art/scenery/landscape.h"

#include <cmath>
#include <numbers>
#include <random>

namespace {
constexpr double PANEL_WIDTH = 720, PANEL_HEIGHT = 1280, WORLD_WIDTH = 3 * PANEL_WIDTH;

// ---- The world: x from 0 to 2160, and round again; y upwards as on the stage ----

Shape land(std::vector<Point> points) {
    // The lists give y upwards but the canvas counts it downwards, so {60, 1010} becomes (60,
    // -1010). `points` is a copy, so the caller's list stays as it was.
    for (Point& point : points)
        point.y = -point.y;
    return blob(points);
}

struct Region {
    Shape shape;
    Color color;
};

// Built at the first call and kept, as each panel paints the world three times. The order is the
// painting order: where two regions overlap, the later one covers the earlier. Japan's points
// reach x = 2180, 20 past the end of the world, and paintPanel brings that part in again at the
// left.
const std::vector<Region>& regions() {
    static const std::vector<Region> ALL = {
        // North and Central America
        {land({{60, 1010}, {110, 1100}, {230, 1130}, {360, 1160}, {480, 1130}, {560, 1060}, {640, 960},
               {650, 860}, {600, 760},  {540, 680},  {500, 620},  {440, 640},  {380, 600},  {420, 540},
               {450, 500}, {400, 500},  {340, 560},  {270, 640},  {210, 720},  {170, 830},  {130, 930}}),
         hex(0x8ED14A)},
        // South America
        {land({{400, 520},
               {480, 530},
               {580, 480},
               {650, 400},
               {620, 310},
               {550, 230},
               {500, 120},
               {455, 60},
               {430, 130},
               {425, 240},
               {380, 330},
               {360, 430}}),
         hex(0x5FBF4A)},
        // Greenland
        {land({{590, 1190}, {660, 1240}, {740, 1220}, {730, 1140}, {670, 1080}, {610, 1120}}), hex(0xF2FAFF)},
        // Africa
        {land({{800, 560},
               {880, 620},
               {980, 615},
               {1080, 590},
               {1170, 580},
               {1230, 500},
               {1310, 440},
               {1270, 350},
               {1230, 260},
               {1170, 130},
               {1100, 90},
               {1050, 170},
               {1030, 290},
               {990, 370},
               {880, 390},
               {800, 450}}),
         hex(0xE9C863)},
        // Europe and Asia
        {land({{700, 680},   {700, 800},   {690, 930},   {760, 1060},  {880, 1130},  {1010, 1090},
               {1150, 1140}, {1330, 1120}, {1500, 1160}, {1680, 1130}, {1850, 1130}, {2010, 1080},
               {2060, 1000}, {1980, 900},  {1990, 810},  {2010, 700},  {2060, 560},  {2040, 430},
               {1950, 390},  {1870, 440},  {1800, 380},  {1760, 470},  {1680, 540},  {1620, 560},
               {1560, 440},  {1480, 430},  {1420, 560},  {1340, 590},  {1260, 560},  {1230, 660},
               {1130, 690},  {1040, 660},  {960, 720},   {870, 660},   {780, 630}}),
         hex(0x9AD552)},
        // Japan
        {land({{2030, 700}, {2010, 760}, {2060, 850}, {2130, 890}, {2180, 830}, {2170, 740}, {2100, 690}}),
         hex(0x7CCB4E)},
        // Australia
        {land({{1760, 200},
               {1830, 270},
               {1920, 260},
               {1990, 290},
               {2050, 200},
               {2010, 120},
               {1920, 100},
               {1820, 120}}),
         hex(0xE8B45A)},
        // Madagascar, and islands on the way to Australia
        {land({{1330, 260}, {1360, 320}, {1380, 290}, {1360, 210}}), hex(0x7CCB4E)},
        {land({{1760, 330}, {1830, 345}, {1900, 330}, {1850, 305}}), hex(0x5FBF4A)},
    };
    return ALL;
}

// Here y still points upwards, unlike in a Region, whose shape land() has already turned round, so
// paintWorld negates it.
struct Ground {
    Point middle;
    double width, height;
    Color color;
};

// What grows there, as soft patches on the land
const Ground GROUNDS[] = {
    {{300, 1130}, 300, 90, hex(0xF2FAFF)},  {{290, 770}, 110, 90, hex(0xF0CE74)},
    {{470, 390}, 90, 90, hex(0x3FA648)},    {{980, 540}, 220, 60, hex(0xFFE08A)},
    {{1060, 350}, 60, 70, hex(0x6DBB48)},   {{1200, 330}, 90, 110, hex(0xB9CC58)},
    {{1330, 640}, 90, 60, hex(0xF6D27C)},   {{1620, 800}, 150, 50, hex(0xE6D27A)},
    {{1500, 1150}, 700, 90, hex(0xF2FAFF)}, {{1980, 520}, 110, 110, hex(0x5FBF4A)},
    {{840, 1120}, 140, 60, hex(0xEAF7F0)},  {{1900, 190}, 70, 40, hex(0xD98A45)},
};

// Drawn about 60 points high with its foot near the origin, then scaled: a height of 74 gives a
// factor of 1.23. paintPine and paintPalm use the same measure, so one table can place all three.
void paintMountain(Canvas& canvas, double height) {
    canvas.placed({.scale = height / 60}, [&] {
        canvas.soft(ellipse(40, 7).at(6, 1), hex(0x1C4A20, 0.35), 4);
        const Shape mountain = polygon({{-40, 2}, {-6, -58}, {4, -58}, {40, 2}}, 7);
        canvas.body(mountain, hex(0xA88F86), {.rim = 1.2, .depth = 6});
        canvas.within(mountain, [&] {
            canvas.fill(
                polygon({{-26, -64}, {26, -64}, {17, -34}, {9, -42}, {1, -30}, {-7, -42}, {-17, -32}}, 2),
                WHITE);
        });
    });
}

void paintPine(Canvas& canvas, double height) {
    canvas.placed({.scale = height / 60}, [&] {
        canvas.soft(ellipse(15, 4).at(3, 1), hex(0x1C4A20, 0.35), 3);
        canvas.fill(box(6, 12).at(0, -4), hex(0x8A5A36));
        // Three tiers from the bottom up, each over the tip of the one before. The first is 18
        // points wide to each side and goes from -8 to -34, the last 10 points and from -36 to
        // -60.
        for (int i = 0; i < 3; ++i)
            canvas.body(
                polygon({{-18.0 + i * 4, -8.0 - i * 14}, {0, -34.0 - i * 13}, {18.0 - i * 4, -8.0 - i * 14}},
                        3),
                hex(0x3E9A5C), {.rim = 1, .depth = 3});
    });
}

void paintPalm(Canvas& canvas, double height) {
    canvas.placed({.scale = height / 60}, [&] {
        canvas.line(curve({{0, 0}, {3, -24}, {0, -44}}), hex(0x8A5A36), 6);
        // Each leaf is first moved up by 13, so that it turns about its lower end, and goes to the
        // top of the trunk at -44 last. Turned after that move, it would swing around the foot of
        // the trunk.
        for (const double angle : {-100.0, -55.0, 0.0, 55.0, 100.0})
            canvas.body(leaf(11, 30).at(0, -13).turned(angle).at(0, -44), hex(0x4DB84E),
                        {.rim = 1, .depth = 2});
    });
}

void paintPenguin(Canvas& canvas) {
    canvas.body(ellipse(11, 16), hex(0x3A4A6A), {.rim = 1.2, .depth = 3});
    canvas.fill(ellipse(7, 11).at(0, 4), WHITE);
    for (const double side : {-1.0, 1.0})
        canvas.fill(circle(1.7).at(side * 3.6, -7), INK);
    canvas.fill(polygon({{-3, -4}, {3, -4}, {0, 1}}, 0.5), hex(0xFF9A1F));
}

void paintShip(Canvas& canvas) {
    canvas.fill(ellipse(44, 6).at(0, 14), clear(WHITE, 0.6));
    canvas.body(polygon({{-4, -2}, {-4, -52}, {-36, -4}}, 4), WHITE, {.rim = 1.6, .depth = 4});
    canvas.body(polygon({{2, -2}, {2, -44}, {28, -6}}, 4), hex(0xFF6B5A), {.rim = 1.6, .depth = 4});
    canvas.body(polygon({{-40, 0}, {40, 0}, {26, 16}, {-28, 16}}, 4), hex(0xB0703C),
                {.rim = 1.6, .depth = 4});
}

struct Thing {
    Point place;
    void (*paint)(Canvas&, double height);
    double height;
};

// `place` is the foot, with y upwards. The entries are painted in this order, so a later one
// covers an earlier one where they meet: the mountain at (240, 925) lies in front of the one at
// (190, 960).
const Thing THINGS[] = {
    {{190, 960}, paintMountain, 74},  {{240, 925}, paintMountain, 58},  {{440, 1000}, paintPine, 54},
    {{480, 985}, paintPine, 62},      {{400, 985}, paintPine, 48},      {{330, 610}, paintPalm, 50},
    {{400, 270}, paintMountain, 62},  {{425, 205}, paintMountain, 50},  {{470, 330}, paintPalm, 54},
    {{430, 400}, paintPalm, 62},      {{475, 160}, paintPine, 40},      {{900, 890}, paintPine, 52},
    {{935, 870}, paintPine, 62},      {{960, 760}, paintMountain, 58},  {{910, 745}, paintMountain, 46},
    {{1060, 880}, paintPine, 56},     {{1030, 1010}, paintPine, 56},    {{1075, 1025}, paintPine, 48},
    {{900, 520}, paintPalm, 52},      {{1060, 300}, paintPalm, 64},     {{1095, 330}, paintPalm, 52},
    {{1130, 200}, paintPalm, 50},     {{1350, 890}, paintPine, 56},     {{1390, 910}, paintPine, 64},
    {{1430, 890}, paintPine, 50},     {{1620, 700}, paintMountain, 80}, {{1680, 715}, paintMountain, 92},
    {{1730, 690}, paintMountain, 70}, {{1640, 980}, paintPine, 62},     {{1690, 1000}, paintPine, 54},
    {{1600, 1005}, paintPine, 48},    {{1810, 470}, paintPalm, 54},     {{1850, 490}, paintPalm, 46},
    {{1870, 130}, paintPalm, 44},     {{1320, 650}, paintPalm, 48},     {{1980, 1010}, paintPine, 46},
};

// Paints the whole world, whichever panel is wanted. The caller puts the origin at x = 0 on the
// bottom edge of the map, and each y from the tables is negated here.
void paintWorld(Canvas& canvas) {
    for (const Region& region : regions())
        canvas.soft(region.shape.at(0, 14), hex(0x0B5C9E, 0.5), 14);
    // A line is centred on the coast, so a width of 44 gives 22 points of shallow water outside
    // it, and 24 gives 12. Each layer goes around all the regions before the next begins;
    // otherwise the water of one region would lie on the land of its neighbour.
    for (const Region& region : regions())
        canvas.line(region.shape, hex(0x8FE6F2, 0.55), 44);
    for (const Region& region : regions())
        canvas.line(region.shape, hex(0xC9F6F5, 0.8), 24);
    // From here on, each region is finished before the next. The fill covers the inner half of the
    // sand, and a later region covers the sand of an earlier one where they meet, as the two
    // Americas do.
    for (const auto& [shape, color] : regions()) {
        canvas.line(shape, hex(0xC79A5A), 13);
        canvas.line(shape, hex(0xFFEBB5), 10);
        canvas.fill(shape, color);
        canvas.within(shape, [&] {
            // Each region tries all the patches, and the clip keeps what lies on it. The patch at
            // (840, 1120) starts at x = 700, so it shows on Greenland as well as on Europe.
            for (const Ground& ground : GROUNDS)
                canvas.soft(ellipse(ground.width, ground.height).at(ground.middle.x, -ground.middle.y),
                            ground.color, 16);
        });
        canvas.innerShade(shape, clear(darker(color, 0.5), 0.5), -3, -7, 6);
        canvas.innerShade(shape, clear(WHITE, 0.5), 3, 5, 4);
    }
    for (const Thing& thing : THINGS)
        canvas.placed({.x = thing.place.x, .y = -thing.place.y}, [&] { thing.paint(canvas, thing.height); });
    // Their middles are 52 points above the bottom. paintPanel has to paint the ice before the
    // world, or the ice could cover their feet.
    for (const double x : {110.0, 150.0, 186.0, 1120.0, 1160.0, 1960.0})
        canvas.placed({.x = x, .y = -52}, [&] { paintPenguin(canvas); });
    canvas.placed({.x = 190, .y = -330, .scale = 0.5}, [&] { paintWhale(canvas); });
    canvas.placed({.x = 1560, .y = -250, .scale = 0.42}, [&] { paintWhale(canvas); });
    // The ship at x = 720 sits on the border of the first two panels. Each shows half of it, and
    // the halves meet because both panels run this same code.
    for (const Point ship : {Point{720, 420}, Point{1480, 130}, Point{80, 620}, Point{1330, 120}})
        canvas.placed({.x = ship.x, .y = -ship.y}, [&] { paintShip(canvas); });
}

// The ice in the south goes all the way around, so it has no ends.
void paintIce(Canvas& canvas, double left) {
    std::vector<Point> edge;
    // Goes 60 points past the panel on both sides, so the ends of the curve stay out of sight.
    // `left` is the world's x at the panel's middle, 360, 1080 or 1800. These are multiples of 30,
    // so neighbours compute the same points near their border and their edges meet.
    for (double x = -420; x <= 420; x += 30) {
        // 7 and 13 are whole numbers of waves per round, so the edge closes on itself: x = 360 in
        // the third panel gives 2160 and a full turn, with the same sines as x = -360 in the
        // first, where the angle is 0.
        const double turn = (x + left) / WORLD_WIDTH * 2 * std::numbers::pi;
        edge.push_back({x, PANEL_HEIGHT / 2 - 34 - 9 * std::sin(turn * 7) - 6 * std::sin(turn * 13 + 1)});
    }
    Shape ice = curve(edge);
    // Both lines are drawn while the curve is still open, so they follow the upper edge alone.
    // Then the shape is closed 40 points below the picture, and its fill covers the lower half of
    // the lines.
    canvas.line(ice, hex(0xC9F6F5, 0.8), 24);
    canvas.line(ice, hex(0xA9CFE8), 6);
    ice.lineTo(420, PANEL_HEIGHT / 2 + 40).lineTo(-420, PANEL_HEIGHT / 2 + 40).close();
    canvas.fill(ice, hex(0xF2FAFF));
}

void paintPanel(Canvas& canvas, int panel) {
    canvas.fill(box(PANEL_WIDTH + 2, PANEL_HEIGHT + 2),
                Paint::down(-PANEL_HEIGHT / 2, hex(0x5CC8F2), PANEL_HEIGHT / 2, hex(0x2B93DC)));
    // Small waves, the same at both ends of the ring
    std::mt19937 chance(5);
    // mt19937 gives 0 to 4294967295, so the result lies between `from` and `to`, both included.
    // The standard fixes this sequence but not the results of the library's distributions, so the
    // plain arithmetic keeps the waves the same from one library to another.
    const auto random = [&](double from, double to) {
        return from + (to - from) * (chance() / 4294967295.0);
    };
    // The world's x at the middle of this panel, not at its left edge: 360, 1080 or 1800.
    const double left = (panel - 1) * PANEL_WIDTH + PANEL_WIDTH / 2;
    for (int i = 0; i < 260; ++i) {
        // The numbers for a wave are taken before it is known whether it shows here. With the
        // fixed seed, each panel so gets the same 260 waves; taking numbers for visible ones alone
        // would break the borders. The braces also guarantee that x is taken before y.
        const Point place = {random(0, WORLD_WIDTH), random(0, PANEL_HEIGHT)};
        const double size = random(7, 14);
        // A wave near one end of the world is needed at the other too. One at x = 2150 lands at
        // 2150 - 2160 - 360 = -370 in the first panel, 10 points outside, but its right end shows.
        for (const double round : {-WORLD_WIDTH, 0.0, WORLD_WIDTH})
            if (std::abs(place.x + round - left) < PANEL_WIDTH)
                canvas.line((arc(size, 200, 340).at(-size, 0) + arc(size, 200, 340).at(size, 0))
                                .at(place.x + round - left, PANEL_HEIGHT / 2 - place.y),
                            clear(WHITE, 0.3), 2.4);
    }
    paintIce(canvas, left);
    // The world's y = 0 goes to the bottom edge. The copies bring in what crosses the ends:
    // Japan's x = 2180 comes to 2180 - 2160 - 360 = -340 in the first panel, 20 points inside its
    // left edge.
    for (const double round : {-WORLD_WIDTH, 0.0, WORLD_WIDTH})
        canvas.placed({.x = round - left, .y = PANEL_HEIGHT / 2}, [&] { paintWorld(canvas); });
}

// ---- The cities ----

constexpr double MEDAL = 64; // radius of a city's medal

// The medal sits 16 points above the middle to make room for the ribbon, which stays blank. `city`
// runs from 1 to 12 and changes nothing but the landmark.
void paintCity(Canvas& canvas, int city) {
    canvas.placed({.y = -16}, [&] {
        canvas.soft(ellipse(MEDAL + 4, 16).at(3, MEDAL + 2), hex(0x0C2A50, 0.45), 6);
        canvas.body(circle(MEDAL + 9), hex(0xFFC52E), {.rim = 2.6, .depth = 6, .gloss = 0.4});
        canvas.body(circle(MEDAL + 1), hex(0xFFF5DF), {.rim = 1.2, .depth = 2});
        const Shape window = circle(MEDAL - 3);
        canvas.fill(window, Paint::down(-MEDAL, hex(0x6CC6F8), MEDAL, hex(0xE2F7FF)));
        // Hill, clouds and landmark may be larger than the window, as the clip cuts them at a
        // radius of 61. The shade comes last, so that it falls on the landmark too.
        canvas.within(window, [&] {
            canvas.placed({.x = -30, .y = -22}, [&] { paintCloud(canvas, 46, 0.9); });
            canvas.placed({.x = 38, .y = -34}, [&] { paintCloud(canvas, 34, 0.8); });
            canvas.fill(ellipse(110, 42).at(0, 72), Paint::down(34, hex(0xA6DD62), 66, hex(0x62B447)));
            canvas.placed({.y = 42, .scale = 0.94}, [&] { paintLandmark(canvas, city); });
            canvas.innerShade(window, hex(0x14427A, 0.4), -2, -5, 5);
        });
    });
    canvas.placed({.y = 62}, [&] {
        for (const double side : {-1.0, 1.0})
            canvas.body(polygon({{56, -8}, {90, -8}, {82, 6}, {90, 20}, {56, 20}}, 2).sized(side, 1),
                        hex(0xD9482F), {.rim = 1.8, .depth = 3});
        canvas.body(box(154, 36, 9), hex(0xF2663E), {.rim = 2.2, .depth = 4});
    });
}

// Both parts keep the same origin whether painted together or alone, so separate pictures of them
// fit when their centres lie on one point. The body comes second and hides the ends of the legs:
// they reach down to 2, and it begins at -4.
void paintPadlock(Canvas& canvas, bool shackle, bool body) {
    const Color steel = hex(0xDCE6F0);
    if (shackle) {
        const Shape bow = arc(15, 180, 360).at(0, -16);
        const Shape legs = curve({{-15, -16}, {-15, 2}}) + curve({{15, -16}, {15, 2}});
        canvas.line(bow + legs, hex(0x4A5A74), 13);
        canvas.line(bow + legs, steel, 8);
    }
    if (body) {
        canvas.body(box(54, 44, 11).at(0, 18), hex(0xFFC52E), {.rim = 2.4, .depth = 5, .gloss = 0.6});
        canvas.fill(circle(6).at(0, 14) + polygon({{-3, 16}, {3, 16}, {5, 30}, {-5, 30}}, 1), hex(0x7A4A10));
    }
}

void paintVeil(Canvas& canvas) {
    // One point more than the radius of the window in paintCity, so that no bright rim shows
    // around the veil.
    canvas.fill(circle(MEDAL - 2), hex(0x1A2C58, 0.62));
}

// ---- The way ----

// A pin with the player's picture, which shows where the player is.
void paintPin(Canvas& canvas) {
    // The box ends at 33 and the tip starts at 24, so the two overlap. The line has to come before
    // the fill, which hides the part of it inside the pin.
    const Shape pin = box(92, 92, 27).at(0, -13) + polygon({{-20, 24}, {20, 24}, {0, 62}}, 5);
    canvas.line(pin, hex(0x1D5FA8), 6);
    canvas.fill(pin, Paint::down(-60, hex(0x6CC6F8), 60, hex(0x2B86DC)));
    canvas.innerShade(pin, hex(0x14427A, 0.5), -2, -4, 4);
}

void paintRing(Canvas& canvas) {
    canvas.soft(ellipse(92, 40), hex(0xFFF3A0, 0.35), 8);
    canvas.line(ellipse(86, 36), hex(0xFFE25A, 0.9), 8);
    canvas.line(ellipse(86, 36), clear(WHITE, 0.95), 3);
}

// ---- Clouds that close over a scene and open again ----

void paintCloudBank(Canvas& canvas) {
    const double right = canvas.width() / 2, top = canvas.height() / 2;
    std::mt19937 chance(11);
    const auto random = [&](double from, double to) {
        return from + (to - from) * (chance() / 4294967295.0);
    };
    // The solid part goes from -325 to 125 on a canvas from -310 to 310, so the left side is
    // closed and the right edge is left to the puffs.
    canvas.fill(box(canvas.width() - 170, canvas.height() + 40).at(-100, 0), WHITE);
    // The outer ones are behind those in the middle.
    for (int row = 0; row < 7; ++row) {
        for (double y = -top - 30 + row % 2 * 70; y < top + 90; y += random(112, 158)) {
            const double size = random(78, 106);
            // In row 0 the middles lie between 168 and 198, so the largest puff, of 106, ends at
            // 304, inside the edge at 310. Each further row begins 76 points more to the left.
            const Point place = {right - 112 - row * 76 - random(0, 30), y};
            canvas.soft(circle(size).at(place.x + 3, place.y + 8), hex(0x8FBFE6, 0.45), 9);
            canvas.fill(circle(size).at(place.x, place.y),
                        Paint::round({place.x - 16, place.y - 26}, WHITE, size * 1.32, hex(0xC4E0F6))
                            .via(0.62, WHITE));
        }
    }
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string home = "ui/newWorldMap/";
    for (int panel = 1; panel <= 3; ++panel)
        savePicture(
            folder, home + "worldmap" + std::to_string(panel) + ".png", PANEL_WIDTH, PANEL_HEIGHT,
            [&](Canvas& canvas) { paintPanel(canvas, panel); }, 1);

    const std::string icons = home + "worldMapIconRes/";
    Sheet sheet(folder, icons + "worldMapIconRes", 1.5);
    // The number names the file and picks the landmark. The painter holds `city` by reference, so
    // it may run only during this pass of the loop.
    for (int city = 1; city <= 12; ++city)
        sheet.add(icons + "city" + std::to_string(city) + ".png", 190, 184,
                  [&](Canvas& canvas) { paintCity(canvas, city); });
    sheet.add(icons + "number.png", 48, 48, [](Canvas& canvas) {
        canvas.body(circle(19), hex(0x37A4F2), {.rim = 2.4, .depth = 4, .gloss = 0.5});
    });
    sheet.add(icons + "locked.png", 130, 130, [](Canvas& canvas) {
        paintVeil(canvas);
        paintPadlock(canvas, true, true);
    });
    sheet.add(icons + "wordMap_back.png", 104, 104, [](Canvas& canvas) {
        paintRoundButton(canvas, tint::BLUE, false);
        canvas.placed({.scale = 1.2}, [&] { paintSign(canvas, Sign::BACK); });
    });
    sheet.add(icons + "worldMap_travelLine.png", 18, 18, [](Canvas& canvas) {
        canvas.fill(circle(7.5), hex(0x8A3A10, 0.8));
        canvas.fill(circle(5.6), hex(0xFFF3A0));
    });

    Sheet moving(folder, "world_map/world_map", 1.5);
    const auto add = [&](const std::string& name, double width, double height,
                         const Sheet::Painter& painter) {
        moving.add("world_map/" + name + ".png", width, height, painter);
    };
    add("envelope", 160, 196, paintEnvelope);
    add("basket", 90, 130, paintBasket);
    add("flame", 30, 40, [](Canvas& canvas) {
        canvas.fill(drop(20, 34), hex(0xFF8A1C));
        canvas.fill(drop(11, 19).at(0, 5), hex(0xFFF3A0));
    });
    add("building", 84, 84, [](Canvas& canvas) {
        canvas.body(circle(34), hex(0xFFF5DF), {.rim = 3.4, .depth = 4});
        canvas.placed({.scale = 0.84}, [&] { paintHammer(canvas); });
    });
    add("finished", 100, 100, [](Canvas& canvas) {
        canvas.placed({.scale = 1.4}, [&] { paintStar(canvas, true); });
        canvas.placed({.y = 4, .scale = 0.62}, [&] { paintSign(canvas, Sign::TICK); });
    });
    add("pin", 110, 130, paintPin);
    add("ring", 220, 110, paintRing);
    add("veil", 130, 130, paintVeil);
    // The lock of locked.png again, but in two pictures, so that the shackle can move without the
    // body.
    add("shackle", 60, 96, [](Canvas& canvas) { paintPadlock(canvas, true, false); });
    add("padlock", 70, 90, [](Canvas& canvas) { paintPadlock(canvas, false, true); });

    savePicture(folder, "ui/loading/loading.png", 260, 300, paintBalloon);

    Sheet clouds(folder, "cloud/cloud", 0.75);
    clouds.add("cloud/bank.png", 620, 1400, paintCloudBank);
    clouds.add("cloud/puff.png", 420, 240, [](Canvas& canvas) { paintCloud(canvas, 380); });
}
