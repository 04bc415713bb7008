// The ring of level buttons: the stones in each state, the players' pictures above them, the arrow to the
// next city, and the star that falls into the jar.
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"

#include <cmath>

namespace {

// A thick round stone, seen from slightly above. The number is shown on the light part in its middle.
void paintStone(Canvas& canvas, Color color, Color field, const Shape& top) {
    const Shape base = top.at(0, 12);
    canvas.soft(base.at(0, 6), clear(INK, 0.45), 5);
    canvas.line(base + top, darker(color, 0.75), 6);
    canvas.fill(base + top, darker(color, 0.35));
    canvas.innerShade(base, clear(darker(color, 0.7), 0.8), 0, -4, 3);
    canvas.fill(top, Paint::down(-48, lighter(color, 0.35), 44, color));
    canvas.innerShade(top, clear(WHITE, 0.85), 0, 3, 2);
    const Shape dish = top.sized(0.78, 0.76).at(0, 1);
    canvas.fill(dish, Paint::down(-34, mix(field, color, 0.12), 34, field));
    canvas.innerShade(dish, clear(darker(color, 0.6), 0.6), 0, 4, 3);
}

// The places for the stars. The outer ones are a little higher.
void paintSockets(Canvas& canvas, Color color) {
    for (const double x : {-29.0, 0.0, 29.0}) {
        const Shape socket = star(5, 16, 8.6, 3.4).at(x, x == 0 ? 41 : 32);
        canvas.line(socket, darker(color, 0.8), 5);
        canvas.fill(socket, darker(color, 0.45));
        canvas.innerShade(socket, clear(INK, 0.6), 0, 3, 2);
    }
}

void paintAvailable(Canvas& canvas) {
    paintStone(canvas, tint::GREEN, hex(0xF4FFE2), ellipse(48, 42));
    paintSockets(canvas, tint::GREEN);
}

// The button that leads to another city.
void paintWay(Canvas& canvas) {
    paintStone(canvas, tint::GREEN, hex(0xF4FFE2), ellipse(48, 42));
}

// The next level to play is surrounded by petals.
void paintCurrent(Canvas& canvas) {
    Shape petals;
    for (int i = 0; i < 12; ++i)
        petals = petals + ellipse(11, 12).at(0, -44).turned(i * 30.0).sized(1.06, 0.92);
    const Shape flower = petals + ellipse(48, 42);
    canvas.soft(flower.at(0, 10), clear(INK, 0.45), 5);
    canvas.line(flower.at(0, 8), hex(0x8A3B08), 6);
    canvas.fill(flower.at(0, 8), hex(0xD9690F));
    canvas.line(flower, hex(0x8A3B08), 6);
    canvas.fill(flower, Paint::down(-54, hex(0xFFE27A), 50, hex(0xFF9A1F)));
    canvas.innerShade(flower, clear(WHITE, 0.8), 0, 3, 2);
    const Shape dish = ellipse(40, 35);
    canvas.fill(dish, Paint::down(-34, hex(0xFFF0C4), 34, hex(0xFFFCF0)));
    canvas.innerShade(dish, hex(0xB8580A, 0.65), 0, 4, 3);
    paintSockets(canvas, tint::ORANGE);
}

void paintUnavailable(Canvas& canvas) {
    const Color stone = hex(0x8FA6C4);
    paintStone(canvas, stone, hex(0xC9D7E8), ellipse(48, 42));
    // Instead of stars, a locked level has a lock.
    canvas.placed({.y = 37, .scale = 0.92}, [&] {
        canvas.line(arc(9, 180, 360).at(0, -9), darker(stone, 0.8), 9);
        canvas.line(arc(9, 180, 360).at(0, -9), hex(0xE6EDF6), 4.5);
        const Shape body = box(30, 22, 6).at(0, 3);
        canvas.body(body, hex(0xFFC94A), {.rim = 2.4, .depth = 3});
        canvas.fill(circle(3.4).at(0, 1) + box(3, 8, 1).at(0, 5), hex(0x7A4A10));
    });
}

Shape arrowShape() {
    return polygon({{-26, -11}, {0, -11}, {0, -27}, {30, 0}, {0, 27}, {0, 11}, {-26, 11}}, 5);
}

void paintArrow(Canvas& canvas) {
    const Shape arrow = arrowShape();
    canvas.soft(arrow.at(0, 4), clear(INK, 0.35), 2.5);
    canvas.line(arrow, hex(0x1D4F94), 7);
    canvas.fill(arrow, Paint::down(-26, hex(0x8FD8FF), 26, hex(0x2C8DE8)));
    canvas.innerShade(arrow, clear(WHITE, 0.85), 0, 3, 2);
}

// The way into a new city: a golden medal.
void paintGoldArrow(Canvas& canvas) {
    const Shape medal = circle(52);
    canvas.soft(medal.at(0, 10), clear(INK, 0.45), 5);
    canvas.line(medal.at(0, 8), hex(0x8A3B08), 6);
    canvas.fill(medal.at(0, 8), hex(0xD9690F));
    canvas.line(medal, hex(0x8A3B08), 6);
    canvas.fill(medal, Paint::down(-54, hex(0xFFEF9A), 50, hex(0xFFB01F)));
    canvas.innerShade(medal, clear(WHITE, 0.85), 0, 3, 2);
    canvas.line(circle(41), hex(0xE07A10, 0.7), 3);
    const Shape arrow = arrowShape().sized(1.05).at(1, 0);
    canvas.line(arrow.at(0, 2), hex(0x8A3B08), 8);
    canvas.fill(arrow, Paint::down(-26, WHITE, 26, hex(0xFFF0C4)));
}

// Light that turns behind the button.
void paintRays(Canvas& canvas) {
    for (int i = 0; i < 12; ++i) {
        const Shape ray = polygon({{-7, -40}, {7, -40}, {17, -104}, {-17, -104}}).turned(i * 30.0);
        canvas.fill(ray, Paint::round({0, 0}, hex(0xFFF6B8, 0.9), 104, hex(0xFFF6B8, 0)));
    }
}

// A round frame with a tip that points down to the button.
void paintHeadFrame(Canvas& canvas, Color color) {
    const Shape frame = box(84, 84, 22).at(0, -4) + polygon({{-13, 32}, {13, 32}, {0, 47}}, 3);
    canvas.soft(frame.at(0, 4), clear(INK, 0.4), 3);
    canvas.line(frame, darker(color, 0.7), 5);
    canvas.fill(frame, Paint::down(-46, lighter(color, 0.35), 46, color));
    canvas.innerShade(frame, clear(WHITE, 0.8), 0, 2.5, 2);
    const Shape window = box(70, 70, 16).at(0, -4);
    canvas.fill(window, hex(0xEAF6FF));
}

// Drawn above the edge of the player's picture.
void paintHeadRim(Canvas& canvas) {
    const Shape window = box(70, 70, 16);
    canvas.line(window, clear(INK, 0.35), 3);
}

// Shows a player's name beside the picture, which covers its left end.
void paintHeadInfo(Canvas& canvas) {
    const Shape plate = box(canvas.width() - 12, canvas.height() - 14, 20).at(0, -2);
    canvas.soft(plate.at(0, 4), clear(INK, 0.4), 3);
    canvas.line(plate, hex(0x1D4F94), 5);
    canvas.fill(plate, Paint::down(-34, WHITE, 34, hex(0xDDF0FF)));
}

void paintMeteor(Canvas& canvas) {
    canvas.placed({.scale = 1.5}, [&] { paintStar(canvas, true); });
}

} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "ui/mainUi/res/";
    Sheet sheet(folder, base + "res");
    const auto add = [&](const std::string& name, double width, double height,
                         const Sheet::Painter& painter) {
        sheet.add(base + name + ".png", width, height, painter);
    };
    add("mainUi_levelBtn_current", 130, 130, paintCurrent);
    add("mainUi_levelBtn_available", 130, 130, paintAvailable);
    add("mainUi_levelBtn_unavailable", 130, 130, paintUnavailable);
    add("cityStone", 130, 130, paintWay);
    add("mainUi_levelBtn_nextCity", 76, 76, paintArrow);
    add("levelStar", 40, 40,
        [](Canvas& canvas) { canvas.placed({.scale = 0.6}, [&] { paintStar(canvas, true); }); });
    add("newCity", 130, 130, paintGoldArrow);
    add("rays", 220, 220, paintRays);
    add("myHead", 100, 106, [](Canvas& canvas) { paintHeadFrame(canvas, tint::ORANGE); });
    add("otherHead", 100, 106, [](Canvas& canvas) { paintHeadFrame(canvas, tint::BLUE); });
    add("headRim", 80, 80, paintHeadRim);
    add("headInfo", 250, 84, paintHeadInfo);
    add("fallingStar", 110, 110, paintMeteor);
}
