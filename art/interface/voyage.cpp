// The windows of the endless voyage: the sea at their top, cards for the players of a ranking, the places of
// those who come along, and the signs for a good run.
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"
#include "art/scenery/landscape.h"

namespace {

constexpr Landscape noon = {hex(0x3FA9F5), hex(0xFFF3D6), white, white, 10};

void paintIsland(Canvas& canvas, double x, double size) {
    canvas.placed(
        {.x = x, .y = noon.horizon + 2, .scale = size},
        [&] {
            canvas.fill(ellipse(90, 18), Paint::down(-18, hex(0x8ED98A), 0, hex(0x4FB06A)));
            for (const auto& [place, height] :
                 {std::array{-34.0, 44.0}, std::array{-4.0, 58.0}, std::array{30.0, 40.0}})
                canvas.placed(
                    {.x = place, .y = -12}, [&] { paintTree(canvas, height, hex(0x5CC45A)); });
        });
}

void paintWaves(Canvas& canvas, double y, double length, double height) {
    for (double x = -canvas.width() / 2 + length / 3; x < canvas.width() / 2; x += length * 2.6) {
        const Shape crest = curve({{x - length, y},
                                   {x - length / 2, y - height},
                                   {x, y},
                                   {x + length / 2, y - height},
                                   {x + length, y}});
        canvas.line(crest.at(0, 3), hex(0x0D4E9E, 0.28), 4);
        canvas.line(crest, hex(0xFFFFFF, 0.6), 2.4);
    }
}

// A window on the open sea; the boat sails in front of it.
void paintSeaView(Canvas& canvas) {
    const double width = canvas.width(), height = canvas.height(), floor = height / 2;
    canvas.body(box(width - 6, height - 6, 28), tint::blue, {.rim = 3, .depth = 5});
    const Shape window = box(width - 22, height - 22, 20);
    canvas.within(window, [&] {
        paintSky(canvas, noon);
        canvas.soft(circle(24).at(width * 0.3, -floor + 38), hex(0xFFF2A8, 0.9), 10);
        for (const auto& [x, y, size] : {std::array{-200.0, -46.0, 90.0}, std::array{66.0, -52.0, 70.0}})
            canvas.placed({.x = x, .y = y}, [&] { paintCloud(canvas, size, 0.9); });
        paintIsland(canvas, -width * 0.36, 0.8);
        paintIsland(canvas, width * 0.4, 0.95);
        const double depth = floor - noon.horizon;
        canvas.fill(box(width, depth).at(0, noon.horizon + depth / 2),
                    Paint::down(noon.horizon, hex(0x9CEBF0), floor, hex(0x1B74CC)).via(0.35, hex(0x3FB6E6)));
        paintWaves(canvas, noon.horizon + 16, 24, 4);
        paintWaves(canvas, noon.horizon + 40, 40, 8);
        canvas.innerShade(window, hex(0x123F80, 0.5), 0, 4, 4);
    });
    canvas.line(window, clear(white, 0.9), 3);
}

void paintCard(Canvas& canvas, Color top, Color bottom, Color edge, double rim) {
    const double height = canvas.height() - 8;
    const Shape card = box(canvas.width() - 8, height, 22);
    canvas.fill(card, Paint::down(-height / 2, top, height / 2, bottom));
    canvas.innerShade(card, clear(white, 0.6), 0, 3, 2);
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
    canvas.body(star(16, 84, 68, 5), tint::red, {.rim = 3, .depth = 6, .gloss = 0.4});
    canvas.line(circle(58), clear(white, 0.75), 3);
    canvas.placed({.y = -34, .scale = 0.62}, [&] { paintStar(canvas, true); });
}

void paintRankUp(Canvas& canvas) {
    const Shape arrow = polygon({{0, -44}, {42, 0}, {19, 0}, {19, 40}, {-19, 40}, {-19, 0}, {-42, 0}}, 5);
    canvas.body(arrow, tint::green, {.rim = 3, .depth = 6, .gloss = 0.5});
}

} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "ui/infiniteMode/";
    Sheet sheet(folder, base + "voyage/voyage");
    sheet.add(base + "voyage/sea.png", 616, 150, paintSeaView);
    sheet.add(
        base + "voyage/card.png", 150, 196,
        [](Canvas& canvas) { paintCard(canvas, hex(0x4FA3E6), hex(0x2C6FBE), hex(0x1D4F94), 2.5); });
    sheet.add(base + "voyage/ownCard.png", 150, 196,
              [](Canvas& canvas) { paintCard(canvas, hex(0x2D4C8C), hex(0x172C5C), tint::gold, 6); });
    sheet.add(base + "voyage/place.png", 112, 112, paintPlace);
    sheet.add(base + "voyage/add.png", 56, 56, paintAdd);
    sheet.add(base + "voyage/record.png", 180, 180, paintRecord);
    sheet.add(base + "voyage/rankUp.png", 96, 100, paintRankUp);
}
