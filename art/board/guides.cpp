// The parts of the fox and his friend, the bear, who explain the game, and their speech bubble. The layouts
// skeletons/guide/fox and friend put these parts together and move them.
#include "art/board/creatures.h"
#include "art/kit/sheet.h"

namespace {
// Applies to the face pictures alone, through addFace; bodies, arms and the tail are drawn at
// their final size. A change therefore shifts the balance between face and body. A face picture of
// 130 points has room for 130 / 1.5, about 86, units of creature drawing.
constexpr double SCALE = 1.5; // compared with the jewel with the same face

// The face and coat come from the jewel; the scarf's colour and the happy eyes are drawn here. So
// `eye` has to agree with the place where paintCreaturePart puts that jewel's eyes, or they jump
// when a layout swaps the pictures.
struct Speaker {
    const char* name;
    Jewel jewel;
    Point eye; // the jewel's right eye
    Color scarf;
};
constexpr Speaker SPEAKERS[] = {{"fox", Jewel::RED, {13.5, 0}, hex(0x2FA64B)},
                                {"bear", Jewel::PURPLE, {14.5, -3}, hex(0xFFB21F)}};

void paintBody(Canvas& canvas, const Speaker& speaker) {
    const Color coat = namesOf(speaker.jewel).color;
    // The feet come before the body, which hides their upper part. They reach down to 36 + 8 = 44,
    // the body only to 39.
    for (const double side : {-1.0, 1.0})
        canvas.body(ellipse(13, 8).at(side * 15, 36), darker(coat, 0.2), {.rim = 2.4, .depth = 3});
    const Shape body = twin({{0, -38}, {17, -34}, {29, -6}, {31, 18}, {20, 36}, {0, 39}});
    canvas.body(body, coat, {.rim = 2.6, .depth = 7, .gloss = 0.3});
    canvas.within(body, [&] { canvas.fill(ellipse(17, 24).at(0, 14), hex(0xFFF6E6)); });
    // The scarf distinguishes them from the jewels.
    canvas.body(polygon({{7, -20}, {19, -17}, {20, 6}, {8, 4}}, 3), darker(speaker.scarf, 0.1),
                {.rim = 2.2, .depth = 3});
    // Painted after the hanging end, whose top at about -20 disappears under this band.
    canvas.body(blob({{-26, -31}, {0, -25}, {26, -31}, {25, -18}, {0, -10}, {-25, -18}}), speaker.scarf,
                {.rim = 2.4, .depth = 4});
}

// The shoulder is at the picture's upper edge.
void paintArm(Canvas& canvas, const Speaker& speaker) {
    const Color coat = namesOf(speaker.jewel).color;
    canvas.body(blob({{0, -24}, {8, -18}, {10, 6}, {7, 20}, {-6, 20}, {-9, 4}, {-8, -18}}), coat,
                {.rim = 2.4, .depth = 4});
    // The clip covers y from 8 to 24 and the ellipse y from 6 to 24, so its top is cut off to a
    // nearly straight edge.
    canvas.within(box(30, 16, 4).at(0, 16),
                  [&] { canvas.body(ellipse(8, 9).at(0, 15), hex(0x6E1F22), {.rim = 2, .depth = 3}); });
}

// The tail is fixed at its lower left end.
void paintTail(Canvas& canvas) {
    const Shape tail =
        blob({{-30, 26}, {-6, 22}, {14, 4}, {16, -20}, {26, -34}, {38, -14}, {34, 14}, {10, 36}, {-18, 36}});
    // The coat has to stay the one that SPEAKERS gives the fox, as the tail is a separate picture.
    canvas.body(tail, namesOf(Jewel::RED).color, {.rim = 2.6, .depth = 7});
    canvas.within(tail, [&] { canvas.fill(circle(20).at(27, -28), hex(0xFFF6E6)); });
}

void paintHappyEyes(Canvas& canvas, const Speaker& speaker) {
    // The angles lie evenly around 270, so the same arc fits both eyes and only x changes its
    // sign.
    for (const double side : {-1.0, 1.0})
        canvas.line(arc(6.5, 195, 345).at(side * speaker.eye.x, speaker.eye.y + 3), INK, 3);
}

// The upper left corner points to the speaker.
void paintBubble(Canvas& canvas) {
    // A margin of 12 points on each side holds the shadow, which is shifted by 5 and blurred. The
    // inner box is 18 points smaller, which leaves a blue border 9 points wide.
    const Shape outside = box(canvas.width() - 24, canvas.height() - 24, 34);
    canvas.soft(outside.at(0, 5), hex(0x0C1E40, 0.5), 5);
    canvas.body(outside, hex(0x4FA8E8), {.rim = 3, .depth = 5});
    const Shape inside = box(canvas.width() - 42, canvas.height() - 42, 26);
    canvas.fill(inside, Paint::down(-canvas.height() / 2, hex(0xFFFBF0), canvas.height() / 2, hex(0xFFEFD0)));
    canvas.innerShade(inside, hex(0x8A5426, 0.35), 0, 3, 3);
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "skeletons/guide/";
    Sheet sheet(folder, base + "guide");
    for (const Speaker& speaker : SPEAKERS) {
        const std::string prefix = base + speaker.name;
        // The painters hold references to loop variables, so sheet.add has to be done with them
        // before it returns.
        const auto addFace = [&](const char* part, const Sheet::Painter& painter) {
            sheet.add(prefix + part + ".png", 130, 130,
                      [&](Canvas& canvas) { canvas.placed({.scale = SCALE}, [&] { painter(canvas); }); });
        };
        const struct {
            const char* name;
            CreaturePart part;
        } parts[] = {{"Ears", CreaturePart::EARS},   {"Head", CreaturePart::HEAD},
                     {"Eyes", CreaturePart::EYES},   {"EyesShut", CreaturePart::EYES_SHUT},
                     {"Mouth", CreaturePart::MOUTH}, {"MouthOpen", CreaturePart::MOUTH_OPEN}};
        for (const auto& [name, part] : parts)
            addFace(name, [&](Canvas& canvas) { paintCreaturePart(canvas, speaker.jewel, part); });
        // Not in the table above, because these eyes need the speaker and not just a CreaturePart.
        addFace("EyesHappy", [&](Canvas& canvas) { paintHappyEyes(canvas, speaker); });
        sheet.add(prefix + "Body.png", 80, 100, [&](Canvas& canvas) { paintBody(canvas, speaker); });
        sheet.add(prefix + "Arm.png", 34, 56, [&](Canvas& canvas) { paintArm(canvas, speaker); });
    }
    sheet.add(base + "foxTail.png", 96, 88, paintTail);
    savePicture(folder, "ui/guide/bubble.png", 700, 272, paintBubble);
}
