/*
 * Builds buttons, panels, ribbons, bars and boxes from layered shapes whose sizes are derived from
 * the canvas. Layers go from back to front, and where an outline is drawn first, the fill covers
 * its inner half. Both kinds of button work out the shape of their top, let `paintKey` paint base
 * and face, and then add a shine that has to follow the face when it is pressed. Nothing is kept
 * between calls except what is on the canvas.
 */
#include "art/interface/widgets.h"

#include <algorithm>

namespace {
// Space left free around a button, in points. The outline takes 2 of them and the blurred shadow
// runs out in the rest.
constexpr double SHADOW_ROOM = 4;

// A thick, soft button on a dark base, into which it is pressed.
void paintKey(Canvas& canvas, const Shape& top, Color color, double lip, bool pressed) {
    const double down = pressed ? lip * 0.7 : 0;
    canvas.soft(top.at(0, lip + 1), clear(hex(0x2A1830), 0.45), 2.5);
    canvas.line(top.at(0, lip), darker(color, 0.95), 4);
    canvas.fill(top.at(0, lip), darker(color, 0.6));
    const Shape face = top.at(0, down);
    canvas.line(face, darker(color, 0.95), 4);
    // The gradient is tied to the canvas, not to the face, so the colours stay in place while the
    // face sinks.
    canvas.fill(face, Paint::down(-canvas.height() / 2, lighter(color, 0.3), canvas.height() / 2,
                                  darker(color, 0.12)));
    canvas.innerShade(face, clear(darker(color, 0.7), 0.6), 0, -3, 2.5);
    canvas.innerShade(face, clear(WHITE, 0.75), 0, 2, 1);
}
} // namespace

void paintButton(Canvas& canvas, Color color, bool pressed) {
    // The lip grows with the button up to a height of about 89 points and then stays at 8.
    const double lip = std::min(8.0, canvas.height() * 0.09);
    const double width = canvas.width() - SHADOW_ROOM * 2;
    // At a height of 100 the lip is 8 and the top 84 high, moved up by 4: it spans -46 to 38. The
    // base, 8 lower, ends at 46, so 4 points stay free above and below.
    const double height = canvas.height() - SHADOW_ROOM * 2 - lip;
    const double corner = height * 0.46;
    const Shape top = box(width, height, corner).at(0, -lip / 2);
    paintKey(canvas, top, color, lip, pressed);
    // Must match the distance in `paintKey`, or the shine slips off the pressed face.
    const double down = pressed ? lip * 0.7 : 0;
    const Shape shine = box(width - 18, height * 0.36, height * 0.18).at(0, -lip / 2 - height * 0.23 + down);
    canvas.fill(shine, Paint::down(-height / 2, clear(WHITE, 0.5), 0, clear(WHITE, 0.08)));
}

void paintRoundButton(Canvas& canvas, Color color, bool pressed) {
    const double lip = canvas.height() * 0.07;
    // Only the height counts, so the canvas must be at least as wide as it is high. At 100 the
    // radius is 42.5.
    const double radius = canvas.height() / 2 - SHADOW_ROOM - lip / 2;
    paintKey(canvas, circle(radius).at(0, -lip / 2), color, lip, pressed);
    const double down = pressed ? lip * 0.7 : 0;
    canvas.fill(ellipse(radius * 0.68, radius * 0.36).at(0, -lip / 2 - radius * 0.5 + down),
                Paint::down(-radius, clear(WHITE, 0.55), 0, clear(WHITE, 0.05)));
}

void paintPanel(Canvas& canvas) {
    const double width = canvas.width() - 20;
    const double height = canvas.height() - 24;
    // Moved up by 2, which leaves 10 points above and 14 below, where the shadow needs them.
    const Shape outside = box(width, height, 44).at(0, -2);
    canvas.soft(outside.at(0, 7), clear(hex(0x14204A), 0.5), 4);
    canvas.line(outside, hex(0x1D4F94), 6);
    canvas.fill(outside, Paint::down(-height / 2, hex(0x6CC3FF), height / 2, hex(0x2F86DC)));
    canvas.innerShade(outside, clear(WHITE, 0.7), 0, 3, 2);
    canvas.innerShade(outside, hex(0x123F80, 0.6), 0, -5, 3);
    // Has the same middle as the outside and is 32 smaller, so the blue frame is 16 wide all
    // around.
    const Shape inside = box(width - 32, height - 32, 30).at(0, -2);
    canvas.line(inside, hex(0x1F5FAE, 0.8), 5);
    canvas.fill(inside, Paint::down(-height / 2, hex(0xFFFBEF), height / 2, hex(0xFFEFCF)));
    // A dark shade at the upper edge makes the inside look sunk, in contrast to the raised frame.
    canvas.innerShade(inside, hex(0xB98A4A, 0.45), 0, 4, 4);
}

void paintField(Canvas& canvas, Color color, double cornerRadius) {
    const Shape field = box(canvas.width() - 4, canvas.height() - 4, cornerRadius);
    canvas.fill(field, color);
    canvas.innerShade(field, clear(darker(color, 0.9), 0.5), 0, 2.5, 2);
    canvas.line(field, clear(darker(color, 0.5), 0.55), 2);
}

void paintRibbon(Canvas& canvas, Color color) {
    const double width = canvas.width();
    const double height = canvas.height() * 0.72;
    const double y = -canvas.height() * 0.1;
    // The tail is described for the right side, and a factor of -1 mirrors it to the left.
    for (const double side : {-1.0, 1.0}) {
        const double x = width / 2;
        const Shape tail = polygon({{x - 74, y - height * 0.28},
                                    {x - 8, y - height * 0.28},
                                    {x - 26, y + height * 0.24},
                                    {x - 8, y + height * 0.76},
                                    {x - 74, y + height * 0.76}},
                                   4)
                               .sized(side, 1);
        canvas.body(tail, darker(color, 0.25), {.rim = 2.5, .depth = 4});
        canvas.fill(
            polygon({{x - 74, y + height * 0.76}, {x - 74, y + height * 0.4}, {x - 48, y + height * 0.5}})
                .sized(side, 1),
            darker(color, 1));
    }
    // The band ends 46 points from the edge and the tails begin at 74, so 28 points of each tail
    // are hidden behind it.
    const double half = width / 2 - 46;
    Shape band;
    // Both long edges bend upwards by the same amount, so the band keeps a thickness of 0.96 of
    // `height` along its whole arch.
    band.moveTo(-half, y - height * 0.42)
        .curveTo(-half * 0.4, y - height * 0.56, half * 0.4, y - height * 0.56, half, y - height * 0.42);
    band.lineTo(half, y + height * 0.54)
        .curveTo(half * 0.4, y + height * 0.4, -half * 0.4, y + height * 0.4, -half, y + height * 0.54)
        .close();
    canvas.soft(band.at(0, 4), clear(INK, 0.4), 3);
    canvas.body(band, color, {.rim = 2.5, .depth = 6});
    // Shrinking to 0.8 also pulls the middle of the band from y to 0.8 y; the shift by 0.2 y
    // brings it back.
    canvas.within(
        band, [&] { canvas.line(band.sized(1, 0.8).at(0, y * 0.2), clear(lighter(color, 0.7), 0.9), 2); });
}

void paintBarFrame(Canvas& canvas) {
    const Shape frame = box(canvas.width() - 6, canvas.height() - 6, canvas.height() / 2);
    canvas.line(frame, hex(0x173B73), 6);
    canvas.fill(frame, Paint::down(-canvas.height() / 2, hex(0x24457F), canvas.height() / 2, hex(0x3E6BB0)));
    // Lies on the edge and covers 1.2 of the 3 dark points outside, so a thin dark border remains
    // around the light one.
    canvas.line(frame, hex(0xBDE4FF), 2.4);
    canvas.innerShade(frame, hex(0x0C1F45, 0.8), 0, 4, 3);
}

void paintBarFill(Canvas& canvas, Color color) {
    const Shape fill = box(canvas.width(), canvas.height(), canvas.height() / 2);
    canvas.fill(fill, Paint::down(-canvas.height() / 2, lighter(color, 0.35), canvas.height() / 2,
                                  darker(color, 0.15)));
    canvas.innerShade(fill, clear(darker(color, 0.8), 0.5), 0, -2, 1.5);
    // Shorter by 0.7 of the height, so the highlight stops before the round ends.
    canvas.fill(box(canvas.width() - canvas.height() * 0.7, canvas.height() * 0.24, canvas.height() * 0.12)
                    .at(0, -canvas.height() * 0.22),
                clear(WHITE, 0.6));
}

void paintTickBox(Canvas& canvas, bool ticked) {
    const double size = canvas.width() - 10;
    const Shape frame = box(size, size, size * 0.26);
    canvas.body(frame, tint::CREAM, {.rim = 2.5, .depth = 3});
    canvas.innerShade(frame, hex(0x8A5A20, 0.5), 0, 3, 2.5);
    if (!ticked)
        return;
    // Two strokes share their lower point, which keeps the corner of the tick sharp.
    const Shape tick = curve({{-size * 0.3, -size * 0.02}, {-size * 0.08, size * 0.22}}) +
                       curve({{-size * 0.08, size * 0.22}, {size * 0.38, -size * 0.36}});
    // The three lines get narrower. With a size of 40 they are 10.4, 6.8 and 2 wide, which leaves
    // a dark edge of 1.8.
    canvas.line(tick, darker(tint::GREEN, 0.9), size * 0.26);
    canvas.line(tick, tint::GREEN, size * 0.17);
    canvas.line(tick.at(-0.6, -1.2), lighter(tint::GREEN, 0.5), size * 0.05);
}

void paintCounter(Canvas& canvas) {
    const Shape pill = box(canvas.width() - 6, canvas.height() - 6, canvas.height() / 2);
    canvas.line(pill, hex(0xFFFFFF, 0.85), 5);
    canvas.fill(pill, Paint::down(-canvas.height() / 2, hex(0x1B3766), canvas.height() / 2, hex(0x31599A)));
    canvas.innerShade(pill, hex(0x081530, 0.7), 0, 3, 2.5);
}
