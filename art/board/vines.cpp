// The vine with its root, stem and tip while they grow, and all of this again when it is poisoned; and the
// head that appears when a vine is close to the top of the board. The vine grows behind the pieces, so its
// leaves are where the pieces leave gaps.
#include "art/board/burst.h"
#include "art/kit/sheet.h"

#include <cmath>

namespace {

constexpr double CELL = 78;

struct Look {
    Color stem;
    Color leafLight;
    Color leafDark;
    Color thorn;
    Color bud;
};

constexpr Look HEALTHY{hex(0x5DB82E), hex(0x9BE04A), hex(0x4FA52C), hex(0xE8F7A8), hex(0xFF5A6E)};
constexpr Look POISONED{hex(0x7A3AA8), hex(0xB65CE0), hex(0x5E2A88), hex(0xFFB0F0), hex(0xFF4FC8)};

void paintLeaf(Canvas& canvas, const Look& look, Point at, double degrees, double size, bool light) {
    if (size < 0.08)
        return;
    canvas.placed({.x = at.x, .y = at.y, .degrees = degrees, .scale = size}, [&] {
        const Shape blade = leaf(24, 44).at(0, -22);
        canvas.soft(blade.at(1, 2), hex(0x0C1E40, 0.35), 1.5);
        canvas.body(blade, light ? look.leafLight : look.leafDark, {.rim = 1.8, .depth = 3});
        canvas.line(curve({{0, -5}, {0, -34}}), clear(look.thorn, 0.7), 1.5);
    });
}

// How far the stem is beside the middle, at this height of the cell. It is the same at the top and the
// bottom, so that the stems fit together.
double swing(double y) {
    return 9 * std::sin((y + CELL / 2) / CELL * 2 * 3.14159265);
}

// The stem from the cell's lower edge up to `top`.
Shape stemTo(double top) {
    std::vector<Point> points;
    constexpr int STEPS = 12;
    for (int i = 0; i <= STEPS; ++i) {
        const double y = CELL / 2 + 6 + (top - CELL / 2 - 6) * i / STEPS;
        points.push_back({swing(y), y});
    }
    return curve(points);
}

void paintStalk(Canvas& canvas, const Look& look, const Shape& stalk) {
    canvas.line(stalk.at(1.5, 3), hex(0x0C1E40, 0.35), 14);
    canvas.line(stalk, darker(look.stem, 0.75), 14);
    canvas.line(stalk, look.stem, 10);
    canvas.line(stalk.at(-2, -0.5), clear(look.thorn, 0.55), 2.4);
}

// The end of the vine is bent into the free corner between the pieces. When it grows, the leaves of the next
// stem cover this place.
void paintTip(Canvas& canvas, const Look& look, Point at, double size) {
    canvas.placed({.x = at.x, .y = at.y, .scale = size}, [&] {
        const Shape bend = curve({{0, 6}, {3, -3}, {11, -7}, {19, -6}});
        canvas.line(bend, darker(look.stem, 0.75), 10);
        canvas.line(bend, look.stem, 6.4);
        canvas.line(bend.at(-1, -1), clear(look.thorn, 0.6), 1.8);
        canvas.body(drop(14, 18).turned(-82).at(25, -5), look.bud, {.rim = 1.8, .depth = 3, .gloss = 0.8});
    });
}

void paintStem(Canvas& canvas, const Look& look, double grown, double height) {
    if (grown <= 0)
        return;
    const double top = CELL / 2 - height * grown;
    paintStalk(canvas, look, stemTo(top));
    paintTip(canvas, look, {swing(top), top}, 0.5 + 0.5 * part(grown, 0.5, 1));
    const struct {
        double y, degrees, size;
        bool light;
    } leaves[] = {{40, -78, 1, true}, {40, 80, 1, false}, {4, -70, 0.55, false}, {-6, 70, 0.6, true}};
    for (const auto& one : leaves)
        if (const double passed = (CELL / 2 - one.y) / height; passed < 0.9)
            paintLeaf(canvas, look, {swing(one.y), one.y}, one.degrees,
                      one.size * part(grown, passed, passed + 0.35), one.light);
}

// A mound out of which the first shoot comes.
void paintRoot(Canvas& canvas, const Look& look, double grown) {
    canvas.placed({.y = 20, .scale = 0.3 + 0.7 * part(grown, 0, 0.5)}, [&] {
        const Shape earth = ellipse(34, 13);
        canvas.soft(earth.at(1, 4), hex(0x0C1E40, 0.4), 3);
        canvas.body(earth, hex(0x8A5A34), {.rim = 2, .depth = 5});
        for (const double x : {-20.0, -7.0, 9.0, 22.0})
            canvas.fill(ellipse(3.4, 2).at(x, 2 + 0.12 * std::abs(x)), hex(0x5E3A1E, 0.8));
    });
    const double up = part(grown, 0.3, 1);
    if (up <= 0)
        return;
    const Shape shoot = curve({{0, 18}, {-3, 18 - 15 * up}, {0, 18 - 29 * up}});
    paintStalk(canvas, look, shoot);
    paintLeaf(canvas, look, {-2, 8}, -66, 0.8 * up, true);
    paintLeaf(canvas, look, {-1, 4}, 64, 0.72 * up, false);
    paintTip(canvas, look, {0, 18 - 29 * up}, up);
}

// The poisoned stem grows over the green one.
void paintPoisoned(Canvas& canvas, double time, double height, const std::function<void()>& paintWhole) {
    const double edge = height / 2 - height * time;
    Shape reached;
    reached.moveTo(-60, height / 2 + 2);
    for (int i = 0; i <= 12; ++i)
        reached.lineTo(-60 + i * 10, edge + (time >= 1 ? 0 : i % 2 ? 4 : -4));
    reached.lineTo(60, height / 2 + 2).close();
    canvas.within(reached, paintWhole);
    if (time > 0 && time < 1)
        for (const int i : {-1, 0, 1})
            canvas.soft(circle(6).at(i * 17, edge + 3 * std::abs(i)), hex(0xE38CFF, 0.7), 4);
}

// A hungry flower that looks down on the board.
void paintHead(Canvas& canvas, double open, double sway) {
    const Color skin = hex(0x8E3CC2);
    canvas.placed({.y = -6, .degrees = 7 * sway}, [&] {
        const Shape neck = curve({{0, 57}, {-9, 45}, {7, 32}, {0, 14}}); // comes up from the board's edge
        canvas.line(neck, darker(skin, 0.75), 17);
        canvas.line(neck, hex(0x5DA82E), 12);
        canvas.line(neck.at(-2.5, 0), clear(WHITE, 0.35), 2.6);
        for (const double side : {-1.0, 1.0})
            for (const int i : {0, 1, 2})
                paintLeaf(canvas, POISONED, {side * 20, -14.0 + i * 9}, side * (50 + i * 26), 0.95, i != 1);
        const double jaw = 6 + 16 * open;
        const Shape mouth = ellipse(29, jaw).at(0, 16);
        const Shape upper = blob({{-36, 10}, {-30, -16}, {0, -28}, {30, -16}, {36, 10}, {18, 13}, {-18, 13}});
        const Shape lower = blob({{-34, 12},
                                  {-16, 14 + jaw * 0.4},
                                  {16, 14 + jaw * 0.4},
                                  {34, 12},
                                  {22, 20 + jaw},
                                  {0, 27 + jaw},
                                  {-22, 20 + jaw}});
        canvas.soft((upper + lower).at(2, 6), hex(0x0C1E40, 0.45), 4);
        canvas.body(lower, skin, {.rim = 2.4, .depth = 6});
        canvas.fill(mouth, hex(0x4A0F3A));
        canvas.within(mouth, [&] { canvas.fill(ellipse(17, 9).at(0, 16 + jaw * 0.8), hex(0xFF6FA8)); });
        for (const int i : {-2, -1, 0, 1, 2}) {
            canvas.body(polygon({{-4.6, 0}, {4.6, 0}, {0, 11}}, 1).at(i * 10.5, 11), hex(0xFFFBE8),
                        {.rim = 1.2, .depth = 1.5});
            if (open > 0.3 && i != 0)
                canvas.body(polygon({{-4, 0}, {4, 0}, {0, -9}}, 1).at(i * 9, 17 + jaw), hex(0xFFFBE8),
                            {.rim = 1.2, .depth = 1.5});
        }
        canvas.body(upper, skin, {.rim = 2.4, .depth = 7, .gloss = 0.5});
        for (const Point spot : {Point{-22, 0}, Point{23, 2}, Point{0, -19}, Point{-10, -14}})
            canvas.fill(circle(3.2).at(spot.x, spot.y), hex(0xE38CFF, 0.8));
        for (const double side : {-1.0, 1.0}) {
            canvas.body(ellipse(9, 8.4).at(side * 12, -5), hex(0xFFF17A), {.rim = 1.6, .depth = 2});
            canvas.fill(ellipse(3, 5.4).at(side * 10.5, -3.6), INK);
            canvas.fill(circle(1.5).at(side * 10.5 - 1.2, -6), WHITE);
            canvas.line(curve({{side * 4, -10}, {side * 21, -17}}), darker(skin, 0.8), 4);
        }
    });
}

} // namespace

void makeArt(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/vines/";
    constexpr double ROOM = 104;      // room for leaves that reach out of the cell
    constexpr double STEM = 78;       // a stem is as high as its cell
    constexpr double HALF = STEM / 2; // the last piece only reaches a little beyond the board's edge
    constexpr int frames = 12;
    const auto grow = [&](Sheet& sheet, const std::string& name, const auto& painter) {
        sheet.addRun(base + name, 2, 1, frames, ROOM, ROOM + 20, painter);
    };
    {
        Sheet sheet(folder, base + "vines");
        grow(sheet, "root_", [](Canvas& canvas, double time) { paintRoot(canvas, HEALTHY, time); });
        grow(sheet, "stem_", [](Canvas& canvas, double time) { paintStem(canvas, HEALTHY, time, STEM); });
        grow(sheet, "stemHalf_", [](Canvas& canvas, double time) { paintStem(canvas, HEALTHY, time, HALF); });
    }
    Sheet sheet(folder, base + "evilVines");
    const auto poison = [&](const std::string& name, const std::function<void(Canvas&)>& paintWhole) {
        grow(sheet, name, [&](Canvas& canvas, double time) {
            paintPoisoned(canvas, time, ROOM + 20, [&] { paintWhole(canvas); });
        });
    };
    poison("evilRoot_", [](Canvas& canvas) { paintRoot(canvas, POISONED, 1); });
    poison("evilStem_", [](Canvas& canvas) { paintStem(canvas, POISONED, 1, STEM); });
    poison("evilStemHalf_", [](Canvas& canvas) { paintStem(canvas, POISONED, 1, HALF); });
    // The head comes up behind the board, and bites from time to time.
    sheet.addRun(base + "appear_", 2, 1, 10, 156, 136, [](Canvas& canvas, double time) {
        const double up = 1 - std::pow(1 - time, 3);
        canvas.placed({.y = 56 * (1 - up), .scale = 0.3 + 0.7 * up + 0.1 * hill(time)},
                      [&] { paintHead(canvas, hill(time), 0); });
    });
    sheet.addRun(base + "idle_", 2, 1, 20, 156, 136, [](Canvas& canvas, double time) {
        const double turn = time * 19 / 20;
        const double snap = hill(part(turn, 0.55, 0.75)) + hill(part(turn, 0.78, 0.98));
        paintHead(canvas, snap, wave(turn));
    });
    // For the window that says that the vine has reached the top
    savePicture(folder, "ui/lose/vine.png", 140, 240, [](Canvas& canvas) {
        canvas.placed({.y = 34, .scale = 1.3}, [&] { paintRoot(canvas, HEALTHY, 1); });
        canvas.placed({.y = -40, .scale = 1.3}, [&] { paintStem(canvas, HEALTHY, 1, STEM); });
    });
}
