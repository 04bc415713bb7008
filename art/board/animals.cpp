#include "art/board/animals.h"
#include "art/kit/motion.h"

#include <cmath>
#include <numbers>

namespace {
void shadow(Canvas& canvas, const Shape& shape) {
    canvas.soft(shape.at(1.5, 4), hex(0x0C1E40, 0.4), 2.5);
}

void paintBeadEye(Canvas& canvas, double x, double y, double size) {
    canvas.fill(ellipse(size * 0.88, size).at(x, y), ink);
    canvas.fill(circle(size * 0.36).at(x - size * 0.28, y - size * 0.4), white);
}

void paintSpiral(Canvas& canvas, double x, double y, double size, double degrees) {
    std::vector<Point> points;
    for (int i = 0; i <= 14; ++i) {
        const double angle = i * 45 * std::numbers::pi / 180;
        points.push_back({size * i / 14 * std::cos(angle), size * i / 14 * std::sin(angle)});
    }
    canvas.line(curve(points).turned(degrees).at(x, y), ink, size * 0.26);
}
} // namespace

void paintHedgehog(Canvas& canvas, double step) {
    const double swing = wave(step);
    const Color spikes = hex(0x7A5238);
    const Color skin = hex(0xFFDDB0);
    const Shape back = star(17, 37, 29, 2).turned(5).sized(1, 0.94).at(0, -1);
    shadow(canvas, back);
    for (const double side : {-1.0, 1.0})
        canvas.body(ellipse(8, 6).at(side * 14, 31 - std::max(0.0, side * swing) * 5), hex(0xE0A46C),
                    {.rim = 1.7, .depth = 2});
    canvas.body(back, spikes, {.rim = 2, .depth = 6});
    for (int i = 0; i < 9; ++i) {
        const double angle = 180 + i * 22.5;
        canvas.fill(polygon({{21, -3}, {31, 0}, {21, 3}}, 1).turned(angle), hex(0xB98560));
    }
    for (const double side : {-1.0, 1.0})
        canvas.body(circle(6.5).at(side * 20, -13), hex(0xF0B98A), {.rim = 1.6, .depth = 2});
    const Shape face = twin({{0, -13}, {14, -15}, {24, 0}, {20, 20}, {0, 27}});
    canvas.body(face, skin, {.rim = 1.7, .depth = 5});
    for (const double side : {-1.0, 1.0}) {
        paintBeadEye(canvas, side * 10, -1, 4.6);
        canvas.soft(ellipse(4, 3).at(side * 16, 9), hex(0xFF5E5E, 0.5), 1.3);
    }
    canvas.body(circle(4).at(0, 7), hex(0x4A2A20), {.rim = 0, .depth = 1, .gloss = 0.9});
    canvas.line(arc(4.5, 20, 160).at(0, 12), ink, 1.9);
}

void paintSlime(Canvas& canvas, double stretch, bool dizzy) {
    const double tall = 1 + 0.16 * stretch;
    canvas.placed({.y = 32 * (1 - tall), .scale = 1 / tall, .scaleY = tall}, [&] {
        const Color color = hex(0x4A4560);
        // A ball of dark fur with eyes that shine out of it.
        const Shape fur = star(19, 38, 31, 2.5).turned(4).at(0, 2);
        shadow(canvas, fur);
        canvas.body(fur, color, {.rim = 2, .depth = 7});
        for (int i = 0; i < 7; ++i)
            canvas.line(arc(8, 200, 300).at(-20 + i * 8, 22 - std::abs(i - 3) * 4), hex(0x8F88AD, 0.5), 1.8);
        for (const double side : {-1.0, 1.0}) {
            canvas.body(circle(11).at(side * 12, -5), hex(0xFFFBE0), {.rim = 1.5, .depth = 2.5});
            if (dizzy)
                paintSpiral(canvas, side * 12, -5, 8.5, side * 40);
            else
                paintBeadEye(canvas, side * 10.5, -4, 6);
        }
        if (dizzy)
            canvas.line(curve({{-8, 15}, {-3, 12}, {2, 16}, {8, 13}}), hex(0xFFB3C8), 2.8);
        else
            canvas.line(arc(8, 25, 155).at(0, 8), hex(0xFFB3C8), 2.8);
    });
}

void paintBoss(Canvas& canvas, BossLook look, double time) {
    const double swing = wave(time);
    const bool angry = look == BossLook::CHARGING || look == BossLook::CASTING;
    const Color color = look == BossLook::HIT ? hex(0xF58A8A) : hex(0x53659E);
    const double breath = 1 + 0.025 * swing;
    canvas.placed(
        {.x = look == BossLook::HIT ? swing * 4 : 0,
         .y = 70 * (1 - breath),
         .scale = 1 / breath,
         .scaleY = breath},
        [&] {
            if (angry)
                canvas.soft(circle(70 + 4 * swing), hex(look == BossLook::CASTING ? 0xFF5A3C : 0xFFB03C, 0.7),
                            8);
            for (const double side : {-1.0, 1.0}) {
                const Shape horn =
                    blob({{28, -44}, {48, -52}, {62, -72}, {64, -46}, {50, -32}}).sized(side, 1);
                canvas.body(horn, hex(0xFFE3B3), {.rim = 2.4, .depth = 5});
                const double lift = look == BossLook::CASTING ? -34 : look == BossLook::DIZZY ? 8 : 3 * swing;
                canvas.body(ellipse(15, 20).turned(side * -24).at(side * 62, 22 + lift), color,
                            {.rim = 2.6, .depth = 6});
                canvas.body(ellipse(18, 11).at(side * 26, 64), darker(color, 0.15), {.rim = 2.6, .depth = 4});
            }
            const Shape trunk = twin({{0, -54}, {30, -50}, {52, -24}, {60, 18}, {46, 54}, {0, 64}});
            canvas.soft(trunk.at(2, 7), hex(0x0C1E40, 0.4), 4);
            canvas.body(trunk, color, {.rim = 2.8, .depth = 11, .gloss = 0.5});
            const Shape belly = ellipse(36, 27).at(0, 34);
            canvas.body(belly, hex(0xC9D6F5), {.rim = 0, .depth = 5});
            for (const double y : {24.0, 34.0, 44.0})
                canvas.line(arc(60, 70, 110).at(0, y - 58), hex(0x7E90C4, 0.6), 2.4);
            for (const double side : {-1.0, 1.0}) {
                canvas.body(circle(14).at(side * 20, -18), white, {.rim = 2, .depth = 3});
                if (look == BossLook::DIZZY) {
                    paintSpiral(canvas, side * 20, -18, 11, side * 60 + time * 360);
                    continue;
                }
                if (look == BossLook::HIT) {
                    canvas.line(curve({{side * 27, -26}, {side * 14, -18}}) +
                                    curve({{side * 14, -18}, {side * 27, -10}}),
                                ink, 4);
                    continue;
                }
                canvas.fill(circle(7).at(side * 17, -15), angry ? hex(0xC81E1E) : ink);
                canvas.fill(circle(2.4).at(side * 17 - 2, -18), white);
                canvas.line(curve({{side * 6, -26}, {side * 34, angry ? -40.0 : -34.0}}), darker(color, 1),
                            6);
            }
            if (look == BossLook::CASTING || look == BossLook::HIT) {
                const Shape mouth = ellipse(17, 11).at(0, 10);
                canvas.fill(mouth, hex(0x5A1428));
                canvas.within(mouth, [&] { canvas.fill(ellipse(11, 7).at(0, 20), hex(0xFF7A86)); });
            } else {
                canvas.line(look == BossLook::DIZZY ? curve({{-14, 9}, {-6, 5}, {2, 10}, {13, 6}})
                                                    : curve({{-18, 5}, {0, 9}, {18, 5}}),
                            ink, 3.4);
            }
            for (const double side : {-1.0, 1.0})
                canvas.body(polygon({{side * 8, 6}, {side * 15, 6}, {side * 12, 17}}, 1.5), white,
                            {.rim = 1.4, .depth = 1.5});
            if (look == BossLook::DIZZY) {
                for (int i = 0; i < 4; ++i) {
                    const double angle = (time + i / 4.0) * 2 * std::numbers::pi;
                    canvas.body(star(5, 9, 4.5, 2).at(44 * std::cos(angle), -60 + 11 * std::sin(angle)),
                                hex(0xFFD03A), {.rim = 1.6, .depth = 2});
                }
            }
        });
}

void paintWhale(Canvas& canvas) {
    const Color color = hex(0x4FA8E8);
    const Shape tail =
        blob({{-84, 6}, {-104, -12}, {-118, -34}, {-98, -36}, {-90, -24}, {-78, -38}, {-64, -30}, {-74, -8}});
    canvas.body(tail, color, {.rim = 2.6, .depth = 6});
    const Shape trunk = blob({{-92, 2},
                              {-54, -18},
                              {-10, -42},
                              {50, -48},
                              {98, -26},
                              {112, 6},
                              {92, 38},
                              {36, 50},
                              {-34, 40},
                              {-74, 18}});
    canvas.soft(trunk.at(2, 7), hex(0x0C1E40, 0.35), 4);
    canvas.body(trunk, color, {.rim = 2.8, .depth = 12, .gloss = 0.6});
    const Shape belly = blob({{-60, 26}, {0, 22}, {60, 20}, {118, 2}, {104, 60}, {0, 70}, {-60, 50}});
    canvas.within(trunk, [&] {
        canvas.fill(belly, hex(0xEAF7FF));
        canvas.innerShade(trunk, hex(0x1E5F9E, 0.4), -5, -8, 7);
        for (int i = 0; i < 4; ++i)
            canvas.line(curve({{-30, 32.0 + i * 7}, {30, 30.0 + i * 7}, {96, 16.0 + i * 7}}),
                        hex(0x9CC8EA, 0.8), 2);
    });
    canvas.body(ellipse(12, 24).turned(38).at(16, 42), darker(color, 0.1), {.rim = 2.4, .depth = 5});
    paintBeadEye(canvas, 72, -4, 8);
    canvas.soft(ellipse(9, 6).at(58, 12), hex(0xFF6B7E, 0.5), 2.5);
    canvas.line(arc(12, 20, 130).at(94, 4), ink, 3);
}

void paintButterfly(Canvas& canvas, double wings) {
    for (const double side : {-1.0, 1.0}) {
        canvas.placed(
            {.scale = side * (0.25 + 0.75 * wings), .scaleY = 1},
            [&] {
                const Shape upper = blob({{3, -2}, {10, -24}, {27, -33}, {36, -20}, {29, -4}, {12, 2}});
                const Shape lower = blob({{3, 2}, {18, 3}, {29, 12}, {25, 27}, {12, 25}, {4, 12}});
                canvas.body(lower, hex(0xFF8A3C), {.rim = 2, .depth = 4});
                canvas.body(upper, hex(0x3CC8F0), {.rim = 2, .depth = 5});
                canvas.fill(circle(5).at(25, -20), hex(0xFFF3A8));
                canvas.fill(circle(2.8).at(15, -12), white);
                canvas.fill(circle(3.6).at(18, 15), hex(0xFFE9A0));
            });
    }
    canvas.line(curve({{-1, -15}, {-6, -26}, {-11, -29}}) + curve({{1, -15}, {6, -26}, {11, -29}}), ink, 2.2);
    canvas.body(ellipse(5, 17).at(0, 3), hex(0x6B4A8A), {.rim = 1.8, .depth = 2.5});
    canvas.body(circle(6.5).at(0, -13), hex(0x8A66AD), {.rim = 1.8, .depth = 2});
}

void paintWindmillBlade(Canvas& canvas, Color color) {
    const Shape blade = blob({{0, 4}, {-5, -6}, {-12, -22}, {-8, -33}, {4, -33}, {13, -25}, {10, -10}});
    canvas.soft(blade.at(1, 2), hex(0x0C1E40, 0.35), 1.5);
    canvas.body(blade, color, {.rim = 1.7, .depth = 4});
    canvas.line(curve({{0, 0}, {-1, -14}, {-4, -28}}), clear(white, 0.6), 1.8);
}

void paintWindmillHub(Canvas& canvas) {
    canvas.body(circle(9), hex(0xFFC22E), {.rim = 2, .depth = 3, .gloss = 0.9});
    canvas.fill(circle(3), hex(0x9A5A10));
}

void paintWindmill(Canvas& canvas, int blades) {
    for (int i = 0; i < blades; ++i)
        canvas.placed({.degrees = i * 360.0 / blades},
                      [&] { paintWindmillBlade(canvas, jewels[std::size_t(i)].color); });
    paintWindmillHub(canvas);
}
