// What is around the board during a level: the step counter, the star bar, and the slots for goals and items.
// Also what replaces them in an infinite run.
#include "art/board/bombs.h"
#include "art/interface/icons.h"
#include "art/interface/tools.h"
#include "art/interface/widgets.h"
#include "art/kit/lettering.h"
#include "art/kit/motion.h"
#include "art/kit/sheet.h"

#include <cmath>
#include <numbers>

namespace {
constexpr Color ROPE = hex(0xE8C27A);

// A wooden board on two ropes. The number of steps is shown on it.
void paintStepSign(Canvas& canvas) {
    // Three strokes on one path make a rope: a wide dark one for the edges, the rope itself, and a
    // thin dark one along its middle. They end at y -40, and the board, whose upper edge is at
    // -48, is painted later and hides the ends.
    for (const double side : {-1.0, 1.0}) {
        const Shape line = curve({{side * 46, -92}, {side * 48, -40}});
        canvas.line(line, darker(ROPE, 0.9), 9);
        canvas.line(line, ROPE, 5);
        canvas.line(line, darker(ROPE, 0.35), 1.4);
    }
    const Shape board = box(150, 132, 26).at(0, 18);
    canvas.soft(board.at(2, 7), clear(INK, 0.45), 4);
    canvas.body(board, tint::WOOD, {.rim = 3, .depth = 8});
    for (const double y : {-18.0, 8.0, 40.0})
        canvas.line(curve({{-66, y}, {-20, y + 2}, {66, y - 1}}), hex(0x8A5426, 0.35), 2);
    // The field reaches from y -34 to 72 on a board from -48 to 84. The wider strip left at the
    // top holds the two nails.
    const Shape field = box(126, 106, 18).at(0, 19);
    canvas.fill(field, Paint::down(-30, hex(0xFFFBEF), 70, hex(0xFFEBC2)));
    canvas.innerShade(field, hex(0x8A5426, 0.6), 0, 4, 3);
    for (const double side : {-1.0, 1.0})
        canvas.body(circle(5).at(side * 48, -38), tint::GOLD, {.rim = 1.8, .depth = 2});
}

// The ledge on which the mascot walks.
void paintLedge(Canvas& canvas) {
    const double width = canvas.width() - 16;
    const Shape plank = box(width, 20, 9).at(0, -4);
    canvas.soft(plank.at(0, 7), clear(INK, 0.4), 4);
    canvas.body(plank, tint::WOOD, {.rim = 2.6, .depth = 4});
    canvas.line(curve({{-width / 2 + 12, -2}, {0, -4}, {width / 2 - 12, -2}}), hex(0x8A5426, 0.45), 1.8);
    // Grass hangs over its edge.
    Shape grass;
    grass.moveTo(-width / 2, -10);
    // Rounding down and then dividing the whole width by the result makes the tufts fill the ledge
    // exactly. For a width of 524 that is 30 tufts of about 17.5 each; with a fixed step of 17 a
    // gap would remain at the right.
    const int tufts = static_cast<int>(width / 17);
    for (int i = 0; i < tufts; ++i) {
        const double left = -width / 2 + width * i / tufts, step = width / tufts;
        // The sine makes the lengths look irregular, yet the same on each run. They stay between 3
        // and 8: tuft 0 gets 3, tuft 1 about 6.7 and tuft 2 nearly 8.
        const double drip = 3 + 5 * std::abs(std::sin(i * 2.3));
        grass.curveTo(left + step * 0.1, -10 + drip * 1.4, left + step * 0.5, -6 + drip, left + step * 0.62,
                      -7);
        grass.lineTo(left + step, -9);
    }
    // The outline returns along y -14, so a band of grass joins the tufts above the plank.
    grass.lineTo(width / 2, -14).lineTo(-width / 2, -14).close();
    canvas.body(grass.at(0, 2), hex(0x7ACB3A), {.rim = 1.8, .depth = 2.5});
}

void paintStarBarFrame(Canvas& canvas) {
    const Shape frame = box(canvas.width() - 8, canvas.height() - 8, canvas.height() / 2);
    // The line comes before the fill, which covers the part of it that lies inside the shape. In
    // the other order the line would also eat into the bar.
    canvas.line(frame, hex(0x1D4F94), 6);
    canvas.fill(frame, Paint::down(-canvas.height() / 2, hex(0x24457F), canvas.height() / 2, hex(0x4A78BF)));
    canvas.innerShade(frame, hex(0x0C1F45, 0.75), 0, 4, 3);
}

void paintSlot(Canvas& canvas, bool pressed) {
    // Only the upper part moves; the base and its shadow stay, so the slot seems to be pushed in
    // and nothing jumps when the pictures are exchanged. The base ends at y 54 and the top at 42,
    // or 47 when pressed, so the visible front shrinks from 12 to 7.
    const double down = pressed ? 5 : 0;
    const Shape base = box(102, 100, 28).at(0, 4);
    canvas.soft(base.at(0, 6), clear(INK, 0.4), 4);
    canvas.line(base, hex(0x1D4F94), 5);
    canvas.fill(base, hex(0x2F76C4));
    const Shape top = box(102, 92, 28).at(0, -4 + down);
    canvas.line(top, hex(0x1D4F94), 5);
    canvas.fill(top, Paint::down(-50, hex(0x7FD0FF), 46, hex(0x3C96E6)));
    canvas.innerShade(top, clear(WHITE, 0.8), 0, 3, 2);
    // The field takes the same shift as the top, otherwise it would slide within its border when
    // pressed.
    const Shape field = box(82, 72, 20).at(0, -4 + down);
    canvas.fill(field, Paint::down(-40, hex(0xFFFDF4), 36, hex(0xFFEFCF)));
    canvas.innerShade(field, hex(0x2A6AB0, 0.55), 0, 4, 3);
}

void paintBadge(Canvas& canvas, Color color) {
    const Shape pill = box(canvas.width() - 8, canvas.height() - 8, canvas.height() / 2);
    canvas.soft(pill.at(0, 2), clear(INK, 0.45), 2);
    // The white border is painted first, and the pill then covers its inner part.
    canvas.line(pill, WHITE, 5);
    canvas.fill(pill, Paint::down(-18, lighter(color, 0.25), 18, darker(color, 0.2)));
}

// A ship's wheel with six handles.
void paintRudder(Canvas& canvas) {
    const Shape ring = circle(52);
    for (int i = 0; i < 6; ++i) {
        // The parts are moved up from the centre first and turned afterwards, so that they travel
        // around the hub. Turning them first would only tilt them in one place.
        const Shape spoke = box(11, 40, 4).at(0, -38).turned(i * 60.0);
        const Shape handle = ellipse(9, 15).at(0, -72).turned(i * 60.0);
        canvas.soft((spoke + handle).at(1, 4), clear(INK, 0.3), 2.5);
        canvas.body(handle, hex(0xE39A50), {.rim = 2.4, .depth = 4});
        canvas.body(spoke, tint::WOOD, {.rim = 2.2, .depth = 3});
    }
    // The ring covers the inner ends of the handles: it reaches 63 from the centre and the handles
    // 87, so 24 of each can be seen. The canvas ends at 90.
    canvas.line(ring.at(0, 3), clear(INK, 0.35), 23);
    canvas.line(ring, hex(0x6B3F1A), 22);
    // This stroke is 5.5 narrower than the dark one below it, which leaves an edge of 2.75 on
    // either side.
    canvas.line(ring, tint::WOOD, 16.5);
    canvas.line(ring.at(-1, -2), hex(0xF0BE84), 4);
    for (int i = 0; i < 6; ++i)
        canvas.body(circle(4).at(0, -52).turned(i * 60.0), tint::GOLD, {.rim = 1.6, .depth = 1.6});
    // The disc has the radius at which the ring begins, 52 - 11 = 41. If the ring changes, this
    // has to follow, or a gap shows between them.
    canvas.body(circle(41), hex(0xFFF3D8), {.rim = 3, .depth = 6});
}

// Frost covers the wheel while the steps don't count.
void paintFrost(Canvas& canvas) {
    const Shape disc = circle(80);
    // The colours are partly transparent and denser towards the rim, so what lies below the frost
    // can still be seen.
    canvas.fill(disc, Paint::round({-20, -26}, hex(0xF2FCFF, 0.45), 84, hex(0x66C4F5, 0.8)));
    canvas.innerShade(disc, clear(WHITE, 0.9), 3, 4, 4);
    canvas.line(disc, hex(0xE8FAFF), 4);
    for (int i = 0; i < 9; ++i) {
        // Long and short shards take turns. With nine of them the last and the first are
        // neighbours and both long. A tip lies at -83 + 32 = -51 or at -83 + 22 = -61.
        const double reach = i % 2 == 0 ? 32 : 22;
        const Shape shard = polygon({{-11, -83}, {11, -83}, {2, -83 + reach}}, 3).turned(i * 40.0);
        canvas.body(shard, hex(0xD8F3FF), {.rim = 1.6, .depth = 3});
    }
    canvas.line(curve({{-40, -8}, {-8, -40}}) + curve({{-34, 10}, {10, -34}}), clear(WHITE, 0.85), 5);
}

// The background for the rounds that are left on a reward map.
void paintHeartPlate(Canvas& canvas) {
    const Shape plate = heart(124).at(0, 2);
    canvas.soft(plate.at(1, 6), clear(INK, 0.4), 4);
    canvas.body(plate, hex(0xFF5F8E), {.rim = 3, .depth = 9, .gloss = 0.7});
}

void paintOctopus(Canvas& canvas) {
    const Color skin = hex(0xB36BE8);
    for (const double side : {-1.0, 1.0}) {
        for (int arm = 0; arm < 3; ++arm) {
            // The arms start at 18, 35 and 52 from the middle, each thinner than the one before
            // and with its tip curled higher. They are painted before the head, which hides where
            // they begin.
            const double x = side * (18 + arm * 17);
            const Shape line = curve({{x * 0.7, 20},
                                      {x, 46},
                                      {x + side * (14 + arm * 3), 56.0 - arm * 9},
                                      {x + side * 20, 40.0 - arm * 12}});
            canvas.line(line, darker(skin, 0.8), 19 - arm * 2);
            canvas.line(line, skin, 14 - arm * 2);
            canvas.line(line.at(0, -2), lighter(skin, 0.35), 2.5);
        }
    }
    const Shape head = twin({{0, -62}, {30, -56}, {47, -28}, {42, 6}, {30, 28}, {0, 34}});
    canvas.soft(head.at(1, 5), clear(INK, 0.35), 3);
    canvas.body(head, skin, {.rim = 2.8, .depth = 9, .gloss = 0.7});
    for (const double side : {-1.0, 1.0}) {
        canvas.body(circle(12).at(side * 16, -8), WHITE, {.rim = 1.4, .depth = 2});
        // The pupils sit 1 nearer to the middle than the eyes. The glints are shifted by -2 on
        // both sides and not mirrored, since the light comes from one direction.
        canvas.fill(circle(6.8).at(side * 15, -6), INK);
        canvas.fill(circle(2.4).at(side * 15 - 2, -9), WHITE);
        canvas.soft(ellipse(7, 4.5).at(side * 30, 8), hex(0xFF5E7E, 0.6), 2);
    }
    canvas.line(arc(9, 15, 165).at(0, 6), INK, 3);
    // The distance from the middle lowers a spot a little, so the row follows the curve of the
    // head: x -20 gives y -36 and x 4 gives -39.2.
    for (const double x : {-20.0, 4.0, 22.0})
        canvas.fill(ellipse(4.5, 3.4).at(x, -40 + std::abs(x) * 0.2), clear(lighter(skin, 0.5), 0.8));
}

void paintSplash(Canvas& canvas) {
    for (int i = 0; i < 9; ++i) {
        // The nine angles run from -160 to -20. Adding 90 turns the upright drops by -70 to 70, a
        // fan that opens upwards; drop 4 stands straight.
        const double angle = -160 + i * 17.5;
        const double reach = 34 + 16 * (i % 3);
        const Shape water =
            drop(11 + 4 * (i % 2), 24 + 8 * (i % 3)).at(0, -reach).turned(angle + 90).at(0, 26);
        canvas.body(water, hex(0x8FDCFF), {.rim = 1.8, .depth = 3, .gloss = 0.6});
    }
    const Shape foam = ellipse(46, 13).at(0, 30);
    canvas.body(foam, hex(0xE6F8FF), {.rim = 1.8, .depth = 3});
}

// A small sailing boat, seen from the side; it sails to the right.
void paintBoat(Canvas& canvas, double time) {
    const double sway = 4 * wave(time);
    // The height takes the wave at another moment than the tilt does, so the boat doesn't rise and
    // lean in step.
    canvas.placed({.y = 2.5 * wave(time + 0.25), .degrees = sway}, [&] {
        canvas.body(box(6, 74, 3).at(-2, -18), hex(0xB87438), {.rim = 2, .depth = 2});
        const Shape sail = blob({{3, -54}, {18, -48}, {34 + sway, -26}, {32, -6}, {3, -4}});
        canvas.body(sail, hex(0xFFF8EA), {.rim = 2.4, .depth = 5});
        // The stripes are wider than the sail and are cut to its outline, so they still fit when
        // the sail's edge moves with the sway.
        canvas.within(sail, [&] {
            canvas.fill(box(60, 8).at(20, -34), tint::RED);
            canvas.fill(box(60, 8).at(20, -16), tint::RED);
        });
        canvas.body(blob({{-6, -46}, {-22, -28}, {-28, -6}, {-6, -4}}), hex(0xFFE9C2),
                    {.rim = 2.2, .depth = 4});
        canvas.body(polygon({{0, -62}, {19, -56}, {0, -50}}, 2), tint::BLUE, {.rim = 1.8, .depth = 2});
        const Shape hull =
            blob({{-42, 4}, {-20, 8}, {16, 8}, {46, 0}, {34, 26}, {14, 32}, {-18, 32}, {-34, 24}});
        canvas.soft(hull.at(0, 5), clear(INK, 0.35), 3);
        canvas.body(hull, hex(0xD57E3C), {.rim = 2.8, .depth = 7});
        canvas.line(curve({{-37, 13}, {0, 18}, {39, 10}}), hex(0xFFE3A0), 3.2);
    });
    // The ripples lie outside the swaying part and stay level with the water. They are a third of
    // a cycle apart. An older one is wider and fainter: at age 2/3 its radius is about 15.3 and
    // its opacity 0.3, and it has faded out by the time the age jumps back to 0. Time must not be
    // negative, as std::fmod would keep the sign.
    for (int i = 0; i < 3; ++i) {
        const double age = std::fmod(time + i / 3.0, 1);
        canvas.line(arc(10 + 8 * age, 200, 340).at(-30 + i * 30.0, 46), clear(WHITE, 0.9 * (1 - age)), 3);
    }
}

void makeDisplay(const std::filesystem::path& folder) {
    const std::string base = "ui/game/Plist/";
    Sheet sheet(folder, "ui/game/Plist");
    // The names below are given without folder and ending; both are added here.
    const auto add = [&](const std::string& name, double width, double height,
                         const Sheet::Painter& painter) {
        sheet.add(base + name + ".png", width, height, painter);
    };
    add("stepSign", 172, 196, paintStepSign);
    add("ledge", 540, 46, paintLedge);
    add("starBar", 392, 38, paintStarBarFrame);
    // The frame is painted 384 by 30 and this picture is 376 by 22, so a border of 4 remains
    // around the full bar when both are centred.
    add("starBarFill", 376, 22, [](Canvas& canvas) { paintBarFill(canvas, tint::GOLD); });
    add("slot", 116, 120, [](Canvas& canvas) { paintSlot(canvas, false); });
    add("slotDown", 116, 120, [](Canvas& canvas) { paintSlot(canvas, true); });
    add("slotCount", 50, 40, [](Canvas& canvas) { paintBadge(canvas, tint::BLUE); });
    add("slotAdd", 50, 50, [](Canvas& canvas) {
        canvas.soft(circle(19).at(0, 3), clear(INK, 0.4), 2);
        canvas.line(circle(18), WHITE, 6);
        // No rim is needed here, as the white line painted before serves as the edge.
        canvas.body(circle(18), tint::GREEN, {.rim = 0, .depth = 4});
        canvas.placed({.scale = 0.75}, [&] { paintSign(canvas, Sign::PLUS); });
    });
    add("slotCancel", 116, 120, [](Canvas& canvas) {
        // The outline repeats the raised top of paintSlot on a canvas of the same size, so it can
        // be laid exactly over a slot. A change to the box there has to be made here as well. The
        // inside isn't filled and leaves the slot visible.
        canvas.line(box(102, 92, 28).at(0, -4), hex(0xFFE45C), 7);
        canvas.placed({.x = 34, .y = -38}, [&] {
            canvas.body(circle(19), tint::RED, {.rim = 3, .depth = 4});
            canvas.placed({.scale = 0.8}, [&] { paintSign(canvas, Sign::CLOSE); });
        });
    });
    add("rudder", 180, 180, paintRudder);
    add("frost", 176, 176, paintFrost);
    add("heart", 140, 132, paintHeartPlate);
    add("octopus", 190, 150, paintOctopus);
    add("splash", 140, 110, paintSplash);
    add("combo", 150, 150, [](Canvas& canvas) {
        const Shape burst = star(14, 70, 55, 6);
        canvas.soft(burst.at(0, 4), clear(INK, 0.4), 4);
        canvas.body(burst, tint::RED, {.rim = 3, .depth = 8});
        // Fourteen points are about 25.7 degrees apart, so a turn of 13 puts the inner points
        // between the outer ones.
        canvas.body(star(14, 55, 43, 5).turned(13), hex(0xFF9A3C), {.rim = 0, .depth = 6});
        canvas.placed({.scale = 2.1}, [&] { paintBombSign(canvas, Bomb::SURROUND); });
    });

    add("times", 56, 56,
        [](Canvas& canvas) { paintLettering(canvas, "x", {.size = 44, .rim = hex(0x8A1F12)}); });
    // The flame of the engine switches between these two pictures.
    add("rocket1", 66, 100, [](Canvas& canvas) { paintRocket(canvas, 0.85); });
    add("rocket2", 66, 100, [](Canvas& canvas) { paintRocket(canvas, 1.2); });
    savePicture(folder, "ui/game/infinite/panel.png", 520, 130, paintPanel);

    Sheet boat(folder, "ui/game/infinite/infinite");
    // At time 1 the ripples would look as they do at 0. The factor turns 1 into 11/12, so a run
    // from 0 to 1 doesn't end with a repeat of its start.
    boat.addRun("ui/game/infinite/boat_", 2, 1, 12, 110, 130,
                [](Canvas& canvas, double time) { paintBoat(canvas, time * 11 / 12); });
}

// Three stars for the bar, and the burst that is shown when one is won.
void makeStars(const std::filesystem::path& folder) {
    const std::string base = "ui/game/star/plist_star/";
    Sheet sheet(folder, "ui/game/star/plist_star");
    // Both stars have the same canvas and scale, so a full one can take the place of an empty one
    // without shifting.
    for (const bool won : {true, false})
        sheet.add(base + (won ? "full.png" : "empty.png"), 60, 60,
                  [&](Canvas& canvas) { canvas.placed({.scale = 0.9}, [&] { paintStar(canvas, won); }); });
    sheet.add(base + "shine.png", 110, 110, [](Canvas& canvas) {
        for (int i = 0; i < 10; ++i) {
            Shape ray;
            ray.moveTo(-2, 0).lineTo(-6, -54).lineTo(6, -54).lineTo(2, 0).close();
            // The rays widen outwards and fade to nothing at 54, just before the canvas ends at
            // 55. As the paint is centred on the origin, it suits each ray however it is turned.
            canvas.fill(ray.turned(i * 36.0),
                        Paint::round({0, 0}, hex(0xFFF3A0, 0.95), 54, hex(0xFFF3A0, 0)));
        }
    });
    sheet.add(base + "sparks.png", 130, 130, [](Canvas& canvas) {
        for (int i = 0; i < 8; ++i) {
            const double size = i % 2 == 0 ? 12 : 8;
            // Golden stars with five points and smaller white ones with four take turns, 45
            // degrees apart. The large ones reach 50 + 12 = 62, and the canvas ends at 65.
            const Shape spark = star(i % 2 == 0 ? 5 : 4, size, size * 0.42, 1).at(0, -50).turned(i * 45.0);
            canvas.soft(spark, hex(0xFFC22E), 2);
            canvas.fill(spark, i % 2 == 0 ? hex(0xFFE25A) : WHITE);
        }
    });
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeDisplay(folder);
    makeStars(folder);
}
