/*
 * Paints the people of the story and tells how many looks each of them has. `actors` builds a
 * table in which each person has a head, colors, clothes and looks. The public paintActor picks a
 * person by name and a look by number; the inner one then places body and head so that the
 * forehead lands where the look wants it. Heads and clothes are stored as functions, so the heads
 * of the jewels and those drawn here are treated alike.
 */
#include "art/story/actors.h"

#include "art/board/animals.h"

#include <algorithm>

namespace {
// The lower edge of the picture, as (0, 0) is its middle and y grows downwards.
constexpr double FLOOR_Y = ACTOR_HEIGHT / 2;

enum class Eyes { PLAIN, HAPPY, WIDE, SAD, ANGRY, SHUT, SLY };

// The table below names these fields in the order in which they are declared, as C++ demands. What
// it leaves out keeps the value given here.
struct Look {
    // Its y grows upwards, unlike that of the canvas; paintActor converts it.
    Point forehead; // from the picture's lower left corner, as in the game's table
    Eyes eyes = Eyes::PLAIN;
    bool speaks = false;
    // Degrees by which the head alone is turned. The body stays upright.
    double tilt = 0;
    // Degrees by which the arms are lifted to the side. At 0, they hang down.
    double leftArm = 20, rightArm = 20;
};

// A head is painted like that of a jewel: around (0, 0), and 70 points wide.
struct Head {
    Face face;
    // paintHead calls these from back to front: ears, skull, eyes, mouth, and then hats and
    // glasses. Just the last may be empty, because the others are called without checking.
    std::function<void(Canvas&)> paintBehind; // ears
    std::function<void(Canvas&)> paintSkull;
    std::function<void(Canvas&, bool open)> paintMouth;
    std::function<void(Canvas&)> paintPlainEyes;
    std::function<void(Canvas&)> paintBefore; // hats and glasses
};

struct Actor {
    std::string name;
    Head head;
    double size; // size of the head, compared with a jewel
    Color fur, belly;
    // The widths of trunk and belly and the size of the arms follow from it. The clothes have
    // points of their own, so they have to be matched to it by hand.
    double shoulders;                          // half of their width
    std::function<void(Canvas&)> paintClothes; // around the neck
    std::vector<Look> looks;
};

// The middle of the eye is at (0, 0). `side` is -1 for the left eye and 1 for the right, and
// mirrors whatever points to the nose. The highlights are not mirrored, as the light falls on both
// eyes from the same side.
void paintEye(Canvas& canvas, Eyes eyes, double side, double size) {
    // Both heights are multiples of the eye's size: first at the end near the nose, then at the
    // outer end. -2.1 and -1.4 raise the inner end, which looks sad; -1.1 and -1.9 lower it, which
    // looks angry.
    const auto brow = [&](double inner, double outer) {
        canvas.line(curve({{-side * size * 0.9, inner * size}, {side * size, outer * size}}), INK, 2.6);
    };
    switch (eyes) {
    case Eyes::HAPPY:
        canvas.line(arc(size * 0.95, 195, 345).at(0, size * 0.5), INK, 2.8);
        return;
    case Eyes::WIDE:
        canvas.body(circle(size * 1.4), WHITE, {.rim = 1.2, .depth = 1.5});
        canvas.fill(circle(size * 0.5).at(-side * 0.8, 0), INK);
        canvas.fill(circle(size * 0.18).at(-side * 0.8 - 1, -1.2), WHITE);
        return;
    case Eyes::SHUT:
        canvas.line(arc(size, 20, 160).at(0, -size * 0.4), INK, 2.6);
        return;
    case Eyes::SLY:
        canvas.fill(ellipse(size * 0.86, size * 0.9), INK);
        canvas.fill(circle(size * 0.32).at(-size * 0.2, -size * 0.1), WHITE);
        canvas.line(curve({{-size * 1.2, -size * 0.5}, {size * 1.2, -size * 0.5}}), INK, 3);
        return;
    case Eyes::SAD:
    case Eyes::ANGRY:
        canvas.fill(ellipse(size * 0.86, size), INK);
        canvas.fill(circle(size * 0.36).at(-size * 0.28, -size * 0.38), WHITE);
        eyes == Eyes::SAD ? brow(-2.1, -1.4) : brow(-1.1, -1.9);
        return;
    case Eyes::PLAIN:
        return; // each head has eyes of its own
    }
}

void paintHead(Canvas& canvas, const Head& head, const Look& look) {
    head.paintBehind(canvas);
    head.paintSkull(canvas);
    // The plain eyes know their own place, while paintEye paints around (0, 0) and has to be moved
    // to each eye.
    if (look.eyes == Eyes::PLAIN)
        head.paintPlainEyes(canvas);
    else
        for (const double side : {-1.0, 1.0})
            canvas.placed({.x = side * head.face.eye.x, .y = head.face.eye.y},
                          [&] { paintEye(canvas, look.eyes, side, head.face.eyeSize); });
    head.paintMouth(canvas, look.speaks);
    // Empty for the heads of the jewels, and calling an empty std::function would throw.
    if (head.paintBefore)
        head.paintBefore(canvas);
}

void paintArm(Canvas& canvas, const Actor& actor, double side, double lift) {
    const double length = actor.shoulders * 1.05, thickness = actor.shoulders * 0.42;
    // The arm turns around its shoulder, and `side` mirrors the turn: a positive lift moves either
    // arm outwards, a negative one inwards across the body.
    canvas.placed({.x = side * actor.shoulders * 0.84, .y = 30, .degrees = -side * lift}, [&] {
        // The box is moved down until the middle of its round upper end is at (0, 0), so the
        // shoulder stays put when the arm turns. The circle near the lower end is the hand.
        canvas.body(box(thickness, length, thickness / 2).at(0, length / 2 - thickness / 2) +
                        circle(thickness * 0.62).at(0, length - thickness * 0.6),
                    darker(actor.fur, 0.06), {.rim = 4, .depth = 8});
    });
}

void paintActor(Canvas& canvas, const Actor& actor, const Look& look) {
    const Face& face = actor.head.face;
    // Converts from the lower left corner with y upwards to the middle with y downwards. The
    // forehead is taken as 12 points above the eyes: for the goat, whose eyes are at -6 and whose
    // size is 2.7, the middle of the head is 18 * 2.7 = 48.6 below it.
    const Point head = {look.forehead.x - ACTOR_WIDTH / 2,
                        FLOOR_Y - look.forehead.y + (12 - face.eye.y) * actor.size};
    // This is still within the head, which is painted later and hides where the body begins.
    const double neck = head.y + 22 * actor.size;
    // The body goes on below the picture, where the text begins.
    canvas.placed({.x = head.x * 0.6, .y = neck}, [&] {
        const double wide = actor.shoulders;
        const Shape trunk = twin({{0, -20}, {wide * 0.6, -4}, {wide, 44}, {wide * 1.08, 150}, {0, 420}});
        canvas.body(trunk, actor.fur, {.rim = 4.4, .depth = 12});
        canvas.within(trunk, [&] { canvas.soft(ellipse(wide * 0.66, 120).at(0, 140), actor.belly, 5); });
        // The arms come after the trunk and before the clothes, so straps and scarves lie over the
        // shoulders.
        paintArm(canvas, actor, -1, look.leftArm);
        paintArm(canvas, actor, 1, look.rightArm);
        if (actor.paintClothes)
            actor.paintClothes(canvas);
    });
    // The shadow of the head on the body, which has to be painted between the two.
    canvas.soft(ellipse(26 * actor.size, 8 * actor.size).at(head.x * 0.9, neck + 6 * actor.size),
                hex(0x2A1520, 0.3), 9);
    canvas.placed({.x = head.x, .y = head.y, .degrees = look.tilt, .scale = actor.size},
                  [&] { paintHead(canvas, actor.head, look); });
    // The smallest friends hold on to the picture's lower edge.
    if (look.forehead.y < 170 && look.leftArm < 30)
        for (const double side : {-1.0, 1.0})
            canvas.body((ellipse(8, 13).at(-11, 0) + ellipse(8, 14) + ellipse(8, 13).at(11, 0))
                            .at(head.x + side * 66, FLOOR_Y - 8),
                        darker(actor.fur, 0.06), {.rim = 4, .depth = 5});
}

// Uses the painted parts of a jewel as a head. Each function keeps a copy of `jewel`, as it is
// called after headOf has returned. The mouth has a function of its own, since it chooses between
// two parts.
Head headOf(Jewel jewel) {
    const auto paint = [jewel](CreaturePart part) {
        return [jewel, part](Canvas& canvas) { paintCreaturePart(canvas, jewel, part); };
    };
    return {faceOf(jewel),
            paint(CreaturePart::EARS),
            paint(CreaturePart::HEAD),
            [jewel](Canvas& canvas, bool open) {
                paintCreaturePart(canvas, jewel, open ? CreaturePart::MOUTH_OPEN : CreaturePart::MOUTH);
            },
            paint(CreaturePart::EYES),
            {}};
}

void paintRoundEyes(Canvas& canvas, const Face& face) {
    for (const double side : {-1.0, 1.0}) {
        const double x = side * face.eye.x, y = face.eye.y, size = face.eyeSize;
        canvas.fill(ellipse(size * 0.86, size).at(x, y), INK);
        canvas.fill(circle(size * 0.36).at(x - size * 0.28, y - size * 0.42), WHITE);
        canvas.fill(circle(size * 0.18).at(x + size * 0.32, y + size * 0.42), clear(WHITE, 0.85));
    }
}

// `y` is the height of the corners, and `half` is half the width. The tongue's middle is on the
// mouth's lower edge, so `within` leaves just its upper part.
void paintOpenMouth(Canvas& canvas, double y, double half) {
    const Shape mouth =
        blob({{-half, y}, {0, y + 2}, {half, y}, {half * 0.65, y + 8}, {0, y + 10}, {-half * 0.65, y + 8}});
    canvas.fill(mouth, hex(0x7A1F2E));
    canvas.within(mouth, [&] { canvas.fill(ellipse(half * 0.7, 4).at(0, y + 10), hex(0xFF7A86)); });
}

void paintNostrils(Canvas& canvas, double x, double y, Color color) {
    for (const double side : {-1.0, 1.0})
        canvas.fill(ellipse(2.4, 3.2).turned(side * 12).at(side * x, y), color);
}

// The teacher: horns, a beard and glasses on the tip of his nose.
Head goatHead() {
    // The eyes are 13.5 to the left and right of the middle. The glasses below repeat this number,
    // so both have to be changed together.
    const Face face{{13.5, -6}, 5.6, {0, 22}, 9};
    const Color fleece = hex(0xF3EBDD);
    return {
        face,
        [=](Canvas& canvas) {
            for (const double side : {-1.0, 1.0}) {
                canvas.body(blob({{8, -22}, {14, -42}, {30, -52}, {42, -44}, {32, -42}, {24, -34}, {21, -18}})
                                .sized(side, 1),
                            hex(0xC9A06A), {.rim = 1.8, .depth = 4});
                canvas.line((curve({{13, -36}, {20, -31}}) + curve({{19, -44}, {25, -37}})).sized(side, 1),
                            hex(0x8A6436, 0.8), 1.6);
                canvas.body(ellipse(15, 6.5).turned(side * 24).at(side * 35, -8), fleece,
                            {.rim = 1.8, .depth = 3});
                canvas.fill(ellipse(9, 3.2).turned(side * 24).at(side * 35, -8), hex(0xF2B8B0));
            }
            // The beard is painted with the ears, before the skull, whose chin reaches down to 35
            // and covers the beard's upper part.
            canvas.body(twin({{0, 18}, {11, 22}, {10, 40}, {3, 56}, {0, 60}}), WHITE,
                        {.rim = 1.8, .depth = 4});
            canvas.line(curve({{-4, 36}, {-2, 50}}) + curve({{4, 36}, {2, 48}}), hex(0xB9AE9C), 1.4);
        },
        [=](Canvas& canvas) {
            canvas.body(twin({{0, -28}, {17, -25}, {29, -10}, {25, 8}, {19, 24}, {9, 33}, {0, 35}}), fleece,
                        {.rim = 1.8, .depth = 5, .gloss = 0.5});
            canvas.body(circle(8).at(-9, -26) + circle(9).at(0, -30) + circle(8).at(9, -26), WHITE,
                        {.rim = 1.6, .depth = 3});
            canvas.soft(ellipse(14, 10).at(0, 20), hex(0xF7CFC4, 0.9), 3);
            paintNostrils(canvas, 5, 15, hex(0x8A5A4E));
        },
        [=](Canvas& canvas, bool open) {
            if (open)
                paintOpenMouth(canvas, 21, 7);
            else
                canvas.line(arc(6, 20, 160).at(0, 19), INK, 2);
        },
        [=](Canvas& canvas) { paintRoundEyes(canvas, face); },
        [=](Canvas& canvas) {
            const Shape rims = circle(10).at(-13.5, -5) + circle(10).at(13.5, -5);
            // A thin film over the eyes, which still show through. The rims come after it and stay
            // solid.
            canvas.fill(rims, clear(WHITE, 0.22));
            canvas.line(rims, hex(0xC07A1E), 2.4);
            canvas.line(arc(4.5, 200, 340).at(0, -4), hex(0xC07A1E), 2.4);
        }};
}

// The builder. He always wears his helmet.
Head bullHead() {
    const Face face{{14.5, -4}, 5.8, {0, 24}, 12};
    const Color hide = hex(0x565074);
    return {face,
            [=](Canvas& canvas) {
                for (const double side : {-1.0, 1.0}) {
                    canvas.body(blob({{20, -22},
                                      {38, -24},
                                      {46, -38},
                                      {42, -52},
                                      {54, -40},
                                      {52, -20},
                                      {38, -10},
                                      {22, -10}})
                                    .sized(side, 1),
                                hex(0xFFF0CF), {.rim = 1.8, .depth = 4});
                    canvas.body(ellipse(13, 7).turned(side * 18).at(side * 36, -2), hide,
                                {.rim = 1.8, .depth = 3});
                    canvas.fill(ellipse(8, 3.6).turned(side * 18).at(side * 36, -2), hex(0xE59AA8));
                }
            },
            [=](Canvas& canvas) {
                canvas.body(twin({{0, -28}, {20, -25}, {31, -10}, {29, 10}, {27, 26}, {12, 35}, {0, 36}}),
                            hide, {.rim = 1.8, .depth = 5, .gloss = 0.5});
                canvas.body(twin({{0, 6}, {18, 8}, {27, 20}, {19, 33}, {0, 36}}), hex(0xF3B7BC),
                            {.rim = 1.2, .depth = 3});
                paintNostrils(canvas, 10, 15, hex(0x8A3F52));
            },
            [=](Canvas& canvas, bool open) {
                if (open)
                    paintOpenMouth(canvas, 23, 9);
                else
                    canvas.line(arc(9, 25, 155).at(0, 19), hex(0x7A2F42), 2.2);
                // The ring in the nose is painted after the mouth, so that it hangs in front
                // whether the mouth is open or not.
                canvas.line(arc(5, 0, 180).at(0, 16), hex(0xFFC52E), 2.6);
            },
            [=](Canvas& canvas) {
                // INK would hardly stand out from the dark hide, so the plain eyes get white
                // around them.
                for (const double side : {-1.0, 1.0})
                    canvas.body(circle(8).at(side * face.eye.x, face.eye.y), WHITE,
                                {.rim = 0.8, .depth = 1.5});
                paintRoundEyes(canvas, face);
            },
            [=](Canvas& canvas) {
                canvas.body(twin({{0, -50}, {16, -46}, {25, -34}, {26, -20}, {0, -24}}), hex(0xFFC52E),
                            {.rim = 1.8, .depth = 5, .gloss = 0.8});
                canvas.line(curve({{0, -49}, {0, -26}}), hex(0xE09010), 4);
                canvas.body(blob({{-31, -20}, {0, -27}, {31, -20}, {29, -15}, {0, -20}, {-29, -15}}),
                            hex(0xFFB21E), {.rim = 1.6, .depth = 2});
            }};
}

// The cook.
Head pigHead() {
    const Face face{{15.5, -5}, 5.6, {0, 22}, 12};
    const Color skin = hex(0xFFB199);
    return {face,
            [=](Canvas& canvas) {
                for (const double side : {-1.0, 1.0}) {
                    canvas.body(polygon({{10, -18}, {34, -38}, {36, -6}}, 7).sized(side, 1), skin,
                                {.rim = 1.8, .depth = 4});
                    canvas.fill(polygon({{18, -18}, {31, -30}, {32, -11}}, 5).sized(side, 1), hex(0xE8806E));
                }
            },
            [=](Canvas& canvas) {
                canvas.body(ellipse(35, 31).at(0, 4), skin, {.rim = 1.8, .depth = 5, .gloss = 0.6});
                for (const double side : {-1.0, 1.0})
                    canvas.soft(ellipse(5.5, 4).at(side * 24, 9), hex(0xFF4E5E, 0.5), 1.5);
                canvas.body(ellipse(13, 9).at(0, 9), hex(0xFFCDB8), {.rim = 1.5, .depth = 2.5});
                paintNostrils(canvas, 4.6, 9, hex(0xB0503F));
            },
            [=](Canvas& canvas, bool open) {
                if (open)
                    paintOpenMouth(canvas, 20.5, 8);
                else
                    canvas.line(arc(7, 25, 155).at(0, 18), INK, 2);
            },
            [=](Canvas& canvas) { paintRoundEyes(canvas, face); },
            [=](Canvas& canvas) {
                canvas.body(circle(11).at(-13, -42) + circle(13).at(0, -48) + circle(11).at(13, -42) +
                                box(34, 18, 4).at(0, -32),
                            WHITE, {.rim = 1.8, .depth = 4});
                canvas.line(curve({{-16, -28}, {0, -26}, {16, -28}}), hex(0xC8D4E4), 2);
            }};
}

// Returns a function with its own copies of the color and the size, because the table stores it
// and it is called later.
std::function<void(Canvas&)> scarf(Color color, double size) {
    return [=](Canvas& canvas) {
        canvas.placed({.y = 34, .scale = size}, [&] {
            // The hanging end comes first, in a darker color, so that the band around the neck
            // covers where it starts.
            canvas.body(polygon({{8, 4}, {24, 8}, {22, 40}, {7, 34}}, 5), darker(color, 0.12),
                        {.rim = 2, .depth = 3});
            canvas.body(blob({{-36, -12}, {0, 0}, {36, -12}, {34, 6}, {0, 16}, {-34, 6}}), color,
                        {.rim = 2, .depth = 4});
        });
    };
}

void paintCamera(Canvas& canvas) {
    // The strap goes down to 54, where the camera, painted after it, hides its lower end.
    canvas.line(curve({{-48, 6}, {-24, 44}, {0, 54}, {24, 44}, {48, 6}}), hex(0x6B3F1A), 5);
    canvas.placed({.y = 62}, [&] {
        canvas.body(box(62, 42, 9) + box(22, 12, 4).at(-12, -24), hex(0x37A4F2), {.rim = 3.6, .depth = 5});
        canvas.body(circle(15).at(2, 1), hex(0xEAF2FA), {.rim = 3, .depth = 3});
        canvas.body(circle(9).at(2, 1), hex(0x2B3F66), {.rim = 0, .depth = 2, .gloss = 0.9});
        canvas.fill(circle(3.4).at(22, -13), hex(0xFFD84A));
    });
}

// The points fit shoulders of 108. The belt comes after the straps, and the buckle after the belt,
// so each lies on the one before.
void paintStraps(Canvas& canvas) {
    for (const double side : {-1.0, 1.0})
        canvas.body(polygon({{38, -14}, {62, -4}, {66, 200}, {42, 200}}, 6).sized(side, 1), hex(0x2FA45C),
                    {.rim = 3.4, .depth = 5});
    canvas.body(box(120, 18, 6).at(0, 96), hex(0x2FA45C), {.rim = 3.4, .depth = 4});
    canvas.body(box(24, 26, 6).at(0, 96), hex(0xFFC52E), {.rim = 3, .depth = 4});
}

// Two mirrored halves with a gap between them, through which the belly shows. It is widest at the
// neck, 20 to either side, and narrows to 8 further down.
void paintWaistcoat(Canvas& canvas) {
    for (const double side : {-1.0, 1.0})
        canvas.body(polygon({{20, -4}, {64, 24}, {70, 240}, {6, 240}, {8, 90}}, 8).sized(side, 1),
                    hex(0x8A66C8), {.rim = 4, .depth = 7});
    for (const double y : {112.0, 146.0})
        canvas.body(circle(6).at(-14, y), hex(0xFFC52E), {.rim = 2.4, .depth = 2});
}

void paintVest(Canvas& canvas) {
    for (const double side : {-1.0, 1.0}) {
        canvas.body(polygon({{30, -6}, {84, 20}, {100, 240}, {22, 240}}, 10).sized(side, 1), hex(0xFF8A1C),
                    {.rim = 4, .depth = 8});
        canvas.line(curve({{side * 56, 14}, {side * 60, 230}}), hex(0xFFF3A8), 11);
    }
}

void paintApron(Canvas& canvas) {
    canvas.body(polygon({{-44, 26}, {44, 26}, {62, 260}, {-62, 260}}, 12), WHITE, {.rim = 4, .depth = 8});
    canvas.fill(heart(30).at(0, 74), hex(0xFF6B7E));
}

// The table is built anew with each call. The values of a person follow the fields of Actor in
// their order. Looks are asked for by number, so inserting one before others would shift the
// numbers of those.
std::vector<Actor> actors() {
    using enum Eyes;
    return {
        {"huli",
         headOf(Jewel::RED),
         2.7,
         hex(0xF2442E),
         hex(0xFFF6E6),
         74,
         scarf(hex(0x37A4F2), 1.7),
         {{.forehead = {247, 216}, .rightArm = 24},
          {.forehead = {247, 216}, .eyes = HAPPY, .speaks = true, .tilt = -4, .leftArm = 24, .rightArm = 140},
          {.forehead = {247, 216}, .eyes = WIDE, .speaks = true, .tilt = 3, .leftArm = 70, .rightArm = 70}}},
        {"tuzi",
         headOf(Jewel::PINK),
         2.7,
         hex(0xFF8FC0),
         hex(0xFFF2F7),
         66,
         paintCamera,
         {{.forehead = {238, 175}},
          {.forehead = {238, 175}, .eyes = HAPPY, .speaks = true, .tilt = 5, .leftArm = 120, .rightArm = 120},
          {.forehead = {238, 175}, .eyes = SAD, .tilt = -5},
          {.forehead = {238, 175}, .eyes = ANGRY, .speaks = true, .leftArm = 50, .rightArm = 50}}},
        {"ji",
         headOf(Jewel::YELLOW),
         2.7,
         hex(0xFFC91F),
         hex(0xFFF3B8),
         62,
         scarf(hex(0xF2503C), 1.6),
         {{.forehead = {263, 142}, .tilt = 4},
          {.forehead = {220, 167},
           .eyes = HAPPY,
           .speaks = true,
           .tilt = -8,
           .leftArm = 110,
           .rightArm = 130},
          {.forehead = {277, 173}, .eyes = WIDE, .speaks = true, .tilt = 7, .leftArm = 90, .rightArm = 90},
          {.forehead = {238, 174}, .eyes = ANGRY, .tilt = -3, .leftArm = 40, .rightArm = 40}}},
        {"qingwa",
         headOf(Jewel::GREEN),
         2.7,
         hex(0x58C322),
         hex(0xF4FFB8),
         64,
         {},
         {{.forehead = {265, 169}},
          {.forehead = {272, 160}, .eyes = HAPPY, .speaks = true, .tilt = 6, .rightArm = 130},
          {.forehead = {290, 220}, .eyes = WIDE, .speaks = true, .tilt = 4, .leftArm = 130, .rightArm = 130},
          {.forehead = {250, 165}, .eyes = SHUT, .tilt = -6}}},
        {"xiong",
         headOf(Jewel::PURPLE),
         3.2,
         hex(0x9A55E8),
         hex(0xF6DEFF),
         108,
         paintStraps,
         {{.forehead = {250, 288}},
          {.forehead = {265, 285}, .eyes = HAPPY, .speaks = true, .tilt = 5, .rightArm = 130},
          {.forehead = {263, 280}, .eyes = SAD, .tilt = 7, .leftArm = 10, .rightArm = 10}}},
        {"shanyang",
         goatHead(),
         2.7,
         hex(0xF3EBDD),
         WHITE,
         78,
         paintWaistcoat,
         {{.forehead = {258, 244}, .speaks = true, .rightArm = 135},
          {.forehead = {243, 207}, .eyes = SHUT, .tilt = -8}}},
        {"heiniu",
         bullHead(),
         3.1,
         hex(0x565074),
         hex(0x7D769E),
         112,
         paintVest,
         {{.forehead = {260, 296}, .leftArm = 30, .rightArm = 30},
          {.forehead = {266, 296},
           .eyes = HAPPY,
           .speaks = true,
           .tilt = 4,
           .leftArm = 30,
           .rightArm = 140}}},
        {"zhu",
         pigHead(),
         3.1,
         hex(0xFFB199),
         hex(0xFFCDB8),
         108,
         paintApron,
         {{.forehead = {260, 296}, .eyes = HAPPY, .speaks = true, .leftArm = 24, .rightArm = 130}}},
    };
}
} // namespace

// Looks are counted from 1, so for each name, the numbers from 1 to this count are what paintActor
// accepts. The order is that of the table.
std::vector<ActorLooks> actorLooks() {
    std::vector<ActorLooks> all;
    for (const Actor& actor : actors())
        all.push_back({actor.name, static_cast<int>(actor.looks.size())});
    return all;
}

void paintActor(Canvas& canvas, const std::string& name, int number, bool carries) {
    // Has to be kept while painting, because `actor` refers into it.
    const std::vector<Actor> all = actors();
    // The name has to be one of those from actorLooks.
    const Actor& actor = *std::ranges::find(all, name, &Actor::name);
    // A copy, as the arms may change. A number of 0 or beyond the last look makes `at` throw.
    Look look = actor.looks.at(number - 1);
    // Both arms turn 16 degrees inwards, as if they held something, whatever the look says about
    // them. Eyes, mouth and tilt stay.
    if (carries)
        look.leftArm = look.rightArm = -16;
    paintActor(canvas, actor, look);
}
