#include "engine/graphics/waitingDots.h"

#include "engine/graphics/canvas.h"
#include "engine/graphics/screen.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr Color GROUND{255, 246, 226}, DOT{84, 157, 222};
constexpr double RADIUS = 15, DISTANCE = 54, HEIGHT = 30; // points
constexpr double ROUND = 0.9, DELAY = 0.14;               // seconds
constexpr int SIDES = 32;

std::vector<Vertex> disc(Vec2 centre) {
    std::vector<Vertex> corners;
    const auto edge = [&](int side) {
        const double angle = 2 * std::numbers::pi * side / SIDES;
        return centre + Vec2{std::cos(angle), std::sin(angle)} * RADIUS;
    };
    for (int side = 0; side < SIDES; ++side)
        for (const Vec2 corner : {centre, edge(side), edge(side + 1)})
            corners.push_back({corner, {}, DOT});
    return corners;
}

} // namespace

void drawWaitingDots(Canvas& canvas, double seconds) {
    canvas.setState({});
    canvas.rectangle({0, 0, Screen::DESIGN.width, Screen::DESIGN.height}, GROUND);
    for (int dot = 0; dot < 3; ++dot) {
        const double part = std::fmod(std::max(seconds - dot * DELAY, 0.0), ROUND) / ROUND;
        const double hop = std::max(std::sin(part * 2 * std::numbers::pi), 0.0);
        canvas.triangles(nullptr, disc({Screen::DESIGN.width / 2 + (dot - 1) * DISTANCE,
                                        Screen::DESIGN.height / 2 + HEIGHT * hop}));
    }
}
