/*
 * Paints the six jewels as animal faces, and gives their names, colours and emblems to other
 * painters. A face consists of ears, head, eyes and mouth, drawn around one origin;
 * paintCreaturePart paints one of them, and paintCreature stacks the four that suit a mood. faceOf
 * holds the measures that eyes, mouth and cheeks share, so these stay in line when a face is
 * changed. The colour comes from the JEWELS table, which is looked up by the jewel's number.
 */
#include "art/board/creatures.h"

// The rows must stand in the order of the enum's values, because namesOf takes the value as an
// index. The order of colours in paintAllColors also counts on these positions.
const std::array<JewelNames, 6> JEWELS = {{
    {Jewel::RED, "red", "hong", "yuansu_huli", hex(0xF2442E)},
    {Jewel::GREEN, "green", "lv", "yuansu_qingwa", hex(0x58C322)},
    {Jewel::BLUE, "blue", "lan", "yuansu_hema", hex(0x2F9BF0)},
    {Jewel::YELLOW, "yellow", "huang", "yuansu_xiaoji", hex(0xFFC91F)},
    {Jewel::PURPLE, "purple", "zhi", "yuansu_xiaoxiong", hex(0x9A55E8)},
    {Jewel::PINK, "pink", "fen", "yuansu_tuzi", hex(0xFF8FC0)},
}};

// Gives a reference into the table, so nothing is copied. The index isn't checked: a value outside
// the six rows would read beyond the array.
const JewelNames& namesOf(Jewel jewel) {
    return JEWELS[static_cast<std::size_t>(jewel)];
}

// The outlines are drawn about 1 wide and scaled last, so rounded corners and shifts grow along
// with them. The fox's triangle at size 17, for example, is 17 wide and reaches from about -6.5 to
// 8.5 in height. A value without a case gives an empty shape.
Shape emblem(Jewel jewel, double size) {
    switch (jewel) {
    case Jewel::RED:
        return polygon({{-0.5, -0.38}, {0.5, -0.38}, {0, 0.5}}, 0.14).sized(size);
    case Jewel::GREEN:
        return circle(0.46).sized(size);
    case Jewel::BLUE:
        return box(0.84, 0.84, 0.16).sized(size);
    case Jewel::YELLOW:
        return star(5, 0.56, 0.3, 0.1).at(0, 0.03).sized(size);
    case Jewel::PURPLE:
        return polygon({{0, -0.52}, {0.46, -0.26}, {0.46, 0.26}, {0, 0.52}, {-0.46, 0.26}, {-0.46, -0.26}},
                       0.08)
            .sized(size);
    case Jewel::PINK:
        return heart(1.04).sized(size);
    }
    return {};
}

void paintEmblem(Canvas& canvas, Jewel jewel, double size) {
    const Color color = namesOf(jewel).color;
    const Shape sign = emblem(jewel, size);
    // Half of this line disappears under the fill, so the dark edge stands out by a tenth of the
    // size.
    canvas.line(sign, darker(color, 0.7), size * 0.2);
    canvas.fill(sign, Paint::down(-size / 2, WHITE, size / 2, lighter(color, 0.6)));
}

// Fills any shape with a wheel of the six jewel colours. The blades reach at least 48 points from
// the middle; a shape that goes further would show white beyond them.
void paintAllColors(Canvas& canvas, const Shape& shape, double time) {
    canvas.line(shape, hex(0x59307A), 4);
    canvas.within(shape, [&] {
        // The blades are about 29 degrees wide at their outer end but stand 30 apart; white fills
        // the narrow gaps.
        canvas.fill(shape, WHITE);
        // Positions in JEWELS: red, yellow, blue, green, purple, pink. Twelve blades go through
        // them twice, so equal colours lie opposite each other.
        constexpr std::size_t ORDER[] = {0, 3, 2, 1, 4, 5};
        for (int i = 0; i < 12; ++i) {
            // The blades are bent, so that the player can see them turning.
            Shape blade;
            blade.moveTo(0, 0)
                .curveTo(12, -14, 22, -22, 20, -44)
                .lineTo(46, -34)
                .curveTo(36, -16, 16, -6, 0, 0)
                .close();
            canvas.fill(blade.turned(i * 30 + time * 60), lighter(JEWELS[ORDER[i % 6]].color, 0.12));
        }
    });
    canvas.innerShade(shape, clear(hex(0x3B1466), 0.6), -3, -4, 4);
    canvas.innerShade(shape, clear(WHITE, 0.8), 1.2, 1.8, 1.5);
}

// The place and size of the right eye, then the place and width of the mouth. The left eye is
// mirrored from it by paintEyes, so eye.x must be positive.
Face faceOf(Jewel jewel) {
    switch (jewel) {
    case Jewel::RED:
        return {{13.5, 0}, 6.6, {0, 23}, 8};
    case Jewel::GREEN:
        return {{17, -18}, 7.4, {0, 10}, 30};
    case Jewel::BLUE:
        return {{13.5, -13}, 6.4, {0, 20}, 22};
    case Jewel::YELLOW:
        return {{14.5, 0}, 6.8, {0, 12}, 12};
    case Jewel::PURPLE:
        return {{14.5, -3}, 6.4, {0, 17}, 9};
    case Jewel::PINK:
        return {{14, 6}, 6.6, {0, 20}, 8};
    }
    return {};
}

namespace {
constexpr Color CREAM = hex(0xFFF6E6);
constexpr Solid PLUMP = {.rim = 1.8, .depth = 5, .gloss = 0.75};

void paintEars(Canvas& canvas, Jewel jewel, Color color) {
    // Takes the right ear and its inside and paints both sides, the left one by a width of -1. The
    // inside has to follow the body, which would cover it.
    const auto pair = [&](const Shape& ear, const Shape& inside, Color insideColor) {
        for (const double side : {-1.0, 1.0}) {
            canvas.body(ear.sized(side, 1), color, {.rim = 1.8, .depth = 4});
            canvas.fill(inside.sized(side, 1), insideColor);
            canvas.innerShade(inside.sized(side, 1), darker(clear(insideColor, 0.5), 0.6), 1, 2, 1.5);
        }
    };
    switch (jewel) {
    case Jewel::RED:
        pair(polygon({{6, -14}, {29, -37}, {34, 0}}, 7), polygon({{14, -15}, {26, -30}, {29, -9}}, 5),
             hex(0x6E1F22));
        break;
    case Jewel::BLUE:
        pair(ellipse(7.5, 8).at(23, -28), ellipse(4, 4.5).at(23, -28), hex(0xFF9DB8));
        break;
    case Jewel::YELLOW:
        // The chick has a tuft instead of ears. The upright feather comes last and covers the
        // roots of the slanting two.
        canvas.body(leaf(10, 18).turned(-26).at(-5, -26), color, {.rim = 1.8, .depth = 3});
        canvas.body(leaf(10, 18).turned(30).at(6, -26), color, {.rim = 1.8, .depth = 3});
        canvas.body(leaf(10, 20).at(0, -27), color, {.rim = 1.8, .depth = 3});
        break;
    case Jewel::PURPLE:
        pair(circle(12).at(23, -22), circle(7).at(23, -22), hex(0xF3B6F2));
        break;
    case Jewel::PINK:
        pair(ellipse(9, 19).turned(10).at(14, -19), ellipse(4.6, 13).turned(10).at(14, -19), hex(0xFFE3EE));
        break;
    case Jewel::GREEN:
        break; // this animal's eyes are in bumps on its head
    }
}

void paintHead(Canvas& canvas, Jewel jewel, Color color) {
    switch (jewel) {
    case Jewel::RED: {
        const Shape head = twin({{0, -20}, {18, -19}, {31, -7}, {34, 8}, {20, 23}, {8, 33}, {0, 35}});
        canvas.body(head, color, PLUMP);
        // Half of the cream face, made a little too large: it crosses the middle by 2, so that its
        // mirror image leaves no gap, and goes beyond the head, where it is cut off.
        const Shape cheek =
            blob({{0, 17}, {14, 12}, {26, 7}, {37, 5}, {28, 26}, {8, 40}, {-2, 40}, {-2, 24}});
        canvas.within(head, [&] { canvas.fill(cheek + cheek.mirrored(), CREAM); });
        // The cream is flat and lies over the shading of the head, so the edge is shaded once
        // more.
        canvas.innerShade(head, clear(hex(0x8A3A20), 0.35), -2, -3, 3);
        break;
    }
    case Jewel::GREEN: {
        // The bumps for the eyes belong to the outline of the head; they peak near x 18, just
        // above the eyes that faceOf puts at 17. Move both together.
        const Shape head =
            twin({{0, -18}, {8, -27}, {18, -32}, {29, -27}, {31, -14}, {36, 4}, {32, 21}, {17, 30}, {0, 32}});
        canvas.body(head, color, PLUMP);
        canvas.soft(ellipse(20, 8).at(0, 24), clear(hex(0xF4FFB8), 0.75), 2.5);
        break;
    }
    case Jewel::BLUE: {
        const Shape head = twin({{0, -30}, {18, -29}, {28, -20}, {31, 0}, {35, 16}, {28, 31}, {0, 34}});
        canvas.body(head, color, PLUMP);
        const Shape muzzle = ellipse(30, 17.5).at(0, 15);
        canvas.soft(muzzle.at(0, 1.5), clear(hex(0x0B3C86), 0.45), 2);
        canvas.body(muzzle, hex(0x9ED8FF), {.rim = 0, .depth = 4});
        for (const double x : {-10.0, 10.0})
            canvas.fill(ellipse(3.4, 4.2).at(x, 7), hex(0x1F5FA8));
        break;
    }
    case Jewel::YELLOW: {
        const Shape head = twin({{0, -25}, {16, -23}, {30, -9}, {35, 10}, {27, 28}, {0, 35}});
        canvas.body(head, color, PLUMP);
        break;
    }
    case Jewel::PURPLE: {
        const Shape head = twin({{0, -27}, {18, -24}, {32, -7}, {33, 12}, {20, 30}, {0, 34}});
        canvas.body(head, color, PLUMP);
        canvas.body(ellipse(16, 12).at(0, 16), hex(0xF6DEFF), {.rim = 0, .depth = 3});
        break;
    }
    case Jewel::PINK: {
        const Shape head = twin({{0, -11}, {18, -10}, {32, 4}, {33, 18}, {22, 32}, {0, 35}});
        canvas.body(head, color, PLUMP);
        canvas.body(ellipse(13, 9).at(0, 22), hex(0xFFF2F7), {.rim = 0, .depth = 2.5});
        break;
    }
    }
    // Warm cheeks make every face friendly.
    const Face face = faceOf(jewel);
    // The fox has cream cheeks and the hippo a broad muzzle where the blush would lie, so they go
    // without.
    if (jewel != Jewel::RED && jewel != Jewel::BLUE) {
        // The blush lies 10 below the eyes, for example at y 16 for the rabbit. The frog's eyes
        // are at -18, which would put it at -8, far too high, so it has a fixed place.
        const double y = jewel == Jewel::GREEN ? 7 : face.eye.y + 10;
        for (const double side : {-1.0, 1.0})
            canvas.soft(ellipse(5, 3.6).at(side * 24, y), clear(hex(0xFF4E5E), 0.5), 1.5);
    }
}

void paintEyes(Canvas& canvas, Jewel jewel, CreaturePart part) {
    const Face face = faceOf(jewel);
    const double size = face.eyeSize;
    for (const double side : {-1.0, 1.0}) {
        const double x = face.eye.x * side;
        const double y = face.eye.y;
        if (part == CreaturePart::EYES_SHUT) {
            // The arc is the lower part of a circle, moved up by 0.4 of the eye's size so that the
            // closed lid lies near the middle of the open eye.
            canvas.line(arc(size, 20, 160).at(x, y - size * 0.4), INK, 2.4);
            continue;
        }
        // The frog has white eyeballs in every open look, the others only when wild. For the frog
        // the radius is 7.4 * 1.25 = 9.25.
        const bool bulging = jewel == Jewel::GREEN || part == CreaturePart::EYES_WILD;
        if (bulging)
            canvas.body(circle(size * 1.25).at(x, y), WHITE, {.rim = 0.8, .depth = 2});
        if (part == CreaturePart::EYES_WILD) {
            // Small pupils, moved 1 point towards the nose, and a brow that falls towards it make
            // the wild look.
            canvas.fill(circle(size * 0.55).at(x - side, y + 0.5), INK);
            canvas.line(
                curve({{x - side * size * 1.1, y - size * 1.25}, {x + side * size * 1.3, y - size * 2}}), INK,
                3);
            continue;
        }
        const Shape pupil = ellipse(size * 0.86, size).at(x, y);
        canvas.fill(pupil, Paint::down(y - size, hex(0x2A1520), y + size, hex(0x6B3B4A)));
        // The highlights aren't mirrored: light falls on both eyes from the upper left.
        canvas.fill(circle(size * 0.36).at(x - size * 0.28, y - size * 0.42), WHITE);
        canvas.fill(circle(size * 0.18).at(x + size * 0.32, y + size * 0.42), clear(WHITE, 0.85));
    }
}

void paintMouth(Canvas& canvas, Jewel jewel, bool open) {
    const Face face = faceOf(jewel);
    const double y = face.mouth.y;
    const double half = face.mouthWidth / 2;
    if (jewel == Jewel::YELLOW) {
        const Color beak = hex(0xFF8A1C);
        // The lower beak is painted first, so that the upper one covers the place where they meet.
        if (open)
            canvas.body(polygon({{-6, y + 2}, {6, y + 2}, {0, y + 12}}, 3), hex(0xC2431B),
                        {.rim = 1.2, .depth = 1.5});
        canvas.body(polygon({{-8, y - 2}, {0, y - 6}, {8, y - 2}, {0, y + 6}}, 3), beak,
                    {.rim = 1.3, .depth = 2});
        return;
    }
    const bool nose = jewel == Jewel::RED || jewel == Jewel::PURPLE || jewel == Jewel::PINK;
    if (open) {
        // Here width counts from the middle to one corner. Small mouths are raised to 7, or they
        // would hardly seem open: the fox has 8 / 2 = 4 and gets 7, the frog keeps 15.
        const double width = std::max(half, 7.0);
        const Shape mouth = blob({{-width, y + 1},
                                  {0, y + 3},
                                  {width, y + 1},
                                  {width * 0.65, y + 9},
                                  {0, y + 11},
                                  {-width * 0.65, y + 9}});
        canvas.fill(mouth, hex(0x7A1F2E));
        // The tongue is centred on the lower lip, and clipping leaves only its upper part.
        canvas.within(mouth, [&] { canvas.fill(ellipse(width * 0.7, 4).at(0, y + 11), hex(0xFF7A86)); });
    } else if (nose) {
        // Two arcs side by side meet below the nose, each as wide as mouthWidth, so the closed
        // mouth is twice that: for the fox it runs from about -8 to 8.
        canvas.line(arc(half, 10, 170).at(-half, y + 1), INK, 1.9);
        canvas.line(arc(half, 10, 170).at(half, y + 1), INK, 1.9);
    } else {
        // The frog and the hippo have one wide smile, whose depth follows its width: for the frog
        // the middle hangs 15 * 0.42 = 6.3 below the corners.
        canvas.line(curve({{-half, y},
                           {-half * 0.5, y + half * 0.33},
                           {0, y + half * 0.42},
                           {half * 0.5, y + half * 0.33},
                           {half, y}}),
                    darker(namesOf(jewel).color, 0.95), 2.4);
    }
    // The nose comes last because it covers the point where the arcs meet, or the upper edge of
    // the open mouth.
    if (nose) {
        const Color color = jewel == Jewel::PINK ? hex(0xF0457F) : INK;
        const Shape tip = polygon({{-5, y - 6}, {5, y - 6}, {0, y + 1.5}}, 3);
        canvas.fill(tip, color);
        canvas.fill(ellipse(1.6, 1).at(-1.6, y - 4.4), clear(WHITE, 0.7));
    }
}
} // namespace

void paintCreaturePart(Canvas& canvas, Jewel jewel, CreaturePart part) {
    const Color color = namesOf(jewel).color;
    switch (part) {
    case CreaturePart::EARS:
        return paintEars(canvas, jewel, color);
    case CreaturePart::HEAD:
        return paintHead(canvas, jewel, color);
    case CreaturePart::EYES:
    case CreaturePart::EYES_SHUT:
    case CreaturePart::EYES_WILD:
        return paintEyes(canvas, jewel, part);
    case CreaturePart::MOUTH:
    case CreaturePart::MOUTH_OPEN:
        return paintMouth(canvas, jewel, part == CreaturePart::MOUTH_OPEN);
    }
}

// The order matters: the head hides the roots of the ears, and eyes and mouth lie on the head.
void paintCreature(Canvas& canvas, Jewel jewel, Mood mood) {
    paintCreaturePart(canvas, jewel, CreaturePart::EARS);
    paintCreaturePart(canvas, jewel, CreaturePart::HEAD);
    paintCreaturePart(canvas, jewel,
                      mood == Mood::CALM     ? CreaturePart::EYES
                      : mood == Mood::ASLEEP ? CreaturePart::EYES_SHUT
                                             : CreaturePart::EYES_WILD);
    // Only the wild mood opens the mouth; a sleeping creature keeps the same mouth as a calm one.
    paintCreaturePart(canvas, jewel, mood == Mood::WILD ? CreaturePart::MOUTH_OPEN : CreaturePart::MOUTH);
}
