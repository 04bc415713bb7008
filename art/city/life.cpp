// The pictures of everything that moves in the streets of the cities. city/streets.cpp moves them.
#include "art/city/travellers.h"
#include "art/kit/sheet.h"

#include <array>

namespace {
void paintKoi(Canvas& canvas) {
    const Color orange = hex(0xFF7A2E);
    // The tail comes before the body, which covers its root.
    canvas.body(polygon({{-14, 0}, {-25, -8}, {-22, 0}, {-25, 8}}, 2), orange, {.rim = 1, .depth = 2});
    const Shape body = ellipse(17, 7.4);
    canvas.body(body, orange, {.rim = 1.1, .depth = 2.6});
    // The white patches are larger than the part of the body they lie on, so they are clipped to
    // it.
    canvas.within(body, [&] { canvas.fill(ellipse(6, 8).at(-2, -3) + ellipse(5, 5).at(9, -5), WHITE); });
    canvas.body(polygon({{-2, -6}, {4, -13}, {8, -6}}, 1.6), lighter(orange, 0.2), {.rim = 0.9, .depth = 1});
    canvas.fill(circle(1.7).at(11.5, -1.6), INK);
}

void paintSplash(Canvas& canvas) {
    canvas.line(ellipse(17, 5).at(0, 6), WHITE, 2.4);
    canvas.line(ellipse(9, 2.6).at(0, 6), clear(WHITE, 0.8), 1.8);
    // The first pair is written out because the list takes its type from it; the others are then
    // built from bare braces.
    for (const auto& [x, y] :
         {std::pair{-13.0, -6.0}, {-6.0, -12.0}, {1.0, -8.0}, {8.0, -13.0}, {14.0, -5.0}})
        canvas.fill(drop(4, 7).at(x, y), hex(0xE6FAFF));
}

constexpr std::array BALLOON_COLORS = {hex(0xF0404A), hex(0xFFC22E), hex(0x3FB0F0), hex(0x6AC84A),
                                       hex(0xF07AC0)};

void paintBalloon(Canvas& canvas, Color color) {
    canvas.line(curve({{0, 2}, {3, 10}, {-2, 18}, {0, 26}}), hex(0x8A7A8A), 1);
    canvas.fill(polygon({{-3, 4}, {0, 0}, {3, 4}}), darker(color, 0.3));
    canvas.body(ellipse(11, 13).at(0, -11), color, {.rim = 1, .depth = 4, .gloss = 0.7});
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string place = "skeletons/city/life/";
    Sheet sheet(folder, "skeletons/city/life");
    for (const Traveller& who : TRAVELLERS)
        sheet.add(place + who.name + ".png", who.width, who.height, [&](Canvas& canvas) {
            // Moves the origin down from the middle of the picture to the ground, UNDER_FOOT above
            // the lower edge. A traveller's painter can therefore put the feet at y = 0, whatever
            // the size of its picture.
            canvas.placed({.y = who.height / 2 - UNDER_FOOT}, [&] { who.paint(canvas); });
        });
    // File names count from 1, so the five colours give balloon1 to balloon5. The painter holds i
    // by reference and has to run before the loop moves on.
    for (std::size_t i = 0; i < BALLOON_COLORS.size(); ++i)
        sheet.add(place + "balloon" + std::to_string(i + 1) + ".png", 30, 60,
                  [&](Canvas& canvas) { paintBalloon(canvas, BALLOON_COLORS[i]); });
    sheet.add(place + "koi.png", 60, 34, paintKoi);
    sheet.add(place + "splash.png", 44, 40, paintSplash);
}
