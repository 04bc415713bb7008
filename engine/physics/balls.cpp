#include "engine/physics/balls.h"

#include <algorithm>
#include <numbers>

namespace {

constexpr double STEP = 1.0 / 240;
constexpr int ROUNDS = 4; // repetitions, so that a push can get through a whole heap
constexpr double BOUNCE = 0.5, FRICTION = 0.5;
constexpr double GENTLE = 15;   // slower balls don't bounce, so that a heap can come to rest
constexpr double SLIGHT = 0.02; // part of the gravity; a smaller change is ignored

// Balls that have hardly moved for some time are stopped.
constexpr double WHILE = 0.5;  // seconds
constexpr double HARDLY = 0.5; // points

double dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}

// How a contact changes the speed of a ball: away from the other one, and along the surface where they touch.
struct Hit {
    double away = 0, along = 0;
};

// `closing` is negative while the two come closer, and `sliding` is the speed with which their surfaces rub.
// `partners` says how many of the two can move.
Hit hit(double closing, double sliding, int partners) {
    if (closing >= 0)
        return {};
    const double away = -closing * (closing < -GENTLE ? 1 + BOUNCE : 1) / partners;
    // For a disc, two thirds of the friction change its spin.
    const double along = -sliding / (3 * partners);
    return {away, std::clamp(along, -FRICTION * away, FRICTION * away)};
}

} // namespace

Balls::Balls(const std::vector<Vec2>& vesselCorners, Vec2 pull) : gravity(pull) {
    for (size_t i = 0; i < vesselCorners.size(); ++i) {
        const Vec2 start = vesselCorners[i], along = vesselCorners[(i + 1) % vesselCorners.size()] - start;
        const Vec2 side = along * (1 / along.length());
        walls.push_back({start, side, {-side.y, side.x}});
    }
}

void Balls::setGravity(Vec2 pull) {
    if ((pull - gravity).length() <= SLIGHT * gravity.length())
        return;
    gravity = pull;
    wake();
}

void Balls::add(Vec2 place, double radius) {
    balls.push_back({place, radius});
    wake();
}

void Balls::removeLast() {
    balls.pop_back();
    wake();
}

void Balls::push(size_t ball, Vec2 velocity) {
    balls[ball].velocity += velocity;
    wake();
}

void Balls::wake() {
    isAtRest = false;
    watched = 0;
}

void Balls::advance(double seconds) {
    if (isAtRest)
        return;
    for (pending += seconds; pending >= STEP; pending -= STEP)
        step(STEP);
    watch(seconds);
}

void Balls::watch(double seconds) {
    watched += seconds;
    if (watched < WHILE)
        return;
    watched = 0;
    isAtRest = std::ranges::equal(balls, lastPlaces, [](const Ball& ball, Vec2 last) {
        return (ball.place - last).length() < HARDLY && ball.velocity.length() < GENTLE;
    });
    lastPlaces.clear();
    for (const Ball& ball : balls)
        lastPlaces.push_back(ball.place);
}

void Balls::step(double seconds) {
    for (Ball& ball : balls) {
        ball.velocity += gravity * seconds;
        ball.velocity = ball.velocity * std::min(1.0, TOP_SPEED / std::max(ball.velocity.length(), 1.0));
        ball.place += ball.velocity * seconds;
        ball.rotation -= ball.spin / ball.radius * seconds * 180 / std::numbers::pi;
    }
    for (int round = 0; round < ROUNDS; ++round) {
        for (size_t i = 0; i < balls.size(); ++i) {
            Ball& one = balls[i];
            for (size_t j = 0; j < i; ++j) {
                Ball& other = balls[j];
                const Vec2 way = one.place - other.place;
                const double reach = one.radius + other.radius;
                if (dot(way, way) >= reach * reach)
                    continue;
                const double distance = way.length(), overlap = reach - distance;
                const Vec2 normal = distance > 0 ? way * (1 / distance) : Vec2{0, 1};
                const Vec2 side{normal.y, -normal.x}, speed = one.velocity - other.velocity;
                const Hit change = hit(dot(speed, normal), dot(speed, side) + one.spin + other.spin, 2);
                const Vec2 push = normal * change.away + side * change.along;
                one.velocity += push;
                other.velocity += push * -1;
                one.spin += 2 * change.along;
                other.spin += 2 * change.along;
                one.place += normal * (overlap / 2);
                other.place += normal * (-overlap / 2);
            }
            touchWalls(one);
        }
    }
}

void Balls::touchWalls(Ball& ball) const {
    for (const auto& [start, side, normal] : walls) {
        const double overlap = ball.radius - dot(ball.place - start, normal);
        if (overlap <= 0)
            continue;
        const Hit change = hit(dot(ball.velocity, normal), dot(ball.velocity, side) + ball.spin, 1);
        ball.velocity += normal * change.away + side * change.along;
        ball.spin += 2 * change.along;
        ball.place += normal * overlap;
    }
}
