/*
 * Paints the boss from separate parts that share one origin, so that a face can change while the
 * body stays. paintBossPart picks the painter for a part, and the looks of the eyes and of the
 * mouth are variants within one painter each. paintBoss stacks the calm set from back to front;
 * the arms alone have to be moved into place, since they are drawn around their shoulder. The
 * dizzy eye and the gathered power are pictures of their own and not among the parts.
 */
#include "art/board/boss.h"

#include "art/board/animals.h"

namespace {
constexpr Color COAT = hex(0x53659E);

void paintTrunk(Canvas& canvas) {
    const Shape trunk = twin({{0, -54}, {30, -50}, {52, -24}, {60, 18}, {46, 54}, {0, 64}});
    canvas.soft(trunk.at(2, 7), hex(0x0C1E40, 0.4), 4);
    canvas.body(trunk, COAT, {.rim = 2.8, .depth = 11, .gloss = 0.5});
    canvas.body(ellipse(36, 27).at(0, 34), hex(0xC9D6F5), {.rim = 0, .depth = 5});
    // Flat folds on the belly: each is the lowest piece of a circle of radius 60 whose centre lies
    // 58 above y, so it sags to y + 2 in the middle.
    for (const double y : {24.0, 34.0, 44.0})
        canvas.line(arc(60, 70, 110).at(0, y - 58), hex(0x7E90C4, 0.6), 2.4);
}

void paintHorns(Canvas& canvas) {
    for (const double side : {-1.0, 1.0}) {
        // This is the right horn; a side of -1 mirrors it. Its root lies inside the trunk's
        // outline, which covers it when the trunk is painted afterwards.
        const Shape horn = blob({{28, -44}, {48, -52}, {62, -72}, {64, -46}, {50, -32}}).sized(side, 1);
        canvas.body(horn, hex(0xFFE3B3), {.rim = 2.4, .depth = 5});
    }
}

void paintEyes(Canvas& canvas, BossPart look) {
    // True for the shut eyes as well, but they leave the loop before it is used.
    const bool angry = look != BossPart::EYES;
    const bool wild = look == BossPart::EYES_WILD;
    for (const double side : {-1.0, 1.0}) {
        if (look == BossPart::EYES_SHUT) {
            // Two strokes meet at 13 from the middle, so the shut eyes point at each other like >
            // and <.
            canvas.line(curve({{side * 29, -27}, {side * 13, -18}}) +
                            curve({{side * 13, -18}, {side * 29, -9}}),
                        INK, 4.5);
            continue;
        }
        if (wild)
            canvas.soft(circle(17).at(side * 20, -18), hex(0xFF3A1E, 0.9), 4);
        canvas.body(circle(14).at(side * 20, -18), wild ? hex(0xFFE05A) : WHITE, {.rim = 2, .depth = 3});
        canvas.fill(circle(wild ? 5 : 7).at(side * 17, -16), angry ? hex(0xC81E1E) : INK);
        canvas.fill(circle(2.4).at(side * 17 - 2, -19), WHITE);
        // The angry brow drops by 19 towards the nose (-41 to -22), the calm one only by 6 (-35 to
        // -29).
        canvas.line(curve({{side * 5, angry ? -22.0 : -29.0}, {side * 34, angry ? -41.0 : -35.0}}),
                    darker(COAT, 1), angry ? 7.5 : 6);
    }
}

void paintMouth(Canvas& canvas, BossPart look) {
    const auto teeth = [&](double y, double size) {
        for (const double side : {-1.0, 1.0})
            canvas.body(polygon({{side * 8, y}, {side * 15, y}, {side * 12, y + size}}, 1.5), WHITE,
                        {.rim = 1.4, .depth = 1.5});
    };
    if (look == BossPart::MOUTH_OPEN) {
        const Shape mouth = ellipse(19, 12).at(0, 13);
        canvas.fill(mouth, hex(0x5A1428));
        // The tongue reaches below the mouth, so it is cut off at the lip.
        canvas.within(mouth, [&] { canvas.fill(ellipse(12, 8).at(0, 24), hex(0xFF7A86)); });
        teeth(3, 10);
    } else if (look == BossPart::MOUTH_GRIM) {
        const Shape mouth = box(38, 14, 6).at(0, 11);
        canvas.body(mouth, WHITE, {.rim = 2.2, .depth = 2});
        for (const double x : {-9.0, 0.0, 9.0})
            canvas.line(curve({{x, 5}, {x, 17}}), INK, 2);
    } else if (look == BossPart::MOUTH_DIZZY) {
        canvas.line(curve({{-16, 11}, {-8, 6}, {0, 12}, {8, 6}, {16, 11}}), INK, 3.6);
    } else {
        canvas.line(curve({{-18, 5}, {0, 9}, {18, 5}}), INK, 3.4);
        teeth(6, 11);
    }
}
} // namespace

void paintBossPart(Canvas& canvas, BossPart part) {
    switch (part) {
    case BossPart::FEET:
        for (const double side : {-1.0, 1.0})
            canvas.body(ellipse(18, 11).at(side * 26, 64), darker(COAT, 0.15), {.rim = 2.6, .depth = 4});
        break;
    case BossPart::HORNS:
        return paintHorns(canvas);
    case BossPart::TRUNK:
        return paintTrunk(canvas);
    case BossPart::ARM:
        canvas.body(blob({{-9, -6}, {9, -7}, {16, 18}, {11, 38}, {-9, 39}, {-13, 18}}), COAT,
                    {.rim = 2.6, .depth = 6});
        break;
    case BossPart::EYES:
    case BossPart::EYES_ANGRY:
    case BossPart::EYES_WILD:
    case BossPart::EYES_SHUT:
        return paintEyes(canvas, part);
    // The four mouths arrive here, and so would any new part without a case of its own.
    default:
        return paintMouth(canvas, part);
    }
}

void paintBoss(Canvas& canvas) {
    using enum BossPart;
    // The arms come first, so that the trunk hides their shoulders. A scale of -1 beside a scaleY
    // of 1 mirrors the right arm without turning it upside down.
    for (const double side : {-1.0, 1.0})
        canvas.placed({.x = side * 50, .y = 2, .degrees = side * -22, .scale = side, .scaleY = 1},
                      [&] { paintBossPart(canvas, ARM); });
    for (const BossPart part : {FEET, HORNS, TRUNK, EYES, MOUTH})
        paintBossPart(canvas, part);
}

void paintDizzyEye(Canvas& canvas) {
    canvas.body(circle(14), WHITE, {.rim = 2, .depth = 3});
    paintSpiral(canvas, 0, 0, 11, 0);
}

void paintPower(Canvas& canvas, Color color) {
    canvas.soft(circle(25), clear(color, 0.8), 5);
    canvas.fill(circle(21), Paint::round({0, 0}, WHITE, 21, color).via(0.45, lighter(color, 0.6)));
    for (int i = 0; i < 3; ++i)
        canvas.line(arc(14, 0, 80).turned(i * 120), clear(WHITE, 0.9), 3);
}
