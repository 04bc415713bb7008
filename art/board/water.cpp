// The water of a map with a stream: how it looks at rest and when it flows, where it enters and leaves, and
// the guns and cannons that it starts.
//
// The game turns the pictures of flowing water in all directions, and the last picture of a flow also shows
// the water at rest. So that one must look the same from all four sides.
#include "art/board/burst.h"
#include "art/kit/sheet.h"

#include <cmath>
#include <numbers>

namespace {

constexpr double CELL = 78;
constexpr double HALF = CELL / 2;
constexpr Color WATER = hex(0x9BE6DF, 0.9); // light, so that blue pieces stand out
constexpr Color FOAM = hex(0xE9FBFF);

// A pattern of light, as on the floor of a pool. Its rings are around the corners of the cells, where the
// pieces leave gaps.
void paintLight(Canvas& canvas) {
    for (int turn = 0; turn < 4; ++turn) {
        canvas.placed({.degrees = turn * 90.0}, [&] {
            canvas.line(curve({{39.5, 17}, {33, 19}, {24, 24}, {19, 33}, {17, 39.5}}), clear(WHITE, 0.42),
                        2.6);
            canvas.line(curve({{24, 24}, {15, 13}, {13, 0}, {15, -13}}), clear(WHITE, 0.3), 2.2);
        });
    }
}

void paintWater(Canvas& canvas) {
    canvas.fill(box(CELL, CELL), WATER);
    paintLight(canvas);
}

// The front of the water is a wave. `reach` runs from 0 to 1, and `at` returns the place of a point of the
// front.
void paintFlow(Canvas& canvas, double time, const std::function<Point(double reach, double side)>& at) {
    if (time >= 1) {
        paintWater(canvas);
        return;
    }
    constexpr int STEPS = 16;
    Shape wet, crest;
    wet.moveTo(at(-0.2, -1).x, at(-0.2, -1).y);
    for (int i = 0; i <= STEPS; ++i) {
        const double side = -1 + 2.0 * i / STEPS;
        const double reach = 0.08 + 0.92 * time + 0.05 * std::cos(side * 5 + time * 9) - 0.1 * side * side;
        const Point point = at(reach, side);
        wet.lineTo(point.x, point.y);
        if (i == 0)
            crest.moveTo(point.x, point.y);
        else
            crest.lineTo(point.x, point.y);
    }
    wet.lineTo(at(-0.2, 1).x, at(-0.2, 1).y).close();
    canvas.within(box(CELL, CELL), [&] {
        canvas.within(wet, [&] { paintWater(canvas); });
        canvas.line(crest, clear(FOAM, 0.45), 13);
        canvas.line(crest, FOAM, 5);
        for (const double side : {-0.62, -0.18, 0.3, 0.7}) {
            const Point back = at(time - 0.42, side), front = at(time - 0.14, side);
            canvas.line(curve({back, front}), clear(WHITE, 0.7 * (1 - time)), 2.6);
        }
    });
}

Point straightFront(double reach, double side) {
    return {-HALF + CELL * reach, side * (HALF + 2)};
}

// The front that comes from the upper left corner.
Point diagonalFront(double reach, double side) {
    const double along = -CELL + 2 * CELL * reach;
    return {along / 2 - side * CELL, along / 2 + side * CELL};
}

// ---- Where the water enters and leaves the board ----

void paintStone(Canvas& canvas, const Shape& shape) {
    canvas.body(shape, hex(0x9AA3B5), {.rim = 2, .depth = 4});
}

// A pipe above the cell where the water enters. The cell already shows water, and this lets more of it flow
// out of the pipe.
void paintInlet(Canvas& canvas, double time) {
    for (int i = 0; i < 6; ++i) {
        const double age = std::fmod(time + i * 0.37, 1);
        const double x = -28 + i * 11.2, y = -24 + 62 * age;
        canvas.line(curve({{x, y - 9}, {x, y + 9}}), clear(WHITE, 0.75 * hill(age)), 3.2);
    }
    for (int i = 0; i < 5; ++i) {
        const double swell = 0.5 + 0.5 * wave(time + i * 0.21);
        canvas.fill(circle(6 + 2.5 * swell).at(-28 + i * 14, 40), clear(FOAM, 0.85));
    }
    const Shape pipe = box(84, 24, 8).at(0, -44);
    canvas.soft(pipe.at(0, 5), hex(0x0C1E40, 0.45), 3);
    paintStone(canvas, pipe);
    for (const double x : {-33.0, -11.0, 11.0, 33.0})
        canvas.body(circle(3.4).at(x, -44), hex(0xFFD56B), {.rim = 1.2, .depth = 1.2});
}

// A drain below the exit; an arrow shows that the water must get there.
void paintOutlet(Canvas& canvas, double time) {
    const Shape bowl = polygon({{-37, -15}, {37, -15}, {27, 17}, {-27, 17}}, 7);
    canvas.soft(bowl.at(0, 4), hex(0x0C1E40, 0.45), 3);
    paintStone(canvas, bowl);
    const Shape hollow = polygon({{-30, -11}, {30, -11}, {22, 12}, {-22, 12}}, 5);
    canvas.fill(hollow, hex(0x123A66));
    canvas.innerShade(hollow, hex(0x05080F, 0.8), -1, -4, 3);
    const double nod = 2.6 * wave(time);
    const Shape arrow =
        polygon({{-7, -13}, {7, -13}, {7, -3}, {15, -3}, {0, 11}, {-15, -3}, {-7, -3}}, 2.5).at(0, nod);
    canvas.soft(arrow, hex(0x8FE9FF, 0.7), 3);
    canvas.body(arrow, hex(0x39C4F5), {.rim = 2, .depth = 3, .gloss = 0.7});
}

void paintWhirl(Canvas& canvas, Color color, double width) {
    for (int arm = 0; arm < 3; ++arm) {
        std::vector<Point> points;
        for (int i = 0; i <= 22; ++i) {
            const double angle = i * 0.23 + arm * 2.0944, radius = 5 + i * 1.75;
            points.push_back({radius * std::cos(angle), radius * std::sin(angle)});
        }
        canvas.line(curve(points), color, width);
    }
}

// ---- Guns and cannons ----

// Everything is painted as if it shot to the right or up, and is then turned. Only the light isn't turned.
class Aim {
public:
    explicit Aim(bool isUpright) : degrees(isUpright ? -90 : 0) {}
    Shape operator()(const Shape& shape) const { return shape.turned(degrees); }
    Point operator()(Point point) const { return degrees == 0 ? point : Point{point.y, -point.x}; }

    const double degrees;
};

// A glass ball that waits for water. It looks the same when it is turned upside down.
void paintGlass(Canvas& canvas, Point at, double radius) {
    const Shape glass = circle(radius).at(at.x, at.y);
    canvas.body(glass, hex(0xD5F1FF), {.rim = 2, .depth = 3});
    for (const double y : {-0.3, 0.3}) {
        const Shape ripple = curve({{-0.55, y}, {-0.28, y - 0.16}, {0, y}, {0.28, y + 0.16}, {0.55, y}});
        canvas.line(ripple.sized(radius).at(at.x, at.y), hex(0x1E8CD0), 2.8);
    }
}

// A toy gun on a turntable, with a glass ball that waits for water.
void paintGun(Canvas& canvas, Aim aim) {
    const Shape plate = circle(29).at(-6, 0);
    canvas.soft(aim(plate).at(1.5, 4), hex(0x0C1E40, 0.4), 2.5);
    canvas.body(aim(plate), hex(0x57B93A), {.rim = 2, .depth = 5});
    canvas.line(aim(circle(23.5).at(-6, 0)), hex(0xC9F08A, 0.9), 2);
    canvas.body(aim(box(40, 17, 4).at(15, 0)), hex(0xFF8A2E), {.rim = 2, .depth = 4});
    canvas.line(aim(curve({{14, -6}, {14, 6}}) + curve({{22, -6}, {22, 6}})), hex(0x9A4A10, 0.8), 2.4);
    canvas.body(aim(box(9, 25, 4).at(33, 0)), hex(0xFFD04A), {.rim = 2, .depth = 3});
    paintGlass(canvas, aim(Point{-9, 0}), 15);
}

// A ship's cannon on wheels, with a wide mouth.
void paintCannon(Canvas& canvas, Aim aim) {
    for (const double side : {-1.0, 1.0}) {
        const Shape wheel = box(30, 13, 5).at(-9, side * 27);
        canvas.soft(aim(wheel).at(1.5, 4), hex(0x0C1E40, 0.4), 2.5);
        canvas.body(aim(wheel), hex(0xB5652C), {.rim = 2, .depth = 3});
        for (const double x : {-17.0, -9.0, -1.0})
            canvas.line(aim(curve({{x, side * 27 - 4}, {x, side * 27 + 4}})), hex(0x6B3412, 0.8), 2);
    }
    const Shape barrel = blob(
        {{-35, 0}, {-31, -17}, {-12, -22}, {14, -16}, {32, -19}, {32, 19}, {14, 16}, {-12, 22}, {-31, 17}});
    canvas.soft(aim(barrel).at(1.5, 4), hex(0x0C1E40, 0.4), 2.5);
    canvas.body(aim(barrel), hex(0x2F7FD6), {.rim = 2.2, .depth = 6, .gloss = 0.5});
    for (const double x : {-21.0, 13.0})
        canvas.body(aim(box(7, x < 0 ? 43 : 35, 3).at(x, 0)), hex(0xFFC22E), {.rim = 1.6, .depth = 2});
    const Shape mouth = box(11, 48, 5).at(32, 0);
    canvas.body(aim(mouth), hex(0xFFC22E), {.rim = 2, .depth = 3.5});
    paintGlass(canvas, aim(Point{-4, 0}), 12);
}

// Water that flies. It is brighter than the still water below it.
void paintSpray(Canvas& canvas, const Shape& shape, double opacity = 1) {
    canvas.fill(shape, clear(hex(0x8FE4FF), 0.9 * opacity));
    canvas.line(shape, clear(FOAM, opacity), 2.2);
}

// The cannon shakes, swells and shoots.
void paintCannonFiring(Canvas& canvas, Aim aim, double time) {
    const double swell = 0.1 * hill(part(time, 0, 0.7));
    const double kick = -7 * hill(part(time, 0.6, 1));
    const Point moved = aim(Point{kick, time < 0.6 ? 2.2 * std::sin(time * 60) : 0});
    canvas.placed({.x = moved.x, .y = moved.y, .scale = 1 + swell}, [&] { paintCannon(canvas, aim); });
    if (time < 0.6)
        return;
    const Point mouth = aim(Point{44, 0});
    canvas.placed({.x = mouth.x, .y = mouth.y}, [&] {
        paintBurst(canvas, part(time, 0.6, 1.15), {.pieces = 9, .reach = 34, .fall = 8, .seed = 31},
                   [&](int i) { paintSpray(canvas, circle(i % 2 ? 6 : 4)); });
    });
}

// The water that keeps flowing out of the cannon.
void paintJet(Canvas& canvas, Aim aim, double time) {
    for (int i = 0; i < 7; ++i) {
        const double age = std::fmod(time + i / 7.0, 1);
        const double side = (i % 3 - 1) * (6 + 13 * age);
        const Point at = aim(Point{33 + 19 * age, side});
        paintSpray(canvas, circle(9 - 4 * age).at(at.x, at.y), 1 - 0.7 * age);
    }
}

// One cell of the shot. The cells appear one after another, so no moving part may cross their ends.
void paintColumn(Canvas& canvas, double time) {
    std::vector<Point> upper, lower;
    constexpr int STEPS = 14;
    for (int i = 0; i <= STEPS; ++i) {
        const double along = static_cast<double>(i) / STEPS;
        const double bulge = 4 * hill(along) * wave(2 * along - time);
        upper.push_back({-HALF + CELL * along, -20 + bulge});
        lower.push_back({-HALF + CELL * along, 20 - bulge});
    }
    std::vector<Point> around = upper;
    around.insert(around.end(), lower.rbegin(), lower.rend());
    canvas.within(box(CELL, CELL), [&] {
        canvas.fill(polygon(around), hex(0x7ADCFF, 0.9));
        canvas.line(curve(upper) + curve(lower), FOAM, 3.4);
        for (int i = 0; i < 8; ++i) {
            const double age = std::fmod(time + i * 0.43, 1);
            const double x = -HALF + 16 + (CELL - 32) * age, y = -13 + i % 5 * 6.5;
            canvas.line(curve({{x - 9, y}, {x + 9, y}}), clear(WHITE, 0.9 * hill(age)), 2.6);
        }
    });
}

// The end of the shot, where the water becomes foam and flows back.
void paintSplash(Canvas& canvas, Aim aim, double time) {
    for (int i = 0; i < 9; ++i) {
        const double turn = (i - 4) * 0.36, swell = 1.5 * wave(time + i * 0.37);
        const Point at = aim(Point{4 + 28 * std::cos(turn), 36 * std::sin(turn)});
        canvas.fill(circle(11 + swell - std::abs(i - 4) * 0.9).at(at.x, at.y), i % 2 ? FOAM : hex(0xBDEFFF));
    }
    for (int i = 0; i < 8; ++i) {
        const double age = std::fmod(time + i * 0.31, 1);
        const double turn = (i - 3.5) * 0.42;
        const Point at = aim(Point{20 - 30 * age * std::cos(turn), (22 + 26 * age) * std::sin(turn) * 1.2});
        paintSpray(canvas, circle(6.5 - 3 * age).at(at.x, at.y), 1 - age);
    }
}

// The gun's only shot: the glass ball fills up, and then everything flies apart.
void paintGunBursting(Canvas& canvas, Aim aim, double time) {
    if (time < 0.55) {
        const double push = part(time, 0, 0.5);
        canvas.placed({.scale = 1 + 0.16 * push}, [&] {
            paintGun(canvas, aim);
            const Point ball = aim(Point{-9, 0});
            canvas.fill(circle(13 * push).at(ball.x, ball.y), hex(0x39C4F5));
        });
        return;
    }
    const double later = part(time, 0.5, 1);
    paintFlash(canvas, later, hex(0xD5F1FF), 38);
    paintBurst(canvas, later, {.pieces = 15, .reach = 60, .fall = 34, .spin = 300, .seed = 32}, [&](int i) {
        if (i % 3 == 0)
            canvas.body(box(18, 9, 3), hex(i % 2 ? 0xFF8A2E : 0x57B93A), {.rim = 1.5, .depth = 2.5});
        else
            paintSpray(canvas, circle(i % 2 ? 7 : 5));
    });
}

void paintBullet(Canvas& canvas, double time) {
    const double flap = 2.4 * wave(time);
    const Shape tail = blob({{16, 0}, {2, -15}, {-20, -8 - flap}, {-42, flap}, {-20, 8 - flap}, {2, 15}});
    canvas.soft(tail, hex(0x7ADCFF, 0.7), 4);
    canvas.fill(tail, hex(0x7ADCFF, 0.75));
    canvas.body(circle(16).at(8, 0), hex(0x39C4F5), {.rim = 2, .depth = 5, .gloss = 0.9});
}

void paintBulletBursting(Canvas& canvas, Aim aim, double time) {
    paintFlash(canvas, time, hex(0xD5F1FF), 36);
    const Shape ring = ellipse((12 + 30 * time) * (1 - 0.45 * time), 16 + 46 * time);
    canvas.line(aim(ring), clear(FOAM, 1 - time), 7 * (1 - 0.6 * time));
    paintBurst(canvas, time, {.pieces = 14, .reach = 62, .fall = 26, .seed = 33},
               [&](int i) { paintSpray(canvas, circle(i % 3 ? 6 : 8)); });
}

} // namespace

void makeArt(const std::filesystem::path& folder) {
    const auto turning = [](int frames, const auto& painter) {
        // A loop, in which the last picture is followed by the first.
        return [=](Canvas& canvas, double time) { painter(canvas, time * (frames - 1) / frames); };
    };
    {
        const std::string base = "gameEffect/liuShui/";
        Sheet sheet(folder, base + "liuShui");
        sheet.add(base + "water.png", CELL, CELL, paintWater);
        sheet.addRun(base + "straight_", 2, 1, 12, CELL, CELL,
                     [](Canvas& canvas, double time) { paintFlow(canvas, time, straightFront); });
        sheet.addRun(base + "diagonal_", 2, 1, 18, CELL, CELL,
                     [](Canvas& canvas, double time) { paintFlow(canvas, time, diagonalFront); });
        sheet.addRun(base + "inlet_", 2, 1, 10, 100, 120, turning(10, paintInlet));
        sheet.addRun(base + "outlet_", 2, 1, 10, 84, 50, turning(10, paintOutlet));
    }
    {
        const std::string base = "gameEffect/xuanWo/";
        Sheet sheet(folder, base + "xuanWo");
        sheet.add(base + "pool.png", 96, 96, [](Canvas& canvas) {
            canvas.fill(circle(46),
                        Paint::round({0, 0}, hex(0x0B3F78), 46, hex(0x27A9E6, 0)).via(0.7, WATER));
        });
        sheet.add(base + "foam.png", 96, 96, [](Canvas& canvas) {
            paintWhirl(canvas, clear(FOAM, 0.4), 8);
            paintWhirl(canvas, FOAM, 3);
        });
    }
    const std::string base = "gameEffect/waterGun/";
    Sheet sheet(folder, base + "waterGun");
    for (const bool isUpright : {false, true}) {
        const Aim aim(isUpright);
        const std::string side = isUpright ? "Up_" : "_";
        const std::string number = isUpright ? "" : "2";
        const auto still = [&](const std::string& name, const auto& painter) {
            savePicture(folder, "ui/test/" + name + number + ".png", CELL, CELL,
                        [&](Canvas& canvas) { painter(canvas, aim); });
        };
        still("gun", paintGun);
        still("water_gun", paintCannon);
        const auto run = [&](const std::string& name, int frames, double size, const auto& painter) {
            sheet.addRun(base + name + side, 2, 1, frames, size, size,
                         [&](Canvas& canvas, double time) { painter(canvas, aim, time); });
        };
        const auto loop = [&](const std::string& name, const auto& painter) {
            constexpr int FRAMES = 8;
            run(name, FRAMES, 110, [&](Canvas& canvas, Aim, double time) {
                painter(canvas, aim, time * (FRAMES - 1) / FRAMES);
            });
        };
        run("fire", 12, 130, paintCannonFiring);
        run("gunBurst", 12, 140, paintGunBursting);
        run("bulletBurst", 9, 140, paintBulletBursting);
        loop("jet", paintJet);
        loop("splash", paintSplash);
    }
    sheet.addRun(base + "column_", 2, 1, 8, CELL, CELL, turning(8, paintColumn));
    sheet.addRun(base + "bullet_", 2, 1, 6, 100, 50, turning(6, paintBullet));
}
