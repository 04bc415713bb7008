// The parts of the chick that watches a level from above the board. Its layout,
// armatures/xiaoji/xiaoji3, puts them together and moves them.
#include "art/board/creatures.h"
#include "art/kit/sheet.h"

namespace {
// The wing uses a darker shade of this. The face parts don't take it, as they are painted as parts
// of the yellow jewel, so changing it here alone can make head and body differ.
constexpr Color YELLOW = hex(0xFFC91F);
constexpr Color ORANGE = hex(0xFF8A1C);
constexpr double SCALE = 1.22; // compared with the jewel with the same face

// The whole canvas is enlarged around the painter of a jewel's face, so the chick gets the same
// features without a second drawing of them.
void paintPart(Canvas& canvas, CreaturePart part) {
    canvas.placed({.scale = SCALE}, [&] { paintCreaturePart(canvas, Jewel::YELLOW, part); });
}

void paintBody(Canvas& canvas) {
    // The points run down one side only, from the middle line at the top back to the middle line
    // at the bottom.
    const Shape body = twin({{0, -26}, {16, -22}, {28, 0}, {25, 22}, {0, 30}});
    canvas.body(body, YELLOW, {.rim = 2.2, .depth = 6});
    canvas.soft(ellipse(15, 15).at(0, 10), hex(0xFFF3B8, 0.9), 4);
}

// The scarf distinguishes the chick from the jewels.
void paintScarf(Canvas& canvas) {
    // The tail comes first, so that the band and its soft shadow lie over the tail's upper end and
    // it seems to hang from the knot.
    const Shape tail = polygon({{12, 2}, {25, 6}, {22, 28}, {10, 24}}, 4);
    canvas.body(tail, hex(0xE23B3B), {.rim = 2, .depth = 3});
    const Shape band = blob({{-28, -7}, {0, -1}, {28, -7}, {26, 7}, {0, 13}, {-26, 7}});
    canvas.soft(band.at(0, 3), clear(INK, 0.3), 2);
    canvas.body(band, hex(0xF2503C), {.rim = 2.2, .depth = 4});
    canvas.line(curve({{-20, 3}, {0, 8}, {20, 3}}), hex(0xFFD9A0), 2.6);
}

// The shoulder is at the picture's upper edge.
void paintWing(Canvas& canvas) {
    const Shape wing = blob({{0, -19}, {9, -12}, {12, 4}, {6, 17}, {1, 12}, {-4, 18}, {-9, 8}, {-8, -10}});
    canvas.body(wing, darker(YELLOW, 0.08), {.rim = 2.2, .depth = 4});
    canvas.line(curve({{-1, 2}, {1, 10}}) + curve({{5, 1}, {6, 9}}), hex(0xB97A0A, 0.6), 1.8);
}

void paintFoot(Canvas& canvas) {
    const Shape foot =
        blob({{-4, -7}, {4, -7}, {8, 0}, {15, 4}, {10, 8}, {0, 7}, {-10, 8}, {-14, 4}, {-7, 0}});
    canvas.body(foot, ORANGE, {.rim = 2, .depth = 2.5});
}

// Expressions that jewels don't have. The eyes are in the same places as on a jewel.
void paintEyes(Canvas& canvas, const std::function<void(double side)>& paintEye) {
    // The distance from the middle is multiplied by SCALE because the painter's own scale applies
    // only around each eye: 14.5 * 1.22 puts them at about 17.7 on either side. The painter gets
    // side, -1 for left and 1 for right, to mirror what differs.
    for (const double side : {-1.0, 1.0})
        canvas.placed({.x = side * 14.5 * SCALE, .scale = SCALE}, [&] { paintEye(side); });
}

// The guitar is drawn upright and turned as a whole. The neck reaches down to y = -12 and the
// corpus begins at -21, so the corpus must be painted later to hide the joint. The strings come
// last and end on the bridge at y = 15.
void paintGuitar(Canvas& canvas) {
    canvas.placed({.degrees = -62}, [&] {
        canvas.body(box(9, 56, 2.5).at(0, -40), hex(0x8A5426), {.rim = 2, .depth = 2});
        canvas.body(box(14, 15, 4).at(0, -70), hex(0x6B3F1A), {.rim = 2, .depth = 2});
        const Shape corpus = twin({{0, -21}, {13, -17}, {12, -3}, {21, 10}, {15, 25}, {0, 29}});
        canvas.soft(corpus.at(2, 4), clear(INK, 0.35), 3);
        canvas.body(corpus, hex(0xE8893A), {.rim = 2.6, .depth = 6, .gloss = 0.5});
        canvas.fill(circle(7.5).at(0, -2), hex(0x5A2A10));
        canvas.body(box(17, 4.5, 2).at(0, 15), hex(0x6B3F1A), {.rim = 1.2, .depth = 1});
        for (const double x : {-2.6, 0.0, 2.6})
            canvas.line(curve({{x, -66}, {x, 15}}), hex(0xFFF3D8), 0.9);
    });
}

void paintNote(Canvas& canvas) {
    const Shape line = curve({{5, 9}, {5, -13}}) + curve({{5, -13}, {13, -6}});
    const Shape head = ellipse(6.5, 5).turned(-20).at(0, 10);
    // The white lines are wider than the violet ones on top, which leaves a white edge of 2 beside
    // the stem: (8 - 4) / 2.
    canvas.line(line, WHITE, 8);
    canvas.line(head, WHITE, 5);
    canvas.line(line, hex(0x7A3FD0), 4);
    canvas.fill(head, hex(0x7A3FD0));
}

void paintPuff(Canvas& canvas) {
    const Shape cloud = circle(8).at(-6, 3) + circle(10).at(4, -1) + circle(6).at(12, 5);
    canvas.line(cloud, hex(0xB9A9A0), 3);
    // The fill has to follow the line, because it covers the parts of the three outlines that run
    // through the inside of the cloud.
    canvas.fill(cloud, hex(0xFFFDF8));
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "armatures/xiaoji/";
    Sheet sheet(folder, base + "xiaoji");
    const auto add = [&](const std::string& name, double width, double height,
                         const Sheet::Painter& painter) {
        sheet.add(base + name + ".png", width, height, painter);
    };
    // Faces all get the same picture size, so the layout can lay eyes, beak and blush over the
    // head without an offset for each.
    const auto addFace = [&](const std::string& name, const Sheet::Painter& painter) {
        add(name, 110, 110, painter);
    };
    // The chick's names for the parts of a creature: the ears serve as its crest and the mouth as
    // its beak.
    const struct {
        const char* name;
        CreaturePart part;
    } parts[] = {{"crest", CreaturePart::EARS},          {"head", CreaturePart::HEAD},
                 {"eyes", CreaturePart::EYES},           {"eyesShut", CreaturePart::EYES_SHUT},
                 {"eyesAngry", CreaturePart::EYES_WILD}, {"beak", CreaturePart::MOUTH},
                 {"beakOpen", CreaturePart::MOUTH_OPEN}};
    // Each painter refers to its entry in parts, so it has to be run while that table still
    // exists.
    for (const auto& [name, part] : parts)
        addFace(name, [&](Canvas& canvas) { paintPart(canvas, part); });
    // With y pointing down, 195 to 345 degrees passes over the top, so each eye is an arch. Both
    // look alike and side isn't needed.
    addFace("eyesHappy", [](Canvas& canvas) {
        paintEyes(canvas, [&](double) { canvas.line(arc(6.5, 195, 345).at(0, 4), INK, 3.4); });
    });
    // Multiplying by -side points towards the middle. The pupils sit 3 inwards, and the inner end
    // of each brow is higher, at -16 against -12 outside, which gives the worried look.
    addFace("eyesScared", [](Canvas& canvas) {
        paintEyes(canvas, [&](double side) {
            canvas.body(circle(9.5), WHITE, {.rim = 1.6, .depth = 1.5});
            canvas.fill(circle(3).at(-side, 0), INK);
            canvas.line(curve({{-side * 6, -16}, {side * 6, -12}}), INK, 2.8);
        });
    });
    // Here the arc runs from 15 to 165 degrees, through the bottom, so the lids hang down. The
    // brows slope more steeply than those of the scared eyes: 6 over a width of 14.
    addFace("eyesSad", [](Canvas& canvas) {
        paintEyes(canvas, [&](double side) {
            canvas.line(arc(7, 15, 165).at(0, -3), INK, 3.2);
            canvas.line(curve({{-side * 7, -14}, {side * 7, -8}}), INK, 2.8);
        });
    });
    addFace("eyesLove", [](Canvas& canvas) {
        paintEyes(canvas, [&](double) {
            canvas.line(heart(17), WHITE, 4);
            canvas.body(heart(17), hex(0xFF3F6E), {.rim = 1.4, .depth = 2, .gloss = 0.7});
        });
    });
    // The cheeks borrow the eyes' positions and go 9 outwards and 11 down from there, in units
    // enlarged by SCALE.
    addFace("blush", [](Canvas& canvas) {
        paintEyes(canvas, [&](double side) {
            canvas.soft(ellipse(9, 5.5).at(side * 9, 11), hex(0xFF3A4E, 0.85), 2.5);
        });
    });
    addFace("anger", [](Canvas& canvas) { // shown above the head
        canvas.placed({.scale = SCALE}, [&] {
            // The colour fades to nothing at y = 5, just before the shape ends at 6, so no hard
            // lower edge shows on the face.
            canvas.fill(twin({{0, -25}, {16, -23}, {30, -9}, {33, 2}, {0, 6}}),
                        Paint::down(-25, hex(0xFF2A1A, 0.75), 5, hex(0xFF2A1A, 0)));
        });
    });
    // A picture must be larger than its outline to leave room for the rim and soft edges. The
    // foot, for example, is 29 by 15 and gets 38 by 24.
    add("body", 70, 72, paintBody);
    add("scarf", 70, 50, paintScarf);
    add("wing", 34, 46, paintWing);
    add("foot", 38, 24, paintFoot);
    add("guitar", 160, 110, paintGuitar);
    add("note", 36, 40, paintNote);
    add("puff", 44, 32, paintPuff);
    add("shadow", 90, 20, [](Canvas& canvas) { canvas.soft(ellipse(36, 5), hex(0x102040, 0.45), 3); });
    add("heart", 60, 56, [](Canvas& canvas) {
        canvas.body(heart(46), hex(0xFF4F7E), {.rim = 2.6, .depth = 5, .gloss = 0.8});
    });
    add("star", 44, 44, [](Canvas& canvas) {
        canvas.body(star(5, 18, 9, 4), hex(0xFFD84A), {.rim = 2.2, .depth = 3, .gloss = 0.6});
    });
    add("drop", 24, 32, [](Canvas& canvas) {
        canvas.body(drop(15, 23), hex(0x6FD0FF), {.rim = 1.8, .depth = 2.5, .gloss = 0.8});
    });
    add("alarm", 30, 56, [](Canvas& canvas) {
        const Shape mark = polygon({{-6, -22}, {6, -22}, {3.5, 6}, {-3.5, 6}}, 3) + circle(5).at(0, 17);
        // Three layers make two edges: the red fill, a dark ring 2 wide around it, and a white
        // ring 2 wide outside that.
        canvas.line(mark, WHITE, 8);
        canvas.line(mark, hex(0x8A1F12), 4);
        canvas.fill(mark, hex(0xFF4A2E));
    });
}
