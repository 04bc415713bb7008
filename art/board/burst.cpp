/*
 * Paints the stages of something breaking: flying pieces, a flash, a puff, a ring and a glint. The
 * first four take a time from 0 to 1 and work out the whole frame from it, with nothing carried
 * over from the frame before, so frames can be painted in any order.
 */
#include "art/board/burst.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace {
// Above 1, so that the last frame still shows something: a short run can't afford an empty one.
constexpr double GONE = 1.09;
} // namespace

void paintBurst(Canvas& canvas, double time, const Burst& burst, const std::function<void(int)>& paintPiece) {
    // The generator starts anew from the seed in every frame, so a piece keeps its path through
    // the run. Each piece takes four numbers in a fixed order; one more draw, or another order,
    // changes the arrangements of all seeds.
    std::mt19937 chance(burst.seed);
    const auto random = [&](double from, double to) {
        return from + (to - from) * (chance() / 4294967295.0);
    };
    // Time must not go beyond 1, since the power of a negative number is not a number here. Half
    // way through, out is already about 0.81.
    const double out = 1 - std::pow(1 - time, 2.4); // fast at first
    const double opacity = 1 - part(time, 0.6, GONE);
    for (int i = 0; i < burst.pieces; ++i) {
        // A piece strays by at most 0.35 of its slot, so neighbours never change places: with 12
        // pieces that is 10.5 of 30 degrees.
        const double angle = (i + random(-0.35, 0.35)) / burst.pieces * 2 * std::numbers::pi;
        // Even at time 0 the pieces are a quarter of their way out, so they don't start in one
        // heap.
        const double distance = burst.reach * random(0.45, 1) * (0.25 + 0.75 * out);
        const double turn = random(-1, 1) * burst.spin;
        const double size = random(0.7, 1.15);
        canvas.placed({.x = std::cos(angle) * distance,
                       .y = std::sin(angle) * distance * 0.9 - 8 * out + burst.fall * time * time,
                       .degrees = i * 67 + turn * time,
                       .scale = size * (1 - burst.shrink * time),
                       .opacity = opacity},
                      [&] { paintPiece(i); });
    }
}

void paintFlash(Canvas& canvas, double time, Color color, double radius) {
    const double strength = 1 - part(time, 0, 0.4);
    if (strength > 0)
        canvas.soft(circle(radius * (0.6 + time)), clear(color, 0.9 * strength), radius * 0.22);
}

void paintPuff(Canvas& canvas, double time, Color color, double radius, int clouds) {
    const double opacity = 0.9 * (1 - part(time, 0.25, GONE));
    for (int i = 0; i < clouds; ++i) {
        // The remainder of i by 3 varies angle and size without chance: the clouds begin at 0.34,
        // 0.44 or 0.54 of the radius.
        const double angle = (i + 0.3 * (i % 3)) / clouds * 2 * std::numbers::pi;
        const double distance = radius * (0.35 + 0.65 * std::sqrt(time));
        const double size = radius * (0.34 + 0.1 * (i % 3)) * (1 - 0.4 * time);
        canvas.soft(circle(size).at(std::cos(angle) * distance, std::sin(angle) * distance * 0.85),
                    clear(color, opacity), size * 0.18);
    }
}

void paintShockRing(Canvas& canvas, double time, Color color, double radius) {
    const double opacity = 1 - part(time, 0.35, GONE);
    const Shape ring = circle(radius * (0.25 + 0.75 * std::sqrt(time)));
    // The wide faint line goes below the narrow bright one; both thin to 0.3 of their width by
    // time 1.
    canvas.line(ring, clear(color, 0.35 * opacity), 11 * (1 - 0.7 * time));
    canvas.line(ring, clear(lighter(color, 0.6), opacity), 5 * (1 - 0.7 * time));
}

void paintGlint(Canvas& canvas, Color color, double size) {
    canvas.soft(circle(size * 0.42), clear(color, 0.7), size * 0.16);
    canvas.fill(star(4, size, size * 0.16, size * 0.04), lighter(color, 0.75));
}
