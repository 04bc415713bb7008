// Marks on the board that always move, or that show the use of something. Also the parts of light that
// skeletons and particles consist of.
#include "art/board/bombs.h"
#include "art/board/burst.h"
#include "art/board/pieces.h"
#include "art/interface/icons.h"
#include "art/interface/widgets.h"
#include "art/kit/sheet.h"

#include <array>
#include <cmath>
#include <numbers>

namespace {
// A glowing pool: pieces sink into the lower one and rise out of the upper one.
void paintGate(Canvas& canvas, double time, bool entrance) {
    const Color color = entrance ? hex(0xA35CFF) : hex(0x2FC7F5);
    const Shape pool = ellipse(36, 10);
    // Painted from back to front: glow, dark outline, light outline, then the filling, which
    // covers the inner half of both lines.
    canvas.soft(pool, clear(color, 0.8), 4);
    canvas.line(pool, darker(color, 0.6), 6);
    canvas.line(pool, lighter(color, 0.35), 3);
    canvas.fill(pool, Paint::round({0, 0}, lighter(color, 0.8), 36, darker(color, 0.2)));
    canvas.within(pool, [&] {
        for (int i = 0; i < 3; ++i) {
            // Three rings, a third of a cycle apart: at time 0 their ages are 0, 0.33 and 0.67.
            // They shrink towards the middle at the entrance and grow from it at the exit. The
            // opacity is 0 at ages 0 and 1 and highest at 0.5, so the jump from 1 back to 0 can't
            // be seen.
            const double age = std::fmod(time + i / 3.0, 1);
            const double size = entrance ? 1 - age : age;
            canvas.line(ellipse(35 * size, 9 * size), clear(WHITE, 0.8 * (1 - std::abs(2 * age - 1))), 1.8);
        }
    });
    for (int i = 0; i < 5; ++i) {
        // Steps of 0.37 give the ages 0, 0.37, 0.74, 0.11 and 0.48 at the start, so the glints
        // don't move as one slanted row.
        const double age = std::fmod(time + i * 0.37, 1);
        // Sparks sink from 22 to 0 above the pool at the entrance and rise by the same way at the
        // exit.
        const double height = 22 * (entrance ? 1 - age : age);
        canvas.placed({.x = -26 + i * 13.0, .y = -4 - height, .opacity = hill(age)},
                      [&] { paintGlint(canvas, lighter(color, 0.4), 6); });
    }
}

// A small arrow that moves up and down above a collection point.
void paintCollectionPoint(Canvas& canvas, double time) {
    const double nod = 3 * wave(time);
    const Shape arrow =
        polygon({{-9, -14}, {9, -14}, {9, -2}, {19, -2}, {0, 15}, {-19, -2}, {-9, -2}}, 3.5).at(0, nod);
    // The shape already contains the nodding, so the glow moves along with the arrow.
    canvas.soft(arrow, hex(0xFFF3A0, 0.8), 3.5);
    canvas.body(arrow, hex(0xFFB52E), {.rim = 2.2, .depth = 4, .gloss = 0.6});
}

void paintDropPoint(Canvas& canvas, double time) {
    canvas.placed({.degrees = 5 * wave(time)}, [&] {
        // The same curve twice: the wide dark line leaves a border of 1.5 points on each side of
        // the light one. The leaves and the bud follow, and cover the stem's joints.
        canvas.line(curve({{0, -16}, {2, -4}, {0, 6}}), hex(0x1F6E22), 6);
        canvas.line(curve({{0, -16}, {2, -4}, {0, 6}}), hex(0x6BD03A), 3);
        canvas.body(leaf(15, 26).turned(120).at(13, 0), hex(0x58C322), {.rim = 1.8, .depth = 3});
        canvas.body(leaf(15, 26).turned(-120).at(-13, 0), hex(0x7BDB3E), {.rim = 1.8, .depth = 3});
        canvas.body(circle(5).at(0, 8), hex(0xB5EB4A), {.rim = 1.6, .depth = 2, .gloss = 0.8});
    });
}

void paintChosenCell(Canvas& canvas, double time) {
    const double size = 1 + 0.04 * wave(time);
    const Shape frame = box(76, 76, 14).sized(size);
    canvas.soft(frame, hex(0xFFE98A, 0.35), 5);
    // Three lines over each other, from wide to narrow, make a bevelled frame: dark border, gold,
    // and a highlight shifted up and to the left. At its largest the frame is 76 * 1.04, about 79
    // points, which the picture of 100 holds with its glow.
    canvas.line(frame, hex(0x9A4A10), 8);
    canvas.line(frame, hex(0xFFD33A), 5);
    canvas.line(frame.at(-0.6, -1), hex(0xFFF9D0), 1.6);
}

void paintRipple(Canvas& canvas, double time) {
    for (int i = 0; i < 3; ++i) {
        // Each ring lives for 0.72 of the run and starts 0.14 after the one before. The third
        // starts at 0.28 and ends at 1, together with the run. Rings that haven't begun or are
        // over are left out.
        const double age = part(time, 0.14 * i, 0.72 + 0.14 * i);
        if (age > 0 && age < 1)
            canvas.line(ellipse(62 * age, 20 * age), clear(WHITE, 0.7 * (1 - age)), 4 * (1 - 0.6 * age));
    }
}

// All six faces move around in a circle once, and grow until they disappear.
void paintShuffle(Canvas& canvas, double time) {
    // The fading ends at 1.05, after the run, so the faces are still faintly there in the last
    // frame.
    const double opacity = 1 - part(time, 0.8, 1.05);
    // The halving keeps to the first half of the hill, so the faces move outwards and don't come
    // back. Adding 0.15 lets them start apart from each other; the limit holds them at full reach
    // from time 0.85 on.
    const double reach = 78 * hill(std::min(1.0, 0.15 + time) / 2);
    canvas.soft(circle(reach + 20), clear(hex(0xFFF3B8), 0.5 * opacity), 14);
    for (const JewelNames& names : JEWELS) {
        // The jewel's value sets the starting place, a sixth of a circle apart for six jewels. The
        // whole run adds 0.9 of a turn.
        const double angle = (static_cast<double>(names.jewel) / 6 + time * 0.9) * 2 * std::numbers::pi;
        canvas.placed({.x = reach * std::cos(angle),
                       .y = reach * std::sin(angle),
                       .degrees = 20 * wave(time),
                       .scale = 0.85,
                       .opacity = opacity},
                      [&] { paintCreature(canvas, names.jewel); });
    }
}

// The key turns once and ends as it began. Then it flies to its lock.
void paintKeyAtWork(Canvas& canvas, double time) {
    canvas.soft(circle(30 + 16 * time), hex(0xFFF0A0, 0.7 * (1 - time)), 8);
    // Starts and ends slowly: a quarter of the time gives 0.16 of the turn, half the time gives
    // half of it. It is exactly 1 at the end, so the key stands upright again.
    const double spin = time * time * (3 - 2 * time);
    canvas.placed({.degrees = 360 * spin, .scale = 1 + 0.3 * hill(time)}, [&] { paintNumberedKey(canvas); });
    // The seed is fixed, as every frame calls this anew and the pieces have to keep their paths
    // from one frame to the next.
    paintBurst(canvas, time, {.pieces = 8, .reach = 58, .fall = 0, .seed = 21},
               [&](int) { paintGlint(canvas, hex(0xFFD04A), 10); });
}

void paintLockAtWork(Canvas& canvas, double time) {
    // The lock rattles until 0.4, then bursts. 50 * 0.4 is 20 radians, a little more than three
    // swings. The growing, the ring and the pieces all start at the same 0.4, so these numbers
    // must be changed together.
    const double shake = time < 0.4 ? 7 * std::sin(time * 50) : 0;
    canvas.placed(
        {.degrees = shake, .scale = 1 + 0.3 * part(time, 0.4, 1), .opacity = 1 - part(time, 0.5, 1.08)},
        [&] { paintLock(canvas); });
    if (time > 0.4) {
        // The ring and the pieces need a time of their own that starts at 0 when the lock breaks;
        // with `time` they would appear in the middle of their flight.
        const double later = part(time, 0.4, 1);
        paintShockRing(canvas, later, hex(0xFFC65A), 58);
        paintBurst(canvas, later, {.pieces = 11, .reach = 58, .fall = 20, .seed = 22}, [&](int i) {
            canvas.body(i % 2 ? circle(5) : star(5, 9, 4.5, 2), hex(0xFFC22E), {.rim = 1.4, .depth = 2});
        });
    }
}

void paintChestOpening(Canvas& canvas, double time) {
    // Also serves as the switch: above 0, the chest is painted open and the rays and coins appear.
    const double open = part(time, 0.25, 0.35);
    const double squash = time < 0.25 ? 1 - 0.15 * wave(time * 2) : 1 + 0.12 * (1 - part(time, 0.3, 0.6));
    if (open > 0) {
        // Nine rays from -72 to 72 degrees, 18 apart, fan out upwards. They come before the chest
        // and so shine from behind it. Each is 80 long but its paint is clear from 78 on, which
        // hides the straight end.
        for (int i = 0; i < 9; ++i) {
            Shape ray;
            ray.moveTo(0, 0).lineTo(-9, -80).lineTo(9, -80).close();
            canvas.fill(
                ray.turned(-72 + i * 18),
                Paint::round({0, 0}, hex(0xFFF3A0, 0.8 * (1 - part(time, 0.6, 1))), 78, hex(0xFFF3A0, 0)));
        }
    }
    // The shift keeps the line y = 36 in place while the chest is squashed. With a squash of 0.85,
    // that line is scaled to 30.6 and moved by 5.4, back to 36.
    canvas.placed({.y = 36 * (1 - squash),
                   .scale = 1 / squash,
                   .scaleY = squash,
                   .opacity = 1 - part(time, 0.75, 1.08)},
                  [&] { paintChest(canvas, open > 0); });
    if (open > 0) {
        // Painted after the chest, so the coins fly in front of it, starting a little above its
        // middle.
        canvas.placed({.y = -14}, [&] {
            paintBurst(canvas, part(time, 0.3, 1), {.pieces = 10, .reach = 58, .fall = 30, .seed = 23},
                       [&](int) {
                           canvas.body(circle(7), hex(0xFFC62B), {.rim = 1.6, .depth = 2.5, .gloss = 0.7});
                       });
        });
    }
}

void makeMarks(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/marks/";
    Sheet sheet(folder, base + "marks");
    // For loops, in which the last frame is followed by the first.
    const auto loop = [&](const std::string& name, int frames, double width, double height,
                          const std::function<void(Canvas&, double)>& painter) {
        // With 10 frames the painters get 0 to 0.9 in steps of 0.1. Marks that play once are added
        // directly instead, because they need to reach time 1.
        sheet.addRun(base + name + "_", 2, 1, frames, width, height,
                     [&](Canvas& canvas, double time) { painter(canvas, time * (frames - 1) / frames); });
    };
    loop("downGate", 10, 96, 70, [](Canvas& canvas, double time) { paintGate(canvas, time, true); });
    loop("upGate", 10, 96, 70, [](Canvas& canvas, double time) { paintGate(canvas, time, false); });
    loop("collect", 10, 56, 48, paintCollectionPoint);
    loop("supply", 10, 64, 52, paintDropPoint);
    loop("chosen", 8, 100, 100, paintChosenCell);
    sheet.addRun(base + "ripple_", 2, 1, 12, 140, 56, paintRipple);
    sheet.addRun(base + "key_", 2, 1, 12, 150, 150, paintKeyAtWork);
    sheet.addRun(base + "lock_", 2, 1, 12, 150, 150, paintLockAtWork);
    sheet.addRun(base + "chest_", 2, 1, 12, 160, 160, paintChestOpening);
    sheet.addRun(base + "star_", 2, 1, 8, 60, 60, [](Canvas& canvas, double time) {
        canvas.placed({.degrees = 45 * time},
                      [&] { paintGlint(canvas, hex(0xFFE47A), 2 + 24 * hill(time)); });
    });
    // A sheet of its own, since these 14 pictures are much larger than the marks and are made with
    // fewer pixels.
    Sheet shuffle(folder, base + "shuffle", 1.5);
    shuffle.addRun(base + "shuffle_", 2, 1, 14, 260, 260, paintShuffle);
}

// A jagged line between two points of the picture's height.
Shape bolt(double height, int look, double spread) {
    std::vector<Point> points;
    constexpr int STEPS = 7;
    for (int i = 0; i <= STEPS; ++i) {
        const bool end = i == 0 || i == STEPS;
        // The ends stay at x = 0, so that the bolt meets the points it connects. Between them the
        // sides alternate, and the factor stays between 0.1 and 1, so no corner loses its side.
        // `look` only shifts the sine: the same look gives the same bolt.
        const double x = end ? 0 : spread * (i % 2 ? 1 : -1) * (0.55 + 0.45 * std::sin(i * 1.7 + look * 2.6));
        // Goes from the lower edge upwards. A height of 252 gives 126, 90, 54 and so on, 36 apart.
        points.push_back({x, height / 2 - height * i / STEPS});
    }
    Shape line;
    line.moveTo(points[0].x, points[0].y);
    for (const Point& point : points)
        line.lineTo(point.x, point.y);
    return line;
}

// White, so that a layout can give them any colour.
void makeLight(const std::filesystem::path& folder) {
    const std::string base = "gameEffect/light/";
    Sheet sheet(folder, base + "light");
    const auto add = [&](const std::string& name, double width, double height,
                         const Sheet::Painter& painter) {
        sheet.add(base + name + ".png", width, height, painter);
    };
    add("glow", 128, 128, [](Canvas& canvas) {
        // The paint becomes clear at 64, just where the picture ends, so the glow has no visible
        // edge.
        canvas.fill(circle(64), Paint::round({0, 0}, WHITE, 64, clear(WHITE, 0))
                                    .via(0.25, clear(WHITE, 0.75))
                                    .via(0.6, clear(WHITE, 0.2)));
    });
    add("dot", 24, 24, [](Canvas& canvas) { canvas.soft(circle(7), WHITE, 1.5); });
    add("ring", 160, 160, [](Canvas& canvas) {
        canvas.line(circle(70), clear(WHITE, 0.35), 16);
        canvas.line(circle(70), WHITE, 6);
    });
    add("spark", 64, 64, [](Canvas& canvas) { paintGlint(canvas, WHITE, 31); });
    add("star", 48, 48, [](Canvas& canvas) { canvas.fill(star(5, 22, 11, 4), WHITE); });
    add("beam", 360, 60, [](Canvas& canvas) {
        // Bright in the middle, thin at the ends.
        const Shape beam =
            blob({{-178, 0}, {-80, -16}, {0, -20}, {80, -16}, {178, 0}, {80, 16}, {0, 20}, {-80, 16}});
        canvas.soft(beam, clear(WHITE, 0.7), 5);
        canvas.fill(beam.sized(0.97, 0.5), WHITE);
    });
    add("streak", 90, 16, [](Canvas& canvas) {
        // Fades in from the left, so the bright end is on the right; a layout that turns it has to
        // count from there.
        canvas.fill(blob({{-44, 0}, {20, -6}, {42, 0}, {20, 6}}),
                    Paint::along({-44, 0}, clear(WHITE, 0), {36, 0}, WHITE));
    });
    add("puff", 72, 72, [](Canvas& canvas) {
        // The three circles are joined first. Painted one by one, the translucent white would be
        // denser where they overlap.
        canvas.soft(circle(15).at(-9, 3) + circle(17).at(7, -6) + circle(14).at(9, 10), clear(WHITE, 0.9), 4);
    });
    add("shard", 24, 24, [](Canvas& canvas) {
        canvas.fill(polygon({{-8, -7}, {7, -10}, {9, 5}, {-3, 9}}, 1.5), WHITE);
    });
    add("heart", 32, 32, [](Canvas& canvas) { canvas.fill(heart(28), WHITE); });
    add("leaf", 24, 40, [](Canvas& canvas) { canvas.fill(leaf(20, 36), WHITE); });
    add("bubble", 40, 40, [](Canvas& canvas) {
        canvas.fill(circle(18), clear(WHITE, 0.18));
        canvas.line(circle(17), clear(WHITE, 0.9), 2);
        canvas.fill(ellipse(4, 6).turned(40).at(-7, -8), WHITE);
    });
    add("ray", 60, 220, [](Canvas& canvas) {
        Shape ray;
        // 8 points wide at the bottom and 56 at the top, where the paint is clear. The light thus
        // comes from the lower edge.
        ray.moveTo(-4, 108).lineTo(-28, -108).lineTo(28, -108).lineTo(4, 108).close();
        canvas.fill(ray, Paint::down(-108, clear(WHITE, 0), 108, WHITE));
    });
    // The lightning begins at the picture's lower edge, and is 258 points long.
    for (int look = 1; look <= 4; ++look) {
        add("bolt" + std::to_string(look), 64, 258, [&](Canvas& canvas) {
            // 252 in a picture of 258 leaves 3 points at each end for the thickness of the bright
            // line.
            const Shape line = bolt(252, look, 15);
            canvas.line(line, clear(WHITE, 0.25), 17);
            canvas.line(line, clear(WHITE, 0.5), 10);
            canvas.line(line, WHITE, 5);
            // A thin second bolt beside the main one. The looks 6 to 9 are not used by the main
            // bolts, so the two never run along the same path.
            canvas.line(bolt(252, look + 5, 20), clear(WHITE, 0.7), 2);
        });
    }
}
} // namespace

void makeArt(const std::filesystem::path& folder) {
    makeMarks(folder);
    makeLight(folder);
}
