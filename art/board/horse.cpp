// The player's horse: its head looks in from the left to take goods, and its cart runs across a won board.
#include "art/kit/motion.h"
#include "art/kit/sheet.h"

namespace {
const Color COAT = hex(0xC98546);
const Color MUZZLE = hex(0xF6D2A6);
const Color MANE = hex(0x6B3A22);
const Color HARNESS = hex(0xE2474B);

// Has to be called before the shape itself is painted, since the shape then covers all but the
// part that is shifted to the right and down.
void shadow(Canvas& canvas, const Shape& shape) {
    canvas.soft(shape.at(1.5, 4), hex(0x0C1E40, 0.4), 2.5);
}

// The neck ends at the left, the mouth is at (10, 45). `open` runs from 0 to 1.
void paintHead(Canvas& canvas, double open) {
    const Shape neck = blob({{-30, -50}, {2, -40}, {-2, 8}, {-20, 54}, {-96, 84}, {-104, -2}, {-62, -30}});
    const Shape head =
        blob({{-28, -54}, {8, -58}, {32, -24}, {48, 14}, {38, 38}, {10, 38}, {-14, 20}, {-34, -10}});
    // One shadow for the joined shape. Two translucent shadows would be darker where the neck and
    // head overlap.
    shadow(canvas, neck + head);
    // The mane comes before the neck, so that just its outer edge shows behind it.
    for (const Point tuft : {Point{-92, -14}, Point{-70, -34}, Point{-48, -52}, Point{-28, -64}})
        canvas.body(ellipse(19, 13).turned(-36).at(tuft.x, tuft.y), MANE, {.rim = 2, .depth = 4});
    canvas.body(neck, darker(COAT, 0.08), {.rim = 2, .depth = 6});
    canvas.line(curve({{-58, 70}, {-44, 34}, {-50, -24}}), HARNESS, 7);

    // The jaw sinks from y = 36 to 47 and tilts from 12 to 26 degrees as `open` goes from 0 to 1.
    // The head is painted over it later and hides the joint.
    const Shape jaw = ellipse(19, 10).turned(12 + 14 * open).at(12, 36 + 11 * open);
    canvas.body(jaw, MUZZLE, {.rim = 2, .depth = 3});
    // Without this test, a closed mouth would still get a dark ellipse, because its half height is
    // 3 when `open` is 0.
    if (open > 0)
        canvas.fill(ellipse(15, 3 + 6 * open).turned(10).at(16, 33 + 5 * open), hex(0x8E2F3A));
    // The far ear goes behind the head; the near one is painted after it.
    canvas.body(leaf(18, 34).turned(-18).at(-22, -66), COAT, {.rim = 2, .depth = 3});
    canvas.body(head, COAT, {.rim = 2, .depth = 6, .gloss = 0.5});
    // The clip keeps the blurred muzzle from spreading past the head's outline.
    canvas.within(head, [&] { canvas.soft(ellipse(30, 22).turned(20).at(32, 30), MUZZLE, 3); });
    canvas.body(leaf(18, 36).turned(8).at(-2, -70), COAT, {.rim = 2, .depth = 3});
    canvas.fill(leaf(8, 20).turned(8).at(-2, -68), hex(0xF3A98C));
    for (const double x : {-16.0, -4.0, 8.0})
        canvas.body(ellipse(7, 13).turned(-24).at(x, -50), MANE, {.rim = 1.6, .depth = 3});

    canvas.line(curve({{-24, 14}, {4, 12}, {40, -4}}), HARNESS, 6);
    canvas.body(circle(5).at(-4, 13), hex(0xFFC22E), {.rim = 1.4, .depth = 2});
    canvas.fill(ellipse(6, 7.5).at(4, -16), INK);
    canvas.fill(circle(2.4).at(2, -19), WHITE);
    canvas.soft(ellipse(6, 4).at(-8, 0), hex(0xFF5E5E, 0.5), 1.5);
    canvas.fill(ellipse(2.6, 3.6).turned(20).at(38, 18), hex(0x8A5430));
    canvas.line(curve({{10, 34}, {24, 33}, {36, 28}}), INK, 2);
}

// `in` is 1 when the head is completely in the picture.
void paintLookingIn(Canvas& canvas, double in, double open) {
    // Values above 1 push the head further than its resting place: 1.06 gives x = -6 + 10.5 = 4.5.
    // At 0.25, x is -137.25 and the head is tilted back by 10.5 degrees.
    canvas.placed({.x = -6 - 175 * (1 - in), .y = 4, .degrees = -14 * (1 - in) + 3 * open},
                  [&] { paintHead(canvas, open); });
}

void paintWheel(Canvas& canvas, double x, double turn) {
    canvas.body(circle(30).at(x, 68), hex(0x7A4A26), {.rim = 2, .depth = 4});
    canvas.fill(circle(21).at(x, 68), hex(0x3E2414));
    // Three bars through the hub make six spokes, 60 degrees apart. A `turn` of 1 therefore looks
    // like 0, which lets the run repeat. The bars are 46 long in an opening 42 wide, so their ends
    // rest on the rim.
    canvas.placed({.x = x, .y = 68, .degrees = turn * 60}, [&] {
        for (int i = 0; i < 3; ++i)
            canvas.fill(box(46, 6, 2).turned(i * 60), hex(0xC98A4E));
    });
    canvas.body(circle(7).at(x, 68), hex(0xFFC22E), {.rim = 1.5, .depth = 2});
}

void paintLeg(Canvas& canvas, double x, double swing, Color color) {
    // The origin is moved to the hip first, so that the leg swings around its upper end and the
    // hoof moves with it.
    canvas.placed({.x = x, .y = 34, .degrees = 30 * swing}, [&] {
        canvas.body(box(17, 50, 8).at(0, 22), color, {.rim = 2, .depth = 3});
        canvas.body(box(20, 12, 4).at(1, 48), MANE, {.rim = 1.6, .depth = 2});
    });
}

// Whatever the cart collects falls into it at (-100, -48).
void paintCart(Canvas& canvas, double time) {
    // The absolute value lets the horse rise from its lowest position but never sink below it.
    const double bob = 3 * std::abs(wave(time));
    // The shaft's right end follows the horse's bobbing. It is painted first and passes behind the
    // body.
    canvas.line(curve({{-40, 28}, {20, 26}, {90, 14 - bob}}), hex(0x7A4A26), 9);
    canvas.placed({.y = -bob}, [&] {
        // The four legs are a quarter of a cycle apart: 0 and 0.5 for the far pair, 0.25 and 0.75
        // for the near pair. The far legs are darker and come before the body, the near ones after
        // it.
        paintLeg(canvas, 52, wave(time), darker(COAT, 0.2));
        paintLeg(canvas, 128, wave(time + 0.5), darker(COAT, 0.2));
        canvas.line(curve({{34, -14}, {12, -8 + 6 * wave(time)}, {6, 26}}), MANE, 13);
        const Shape body = blob({{34, -12}, {90, -26}, {142, -18}, {146, 22}, {90, 38}, {36, 30}});
        shadow(canvas, body);
        canvas.body(body, COAT, {.rim = 2, .depth = 7, .gloss = 0.4});
        paintLeg(canvas, 62, wave(time + 0.25), COAT);
        paintLeg(canvas, 134, wave(time + 0.75), COAT);
        canvas.line(curve({{84, -24}, {92, 6}, {86, 36}}), HARNESS, 8);
        canvas.placed({.x = 170, .y = -40, .degrees = 4 * wave(time), .scale = 0.66},
                      [&] { paintHead(canvas, 0); });
    });
    // The tub moves by 0.6 of the horse's bobbing. The wheels are painted outside this block, so
    // they stay on the ground.
    canvas.placed({.y = -0.6 * bob}, [&] {
        // The opening comes before the tub, whose front wall then covers its lower half.
        const Shape opening = ellipse(80, 15).at(-100, -40);
        canvas.body(opening, hex(0x9A6232), {.rim = 2, .depth = 2});
        canvas.fill(ellipse(72, 10).at(-100, -40), hex(0x3E2414));
        const Shape tub = polygon({{-180, -38}, {-20, -38}, {-38, 46}, {-162, 46}}, 10);
        canvas.body(tub, hex(0xC98A4E), {.rim = 2, .depth = 6});
        for (const double y : {-14.0, 12.0})
            canvas.line(curve({{-170, y}, {-100, y + 3}, {-30, y}}), hex(0x7A4A26, 0.5), 2.5);
        canvas.body(heart(34).at(-100, 4), HARNESS, {.rim = 1.8, .depth = 3, .gloss = 0.6});
    });
    for (const double x : {-150.0, -52.0})
        paintWheel(canvas, x, time);
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/maChe/";
    Sheet sheet(folder, base + "maChe", 1.5); // the cart is large and moves, so fewer pixels are enough
    // The head comes in, chews on the fifth and sixth frame, and leaves with the last.
    struct Look {
        double in, open;
    };
    // One entry for each frame; the run's length is taken from this table. The last entry puts the
    // head at x = -6 - 201.25, wholly outside the 190 point wide picture, so the run ends empty.
    constexpr Look LOOKS[] = {{0.25, 0},   {0.7, 0.3}, {1.06, 0.6}, {0.97, 0.9}, {1, 1},    {1, 0.15},
                              {1.04, 0.5}, {0.95, 0},  {0.7, 0},    {0.35, 0},   {-0.15, 0}};
    sheet.addRun(base + "MCYZ_", 2, 1, std::size(LOOKS), 190, 220, [&](Canvas& canvas, double time) {
        // The frames' times go evenly from 0 to 1, so with 11 entries time * 10 is the frame's
        // index. It is rounded, because a product just below a whole number would otherwise pick
        // the entry before.
        const Look& look = LOOKS[std::lround(time * (std::size(LOOKS) - 1))];
        paintLookingIn(canvas, look.in, look.open);
    });
    // Ten frames at times 0 to 0.9; the next step would be 1, which looks like 0, so the cart's
    // movement repeats without a standstill.
    sheet.addRun(base + "maChe", 4, 1, 10, 430, 210,
                 [](Canvas& canvas, double time) { paintCart(canvas, time * 0.9); });
}
