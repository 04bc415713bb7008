// Balls in a container: they fall, roll, bounce off each other and come to rest.
//
//     Balls balls({{0, 0}, {100, 0}, {100, 80}, {0, 80}}, {0, -441});
//     balls.add({50, 40}, 12);
//     balls.advance(1.0 / 60);
//
// Lengths are in points, and times in seconds. All balls have the same weight.
#pragma once

#include "base/geometry.h"

#include <vector>

struct Ball {
    Vec2 place;
    double radius = 0;
    Vec2 velocity;
    double rotation = 0; // degrees, clockwise
    double spin = 0;     // speed of its surface, anticlockwise
};

class Balls {
public:
    static constexpr double TOP_SPEED = 200;

    // The container must be convex with straight walls. Its corners are given anticlockwise.
    Balls(const std::vector<Vec2>& vesselCorners, Vec2 pull);

    // Small changes are ignored, since the hand that holds the phone is never quite still.
    void setGravity(Vec2 pull);
    void add(Vec2 place, double radius);
    void removeLast();
    void push(size_t ball, Vec2 velocity);
    const std::vector<Ball>& all() const { return balls; }

    void advance(double seconds);

private:
    struct Wall {
        Vec2 start, side, normal; // `side` and `normal` have the length 1, and `normal` points inwards
    };

    void step(double seconds);
    void touchWalls(Ball& ball) const;
    void wake();
    void watch(double seconds);

    std::vector<Wall> walls;
    std::vector<Ball> balls;
    Vec2 gravity;
    double pending = 0; // seconds that weren't enough for a step

    bool isAtRest = false;        // true until something changes
    std::vector<Vec2> lastPlaces; // where the balls were at the last check
    double watched = 0;           // seconds since that check
};
