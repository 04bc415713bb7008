// The windows of infinite runs: the sea at the top, the cards for players in a ranking, the places of the
// helpers, and the signs for a good run.
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"
#include "art/scenery/landscape.h"
#include "art/story/actors.h"

namespace {

// Islands, water and waves of the sea view are all placed from this one horizon, so they stay
// joined when it changes.
constexpr Landscape NOON = {hex(0x3FA9F5), hex(0xFFF3D6), WHITE, WHITE, 10};

// Paint this before the water. The middle of the ground lies 2 points below the horizon, so the
// sea hides the lower half of the ellipse and the trees seem to stand on a shore. The gradient
// ends at 0 for the same reason.
void paintIsland(Canvas& canvas, double x, double size) {
    canvas.placed({.x = x, .y = NOON.horizon + 2, .scale = size}, [&] {
        canvas.fill(ellipse(90, 18), Paint::down(-18, hex(0x8ED98A), 0, hex(0x4FB06A)));
        for (const auto& [place, height] :
             {std::array{-34.0, 44.0}, std::array{-4.0, 58.0}, std::array{30.0, 40.0}})
            canvas.placed({.x = place, .y = -12}, [&] { paintTree(canvas, height, hex(0x5CC45A)); });
    });
}

// A window on the open sea; the boat sails in front of it.
void paintSeaView(Canvas& canvas) {
    // With (0, 0) in the middle, the lower edge is at half the height: 75 for a canvas 150 points
    // high.
    const double width = canvas.width(), height = canvas.height(), floor = height / 2;
    // The rim is added outside the box. At a width of 616 the box is 610 wide, and 3 points on
    // both sides fill the canvas exactly.
    canvas.body(box(width - 6, height - 6, 28), tint::BLUE, {.rim = 3, .depth = 5});
    const Shape window = box(width - 22, height - 22, 20);
    canvas.within(window, [&] {
        paintSky(canvas, NOON);
        canvas.soft(circle(24).at(width * 0.3, -floor + 38), hex(0xFFF2A8, 0.9), 10);
        for (const auto& [x, y, size] : {std::array{-200.0, -46.0, 90.0}, std::array{66.0, -52.0, 70.0}})
            canvas.placed({.x = x, .y = y}, [&] { paintCloud(canvas, size, 0.9); });
        paintIsland(canvas, -width * 0.36, 0.8);
        paintIsland(canvas, width * 0.4, 0.95);
        // A box is placed by its middle, so the water is moved down by half its depth to reach
        // from the horizon to the floor.
        const double depth = floor - NOON.horizon;
        canvas.fill(box(width, depth).at(0, NOON.horizon + depth / 2),
                    Paint::down(NOON.horizon, hex(0x9CEBF0), floor, hex(0x1B74CC)).via(0.35, hex(0x3FB6E6)));
        paintWaves(canvas, NOON.horizon + 16, 24, 4);
        paintWaves(canvas, NOON.horizon + 40, 40, 8);
        // Comes last inside the window so that the shadow of the frame falls on the sky and the
        // water alike.
        canvas.innerShade(window, hex(0x123F80, 0.5), 0, 4, 4);
    });
    // Painted after the clip has ended, because the clip would cut off the outer half of the line.
    canvas.line(window, clear(WHITE, 0.9), 3);
}

// The boat of the harbour. Those who come along stand on its deck, to the right of the captain.
void paintHarbour(Canvas& canvas) {
    const double width = canvas.width(), height = canvas.height(), floor = height / 2;
    constexpr Landscape DAY = {hex(0x7CCBFA), hex(0xE9F8FF), WHITE, WHITE, 20};
    const Shape window = box(width - 6, height - 6, 28);
    canvas.within(window, [&] {
        paintSky(canvas, DAY);
        canvas.placed({.x = 246, .y = -112}, [&] { paintCloud(canvas, 96, 0.95); });
        canvas.placed({.x = -262, .y = -50}, [&] { paintCloud(canvas, 80, 0.9); });
        paintIsland(canvas, width * 0.43, 0.8);
        const double depth = floor - DAY.horizon;
        canvas.fill(box(width, depth).at(0, DAY.horizon + depth / 2),
                    Paint::down(DAY.horizon, hex(0x9CEBF0), floor, hex(0x1B74CC)).via(0.35, hex(0x3FB6E6)));
        paintWaves(canvas, DAY.horizon + 14, 24, 4);

        // The boat is built from back to front: mast, sail, flag, captain, hull, water. The foot
        // of the mast reaches down to y = 55 and disappears behind the hull, whose upper edge is
        // near 50.
        canvas.body(box(10, 190, 4).at(-196, -40), hex(0xB87438), {.rim = 2.6, .depth = 3});
        const Shape sail = blob({{-188, -128}, {-128, -112}, {-88, -58}, {-92, -8}, {-188, -2}});
        canvas.body(sail, hex(0xFFF8EA), {.rim = 3, .depth = 8});
        // The stripes run from x = -260 to -20, far beyond the sail, and the clip gives them its
        // curved edges.
        canvas.within(sail, [&] {
            for (const double y : {-92.0, -42.0})
                canvas.fill(box(240, 21).at(-140, y), tint::RED);
        });
        canvas.body(polygon({{-192, -138}, {-150, -127}, {-192, -114}}, 3), tint::BLUE,
                    {.rim = 2.4, .depth = 3});
        constexpr double CAPTAIN = 0.5;
        // Cuts off the captain below y = 70 and to the right of x = -130. The hull, painted
        // afterwards, covers the rest down to there.
        canvas.within(box(200, 300).at(-230, -80), [&] {
            // Half the scaled height is subtracted, so the lower end of the figure's area stays at
            // y = 74 when CAPTAIN changes.
            canvas.placed({.x = -236, .y = 74 - ACTOR_HEIGHT / 2 * CAPTAIN, .scale = CAPTAIN},
                          [&] { paintActor(canvas, "huli", 2); });
        });
        const Shape hull = blob(
            {{-296, 30}, {-180, 50}, {180, 50}, {302, 24}, {272, 96}, {190, 120}, {-190, 120}, {-268, 98}});
        canvas.body(hull, hex(0xD57E3C), {.rim = 3.6, .depth = 11});
        // Both planks start and end outside the hull, so the clip ends them exactly at its edge.
        canvas.within(hull, [&] {
            canvas.line(curve({{-300, 52}, {-160, 70}, {170, 70}, {306, 44}}), hex(0xFFE3A0), 7);
            canvas.line(curve({{-300, 88}, {0, 98}, {300, 84}}), hex(0x8A4A20, 0.5), 3);
        });
        // The water in front covers the keel: the hull goes down to 120, while this surface starts
        // between 104 and 112. Its sides at 330 and its bottom at 200 lie outside the window, so
        // no edge of it shows.
        canvas.fill(
            blob({{-330, 112}, {-160, 104}, {0, 112}, {170, 104}, {330, 112}, {330, 200}, {-330, 200}}),
            Paint::down(104, hex(0x4FBDEB), floor, hex(0x1B74CC)));
        paintWaves(canvas, 130, 38, 8);
        canvas.innerShade(window, hex(0x123F80, 0.4), 0, 3, 3);
    });
    canvas.line(window, hex(0x5FA9DE), 3);
}

// The background of a reward for a day or a week. What the player has to do for it stands on the dark strip.
void paintAwardCard(Canvas& canvas) {
    const Shape card = box(canvas.width() - 6, canvas.height() - 6, 22);
    canvas.within(card, [&] {
        canvas.fill(card, hex(0xFFFBEF));
        // On a card 172 points high the strip goes from 47 to 85, but the card ends at 83. The
        // clip removes the rest and rounds the lower corners.
        canvas.fill(box(canvas.width(), 38).at(0, canvas.height() / 2 - 20), hex(0x2B5F94));
    });
    canvas.line(card, hex(0x2B5F94), 3);
}

// The margin of 4 points limits the rim, as half of the line lies outside the card. The widest one
// here, 6, needs 3 of them.
void paintCard(Canvas& canvas, Color top, Color bottom, Color edge, double rim) {
    const double height = canvas.height() - 8;
    const Shape card = box(canvas.width() - 8, height, 22);
    canvas.fill(card, Paint::down(-height / 2, top, height / 2, bottom));
    canvas.innerShade(card, clear(WHITE, 0.6), 0, 3, 2);
    // The negative shift puts this dark shade at the lower edge, while the light one above sits at
    // the upper edge.
    canvas.innerShade(card, clear(darker(bottom, 0.7), 0.6), 0, -4, 3);
    canvas.line(card, edge, rim);
}

void paintPlace(Canvas& canvas) {
    paintField(canvas, hex(0xCFE9FB), 24);
}

void paintAdd(Canvas& canvas) {
    const Shape cross = box(40, 13, 6) + box(13, 40, 6);
    canvas.fill(cross.at(0, 2), clear(hex(0x1D4F94), 0.4));
    canvas.fill(cross, hex(0x5FB3EA));
}

// Rays behind the words for a new record.
void paintRecord(Canvas& canvas) {
    canvas.body(star(16, 84, 68, 5), tint::RED, {.rim = 3, .depth = 6, .gloss = 0.4});
    canvas.line(circle(58), clear(WHITE, 0.75), 3);
    canvas.placed({.y = -34, .scale = 0.62}, [&] { paintStar(canvas, true); });
}

void paintRankUp(Canvas& canvas) {
    // With its rim of 3 the arrow reaches 47 points up and 45 to the sides, which just fits a
    // canvas of 96 by 100.
    const Shape arrow = polygon({{0, -44}, {42, 0}, {19, 0}, {19, 40}, {-19, 40}, {-19, 0}, {-42, 0}}, 5);
    canvas.body(arrow, tint::GREEN, {.rim = 3, .depth = 6, .gloss = 0.5});
}

} // namespace

// The sizes here belong to the painters. The boat, the star of the record and the arrow have fixed
// coordinates, so a new size for them also needs new numbers there; the cards and fields follow
// their canvas.
void makeArt(const std::filesystem::path& folder) {
    const std::string base = "ui/infiniteMode/";
    savePicture(folder, base + "voyage/harbour.png", 624, 304, paintHarbour, 1.5);
    savePicture(
        folder, base + "voyage/rankZone.png", 624, 490,
        [](Canvas& canvas) { paintField(canvas, hex(0xD8EFFD), 28); }, 1);
    Sheet sheet(folder, base + "voyage/voyage");
    sheet.add(base + "voyage/sea.png", 616, 150, paintSeaView);
    // A painter gets nothing but the canvas, so the lambda supplies the colours and the rim.
    sheet.add(base + "voyage/card.png", 150, 196,
              [](Canvas& canvas) { paintCard(canvas, hex(0x4FA3E6), hex(0x2C6FBE), hex(0x1D4F94), 2.5); });
    sheet.add(base + "voyage/ownCard.png", 150, 196,
              [](Canvas& canvas) { paintCard(canvas, hex(0x2D4C8C), hex(0x172C5C), tint::GOLD, 6); });
    sheet.add(base + "voyage/award.png", 300, 172, paintAwardCard);
    sheet.add(base + "voyage/place.png", 112, 112, paintPlace);
    sheet.add(base + "voyage/add.png", 56, 56, paintAdd);
    sheet.add(base + "voyage/record.png", 180, 180, paintRecord);
    sheet.add(base + "voyage/rankUp.png", 96, 100, paintRankUp);
}
