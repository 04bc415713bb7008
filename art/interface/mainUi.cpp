// The home screen's display: the jar with the stars, the buttons for the map, the shop and the menu, the
// icons of features, and the glow for unlimited energy.
#include "art/board/creatures.h"
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/motion.h"
#include "art/kit/sheet.h"

#include <cmath>

namespace {
// ---- The jar ----

// The jar leans to the left. Its inside must fit the walls in starJar.cpp, between which the stars roll.
constexpr double LEAN = -18;
// The outline before the lean, shared by the back and the front of the jar. Both round it by 16
// and turn it by LEAN, so a change to the rounding must be made in both, or the front no longer
// fits the back.
const std::vector<Point> GLASS = {{-65, -39}, {-32, -61}, {32, -61}, {65, -37},
                                  {62, 38},   {23, 55},   {-22, 55}, {-60, 30}};

void paintJarBack(Canvas& canvas) {
    // The shadow is painted outside the turned block, so it stays level while the jar leans.
    canvas.soft(ellipse(58, 11).at(4, 64), clear(INK, 0.45), 6);
    canvas.placed({.degrees = LEAN}, [&] {
        const Shape inside = polygon(GLASS, 16);
        canvas.line(inside, hex(0x1D4F94), 9);
        canvas.fill(inside, Paint::down(-60, hex(0x2A62AE), 56, hex(0x4C97E2)));
        canvas.innerShade(inside, hex(0x0C2A5C, 0.7), 3, 5, 6);
        // The dark mouth. The rim in paintJarFront covers y from -68.5 to -55.5, so only the top
        // of this ellipse, which begins at -71, shows above it.
        canvas.body(ellipse(40, 7).at(0, -64), hex(0x24508F), {.rim = 3, .depth = 2});
    });
}

void paintJarFront(Canvas& canvas) {
    canvas.placed({.degrees = LEAN}, [&] {
        const Shape inside = polygon(GLASS, 16);
        canvas.line(inside, hex(0xDDF3FF, 0.95), 4);
        // Fully transparent at its centre and only 0.3 opaque at the edge, so whatever lies behind
        // the front stays visible.
        canvas.fill(inside, Paint::round({-10, -8}, hex(0xFFFFFF, 0), 74, hex(0xBFE8FF, 0.3)));
        canvas.line(curve({{-51, -28}, {-53, 0}, {-46, 24}}), clear(WHITE, 0.85), 7);
        canvas.line(curve({{-38, 37}, {-26, 43}}), clear(WHITE, 0.7), 5);
        canvas.line(curve({{52, -24}, {53, 8}}), clear(WHITE, 0.4), 4);
        // The rim, with a bow around it.
        const Shape rim = box(84, 13, 6.5).at(0, -62);
        canvas.soft(rim.at(0, 4), hex(0x0C2A5C, 0.5), 2);
        canvas.body(rim, tint::GOLD, {.rim = 2.6, .depth = 4, .gloss = 0.4});
        // One drop makes both wings. It is shifted by -12 before the mirroring and moved to the
        // knot after it, which puts the wings at 20 - 12 = 8 and 20 + 12 = 32. Mirroring last
        // would flip it about the middle of the jar instead.
        for (const double side : {-1.0, 1.0})
            canvas.body(drop(17, 24).turned(-66).at(-12, 0).sized(side, 1).at(20, -52), tint::RED,
                        {.rim = 2, .depth = 3});
        canvas.body(circle(6).at(20, -53), tint::RED, {.rim = 2, .depth = 2.5});
    });
}

void paintJarStar(Canvas& canvas) {
    const Shape shape = star(5, 14.5, 9, 5);
    canvas.body(shape, tint::GOLD, {.rim = 1.6, .depth = 3.4, .gloss = 0.7});
    canvas.within(shape, [&] { canvas.soft(circle(4).at(-2, -3), hex(0xFFF9C8, 0.8), 2); });
}

// ---- Ways to other screens ----

void paintMap(Canvas& canvas) {
    // The corners alternate in height to suggest folds. Each fold is 42 points high, from -18 to
    // 24 or from -24 to 18, so the panels look like slanted strips of one sheet.
    const Shape paper =
        polygon({{-30, -18}, {-10, -24}, {10, -18}, {30, -24}, {30, 18}, {10, 24}, {-10, 18}, {-30, 24}}, 2);
    canvas.soft(paper.at(1, 5), clear(INK, 0.4), 3);
    canvas.body(paper, hex(0xFFEFC4), {.rim = 2.6, .depth = 3});
    // The land and water reach beyond the paper; painting within it trims them to the folded
    // outline.
    canvas.within(paper, [&] {
        canvas.fill(blob({{-34, 2}, {-14, -6}, {-2, 6}, {-12, 26}, {-34, 28}}), hex(0x8ED35A));
        canvas.fill(blob({{8, -26}, {32, -30}, {34, -2}, {18, -6}}), hex(0x7CC6F2));
        for (const double fold : {-10.0, 10.0})
            canvas.fill(box(10, 60).at(fold - 5, 0), clear(INK, 0.08));
    });
    for (int i = 0; i < 4; ++i)
        canvas.fill(circle(2.4).at(-20 + i * 8.0, 12 - i * i * 1.4), tint::RED);
    const Shape pin = drop(17, 24).turned(180).at(14, -6);
    canvas.body(pin, tint::RED, {.rim = 2, .depth = 3, .gloss = 0.5});
    canvas.fill(circle(3).at(14, -10), WHITE);
}

void paintShop(Canvas& canvas) {
    canvas.soft(box(50, 40, 4).at(1, 12), clear(INK, 0.4), 3);
    canvas.body(box(48, 34, 4).at(0, 10), hex(0xFFE9C2), {.rim = 2.6, .depth = 4});
    canvas.body(box(15, 22, 3).at(-10, 15), tint::WOOD, {.rim = 1.8, .depth = 2});
    canvas.body(box(16, 13, 2).at(11, 11), hex(0x8ED4F8), {.rim = 1.8, .depth = 2});
    // Five strips of 12 points run from x = -30 to 30 at the bottom, and the factor 0.85 narrows
    // the top to 51 points. Red on even numbers gives both ends the same colour.
    for (int i = 0; i < 5; ++i) {
        Shape cloth;
        const double x = -30 + i * 12.0;
        cloth.moveTo(x * 0.85, -24).lineTo((x + 12) * 0.85, -24).lineTo(x + 12, -6);
        cloth.curveTo(x + 12, 3, x, 3, x, -6).close();
        canvas.body(cloth, i % 2 == 0 ? tint::RED : WHITE, {.rim = 1.8, .depth = 2.5});
    }
}

void paintDiary(Canvas& canvas) {
    canvas.placed({.degrees = -8}, [&] {
        const Shape cover = box(46, 56, 6);
        canvas.soft(cover.at(2, 5), clear(INK, 0.4), 3);
        // The pages are shifted by (3, 2) and painted before the cover, so only a thin edge shows
        // at the right and below.
        canvas.body(box(44, 54, 5).at(3, 2), hex(0xFFF8E6), {.rim = 2, .depth = 2});
        canvas.body(cover, tint::PURPLE, {.rim = 2.6, .depth = 5, .gloss = 0.3});
        canvas.line(curve({{-15, -24}, {-15, 24}}), clear(darker(tint::PURPLE, 0.6), 0.8), 2.5);
        canvas.placed({.x = 5, .y = -3, .scale = 0.46}, [&] { paintStar(canvas, true); });
        canvas.body(box(10, 22, 1).at(12, 26), tint::RED, {.rim = 1.6, .depth = 1.5});
    });
}

void paintMenuSign(Canvas& canvas) {
    for (const double y : {-13.0, 0.0, 13.0}) {
        canvas.fill(box(34, 7, 3.5).at(0, y + 2), clear(INK, 0.35));
        canvas.fill(box(34, 7, 3.5).at(0, y), WHITE);
    }
}

void paintFriends(Canvas& canvas) {
    canvas.placed({.x = -13, .y = -4, .scale = 0.52}, [&] { paintCreature(canvas, Jewel::PINK); });
    canvas.placed({.x = 12, .y = 6, .scale = 0.6}, [&] { paintCreature(canvas, Jewel::YELLOW); });
}

void paintLetter(Canvas& canvas) {
    const Shape paper = box(54, 38, 5);
    canvas.soft(paper.at(1, 5), clear(INK, 0.4), 3);
    canvas.body(paper, hex(0xFFF6E0), {.rim = 2.6, .depth = 4});
    canvas.line(curve({{-24, 15}, {-6, 0}}) + curve({{24, 15}, {6, 0}}), hex(0xC79A5C), 2.4);
    // The flap is painted over the creases, and the heart, painted next, covers its tip at y = 6
    // like a seal.
    canvas.body(polygon({{-25, -17}, {25, -17}, {0, 6}}, 4), hex(0xFFE2AE), {.rim = 2, .depth = 3});
    canvas.body(heart(13).at(0, 3), tint::RED, {.rim = 1.6, .depth = 2});
}

void paintTasks(Canvas& canvas) {
    canvas.body(box(46, 58, 6).at(0, 2), tint::WOOD, {.rim = 2.6, .depth = 4});
    canvas.fill(box(36, 46, 2).at(0, 5), hex(0xFFF8E6));
    canvas.body(box(22, 9, 3).at(0, -26), tint::GREY, {.rim = 2, .depth = 2});
    // Rows are 13 points apart, at y = -8, 5 and 18. Tick and line use the same base, so they stay
    // level with each other.
    for (int i = 0; i < 3; ++i) {
        canvas.line(curve({{-13, -8 + i * 13.0}, {-10, -5 + i * 13.0}, {-5, -12 + i * 13.0}}), tint::GREEN,
                    3.4);
        canvas.line(curve({{0, -8 + i * 13.0}, {13, -8 + i * 13.0}}), hex(0xC8A878), 3.2);
    }
}

void paintCalendar(Canvas& canvas) {
    const Shape page = box(50, 50, 7).at(0, 3);
    canvas.soft(page.at(1, 5), clear(INK, 0.4), 3);
    canvas.body(page, hex(0xFFF8E6), {.rim = 2.6, .depth = 4});
    // The red band is 54 points wide on a page of 50, and the page trims it, so it takes over the
    // rounded upper corners.
    canvas.within(page, [&] { canvas.fill(box(54, 16).at(0, -15), tint::RED); });
    // Painted outside the limits of the page, since the rings begin at y = -30 and the page at
    // -22.
    for (const double x : {-12.0, 12.0})
        canvas.body(box(6, 14, 3).at(x, -23), tint::GREY, {.rim = 1.6, .depth = 1.5});
    canvas.placed({.y = 10, .scale = 0.5}, [&] { paintStar(canvas, true); });
}

// ---- Features ----

// A round background in the feature's own colour. The picture on it may reach beyond its edge.
void paintFeature(Canvas& canvas, Color color) {
    const Shape disc = circle(41);
    canvas.soft(disc.at(0, 6), clear(INK, 0.45), 4);
    // Half of each line falls outside the disc, and the fill covers the inner half. What remains
    // is 2.75 points of gold and 1.75 of dark edge, which ends 45.5 points from the centre.
    canvas.line(disc, darker(color, 0.9), 9);
    canvas.line(disc, tint::GOLD, 5.5);
    canvas.fill(disc, Paint::down(-41, lighter(color, 0.55), 41, color));
    canvas.innerShade(disc, clear(darker(color, 0.7), 0.6), 0, 4, 4);
}

void paintSea(Canvas& canvas) {
    paintFeature(canvas, hex(0x4FB4F4));
    // One point less than the disc, so that sun and waves stay off its gold edge.
    canvas.within(circle(40), [&] {
        canvas.fill(circle(13).at(18, -20), hex(0xFFE98A));
        canvas.fill(blob({{-50, 14}, {-24, 9}, {0, 15}, {24, 9}, {50, 14}, {50, 50}, {-50, 50}}),
                    hex(0x2C8BDA));
        canvas.fill(blob({{-50, 26}, {-20, 21}, {6, 27}, {30, 21}, {50, 26}, {50, 50}, {-50, 50}}),
                    hex(0x1F74C4));
    });
}

// A new version comes down to the phone.
void paintUpdate(Canvas& canvas) {
    paintFeature(canvas, tint::GREEN);
    canvas.placed({.y = 2, .scale = 0.95}, [&] { paintPhone(canvas); });
}

void paintSignInFeature(Canvas& canvas) {
    paintFeature(canvas, tint::ORANGE);
    canvas.placed({.y = 1, .scale = 0.95}, [&] { paintCalendar(canvas); });
}

void paintMailFeature(Canvas& canvas) {
    paintFeature(canvas, hex(0x35BFC4));
    canvas.placed({.y = 1, .scale = 0.95}, [&] { paintLetter(canvas); });
}

void paintTaskFeature(Canvas& canvas) {
    paintFeature(canvas, tint::BLUE);
    canvas.placed({.y = 1, .scale = 0.95}, [&] { paintTasks(canvas); });
}

// Kept out of paintUpdate and added as a separate picture, so it can be moved apart from the
// phone.
void paintUpdateArrow(Canvas& canvas) {
    const Shape arrow = polygon({{-7, -17}, {7, -17}, {7, -1}, {17, -1}, {0, 18}, {-17, -1}, {-7, -1}}, 2.5);
    canvas.line(arrow, WHITE, 6);
    canvas.body(arrow, tint::ORANGE, {.rim = 2, .depth = 3.5, .gloss = 0.4});
}

// ---- Unlimited energy ----

void paintEndless(Canvas& canvas) {
    // One closed stroke through the crossing, first the right lobe and then the left. It reaches x
    // = 30, and half the widest line adds 7, so it ends 1 point inside a picture of 76.
    Shape loop;
    loop.moveTo(0, 0).curveTo(10, -17, 30, -15, 30, 0).curveTo(30, 15, 10, 17, 0, 0);
    loop.curveTo(-10, -17, -30, -15, -30, 0).curveTo(-30, 15, -10, 17, 0, 0).close();
    canvas.line(loop.at(0, 3), clear(INK, 0.4), 14);
    canvas.line(loop, hex(0x9A4308), 14);
    canvas.line(loop, tint::GOLD, 8.5);
    canvas.line(loop.at(0, -1.5), hex(0xFFF6B8), 2.5);
}

// Small flashes leap around the icon.
void paintFlashes(Canvas& canvas, double time) {
    for (int i = 0; i < 4; ++i) {
        // Each flash lives for half a unit of time, a quarter of a life apart from the next. When
        // age falls back to 0, floor rises by one and the flash leaps on by 140 degrees. For i = 1
        // at time 0.4, the sum is 1.05: age 0.05, turn 97 + 140 = 237.
        const double age = std::fmod(time * 2 + i * 0.25, 1),
                     turn = i * 97 + std::floor(time * 2 + i * 0.25) * 140;
        // Grows from 24 to almost 33. The highest corner adds 7, and 40 still fits the 45 points
        // on each side of the frame.
        const double reach = 24 + 9 * age;
        const Shape flash = Shape()
                                .moveTo(-9, -reach)
                                .lineTo(-2, -reach - 7)
                                .lineTo(1, -reach + 1)
                                .lineTo(10, -reach - 6)
                                .turned(turn);
        canvas.line(flash, hex(0xFFE45C, 0.75 * hill(age)), 4.5);
        canvas.line(flash, clear(WHITE, hill(age)), 1.6);
    }
}

// A spark with a tail, which runs along the counter.
void paintSpark(Canvas& canvas, double time) {
    constexpr double EDGE = -21; // above the number, which must stay readable
    const double size = 0.7 + 0.5 * hill(time);
    // The tail grows from nothing at x = -38 to its full strength at 8, just before the head at
    // 10, which is painted over it.
    canvas.fill(ellipse(26, 5 * size).at(-12, EDGE),
                Paint::along({-38, 0}, hex(0xFFE45C, 0), {8, 0}, hex(0xFFF3A0, 0.85)));
    canvas.soft(circle(8 * size).at(10, EDGE), hex(0xFFD93C, 0.9), 4);
    canvas.fill(star(4, 13 * size, 3.5 * size).turned(time * 45).at(10, EDGE), WHITE);
}

// Light rises from the icon and fades.
void paintRisingLight(Canvas& canvas, double time) {
    for (int i = 0; i < 5; ++i) {
        // Five lights, a fifth of a cycle apart, start at x = -22, 1, -21, 2 and -20. A time of 1
        // gives the same picture as 0, so makeEnergy scales the time by 23 / 24 to keep a loop
        // from showing it twice.
        const double age = std::fmod(time + i * 0.2, 1), x = -22 + (i * 23) % 45;
        canvas.placed(
            {.x = x + 3 * wave(age), .y = 26 - 56 * age, .scale = 1 - 0.5 * age, .opacity = hill(age)}, [&] {
                canvas.soft(circle(4.5), hex(0xFFD93C), 2.5);
                canvas.fill(circle(2.4), WHITE);
            });
    }
}

void makeEnergy(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/wuXianTiLi/";
    Sheet sheet(folder, base + "wuXianTiLi");
    // The glow is fully transparent at 54 points and the picture ends at 55, so no edge is
    // visible.
    sheet.add(base + "icoguang0.png", 110, 110, [](Canvas& canvas) {
        canvas.fill(circle(54), Paint::round({0, 0}, hex(0xFFF3A0, 0.95), 54, hex(0xFFC52E, 0)));
    });
    sheet.addRun(base + "dq", 4, 1, 24, 90, 90, paintFlashes);
    sheet.addRun(base + "dw", 4, 1, 6, 80, 80, paintSpark);
    // A loop, in which the last frame is followed by the first.
    sheet.addRun(base + "dg", 4, 1, 24, 70, 80,
                 [](Canvas& canvas, double time) { paintRisingLight(canvas, time * 23 / 24); });
}

} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "ui/mainUi/iconAndBtns/";
    Sheet sheet(folder, base + "iconAndBtns");
    const auto add = [&](const std::string& name, double width, double height,
                         const Sheet::Painter& painter) {
        sheet.add(base + name + ".png", width, height, painter);
    };
    add("builbtn_star", 28, 28, paintJarStar);
    add("jarBack", 170, 170, paintJarBack);
    add("jarFront", 170, 170, paintJarFront);

    const struct {
        const char* name;
        Sheet::Painter painter;
    } signs[] = {{"map", paintMap},       {"shop", paintShop},         {"diary", paintDiary},
                 {"menu", paintMenuSign}, {"friends", paintFriends},   {"letter", paintLetter},
                 {"task", paintTasks},    {"calendar", paintCalendar}, {"endless", paintEndless}};
    for (const auto& [name, painter] : signs)
        add(name, 76, 76, painter);

    // The pictures of features are 4 points higher than wide, which leaves room for the shadow
    // that lies 6 points below the disc.
    add("sea", 100, 104, paintSea);
    add("update", 100, 104, paintUpdate);
    add("signIn", 100, 104, paintSignInFeature);
    add("mail", 100, 104, paintMailFeature);
    add("tasks", 100, 104, paintTaskFeature);
    add("updateArrow", 48, 48, paintUpdateArrow);
    // Shown behind offers that last for a limited time.
    for (const auto& [name, color] :
         {std::pair("platePurple", tint::PURPLE), std::pair("plateOrange", tint::ORANGE),
          std::pair("plateBlue", tint::BLUE), std::pair("plateRed", tint::RED)})
        add(name, 100, 104, [color = color](Canvas& canvas) { paintFeature(canvas, color); });
    // The background for the number of stars, below the jar.
    add("starPlate", 120, 46, [](Canvas& canvas) {
        paintCounter(canvas);
        canvas.placed({.x = -34, .scale = 0.62}, [&] { paintStar(canvas, true); });
    });
    add("fold", 48, 48, [](Canvas& canvas) {
        const Shape arrow = curve({{-13, -6}, {0, 8}}) + curve({{0, 8}, {13, -6}});
        canvas.line(arrow.at(0, 2), clear(INK, 0.35), 8);
        canvas.line(arrow, WHITE, 8);
    });
    add("menuPanel", 604, 280, paintPanel);
    add("menuCard", 540, 116, [](Canvas& canvas) { paintField(canvas, hex(0xBFE3FA)); });

    // Fills a sheet of its own in another folder, so it shares nothing with the one above but the
    // root folder.
    makeEnergy(folder);
}
