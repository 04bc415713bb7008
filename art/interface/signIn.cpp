// The week of the daily sign-in: the path from cloud to cloud, the bird that flies along it, and the glass
// ball with the gift for the whole week.
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/motion.h"
#include "art/kit/sheet.h"

namespace {

constexpr Color SKY_BLUE = hex(0x8FD4FA);

// ---- The way ----

// The clouds are placed along this path by the layout ui/signIn/signInUI_new.
void paintWay(Canvas& canvas) {
    const Shape field = box(canvas.width() - 8, canvas.height() - 8, 30);
    // The line comes before the fill, which covers its inner half. Of the 6 units, 3 remain
    // visible around the field.
    canvas.line(field, hex(0x5FA9D8), 6);
    canvas.fill(field, Paint::down(-260, hex(0x7CCBF8), 260, hex(0xD8F3FF)));
    // The hills are drawn out to 330 at the sides and 340 below, beyond the field. Clipping gives
    // them the rounded corners of the field.
    canvas.within(field, [&] {
        canvas.soft(circle(60).at(230, -214), hex(0xFFF3B0, 0.9), 26);
        canvas.fill(circle(34).at(230, -214), hex(0xFFE98A));
        // Only the first entry names its type, and the others take it from there, so it must stay
        // written out.
        for (const Point cloud : {Point{-210, -214}, {40, -232}, {-60, 26}, {240, 46}})
            canvas.soft(ellipse(46, 13).at(cloud.x, cloud.y) + ellipse(25, 17).at(cloud.x + 8, cloud.y - 8),
                        clear(WHITE, 0.65), 3);
        canvas.fill(
            blob({{-330, 200}, {-180, 160}, {0, 208}, {160, 176}, {330, 214}, {330, 340}, {-330, 340}}),
            hex(0x9ADB62));
        // The nearer, darker hill is painted over the farther one.
        canvas.fill(blob({{-330, 236}, {-150, 222}, {60, 250}, {330, 232}, {330, 340}, {-330, 340}}),
                    hex(0x74C447));
        const auto dot = [&](double x, double y) {
            canvas.fill(circle(7.5).at(x, y + 1), hex(0x3F8FC8, 0.35));
            canvas.fill(circle(6.5).at(x, y), WHITE);
        };
        // The upper row runs to the right and stops at 192, because the bend sets its own first
        // dot at the height of this row.
        for (double x = -216; x < 216; x += 24)
            dot(x, -96);
        // The bend leads from the upper row at y = -96 to the lower one at 146, while its base
        // moves from x = 216 to 156, where the lower row starts. The hill adds the sideways curve.
        // If one row is moved, these numbers have to follow.
        for (double time = 0; time < 1; time += 0.09)
            dot(216 - 60 * time + 46 * hill(time), -96 + 242 * time);
        // The lower row runs back to the left, with dots from 156 to -132.
        for (double x = 156; x > -156; x -= 24)
            dot(x, 146);
    });
}

void paintCloud(Canvas& canvas, Color color) {
    // The parts are joined before painting, so the cloud gets one outline and one shadow instead
    // of a rim around each circle.
    const Shape cloud =
        ellipse(54, 17).at(0, 8) + circle(20).at(-22, -2) + circle(25).at(6, -6) + circle(15).at(32, 2);
    canvas.soft(cloud.at(0, 7), hex(0x1D4F94, 0.35), 4);
    canvas.body(cloud, color, {.rim = 2.4, .depth = 6});
}

void paintGiftBox(Canvas& canvas, Color color) {
    const Shape frame = circle(40);
    canvas.soft(frame.at(0, 5), clear(INK, 0.35), 4);
    canvas.body(frame, color, {.rim = 2.6, .depth = 5, .gloss = 0.5});
    // The pale disc leaves a ring of 7 units in the colour of the box.
    canvas.fill(circle(33), Paint::down(-33, hex(0xFFFDF4), 33, hex(0xFFEFC8)));
}

// ---- The bird, which looks to the right ----

void paintBird(Canvas& canvas) {
    const Color blue = hex(0x3F9DF0);
    // The tail and the legs are painted before the body, which hides their inner ends. The wing is
    // not part of this picture; it is saved on its own.
    const Shape tail = blob({{-24, 6}, {-44, -6}, {-42, 4}, {-46, 12}, {-34, 16}, {-22, 16}});
    canvas.body(tail, darker(blue, 0.2), {.rim = 2.2, .depth = 3});
    canvas.line(curve({{-4, 24}, {-5, 35}}) + curve({{8, 24}, {9, 35}}), hex(0xE07A12), 3.4);
    const Shape body =
        blob({{0, -30}, {22, -24}, {31, -2}, {20, 22}, {-4, 28}, {-26, 16}, {-28, -8}, {-16, -24}});
    canvas.body(body, blue, {.rim = 2.6, .depth = 7, .gloss = 0.5});
    // The pale belly reaches beyond the lower edge of the body and is cut off there.
    canvas.within(body, [&] { canvas.soft(ellipse(18, 15).at(10, 20), hex(0xFFF6DC), 3); });
    canvas.line(curve({{-2, -29}, {-8, -40}}) + curve({{2, -30}, {1, -42}}), darker(blue, 0.25), 4);
    canvas.body(polygon({{27, -10}, {46, -3}, {27, 4}}, 2.5), hex(0xFFB020), {.rim = 2, .depth = 2.5});
    canvas.body(circle(8.5).at(14, -10), WHITE, {.rim = 1.6, .depth = 1.5});
    // The pupil lies 2 to the right of the middle of the eye, so the bird looks the way its beak
    // points.
    canvas.fill(circle(4.6).at(16, -9), INK);
    canvas.fill(circle(1.7).at(17.6, -11), WHITE);
    canvas.soft(ellipse(6, 4).at(13, 4), hex(0xFF6A7A, 0.75), 2);
}

// The shoulder is in the middle of the upper edge.
void paintWing(Canvas& canvas) {
    // The first point is the shoulder, at x = 0. Moving it sideways would take the wing off the
    // middle line of its picture.
    const Shape wing =
        blob({{0, -17}, {11, -10}, {8, 6}, {-2, 16}, {-7, 10}, {-15, 14}, {-15, 2}, {-11, -10}});
    canvas.body(wing, hex(0x2E86DC), {.rim = 2.2, .depth = 4});
    canvas.line(curve({{-2, 0}, {-4, 8}}) + curve({{-8, -2}, {-10, 6}}), hex(0x1D4F94, 0.5), 1.8);
}

// ---- The gift for the week ----

void paintBall(Canvas& canvas) {
    const Shape ball = circle(150);
    canvas.soft(ball.at(0, 10), clear(INK, 0.4), 8);
    // Both rings are drawn on the edge of the ball, the wider one first, and the fill then covers
    // their inner halves. Outside the glass this leaves 3.5 units of gold and 2.5 of dark blue.
    canvas.line(ball, hex(0x1D4F94), 12);
    canvas.line(ball, tint::GOLD, 7);
    // The light is brightest up and to the left. The opposite edge is 200 away from that point, so
    // the full sky blue is reached just before it.
    canvas.fill(ball, Paint::round({-30, -40}, hex(0xF4FCFF), 190, SKY_BLUE));
    canvas.innerShade(ball, hex(0x1D4F94, 0.45), 0, 10, 14);
    canvas.line(curve({{-112, -46}, {-92, -82}, {-58, -106}}), clear(WHITE, 0.9), 12);
}

void paintRays(Canvas& canvas) {
    constexpr int RAYS = 12;
    for (int i = 0; i < RAYS; ++i)
        canvas.fill(polygon({{0, 0}, {-34, -300}, {34, -300}}).turned(i * 360.0 / RAYS),
                    Paint::round({0, 0}, hex(0xFFF3B0, 0.75), 300, hex(0xFFF3B0, 0)));
}

} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "ui/signIn/";
    savePicture(folder, base + "way.png", 600, 540, paintWay);
    savePicture(folder, base + "rays.png", 600, 600, paintRays, 1);
    Sheet sheet(folder, base + "signIn");
    const auto add = [&](const std::string& name, double width, double height,
                         const Sheet::Painter& painter) {
        // The small parts share one sheet, while the way and the rays above are saved as pictures
        // of their own.
        sheet.add(base + name + ".png", width, height, painter);
    };
    add("cloud", 124, 74, [](Canvas& canvas) { paintCloud(canvas, hex(0xE6F4FF)); });
    add("cloudGold", 124, 74, [](Canvas& canvas) { paintCloud(canvas, hex(0xFFDE6E)); });
    add("boxBlue", 92, 96, [](Canvas& canvas) { paintGiftBox(canvas, tint::BLUE); });
    add("boxGold", 92, 96, [](Canvas& canvas) { paintGiftBox(canvas, tint::ORANGE); });
    add("bird", 100, 90, paintBird);
    add("wing", 36, 40, paintWing);
    add("ball", 330, 340, paintBall);
}
