// Pictures for the card that is shown while a level is loaded: tips about bombs, or the friends on a journey.
#include "art/board/bombs.h"
#include "art/city/plants.h"
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"
#include "art/scenery/balloon.h"
#include "art/scenery/landscape.h"
#include "art/story/actors.h"

#include <array>
#include <cmath>

namespace {
// These are points. The pictures are saved with 1.5 pixels for each, so the whole card measures
// 882 by 816 pixels.
constexpr double WIDTH = 588, HEIGHT = 544; // size of the card without its frame
constexpr double TIP_HEIGHT = 346;          // the words are below this
constexpr double CORNER = 30;

// The voyage has sea instead of hills, so only the sky colours and the horizon of this landscape
// are used.
constexpr Landscape NOON = {hex(0x2E9BF2), hex(0xE4F8FF), hex(0x9ADBC8), hex(0x66C83C), -30};
// The stars stay off, so paintSky draws sunbeams even in this evening sky.
constexpr Landscape EVENING = {hex(0x5A78E8), hex(0xFFC2B0), hex(0xB4C8C0), hex(0x6DBE4E), 120};
constexpr Landscape NIGHT = {hex(0x1B2463), hex(0x6A6FC0), hex(0x4A5CA8), hex(0x2F6A5C), 20, true};

// A friend who waves from behind something. Everything below y is hidden.
void paintPassenger(Canvas& canvas, const std::string& name, int look, double x, double y, double size) {
    // The actor's middle is placed half its scaled height above y, which puts the lower edge of
    // the clip exactly at y. The caller has to paint something over that straight cut afterwards.
    canvas.placed({.x = x, .y = y - ACTOR_HEIGHT / 2 * size, .scale = size}, [&] {
        canvas.within(box(ACTOR_WIDTH, ACTOR_HEIGHT), [&] { paintActor(canvas, name, look); });
    });
}

void paintGull(Canvas& canvas, double x, double y, double size) {
    const Shape wings = curve({{-20, -6}, {-10, -9}, {0, 0}}) + curve({{0, 0}, {10, -9}, {20, -6}});
    canvas.line(wings.sized(size).at(x, y + 2), hex(0x1D4F94, 0.3), 5 * size);
    canvas.line(wings.sized(size).at(x, y), WHITE, 4.4 * size);
}

// The origin is near the waterline. paintVoyage paints the islands before the sea, which then
// hides their lower parts.
void paintIsland(Canvas& canvas, double x, double y, double size) {
    canvas.placed({.x = x, .y = y, .scale = size}, [&] {
        canvas.fill(ellipse(130, 22).at(0, 4), hex(0xFFE7A8));
        canvas.fill(ellipse(112, 30).at(0, -4), Paint::down(-34, hex(0xA6E27A), 12, hex(0x4FB04A)));
        canvas.placed({.x = -8, .y = -24}, [&] { paintHouse(canvas, 58, tint::RED); });
        for (const auto& [place, height] : {std::array{-70.0, 62.0}, std::array{52.0, 78.0}})
            canvas.placed({.x = place, .y = -14}, [&] { paintTree(canvas, height, hex(0x5CC45A)); });
    });
}

void paintVoyage(Canvas& canvas) {
    paintSky(canvas, NOON);
    for (const auto& [x, y, width] : {std::array{-190.0, -180.0, 130.0}, std::array{210.0, -214.0, 150.0},
                                      std::array{120.0, -90.0, 80.0}})
        canvas.placed({.x = x, .y = y}, [&] { paintCloud(canvas, width, 0.95); });
    paintIsland(canvas, -206, NOON.horizon + 4, 0.9);
    paintIsland(canvas, 252, NOON.horizon, 0.6);
    // The water starts at the horizon and is 302 deep. Its lowest colour returns in the strip in
    // front of the ship, so the two merge at the bottom edge.
    const double floor = HEIGHT / 2, depth = floor - NOON.horizon;
    canvas.fill(box(WIDTH, depth).at(0, NOON.horizon + depth / 2),
                Paint::down(NOON.horizon, hex(0xA8F0F2), floor, hex(0x1B74CC)).via(0.3, hex(0x3FB6E6)));
    paintWaves(canvas, NOON.horizon + 26, 24, 6, 10);
    paintWaves(canvas, NOON.horizon + 70, 34, 9, 60);
    for (const auto& [x, y, size] : {std::array{-70.0, -208.0, 1.0}, std::array{-128.0, -120.0, 0.7}})
        paintGull(canvas, x, y, size);

    // Everything in this group tilts with the ship. The order matters: mast and sails, then the
    // passengers, then the hull in front of them.
    canvas.placed({.x = 4, .y = 14, .degrees = -2}, [&] {
        canvas.body(box(12, 300, 5).at(-4, -60), hex(0xB87438), {.rim = 3, .depth = 4});
        const Shape sail = blob({{6, -206}, {84, -178}, {150, -96}, {146, -22}, {6, -16}});
        canvas.body(sail, hex(0xFFF8EA), {.rim = 3.4, .depth = 10});
        // The red stripes are wider than the sail and are cut off at its outline.
        canvas.within(sail, [&] {
            for (const double y : {-150.0, -84.0})
                canvas.fill(box(300, 30).at(60, y), tint::RED);
            canvas.innerShade(sail, hex(0x7A3A30, 0.35), -8, -8, 8);
        });
        canvas.body(blob({{-14, -184}, {-70, -116}, {-108, -26}, {-14, -18}}), hex(0xFFE3B0),
                    {.rim = 3.2, .depth = 8});
        canvas.body(polygon({{2, -226}, {56, -210}, {2, -192}}, 4), tint::BLUE, {.rim = 3, .depth = 4});
        // The passengers are cut off at y = 82 and y = 100. The hull starts at about 62 there and
        // reaches below 130, so it hides the cuts.
        paintPassenger(canvas, "tuzi", 2, -98, 82, 0.52);
        paintPassenger(canvas, "ji", 2, 116, 82, 0.52);
        paintPassenger(canvas, "huli", 2, 8, 100, 0.58);
        const Shape hull = blob(
            {{-190, 40}, {-100, 62}, {60, 62}, {200, 30}, {164, 128}, {90, 156}, {-90, 156}, {-158, 130}});
        canvas.body(hull, hex(0xD57E3C), {.rim = 4, .depth = 14});
        canvas.within(hull, [&] {
            canvas.line(curve({{-200, 66}, {-60, 90}, {80, 88}, {210, 54}}), hex(0xFFE3A0), 9);
            canvas.line(curve({{-200, 104}, {0, 124}, {200, 100}}), hex(0x8A4A20, 0.5), 3.5);
        });
        canvas.body(circle(18).at(-112, 104), hex(0xFFE3A0), {.rim = 3.4, .depth = 4});
        canvas.fill(circle(11).at(-112, 104), Paint::down(92, hex(0x6FC8F5), 116, hex(0x2F7FD0)));
    });
    // The bow wave and the water in front.
    canvas.fill(blob({{-300, 150},
                      {-190, 138},
                      {-60, 150},
                      {80, 140},
                      {220, 148},
                      {300, 140},
                      {310, 300},
                      {-310, 300}}),
                Paint::down(138, hex(0x5FCBF0), 272, hex(0x1B74CC)));
    // These crests are longer and higher than the two rows behind the ship, which makes them look
    // nearer.
    paintWaves(canvas, 162, 44, 13, 20);
    paintWaves(canvas, 214, 56, 16, 110);
}

void paintFlight(Canvas& canvas) {
    paintSky(canvas, EVENING);
    for (const auto& [x, y, width] : {std::array{-214.0, -150.0, 150.0}, std::array{222.0, -200.0, 120.0},
                                      std::array{230.0, 30.0, 160.0}, std::array{-226.0, 76.0, 130.0}})
        canvas.placed({.x = x, .y = y}, [&] { paintCloud(canvas, width, 0.9); });
    paintHills(canvas, EVENING);
    // The distant balloon is painted first and small, so that it stays behind the large one.
    canvas.placed({.x = 206, .y = -66, .scale = 0.42}, [&] { paintBalloon(canvas); });
    // The basket is enlarged more than the envelope so that the friends are easy to see, and
    // paintBalloon cannot do that. The ropes begin at 228 - 48 * 2.3 = 117.6, just above the lower
    // edge of the ring at 75 * 1.62 = 121.5, so the parts still join.
    canvas.placed({.x = -16, .y = -106, .degrees = 2}, [&] {
        canvas.placed({.scale = 1.62}, [&] { paintEnvelope(canvas); });
        canvas.placed({.y = 228, .scale = 2.3}, [&] { paintBasket(canvas); });
    });
    paintGull(canvas, -190, -40, 0.9);
    paintGull(canvas, -236, -14, 0.6);
}

void paintFire(Canvas& canvas) {
    canvas.soft(circle(150), hex(0xFF9A3C, 0.5), 60);
    // The two logs cross at 14 degrees each way. They come before the flames, which rise in front
    // of them in three nested drops from red to pale yellow.
    for (const double turn : {-1.0, 1.0})
        canvas.body(box(92, 17, 8).turned(turn * 14).at(0, 34), hex(0x8A5426), {.rim = 3, .depth = 4});
    canvas.body(drop(70, 112).at(0, -22), hex(0xFF6A1F), {.rim = 3, .depth = 8});
    canvas.fill(drop(46, 78).at(2, -8), hex(0xFFB21E));
    canvas.fill(drop(24, 46).at(-1, 6), hex(0xFFF3A0));
}

void paintCamp(Canvas& canvas) {
    paintSky(canvas, NIGHT);
    // The moon comes after the stars, which it covers, and before the hills. Its glow lies below
    // the disc.
    canvas.soft(circle(52).at(186, -186), hex(0xFFF3C0, 0.6), 26);
    canvas.body(circle(36).at(186, -186), hex(0xFFF3C0), {.rim = 0, .depth = 6});
    canvas.fill(circle(7).at(176, -196) + circle(5).at(198, -176), hex(0xEAD79A));
    paintHills(canvas, NIGHT);
    for (const auto& [x, y, size] : {std::array{-262.0, 96.0, 4.6}, std::array{-206.0, 70.0, 3.4},
                                     std::array{258.0, 90.0, 4.8}, std::array{204.0, 62.0, 3.2}})
        canvas.placed({.x = x, .y = y, .scale = size}, [&] { paintPlant(canvas, Plant::PINE); });
    // A tent with light in it.
    canvas.placed({.x = 0, .y = 104}, [&] {
        canvas.soft(ellipse(190, 24).at(0, 4), hex(0x0C1F3A, 0.6), 10);
        canvas.body(polygon({{-170, 0}, {0, -226}, {170, 0}}, 16), hex(0xFF8A3C), {.rim = 4, .depth = 14});
        const Shape door = polygon({{-84, 2}, {0, -176}, {84, 2}}, 8);
        canvas.fill(door, Paint::down(-176, hex(0xFFE08A), 0, hex(0xFFF6D0)));
        canvas.line(door, hex(0xB0501C), 5);
    });
    // The friends sit in front of the tent and are cut off at y = 158, 184 and 168. The log covers
    // y = 145 to 199 and is painted next, so the cuts are hidden behind it.
    paintPassenger(canvas, "qingwa", 2, -156, 158, 0.6);
    paintPassenger(canvas, "xiong", 2, 0, 184, 0.56);
    paintPassenger(canvas, "tuzi", 2, 152, 168, 0.58);
    const Shape log = box(470, 54, 26).at(0, 172);
    canvas.soft(log.at(0, 14), hex(0x0C1F3A, 0.55), 8);
    canvas.body(log, hex(0xA8683A), {.rim = 4, .depth = 10});
    canvas.line(curve({{-200, 164}, {-40, 168}, {120, 162}}) + curve({{-120, 182}, {60, 184}, {190, 180}}),
                hex(0x6B3F1A, 0.6), 4);
    // This is the sawn end of the log. Its right side, 218 + 17 = 235, meets the end of the box,
    // which is 470 wide.
    canvas.body(ellipse(17, 25).at(218, 172), hex(0xFFDDA0), {.rim = 3.4, .depth = 4});
    canvas.line(ellipse(8, 13).at(218, 172), hex(0xB87438), 3);
    // The fire comes last, so that its glow also falls on the log and the friends.
    canvas.placed({.x = 0, .y = 206, .scale = 0.9}, [&] { paintFire(canvas); });
}

void paintWindow(Canvas& canvas, const Shape& window, const Sheet::Painter& scene) {
    // The scene is painted in the coordinates of the whole picture and then cut to the window. The
    // shade follows it, so that it lies over the scene along the window's edge.
    canvas.within(window, [&] {
        scene(canvas);
        canvas.innerShade(window, hex(0x123F80, 0.5), 0, 4, 4);
    });
}

// The background of all tips: a plain sky above a strip of grass. Only the upper corners are round.
void paintMeadow(Canvas& canvas) {
    // The box runs from y = -173, the picture's upper edge, to y = 233, which is 60 beyond the
    // lower edge. The lower round corners therefore fall outside the picture, and the grass ends
    // in a straight line above the words.
    const Shape window = box(WIDTH, TIP_HEIGHT + CORNER * 2, CORNER).at(0, CORNER);
    paintWindow(canvas, window, [](Canvas& inside) {
        constexpr Landscape DAY = {.skyTop = hex(0x3FA9F5), .skyBottom = hex(0xC4ECFF), .horizon = 120};
        paintSky(inside, DAY);
        for (const auto& [x, y, width] : {std::array{-60.0, -128.0, 100.0}, std::array{226.0, -132.0, 120.0}})
            inside.placed({.x = x, .y = y}, [&] { paintCloud(inside, width, 0.95); });
        const Shape far =
            blob({{-340, 142}, {-160, 108}, {60, 146}, {230, 112}, {340, 130}, {340, 260}, {-340, 260}});
        const Shape near = blob({{-340, 126}, {-150, 152}, {80, 134}, {340, 160}, {340, 260}, {-340, 260}});
        inside.fill(far, Paint::down(110, hex(0xB4E89A), 180, hex(0x7CCB62)));
        inside.fill(near, Paint::down(130, hex(0x9ADF5E), 180, hex(0x62C23A)));
        inside.innerShade(near, clear(WHITE, 0.5), 0, 5, 4);
        const Color petals[] = {WHITE, hex(0xFF8FC0), hex(0xFFD84A)};
        // Nine flowers stand 66 apart from x = -270 to x = 258. Colour and height repeat together
        // every three flowers.
        for (int i = 0; i < 9; ++i)
            inside.placed({.x = -270.0 + i * 66, .y = 158.0 - i % 3 * 4},
                          [&] { paintFlower(inside, 13, petals[i % 3]); });
    });
}

// A tip shows that this many jewels, or these bombs, make that bomb.
struct Tip {
    // This sets the colour of the bombs on both sides too, not just of the jewels.
    Jewel jewel;
    // It is 0 when the tip starts from bombs. In that case `from` is filled, and otherwise `from`
    // is empty.
    int jewels;
    std::vector<Bomb> from;
    Sign sign;
    std::vector<Bomb> to;
};
// The position in this list becomes the number in the file name, so a new order renames the
// pictures. An eighth tip would take the name tips_08.png, which the first journey picture uses.
const Tip TIPS[] = {
    {Jewel::GREEN, 0, {Bomb::ROW}, Sign::EXCHANGE, {Bomb::COLUMN}},
    {Jewel::PURPLE, 0, {Bomb::GHOST}, Sign::PLUS, {Bomb::GHOST}},
    {Jewel::YELLOW, 0, {Bomb::ROW, Bomb::COLUMN}, Sign::PLUS, {Bomb::SURROUND}},
    {Jewel::BLUE, 8, {}, Sign::PLAY, {Bomb::SURROUND}},
    {Jewel::RED, 5, {}, Sign::PLAY, {Bomb::ROW}},
    {Jewel::PINK, 11, {}, Sign::PLAY, {Bomb::GHOST}},
    {Jewel::RED, 0, {Bomb::SURROUND}, Sign::PLUS, {Bomb::COLUMN}},
};

void paintTip(Canvas& canvas, const Tip& tip) {
    const auto paintBombs = [&](const std::vector<Bomb>& shown, double x) {
        // Two bombs share the height of the card, so they are smaller and lie at y = -69 and y =
        // 69. A single one is at y = 0.
        const double scale = shown.size() > 1 ? 1.5 : 2;
        for (std::size_t i = 0; i < shown.size(); ++i) {
            // The casts come before the subtraction because the index and the size are unsigned,
            // and a negative difference would wrap to a huge number.
            const double y = (static_cast<double>(i) - (static_cast<double>(shown.size()) - 1) / 2) * 138;
            canvas.placed({.x = x, .y = y, .scale = scale}, [&] { paintBomb(canvas, tip.jewel, shown[i]); });
        }
    };
    // The jewels are in rows of four, as on a board.
    const int rows = (tip.jewels + 3) / 4;
    // Whole-number division gives the row, and the rows are centred around 0. Eleven jewels need
    // (11 + 3) / 4 = 3 rows at -72, 0 and 72. An incomplete last row starts at the left.
    for (int i = 0; i < tip.jewels; ++i)
        canvas.placed({.x = -232 + i % 4 * 68.0, .y = (i / 4 - (rows - 1) / 2.0) * 72, .scale = 0.86},
                      [&] { paintCreature(canvas, tip.jewel); });
    // The jewels reach to the right as far as a column at x = -28, so the sign moves from the
    // middle to 56 to make room.
    canvas.placed({.x = tip.jewels > 0 ? 56.0 : 0, .scale = 1.5}, [&] { paintSign(canvas, tip.sign); });
    paintBombs(tip.from, -158);
    paintBombs(tip.to, 176);
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "ui/loading/tips_0";
    savePicture(folder, "ui/loading/meadow.png", WIDTH, TIP_HEIGHT, paintMeadow, 1.5);
    // Numbers start at 1, so the seven tips become tips_01.png to tips_07.png. The 0 is part of
    // `base`, which therefore suits numbers with one digit.
    int number = 1;
    for (const Tip& tip : TIPS)
        savePicture(
            folder, base + std::to_string(number++) + ".png", WIDTH, TIP_HEIGHT,
            [&](Canvas& canvas) { paintTip(canvas, tip); }, 1.5);
    // The last tip has three pictures instead of words.
    const Shape window = box(WIDTH, HEIGHT, CORNER);
    // Each scene is cut to the same window. Unlike the meadow's, it fills the whole card, so all
    // four corners are round.
    const auto journey = [&](const std::string& name, const Sheet::Painter& scene) {
        savePicture(
            folder, base + name + ".png", WIDTH, HEIGHT,
            [&](Canvas& canvas) { paintWindow(canvas, window, scene); }, 1.5);
    };
    journey("8", paintVoyage);
    journey("8_2", paintFlight);
    journey("8_3", paintCamp);
}
