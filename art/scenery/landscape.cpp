/*
 * Paints the parts from which the outdoor pictures are built. Sky and hills span the whole canvas
 * and take their colours and horizon from a Landscape, so the sky has to be painted first and the
 * hills over it. Clouds, trees, houses and flowers are drawn around a local origin at a nominal
 * size of about 100 or 20 units, and callers place and scale them. Hills use these pieces
 * themselves and set them on a ridge whose height is computed by a formula. Chance comes from
 * generators with fixed seeds, so adding or removing a call changes all values drawn after it.
 */
#include "art/scenery/landscape.h"

#include <array>
#include <cmath>
#include <random>

namespace {
// A range of hills across the whole picture, filled down to its lower edge.
Shape ridge(const Canvas& canvas, double y, double height, double shift) {
    // The margin equals the step between points. Even if the last step falls short of `half`, the
    // last point is still beyond the right edge: for a width of 588 it is at 306, and the edge is
    // at 294.
    const double half = canvas.width() / 2 + 60;
    std::vector<Point> points;
    for (double x = -half; x <= half; x += 60) {
        // The two sines together stay within 0.85, so a ridge with height 46 departs from y by at
        // most 39.1. Smaller y is higher up, hence the minus below.
        const double wave = std::sin(x / 150 + shift) * 0.6 + std::sin(x / 67 + shift * 2.3) * 0.25;
        points.push_back({x, y - wave * height});
    }
    Shape shape = curve(points);
    shape.lineTo(half, canvas.height() / 2 + 60).lineTo(-half, canvas.height() / 2 + 60).close();
    return shape;
}

// This must stay the same formula as in ridge, or trees and houses would float above the hill or
// sink into it. The ridge is a curve through points 60 apart, so between them the two agree only
// approximately.
double ridgeHeight(double x, double y, double height, double shift) {
    return y - (std::sin(x / 150 + shift) * 0.6 + std::sin(x / 67 + shift * 2.3) * 0.25) * height;
}
} // namespace

void paintSky(Canvas& canvas, const Landscape& landscape) {
    const double top = -canvas.height() / 2;
    const Shape all = box(canvas.width() + 2, canvas.height() + 2);
    canvas.fill(all, Paint::down(top, landscape.skyTop, landscape.horizon + 60, landscape.skyBottom));
    std::mt19937 chance(7); // a fixed seed, so that every build paints the same sky
    const auto random = [&](double from, double to) {
        return from + (to - from) * (chance() / 4294967295.0);
    };
    if (landscape.stars) {
        for (int i = 0; i < 90; ++i) {
            // Each star takes four values from the generator: size, two coordinates and opacity.
            // The stars end 60 above the horizon.
            const double size = random(0.8, 2.6);
            canvas.fill(circle(size).at(random(-360, 360), random(top, landscape.horizon - 60)),
                        clear(WHITE, random(0.3, 0.9)));
        }
    } else {
        // Sunlight falls in broad rays from the top left.
        const Point sun = {-canvas.width() * 0.42, top + 40};
        canvas.fill(circle(640).at(sun.x, sun.y),
                    Paint::round(sun, hex(0xFFFBE0, 0.95), 640, hex(0xFFFBE0, 0))
                        .via(0.3, hex(0xFFFBE0, 0.5))
                        .via(0.65, hex(0xFFFBE0, 0.12)));
        // The rays fan out from -4 to 100 degrees in steps of 13. Their light fades to nothing at
        // 1000, before their ends at 1300, so no hard edge shows.
        for (int i = 0; i < 9; ++i) {
            const double angle = i * 13 - 4;
            Shape ray;
            ray.moveTo(0, 0).lineTo(1300, -42).lineTo(1300, 42).close();
            canvas.fill(ray.turned(angle).at(sun.x, sun.y),
                        Paint::round(sun, hex(0xFFFBE0, 0.3), 1000, hex(0xFFFBE0, 0)));
        }
    }
}

void paintCloud(Canvas& canvas, double width, double opacity) {
    // At scale 1 the cloud is 100 wide, from the ellipse with radius 50, so a width of 210 means a
    // scale of 2.1.
    canvas.placed({.scale = width / 100, .opacity = opacity}, [&] {
        const Shape puffs =
            ellipse(50, 13).at(0, 12) + circle(17).at(-23, 2) + circle(24).at(2, -6) + circle(15).at(27, 3);
        canvas.fill(puffs, Paint::down(-30, WHITE, 26, hex(0xDDF0FF)));
        canvas.innerShade(puffs, hex(0x9CC8EE, 0.7), -2, -5, 5);
    });
}

void paintTree(Canvas& canvas, double height, Color crown) {
    // The origin is at the foot of the trunk and the crown ends at -96, so callers place a tree by
    // the point where it stands.
    canvas.placed({.scale = height / 100}, [&] {
        canvas.soft(ellipse(26, 6).at(4, 2), hex(0x1C4A20, 0.4), 3);
        canvas.body(polygon({{-6, 0}, {-4, -40}, {4, -40}, {6, 0}}, 2), hex(0x9A6238),
                    {.rim = 1, .depth = 3});
        const Shape leaves = circle(23).at(-15, -46) + circle(23).at(16, -46) + circle(28).at(0, -68);
        canvas.body(leaves, crown, {.rim = 1.2, .depth = 8});
        canvas.soft(ellipse(10, 7).turned(-25).at(-10, -80), clear(WHITE, 0.35), 4);
    });
}

void paintHouse(Canvas& canvas, double height, Color roof, bool isLit) {
    canvas.placed({.scale = height / 100}, [&] {
        canvas.soft(ellipse(48, 7).at(6, 1), hex(0x1C4A20, 0.4), 3);
        canvas.body(box(66, 56, 4).at(0, -28), isLit ? hex(0xB9A6C8) : hex(0xFFF0D0),
                    {.rim = 1.4, .depth = 6});
        canvas.body(box(11, 26, 2).at(22, -84), hex(0xC98A62), {.rim = 1.4, .depth = 3});
        // The roof comes after the walls and reaches 8 below their upper edge, so no gap shows
        // between them.
        canvas.body(polygon({{-44, -48}, {0, -96}, {44, -48}}, 7), roof, {.rim = 1.6, .depth = 6});
        canvas.body(box(17, 30, 7).at(-12, -14), hex(0x9A6238), {.rim = 1.2, .depth = 3});
        if (isLit)
            canvas.soft(circle(15).at(16, -30), hex(0xFFC04A, 0.8), 9);
        canvas.body(circle(8.5).at(16, -30), isLit ? hex(0xFFE37A) : hex(0xA6E3FF), {.rim = 1.8, .depth = 3});
    });
}

void paintFlower(Canvas& canvas, double size, Color petals) {
    canvas.placed({.scale = size / 20}, [&] {
        // The petal is moved up before it is turned, so it swings around the flower's middle. In
        // the other order, it would turn in place.
        for (int i = 0; i < 5; ++i)
            canvas.body(ellipse(4.6, 5.6).at(0, -6).turned(i * 72), petals, {.rim = 0.5, .depth = 2});
        canvas.body(circle(3.6), hex(0xFFC22E), {.rim = 0.5, .depth = 1});
    });
}

void paintWaves(Canvas& canvas, double y, double length, double height, double shift) {
    const double half = canvas.width() / 2 + length;
    // Crests are two lengths wide and 2.7 lengths apart, which leaves gaps of 0.7. A shift of at
    // most two lengths keeps the first crest at or beyond the left edge: 110 is just possible for
    // a length of 56.
    for (double x = shift - half; x < half; x += length * 2.7) {
        const Shape crest = curve({{x - length, y},
                                   {x - length / 2, y - height},
                                   {x, y},
                                   {x + length / 2, y - height},
                                   {x + length, y}});
        canvas.line(crest.at(0, 1.5 + height * 0.3), hex(0x0D4E9E, 0.3), 2 + height * 0.4);
        canvas.line(crest, clear(WHITE, 0.7), 1.3 + height * 0.28);
    }
}

void paintHills(Canvas& canvas, const Landscape& landscape) {
    const double floor = canvas.height() / 2;
    const double depth = floor - landscape.horizon;
    constexpr int LAYERS = 5;
    std::mt19937 chance(21);
    const auto random = [&](double from, double to) {
        return from + (to - from) * (chance() / 4294967295.0);
    };
    for (int i = 0; i < LAYERS; ++i) {
        const double near = static_cast<double>(i) / (LAYERS - 1);
        // The square moves the layers farther apart towards the viewer. With a horizon of 80 and a
        // floor of 640, they lie at about 80, 112, 199, 341 and 537.
        const double y = landscape.horizon + depth * 0.78 * near * near + 20 * near;
        const double wave = 46 + 14 * near;
        const double shift = i * 2.1 + 0.4;
        const Color color = mix(landscape.far, landscape.meadow, near);
        const Shape hill = ridge(canvas, y, wave, shift);
        canvas.soft(hill.at(0, -4), clear(darker(color, 0.5), 0.25), 6);
        canvas.fill(hill, Paint::down(y - wave, lighter(color, 0.3), y + depth * 0.5, darker(color, 0.2)));
        canvas.innerShade(hill, clear(WHITE, 0.4), 0, 5, 4);
        // The farthest hill stays empty in every landscape. A bare one skips flowers, houses and
        // trees alike, and draws nothing from the generator.
        if (i == 0 || landscape.isBare)
            continue;
        for (int f = 0; f < 12; ++f) {
            const double x = random(-355, 355);
            // For a depth of 560 this is 16.8 to 151.2 below the ridge. A flower that lands lower
            // than the next ridge is covered when that layer is painted.
            const double below = random(0.1, 0.9) * depth * 0.3;
            const Color petals =
                std::array{WHITE, hex(0xFF8FC0), hex(0xFFD84A), hex(0xB98CFF), hex(0xFF7A5C)}[f % 5];
            canvas.placed({.x = x, .y = ridgeHeight(x, y, wave, shift) + 14 + below},
                          [&] { paintFlower(canvas, 5 + 14 * near, petals); });
        }
        // One layer in the middle distance gets a village of three houses to the right of the
        // centre, at x = 92, 154 and 216.
        if (i == 2) {
            const Color roofs[] = {hex(0xF2663E), hex(0x3E8FE0), hex(0xA065E0)};
            for (int h = 0; h < 3; ++h) {
                const double x = 92 + h * 62;
                canvas.placed({.x = x, .y = ridgeHeight(x, y, wave, shift) + 14 + h % 2 * 12},
                              [&] { paintHouse(canvas, 62, roofs[h], landscape.stars); });
            }
        }
        // There are 6, 5, 4 and 3 trees from the second layer to the nearest, while their heights
        // grow from about 57 to at most 140.
        const int trees = 7 - i;
        for (int t = 0; t < trees; ++t) {
            const double side = t % 2 == 0 ? -1 : 1; // the middle stays free for what the game shows there
            // The free strip widens towards the viewer. In the nearest layer, trees stand at least
            // 220 from the middle.
            const double x = side * random(90 + 130 * near, 350);
            const Color crown = mix(darker(color, 0.25), hex(0x2FA45C), 0.4);
            // Trees stand 6 below the computed ridge, so that the trunk starts inside the hill
            // despite the small error of ridgeHeight.
            canvas.placed({.x = x, .y = ridgeHeight(x, y, wave, shift) + 6},
                          [&] { paintTree(canvas, 34 + 92 * near + random(0, 14), crown); });
        }
    }
}
