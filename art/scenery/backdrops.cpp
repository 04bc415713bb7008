// Large background pictures for whole screens, the game's name, and the six heroes together.
#include "art/board/creatures.h"
#include "art/kit/sheet.h"
#include "art/scenery/landscape.h"

#include <array>
#include <cmath>
#include <random>

namespace {
// The horizon keeps its default of 80 and there are no stars, so this landscape gets sunbeams,
// dense clouds, flowers, trees and unlit houses.
constexpr Landscape MORNING = {hex(0x2E9BF2), hex(0xE8FAFF), hex(0x7FD2C6), hex(0x66C83C)};
constexpr Landscape AFTERNOON = {.skyTop = hex(0x5FB9F5),
                                 .skyBottom = hex(0xFFF1D2),
                                 .far = hex(0xA9D9A8),
                                 .meadow = hex(0x7CC955),
                                 .horizon = -240,
                                 .isBare = true};
// Only paintSky gets this landscape. It does not read the two hill colours, so WHITE merely fills
// their places. The horizon of 240 puts the end of the sky's gradient at y = 300.
constexpr Landscape HEIGHTS = {hex(0x2F9BEE), hex(0xD8F3FF), WHITE, WHITE, 240};
// The last value turns on the stars. With it, paintSky draws stars instead of sunbeams,
// paintLandscape thins the clouds to 0.3, and paintHills lights the windows.
constexpr Landscape EVENING = {hex(0x2B2E7A), hex(0xF59AA8), hex(0x8A6FB5), hex(0x3E7F7A), 120, true};

// The second number of a place is the share of the way from the upper edge down to `lowest`, so
// one arrangement suits different horizons. For MORNING at a height of 1280, `lowest` is 40 and
// the first cloud lies at -640 + 680 * 0.12 = -558.4.
void paintClouds(Canvas& canvas, double lowest, double opacity) {
    const double top = -canvas.height() / 2;
    const double places[][3] = {{230, 0.12, 210}, {-190, 0.34, 170}, {90, 0.55, 130},
                                {300, 0.7, 150},  {-310, 0.8, 140},  {-60, 0.9, 90}};
    for (const auto& [x, depth, width] : places)
        canvas.placed({.x = x, .y = top + (lowest - top) * depth},
                      [&] { paintCloud(canvas, width, opacity); });
}

void paintLandscape(Canvas& canvas, const Landscape& landscape) {
    // The order is from back to front: the sky fills the whole picture, and the hills hide
    // whatever part of a cloud reaches below their ridges.
    paintSky(canvas, landscape);
    paintClouds(canvas, landscape.horizon - 40, landscape.stars ? 0.3 : 0.95);
    paintHills(canvas, landscape);
}

// Hills behind a board, with some grass. Flowers grow only below the board.
void paintMeadow(Canvas& canvas) {
    // This is a y coordinate from the middle of the picture. It has to match where the board ends
    // on the screen, because the flowers are spread from here down.
    constexpr double BOARD_ENDS = 440;
    paintLandscape(canvas, AFTERNOON);
    std::mt19937 chance(5); // a fixed seed, so that every build paints the same meadow
    // The generator gives whole numbers from 0 to 4294967295, so the result can reach both `from`
    // and `to`. Tufts and flowers draw from the same sequence: one more tuft would also move every
    // flower sideways.
    const auto random = [&](double from, double to) {
        return from + (to - from) * (chance() / 4294967295.0);
    };
    const double floor = canvas.height() / 2, top = AFTERNOON.horizon + 70;
    constexpr int TUFTS = 110, FLOWERS = 26;
    for (int i = 0; i < TUFTS; ++i) {
        // This is the middle of the tuft's slot, so it stays between 0 and 1 without reaching
        // either. Going from far to near makes the tufts grow from about 5 to 13 and lets nearer
        // ones cover those behind.
        const double near = (i + 0.5) / TUFTS;
        const double size = 5 + 8 * near;
        const Shape tuft = curve({{-size, -size * 0.8}, {-size * 0.3, 0}}) +
                           curve({{0, -size * 1.2}, {0, 0}}) + curve({{size, -size * 0.8}, {size * 0.3, 0}});
        const Shape placed = tuft.at(random(-350, 350), top + (floor - top) * near);
        // The pale copy goes first and one point to the lower right, so that it remains visible as
        // a light edge beside the dark blades.
        canvas.line(placed.at(1, 1), hex(0xFFFFFF, 0.25), 1.6 + near);
        canvas.line(placed, hex(0x3E8F3A, 0.35), 1.6 + near);
    }
    for (int i = 0; i < FLOWERS; ++i) {
        const double near = (i + 0.5) / FLOWERS;
        const Color petals =
            std::array{WHITE, hex(0xFF8FC0), hex(0xFFD84A), hex(0xB98CFF), hex(0xFF7A5C)}[i % 5];
        // With a floor of 640, the flowers stand from about y = 461 to y = 631. The margins of 18
        // and 6 keep their middles off the board and off the lower edge.
        canvas.placed({.x = random(-350, 350), .y = BOARD_ENDS + 18 + (floor - BOARD_ENDS - 24) * near},
                      [&] { paintFlower(canvas, 12 + 9 * near, petals); });
    }
}

// High above the clouds, where the islands of the cities float.
void paintHeights(Canvas& canvas) {
    paintSky(canvas, HEIGHTS);
    for (const auto& [x, y, width] : {std::array{236.0, -540.0, 150.0}, std::array{-250.0, -440.0, 120.0},
                                      std::array{96.0, -400.0, 80.0}, std::array{-60.0, -590.0, 90.0}})
        canvas.placed({.x = x, .y = y}, [&] { paintCloud(canvas, width, 0.8); });
    // Five banks of cloud are painted from far to near. The squared term widens the steps between
    // them: their tops are at about 200, 238, 318, 438 and 600.
    for (int layer = 0; layer < 5; ++layer) {
        const double near = layer / 4.0;
        const double top = 200 + 330 * near * near + 70 * near;
        const double puff = 30 + 52 * near;
        // The box has its upper edge at `top` and is 900 high, so even the farthest bank, which
        // ends at 1100, reaches below the picture's edge at 712.
        Shape bank = box(canvas.width() + 40, 900).at(0, top + 450);
        // The puffs must reach both sides in every layer. The tightest case is layer 0, where they
        // lie 31.5 apart and span -441 to 441, while the picture ends at 400. The sine varies
        // their size between 0.35 and 1.25 of `puff`, and the layer shifts its phase so that the
        // banks differ.
        for (int i = -14; i <= 14; ++i) {
            const double size = puff * (0.8 + 0.45 * std::sin(i * 2.3 + layer * 1.7));
            bank = bank + ellipse(size * 1.1, size).at(i * puff * 1.05 + layer * 21, top + 3);
        }
        // This blue haze is 6 higher than the bank and is painted before it, so only its upper rim
        // stays visible against the layer behind.
        canvas.soft(bank.at(0, -6), hex(0x4FA2E0, 0.28), 10);
        canvas.fill(bank, Paint::down(top - puff, mix(hex(0xE9F7FF), WHITE, near), top + puff * 1.7,
                                      mix(hex(0xA9D8F8), hex(0xB9DDF8), near)));
        canvas.innerShade(bank, clear(WHITE, 0.85), 3, 8, 7);
    }
}

// The open sea up to a low island, for infinite runs. The board covers its middle.
void paintSea(Canvas& canvas) {
    constexpr Landscape NOON = {hex(0x2E9BF2), hex(0xFFF6DC), WHITE, WHITE, -400};
    paintSky(canvas, NOON);
    paintClouds(canvas, NOON.horizon, 0.9);
    // The islands have to be painted before the sea. Their middle is 4 below the horizon, and the
    // water then covers everything from the horizon down, which leaves a shore at the waterline.
    const auto island = [&](double x, double size) {
        canvas.placed({.x = x, .y = NOON.horizon + 4, .scale = size}, [&] {
            canvas.fill(ellipse(120, 26), Paint::down(-26, hex(0x8ED98A), 0, hex(0x4FB06A)));
            for (const auto& [place, height] :
                 {std::array{-44.0, 58.0}, std::array{-8.0, 74.0}, std::array{34.0, 52.0}})
                canvas.placed({.x = place, .y = -18}, [&] { paintTree(canvas, height, hex(0x5CC45A)); });
        });
    };
    island(-206, 0.9);
    island(250, 0.6);

    const double floor = canvas.height() / 2, depth = floor - NOON.horizon;
    canvas.fill(box(canvas.width() + 2, depth).at(0, NOON.horizon + depth / 2),
                Paint::down(NOON.horizon, hex(0xA8F0F2), floor, hex(0x1263B8))
                    .via(0.2, hex(0x4FCBE6))
                    .via(0.55, hex(0x2494DC)));
    std::mt19937 chance(11); // a fixed seed, so that every build paints the same sea
    const auto random = [&](double from, double to) {
        return from + (to - from) * (chance() / 4294967295.0);
    };
    constexpr int ROWS = 24;
    for (int row = 0; row < ROWS; ++row) {
        // Mixing the square of `near` with `near` itself packs the rows closer together at the
        // horizon. The first row is at about y = -379 and the last at about 606.
        const double near = (row + 0.5) / ROWS;
        const double y = NOON.horizon + 12 + (depth - 12) * near * near * 0.6 + (depth - 12) * near * 0.4;
        const double length = 22 + 74 * near, height = 3 + 12 * near;
        // A crest is two lengths wide and the step is at least 2.2 lengths, so neighbours in a row
        // never overlap.
        for (double x = -400 + random(0, 120); x < 400; x += length * random(2.2, 4.2)) {
            const Shape crest = curve({{x - length, y},
                                       {x - length / 2, y - height},
                                       {x, y},
                                       {x + length / 2, y - height},
                                       {x + length, y}});
            canvas.line(crest.at(0, 2 + 4 * near), hex(0x0D4E9E, 0.28), 1.5 + 5 * near);
            canvas.line(crest, hex(0xFFFFFF, 0.5), 1 + 3.4 * near);
        }
        for (int i = 0; i < 3; ++i)
            canvas.fill(star(4, 3 + 8 * near, 1 + 2 * near).at(random(-350, 350), y + random(-12, 12)),
                        hex(0xFFFFFF, 0.75));
    }
}

// Round, bouncing letters in the jewels' colours on one white and violet ground.
void paintLogo(Canvas& canvas) {
    const std::string name = "Quorvella";
    // There must be one width for each letter of the name, and the list of colour numbers below
    // needs as many entries, since both are read with the letter's index. The nine widths add up
    // to 534.
    const double widths[] = {88, 68, 68, 50, 62, 64, 36, 36, 62};
    double total = 0;
    for (const double width : widths)
        total += width;
    struct Letter {
        Shape shape;
        Color color;
    };
    std::vector<Letter> letters;
    double x = -total / 2;
    for (std::size_t i = 0; i < name.size(); ++i) {
        const double middle = x + widths[i] / 2;
        // The squared value bends the word into an arch, and the plain value tilts the letters
        // outwards. For the first letter, the middle is -223 and the bow about -0.84, which gives
        // a turn of about -10.5 degrees and a y of about 16. A letter in the middle would be at
        // -8.
        const double bow = middle / (total / 2); // from -1 to 1
        const double size = i == 0 ? 122 : 108;
        letters.push_back({canvas.letters(std::string(1, name[i]), size)
                               .turned(bow * 9 + (i % 2 == 0 ? -3 : 3))
                               .at(middle, bow * bow * 34 - 8),
                           JEWELS[std::array{0, 3, 1, 2, 4, 5, 3, 1, 0}[i]].color});
        x += widths[i];
    }
    // The letters are joined into one shape so that the wide outlines below form a single ground.
    // Outlines made letter by letter would cover the neighbour painted before.
    Shape all;
    for (const Letter& letter : letters)
        all = all + letter.shape;
    canvas.soft(all.at(0, 16), hex(0x2A0E52, 0.6), 9);
    // The strokes go from wide to narrow. Each leaves a border of the one before: with 40 and then
    // 25, a violet edge of 7.5 remains.
    canvas.line(all.at(0, 7), hex(0x35146B), 42);
    canvas.line(all, hex(0x5B2AA8), 40);
    canvas.line(all, Paint::down(-70, WHITE, 70, hex(0xFFE9B0)), 25);
    for (const Letter& letter : letters) {
        const Color deep = darker(letter.color, 0.6);
        canvas.line(letter.shape.at(0, 2.5), deep, 15);
        canvas.line(letter.shape, letter.color, 12);
        canvas.fill(letter.shape, letter.color);
        canvas.soft(letter.shape.at(-1, -2), lighter(letter.color, 0.55), 2.5);
    }
    canvas.placed({.x = total / 2 + 2, .y = -34, .degrees = 14}, [&] {
        canvas.body(leaf(24, 40).turned(38).at(12, -6), hex(0x58C322), {.rim = 2.5, .depth = 4});
        canvas.body(leaf(20, 32).turned(-30).at(-8, -8), hex(0x7BDB3E), {.rim = 2.5, .depth = 4});
    });
}

// All six heroes as a small pyramid.
void paintFriends(Canvas& canvas) {
    const struct {
        Jewel jewel;
        double x, y, scale, degrees;
    } places[] = {
        {Jewel::PURPLE, -84, -58, 1.75, -7}, {Jewel::PINK, 84, -56, 1.75, 8},  {Jewel::BLUE, 0, -84, 1.85, 0},
        {Jewel::GREEN, -150, 42, 1.9, -6},   {Jewel::YELLOW, 150, 42, 1.9, 6}, {Jewel::RED, 0, 40, 2.25, 0},
    };
    // The list is in painting order. The three in the upper row come first, and the red one comes
    // last because it is the largest and overlaps its neighbours in front.
    for (const auto& place : places) {
        canvas.soft(ellipse(34 * place.scale, 9 * place.scale).at(place.x + 6, place.y + 32 * place.scale),
                    hex(0x16401C, 0.4), 7);
        canvas.placed({.x = place.x, .y = place.y, .degrees = place.degrees, .scale = place.scale},
                      [&] { paintCreature(canvas, place.jewel); });
    }
}
} // namespace

// Backgrounds use one pixel per point, while the logo and the friends use the default of 2, so the
// logo's 660 by 220 points become 1320 by 440 pixels. The files ending.cpp and loading.cpp define
// this same function, so one program can link only one of the three.
void makeArt(const std::filesystem::path& folder) {
    savePicture(
        folder, "ui/loginUI/background.png", 720, 1280,
        [](Canvas& canvas) { paintLandscape(canvas, MORNING); }, 1);
    savePicture(folder, "ui/game/gameBkg.jpg", 720, 1280, paintMeadow, 1);
    savePicture(folder, "ui/game/infinite/sea.jpg", 720, 1280, paintSea, 1);
    // It still fills the screen at nine tenths of its size, behind the clouds on the way to the map.
    savePicture(folder, "ui/mainUi/newbkg.jpg", 800, 1424, paintHeights, 1);
    savePicture(
        folder, "ui/loading/background.png", 720, 1280,
        [](Canvas& canvas) { paintLandscape(canvas, EVENING); }, 1);
    savePicture(folder, "ui/loginUI/logo.png", 660, 220, paintLogo);
    savePicture(folder, "ui/loginUI/friends.png", 480, 320, paintFriends);
}
