// How the board's pieces disappear. Each kind breaks in its own way. A frame is painted for a time from 0 to
// 1.
#include "art/board/animals.h"
#include "art/board/bombs.h"
#include "art/board/burst.h"
#include "art/board/pieces.h"
#include "art/interface/icons.h"
#include "art/kit/sheet.h"

#include <array>
#include <cmath>

namespace {
// Used as both width and height for the bursts that don't name a size of their own. It has to
// cover the reach of the pieces plus their own size: with the largest reach painted in this room,
// 60, and a glint of 14, there is still space before the edge at 70.
constexpr double ROOM = 140; // the pieces of a burst fly beyond the cell

// Corner i takes one of four cuts, which pulls in the second corner's height and the third
// corner's width, so that neighbouring shards differ. For size 17 and i = 1 the cut is 0.6: the
// second corner lies at y = -6.12 instead of -10.2, the third at x = 5.61 instead of 9.35. The
// index must not be negative, as i % 4 picks from the table.
Shape shard(int i, double size) {
    constexpr double CUTS[] = {0.9, 0.6, 0.75, 1};
    const double cut = CUTS[i % 4];
    return polygon({{-0.5 * size, -0.45 * size},
                    {0.45 * size, -0.6 * size * cut},
                    {0.55 * size * cut, 0.4 * size},
                    {-0.2 * size, 0.6 * size}},
                   size * 0.08);
}

// No state is kept between frames. The piece painter depends on the index alone, so piece i has
// the same form and colour in each frame, while paintBurst gets the time and does the moving. The
// fixed seed belongs to this breaking and must not vary with the time.
void paintIceBreaking(Canvas& canvas, double time) {
    paintFlash(canvas, time, WHITE, 38);
    paintBurst(canvas, time, {.pieces = 15, .seed = 4}, [&](int i) {
        // The cut repeats after four pieces and the colour after three, so the same combination
        // returns only after twelve. Of the 15 shards, just the last three repeat earlier ones.
        canvas.body(shard(i, 17), hex(i % 3 == 0 ? 0xE6F8FF : 0x9ADFFF),
                    {.rim = 1.2, .depth = 2.5, .gloss = 0.8});
    });
}

// The given colour tints the puff and the flakes with an odd index. The even flakes keep a fixed
// near-white, so that coloured snow still looks like snow. Size goes by threes and colour by twos,
// which gives a pattern of six flakes.
void paintSnowBreaking(Canvas& canvas, double time, Color color, int flakes) {
    paintPuff(canvas, time, mix(WHITE, color, 0.12), 36, 9);
    paintBurst(canvas, time, {.pieces = flakes, .reach = 50, .seed = 9}, [&](int i) {
        canvas.body(circle(i % 3 == 0 ? 9 : 6.5), i % 2 == 0 ? hex(0xF4FBFF) : mix(color, WHITE, 0.2),
                    {.rim = 1.2, .depth = 3});
    });
}

void paintCageBreaking(Canvas& canvas, double time) {
    // The cage stays whole at first, swelling to at most 1.08 of its size and growing paler, and
    // nothing of the burst is painted yet. With twelve frames from 0 to 1, this covers the times
    // 0, 0.09 and 0.18. The early return makes it a switch rather than a crossfade.
    if (time < 0.2) {
        canvas.placed({.scale = 1 + 0.4 * time, .opacity = 1 - part(time, 0.12, 0.25)},
                      [&] { paintCage(canvas); });
        return;
    }
    // The burst counts from 0.12 although it's first seen at 0.2. At 0.2 it is therefore about
    // 0.09 along, and the planks have already left the middle when they replace the cage.
    const double later = part(time, 0.12, 1);
    paintPuff(canvas, later, hex(0xFFE3B0), 24, 6);
    paintBurst(canvas, later, {.pieces = 10, .reach = 58, .fall = 44, .spin = 320, .shrink = 0.2, .seed = 3},
               [&](int i) {
                   // Each third plank is longer, thicker and darker. The same test picks all three
                   // values, so change them together.
                   canvas.body(box(i % 3 == 0 ? 30 : 21, i % 3 == 0 ? 9 : 6.5, 3),
                               hex(i % 3 == 0 ? 0xD9822B : 0xF2A93B), {.rim = 1.5, .depth = 2});
               });
}

void paintLotusOpening(Canvas& canvas, double time) {
    // The flower reaches its full opening at 0.625, because time * 1.6 is capped at 1, but starts
    // to fade at 0.5, when it's 0.8 open. Opening and fading thus overlap and the flower never
    // stands still.
    const double gone = part(time, 0.5, 1);
    canvas.placed({.y = 4, .scale = 1 + 0.1 * time, .opacity = 1 - gone},
                  [&] { paintLotus(canvas, std::min(1.0, time * 1.6)); });
    // The petals wait until the flower is partly open, at 0.3 * 1.6 = 0.48. They then get their
    // own time from 0 to 1, so that their burst still ends with the run.
    if (time < 0.3)
        return;
    canvas.placed({.y = -10}, [&] {
        paintBurst(canvas, part(time, 0.3, 1), {.pieces = 9, .reach = 50, .fall = 8, .seed = 6},
                   [&](int) { canvas.body(leaf(12, 24), hex(0xFFA9E0), {.rim = 1.2, .depth = 2.5}); });
    });
}

void paintDoorBreaking(Canvas& canvas, double time) {
    paintFlash(canvas, time, hex(0xFFE9A0), 40);
    paintShockRing(canvas, time, hex(0xFFC65A), 60);
    paintBurst(canvas, time, {.pieces = 12, .reach = 56, .fall = 38, .spin = 260, .shrink = 0.25, .seed = 12},
               [&](int i) {
                   // This test comes before the one for even and odd, so the glints replace some
                   // of the odd splinters. Twelve pieces give three glints, six light splinters
                   // and three dark ones.
                   if (i % 4 == 3)
                       paintGlint(canvas, hex(0xFFD96B), 12);
                   else
                       canvas.body(polygon({{-15, -5}, {13, -6}, {16, 2}, {10, 6}, {-13, 5}}, 2),
                                   hex(i % 2 == 0 ? 0xC98A4E : 0x9A6232), {.rim = 1.5, .depth = 2.5});
               });
}

// This one is a loop, not a disappearance: the glints stand at the same places again when the time
// has grown by 1. A run must therefore stop short of 1, or its last frame would repeat the first.
// The picture is larger than the box by 22 on each side, which leaves room for the soft edge.
void paintDoorGlow(Canvas& canvas, double time) {
    const double bright = 0.5 + 0.5 * wave(time);
    canvas.soft(box(236, 80, 24), hex(0xFFE27A, 0.45 + 0.35 * bright), 7 + 2 * bright);
    for (int i = 0; i < 6; ++i) {
        // The six glints are a sixth of a turn apart, and the fraction of the turn is their age.
        // At time 0.5 the glint with i = 4 has turn 1.17 and age 0.17, so it has begun again at
        // the bottom and stands at y = 26.7. The y axis points down, so a growing age lifts a
        // glint from 40 to -40.
        const double turn = time + i / 6.0;
        const double age = turn - std::floor(turn);
        canvas.placed({.x = -100 + i * 40.0, .y = 40 - age * 80, .scale = 0.5 + 0.5 * hill(age)},
                      [&] { paintGlint(canvas, hex(0xFFF2B0), 9); });
    }
}

void paintAppleBursting(Canvas& canvas, double time) {
    paintFlash(canvas, time, hex(0xFFB3A0), 34);
    paintBurst(canvas, time, {.pieces = 13, .reach = 52, .fall = 34, .seed = 5}, [&](int i) {
        // Thirteen pieces give four leaves, three light drops and six red shards. The shards get
        // only indices with a remainder of 2 or 3, so they use just the last two cuts of shard().
        if (i % 4 == 0)
            canvas.body(leaf(10, 18), hex(0x6BD03A), {.rim = 1.2, .depth = 2});
        else if (i % 4 == 1)
            canvas.body(drop(11, 16), hex(0xFFF1C4), {.rim = 1.2, .depth = 2});
        else
            canvas.body(shard(i, 16), hex(0xE22A42), {.rim = 1.3, .depth = 3, .gloss = 0.6});
    });
}

void paintShrubFalling(Canvas& canvas, double time) {
    paintPuff(canvas, time, hex(0xC99AF0), 34, 8);
    paintBurst(canvas, time, {.pieces = 15, .reach = 52, .fall = 22, .seed = 8}, [&](int i) {
        // Pieces 0, 5 and 10 are berries and the other twelve are leaves in two greens.
        if (i % 5 == 0)
            canvas.body(circle(6), hex(0xB03AE0), {.rim = 1.2, .depth = 2, .gloss = 0.9});
        else
            canvas.body(leaf(13, 24), hex(i % 2 == 0 ? 0x2F7A4E : 0x4FB06C), {.rim = 1.3, .depth = 2.5});
    });
}

void paintPigBreaking(Canvas& canvas, double time) {
    paintFlash(canvas, time, hex(0xFFE9B8), 38);
    paintBurst(canvas, time, {.pieces = 17, .reach = 54, .fall = 46, .spin = 280, .shrink = 0.2, .seed = 14},
               [&](int i) {
                   // Six of the 17 pieces are coins, the rest shards of the pig. The inner circle
                   // is drawn after the body, since the body would cover it.
                   if (i % 3 == 0) {
                       canvas.body(circle(8), hex(0xFFC62B), {.rim = 1.6, .depth = 2.5, .gloss = 0.7});
                       canvas.line(circle(4.6), hex(0xC98A10, 0.8), 1.3);
                   } else {
                       canvas.body(shard(i, 18), hex(0xE8A070), {.rim = 1.4, .depth = 3});
                   }
               });
}

void paintWindmillLeaving(Canvas& canvas, double time) {
    paintShockRing(canvas, time, hex(0xBFE9FF), 62);
    // Twelve leaves take the six jewel colours twice each; a count that isn't a multiple of six
    // would favour some colours. The fall is negative, against the direction in which the other
    // bursts drop their pieces.
    paintBurst(canvas, time, {.pieces = 12, .reach = 56, .fall = -10, .spin = 340, .seed = 2}, [&](int i) {
        canvas.body(leaf(10, 21), JEWELS[std::size_t(i % 6)].color, {.rim = 1.2, .depth = 2.5});
    });
}

void paintHedgehogLeaving(Canvas& canvas, double time) {
    // Unlike the cage, the hedgehog doesn't return early: it shrinks and fades while the puff and
    // the spines are painted over it. Its opacity reaches 0 at 0.25, exactly where this condition
    // ends, so it doesn't vanish with a jump. Move both numbers together.
    if (time < 0.25)
        canvas.placed({.scale = 1 - time, .opacity = 1 - part(time, 0.1, 0.25)},
                      [&] { paintHedgehog(canvas); });
    paintPuff(canvas, time, hex(0xFFE9CF), 34, 8);
    paintBurst(canvas, time, {.pieces = 14, .reach = 58, .fall = 10, .spin = 60, .seed = 7}, [&](int) {
        canvas.body(polygon({{-3, 9}, {0, -11}, {3, 9}}, 1), hex(0x8A6040), {.rim = 1.2, .depth = 1.5});
    });
}

void paintSlimeLeaving(Canvas& canvas, double time) {
    paintPuff(canvas, time, hex(0x6A6488), 36, 9);
    paintBurst(canvas, time, {.pieces = 14, .reach = 54, .fall = 14, .seed = 10}, [&](int i) {
        canvas.body(star(7, 9, 5.5, 1), hex(i % 3 == 0 ? 0x8F88AD : 0x4A4560), {.rim = 1.2, .depth = 2});
    });
}

// A rope must stay thin: the number of a boss's lives stands on the edge below him, where a rope may lie.
constexpr double ROPE_WIDTH = 6;

void paintRope(Canvas& canvas) {
    const Shape rope = box(ROPE_WIDTH, 74, 3);
    canvas.soft(rope.at(1.5, 2), hex(0x0C1E40, 0.45), 2);
    canvas.body(rope, hex(0xD9A860), {.rim = 1.4, .depth = 2});
    // The strands run from x = -4 to 4 but the rope only from -3 to 3, so they are clipped to it
    // and end cleanly at its edges. Nine strands at a distance of 9 start between y = -35 and 37
    // and so cover the whole length of 74.
    canvas.within(rope, [&] {
        for (int i = 0; i < 9; ++i)
            canvas.line(curve({{-4, -35.0 + i * 9}, {4, -41.0 + i * 9}}), hex(0x8A5A24, 0.75), 2.2);
    });
    // The end pieces come last because they hide the ends of the rope and of the strands. They
    // reach to 38 on both sides, which fits the picture's height of 82.
    for (const double y : {-34.0, 34.0})
        canvas.body(box(9, 8, 3).at(0, y), hex(0xB5793A), {.rim = 1.4, .depth = 1.5});
}

void paintRopeTearing(Canvas& canvas, double time) {
    // The side is -1 for the upper half and 1 for the lower one, and it mirrors both the movement
    // and the turning. At time 0 each half is centred at 19 and 36 long, so it runs from 1 to 37,
    // and its outer end lies where that of the whole rope does. That keeps the change from
    // paintRope unnoticed.
    for (const double side : {-1.0, 1.0}) {
        canvas.placed(
            {.x = side * 9 * time,
             .y = side * (19 + 22 * time),
             .degrees = side * 50 * time,
             .opacity = 1 - part(time, 0.5, 1)},
            [&] {
                canvas.body(box(ROPE_WIDTH, 36, 3), hex(0xD9A860), {.rim = 1.4, .depth = 2});
                // Three loose threads at the torn end. That end faces the middle of the cell, so
                // it's at -side * 18 within the half; the threads start just inside it at 17 and
                // spread out to 26.
                for (int i = -1; i <= 1; ++i)
                    canvas.line(curve({{i * 1.5, -side * 17}, {i * 5.0, -side * 26}}), hex(0xD9A860), 2);
            });
    }
    canvas.placed({.scale = 0.6}, [&] { paintPuff(canvas, time, hex(0xFFF0D0), 26, 6); });
}

// A bolt of light along the cell's column, from its middle outwards.
void paintColumnBlast(Canvas& canvas, double time) {
    const double open = hill(std::min(1.0, time * 1.25));
    // The bolt starts at 0.35 of its length, about 83, and is at its full 236 by time 0.27. From
    // then on only its width changes. The full length leaves 17 at each end of the 270 high
    // picture for the glow.
    const double length = 236 * std::min(1.0, 0.35 + time * 2.4);
    const double width = 30 * open;
    // A bolt thinner than this would hardly show, so neither the glow nor the core is painted
    // then. The sparks below don't depend on it.
    if (width > 0.5) {
        canvas.soft(box(width * 1.5, length, width * 0.7), hex(0xFFB12E, 0.8), 7);
        canvas.fill(
            box(width, length, width * 0.5),
            Paint::along({-width / 2, 0}, hex(0xFFE47A), {width / 2, 0}, hex(0xFFE47A)).via(0.5, WHITE));
    }
    for (const double side : {-1.0, 1.0}) {
        for (int i = 0; i < 4; ++i) {
            // Each spark starts 0.02 later than the one before and is held back by another 13
            // percent. The first flies out to 118 with size 13, the fourth only to 118 * 0.61 = 72
            // with size 7. Without this they would fly side by side in a row.
            const double y = side * (18 + 100 * part(time, 0.02 * i, 0.7));
            canvas.placed({.x = (i - 1.5) * 9,
                           .y = y * (1 - 0.13 * i),
                           .degrees = time * 90,
                           .opacity = 1 - part(time, 0.55, 1)},
                          [&] { paintGlint(canvas, hex(0xFFD04A), 13 - i * 2); });
        }
    }
}

void paintAreaBlast(Canvas& canvas, double time) {
    paintFlash(canvas, time, hex(0xFFF2B8), 60);
    paintShockRing(canvas, time, hex(0xFFA62E), 108);
    // The second ring starts later and stays smaller, 84 against 108, so that the two can be told
    // apart. The larger one sets the size of the picture: half of 240 is 120.
    paintShockRing(canvas, part(time, 0.12, 1), hex(0xFF6B3A), 84);
    paintBurst(canvas, time, {.pieces = 18, .reach = 100, .fall = 6, .seed = 15}, [&](int i) {
        if (i % 2 == 0)
            paintGlint(canvas, hex(0xFFD04A), 17);
        else
            canvas.body(star(5, 11, 5.5, 2), hex(0xFFC22E), {.rim = 1.5, .depth = 2.5});
    });
}

// Also the end of paintMerging, which passes a time of its own from 0 to 1. A change here shows up
// in both runs.
void paintMiddleBlast(Canvas& canvas, double time) {
    paintFlash(canvas, time, WHITE, 30);
    paintShockRing(canvas, time, hex(0xFFD04A), 62);
    paintBurst(canvas, time, {.pieces = 12, .reach = 60, .fall = 0, .seed = 16},
               [&](int i) { paintGlint(canvas, hex(i % 2 ? 0xFF9A3A : 0xFFE47A), 14); });
}

// All colours at once, for a ghost bomb or for a board that was cleared completely.
void paintRainbowBlast(Canvas& canvas, double time) {
    paintFlash(canvas, time, WHITE, 46);
    // The windows of the three rings are 0 to 0.8, 0.1 to 0.9 and 0.2 to 1, and their sizes 76, 64
    // and 52. They take entries 0, 2 and 4 of the jewels; a fourth ring would ask for entry 6,
    // which doesn't exist.
    for (int i = 0; i < 3; ++i)
        paintShockRing(canvas, part(time, 0.1 * i, 0.8 + 0.1 * i), JEWELS[std::size_t(i * 2)].color,
                       76 - 12 * i);
    // Eighteen pieces show each of the six colours three times. As six is even, a colour always
    // comes with the same kind of star.
    paintBurst(canvas, time, {.pieces = 18, .reach = 74, .fall = 0, .seed = 17}, [&](int i) {
        const Color color = JEWELS[std::size_t(i % 6)].color;
        canvas.soft(circle(7), clear(color, 0.7), 3);
        canvas.fill(star(i % 2 ? 4 : 5, 12, 5, 1), lighter(color, 0.25));
    });
}

void paintMerging(Canvas& canvas, double time) {
    // Light runs inwards, then bursts.
    const double in = 1 - part(time, 0, 0.55);
    // At the start a streak lies between 58 and 40 from the middle, at the end between 14 and 10,
    // so it gets shorter as it runs inwards. The loop is skipped once the way has been covered.
    for (int i = 0; i < 12 && in > 0; ++i) {
        canvas.placed({.degrees = i * 30 + 90 * time}, [&] {
            canvas.line(curve({{0, -14 - 44 * in}, {3, -10 - 30 * in}}),
                        clear(hex(i % 2 ? 0xFFE47A : 0xFFFFFF), 0.5 + 0.5 * (1 - in)), 4.5);
        });
    }
    // The burst starts at 0.45 while the streaks last until 0.55, so that there is no empty moment
    // between them. At time 0.5 both are seen, and the burst is then about 0.09 along.
    if (time > 0.45)
        paintMiddleBlast(canvas, part(time, 0.45, 1));
}

void paintColorChange(Canvas& canvas, double time) {
    // The curve is entered at 0.15, not at 0, so that the first frame already shows something. The
    // small amounts added to the stars further down keep them from shrinking to nothing when the
    // size does.
    const double size = hill(0.15 + 0.85 * time);
    canvas.soft(circle(30 * size), clear(WHITE, 0.85), 6);
    for (const JewelNames& names : JEWELS) {
        // The angle comes from the jewel's value, not from its place in the list. The six stars
        // are 60 degrees apart and turn together by 220 degrees during the run.
        const double angle = static_cast<double>(names.jewel) * 60 + time * 220;
        canvas.placed({.degrees = angle}, [&] {
            canvas.soft(circle(10 * size).at(0, -24), clear(names.color, 0.8), 3);
            canvas.fill(star(4, 13 * size + 1, 4 * size + 0.5).at(0, -25), lighter(names.color, 0.5));
        });
    }
}

void paintHammerBlow(Canvas& canvas, double time) {
    // The hammer is raised, hits after a third of the time, and disappears.
    const double lift = part(time, 0, 0.22);
    const double hit = part(time, 0.24, 0.36);
    // The angle goes from 10 up to 55 as the hammer is lifted, and down to -40 with the blow.
    // Squaring the hit makes the blow gather speed: halfway through it, the hammer has turned by
    // only 95 * 0.25 = 24 degrees.
    const double degrees = 10 + 45 * lift - 95 * hit * hit;
    // The burst begins just before the blow ends at 0.36. With 17 frames, the first one past this
    // point is at 0.375, where the hammer is already down. It's painted before the hammer, which
    // therefore lies on top.
    if (time > 0.34) {
        const double later = part(time, 0.34, 1);
        canvas.placed({.x = -10, .y = 12}, [&] {
            paintShockRing(canvas, later, hex(0xFFD04A), 46);
            paintBurst(canvas, later, {.pieces = 9, .reach = 50, .fall = 14, .seed = 18}, [&](int) {
                canvas.body(star(5, 9, 4.5, 2), hex(0xFFC22E), {.rim = 1.4, .depth = 2});
            });
        });
    }
    // The hammer turns around the end of its handle.
    canvas.placed({.x = 40, .y = 34, .degrees = degrees, .opacity = 1 - part(time, 0.6, 0.85)}, [&] {
        // The order of nesting matters: the outer placing sets the turning point, and the offset
        // within it puts the hammer at a distance from it. With the offset outside, the hammer
        // would spin on the spot.
        canvas.placed({.x = -17, .y = -24, .scale = 1.25},
                      [&] { canvas.placed({.degrees = -72}, [&] { paintHammer(canvas); }); });
    });
}

// One sheet per row. The first and last number are both part of the run, so 0 to 9 means ten
// frames. The painter is a plain function pointer, so a lambda in this table can't capture
// anything and has to spell out its colour and count.
void makeBreaking(const std::filesystem::path& folder) {
    const struct {
        const char* sheet;
        const char* prefix;
        int digits, first, last;
        void (*painter)(Canvas&, double);
    } runs[] = {
        {"ice/ice1Clear", "ice/suibing_", 5, 0, 9, paintIceBreaking},
        {"snow/snow1Clear", "snow/houxuexiaoshi_", 5, 0, 7,
         [](Canvas& canvas, double time) { paintSnowBreaking(canvas, time, hex(0x8FCBF2), 18); }},
        {"snow/snow2Clear", "snow/ercengxue_", 5, 1, 7,
         [](Canvas& canvas, double time) { paintSnowBreaking(canvas, time, hex(0xBFE4FA), 12); }},
        {"longzi/longzi", "longzi/longzi_", 5, 0, 11, paintCageBreaking},
        {"lotus/lotus", "lotus/lotus", 4, 1, 9, paintLotusOpening},
        {"pingguo/pingguo", "pingguo/pingguoxiaoshi_", 5, 0, 6, paintAppleBursting},
        {"lizi/lizi", "lizi/lizixiaoshi_", 5, 0, 10, paintPigBreaking},
        {"fengche/fengche", "fengche/fengche_", 5, 1, 8, paintWindmillLeaving},
        {"ciWei/ciWei", "ciWei/CVShok", 4, 1, 10, paintHedgehogLeaving},
        {"zhadanronghe/zhadanronghe", "zhadanronghe/ronghe", 4, 1, 11, paintMerging},
    };
    const std::string base = "gameEffect/";
    for (const auto& run : runs) {
        Sheet sheet(folder, base + run.sheet);
        sheet.addRun(base + run.prefix, run.digits, run.first, run.last, ROOM, ROOM, run.painter);
    }
}

void makeMixedSheets(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/";
    {
        Sheet sheet(folder, base + "colorSnow/colorSnow");
        // The order must follow the Jewel enum, as its value is the index. These words aren't
        // those of JewelNames: red snow is stored under "orange" and pink snow under "white".
        const char* prefixes[] = {"orange", "green", "blue", "yellow", "purple", "white"};
        for (const JewelNames& names : JEWELS) {
            sheet.addRun(base + "colorSnow/" + prefixes[static_cast<std::size_t>(names.jewel)] + "Snow_", 2,
                         1, 6, ROOM, ROOM, [&](Canvas& canvas, double time) {
                             paintSnowBreaking(canvas, time, names.color, 14);
                         });
        }
    }
    {
        Sheet sheet(folder, base + "magicDoor/magicDoor");
        sheet.addRun(base + "magicDoor/TMGB_", 2, 1, 9, ROOM, ROOM, paintDoorBreaking);
        // The run's time ends at 1, so it's scaled down: eight frames get 0, 1/8 and so on up to
        // 7/8, and the next step would be the first frame again. The factor depends on the number
        // of frames; change both together.
        sheet.addRun(base + "magicDoor/glow_", 2, 1, 8, 280, 124,
                     [](Canvas& canvas, double time) { paintDoorGlow(canvas, time * 7 / 8); });
    }
    {
        Sheet sheet(folder, base + "guanmu/guanmuxiaos");
        sheet.addRun(base + "guanmu/guanmuxiaos_", 5, 0, 11, ROOM, ROOM, paintShrubFalling);
        // Before and after this run, the game shows the fully grown shrub.
        sheet.addRun(base + "guanmu/guanmu_", 5, 0, 5, 78, 78, [](Canvas& canvas, double time) {
            // One value for each of the six frames, at times 0, 0.2 and so on to 1, which the
            // rounding turns into the indices 0 to 5. The shrub shoots a little beyond its size,
            // sinks back and ends at exactly 1, to match the still picture that follows.
            constexpr double GROWN[] = {0.15, 0.5, 0.85, 1.03, 0.96, 1};
            paintShrub(canvas, GROWN[std::lround(time * 5)]);
        });
    }
    {
        Sheet sheet(folder, base + "maoqiu/maoqiu");
        sheet.add(base + "maoqiu/slime_normal.png", 78, 78, [](Canvas& canvas) { paintSlime(canvas); });
        sheet.add(base + "maoqiu/slime_dizzy.png", 78, 78,
                  [](Canvas& canvas) { paintSlime(canvas, -0.2, true); });
        sheet.add(base + "maoqiu/star.png", 24, 24, paintDizzyStar);
        // A loop again, with six frames and hence 5/6.
        sheet.addRun(base + "maoqiu/mq_", 2, 1, 6, 104, 104,
                     [](Canvas& canvas, double time) { paintSlime(canvas, wave(time * 5 / 6)); });
        sheet.addRun(base + "maoqiu/mq_bao", 4, 1, 15, ROOM, ROOM, paintSlimeLeaving);
    }
    {
        Sheet sheet(folder, base + "gunzi/gunzi");
        sheet.add(base + "gunzi/rope.png", 26, 82, paintRope);
        sheet.addRun(base + "gunzi/gunzi_", 2, 1, 7, 90, 120, paintRopeTearing);
    }
    {
        Sheet sheet(folder, base + "clear/clear");
        sheet.addRun(base + "clear/shuxiao", 4, 1, 18, 78, 270, paintColumnBlast);
        sheet.addRun(base + "clear/fwbz_", 2, 1, 11, 240, 240, paintAreaBlast);
        sheet.addRun(base + "clear/zhongJianBao", 4, 1, 16, ROOM, ROOM, paintMiddleBlast);
    }
    {
        Sheet sheet(folder, base + "biaoQing/jewel_change");
        sheet.addRun(base + "biaoQing/bian_", 4, 1, 8, 96, 96, paintColorChange);
    }
    {
        Sheet sheet(folder, base + "bianse/bianse");
        sheet.add(base + "bianse/star.png", 40, 40,
                  [](Canvas& canvas) { paintGlint(canvas, hex(0xFFE47A), 18); });
    }
    {
        Sheet sheet(folder, base + "item/item");
        sheet.addRun(base + "item/chuizi_", 5, 0, 16, 210, 200, paintHammerBlow);
    }
    {
        Sheet sheet(folder, base + "blast/blast");
        sheet.addRun(base + "blast/rainbow_", 2, 1, 12, 170, 170, paintRainbowBlast);
    }
}
} // namespace

// The file elements.cpp defines a function with the same signature, so the two can't be linked
// into one program.
void makeArt(const std::filesystem::path& folder) {
    makeBreaking(folder);
    makeMixedSheets(folder);
}
