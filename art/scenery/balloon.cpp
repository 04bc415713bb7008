/*
 * Paints a hot-air balloon in two independent parts, each around its own origin. The skin with its
 * stripes and lower ring is one part, and the basket with ropes and three passengers is the other.
 * paintBalloon joins them by moving the origins 126 apart, which puts the upper ends of the ropes
 * just below the ring. Code that needs other proportions can place and scale the two parts itself,
 * as paintFlight does.
 */
#include "art/scenery/balloon.h"

#include "art/board/creatures.h"

void paintEnvelope(Canvas& canvas) {
    const Shape skin = twin({{0, -92}, {44, -82}, {74, -42}, {70, 2}, {42, 46}, {18, 70}, {0, 72}});
    canvas.body(skin, hex(0xF2442E), {.rim = 3, .depth = 10});
    // The stripes start above the skin and end below it, and this clip trims them to its outline.
    canvas.within(skin, [&] {
        const Color stripes[] = {hex(0xFFC91F), hex(0x58C322), hex(0x2F9BF0)};
        for (int i = 0; i < 3; ++i) {
            // The stripes begin at 62, 38 and 14 and are 13 wide, which leaves 11 of red between
            // them. The innermost pair nearly meets in the middle.
            const double outer = 62 - i * 24, inner = outer - 13;
            for (const double side : {-1.0, 1.0})
                canvas.fill(blob({{0, -96},
                                  {outer, -40},
                                  {outer * 0.94, 6},
                                  {outer * 0.3, 74},
                                  {inner * 0.3, 74},
                                  {inner * 0.94, 6},
                                  {inner, -40}})
                                .sized(side, 1),
                            stripes[i]);
        }
        canvas.innerShade(skin, hex(0x5A1030, 0.45), -8, -8, 10);
        canvas.soft(ellipse(16, 28).turned(24).at(-34, -50), clear(WHITE, 0.55), 8);
    });
    canvas.body(box(44, 10, 4).at(0, 70), hex(0xFFC52E), {.rim = 2.4, .depth = 3});
}

void paintBasket(Canvas& canvas) {
    for (const double x : {-22.0, -8.0, 8.0, 22.0})
        canvas.line(curve({{x * 0.86, -48}, {x, -6}}), hex(0x7A4A26), 2.6);
    const struct {
        Jewel jewel;
        double x, y;
    } friends[] = {{Jewel::PINK, -19, -18}, {Jewel::GREEN, 19, -17}, {Jewel::RED, 0, -24}};
    // The passengers come after the ropes and before the basket, so that the basket hides their
    // lower halves. The red one is last and stands in front.
    for (const auto& [jewel, x, y] : friends)
        canvas.placed({.x = x, .y = y, .scale = 0.42}, [&] { paintCreature(canvas, jewel); });
    const Shape basket = polygon({{-32, -2}, {32, -2}, {26, 34}, {-26, 34}}, 7);
    canvas.body(basket, hex(0xD08A46), {.rim = 2.6, .depth = 5});
    canvas.within(basket, [&] {
        // Odd rows move by 4.5, half of the column step, to look woven.
        for (int row = 0; row < 4; ++row)
            for (int column = -4; column <= 4; ++column)
                canvas.fill(box(7, 4, 2).at(column * 9 + row % 2 * 4.5, 4 + row * 8), hex(0xA8642A));
    });
    canvas.body(box(70, 9, 4).at(0, -2), hex(0xE8A860), {.rim = 2.2, .depth = 3});
}

void paintBalloon(Canvas& canvas) {
    canvas.placed({.y = -40}, [&] { paintEnvelope(canvas); });
    canvas.placed({.y = 86}, [&] { paintBasket(canvas); });
}
