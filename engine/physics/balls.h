// Balls in a vessel: they fall, roll, bounce off each other and come to rest.
//
//     Balls balls({{0, 0}, {100, 0}, {100, 80}, {0, 80}}, {0, -441});
//     balls.add({50, 40}, 12);
//     balls.advance(1.0 / 60);
//
// Lengths are points, times seconds. All balls are equally heavy.
#pragma once

#include "base/geometry.h"

#include <vector>

struct Ball {
    Vec2 place;
    double radius = 0;
    Vec2 velocity;
    double rotation = 0; // degrees, clockwise
    double spin = 0;     // how fast its rim goes around, anticlockwise
};

class Balls {
public:
    static constexpr double TOP_SPEED = 200;

    // The vessel has straight walls and no corner that points inwards; they are given anticlockwise.
    Balls(const std::vector<Vec2>& vesselCorners, Vec2 pull);

    // Slight changes don't count: the hand that holds the phone is never quite still.
    void setGravity(Vec2 pull);
    void add(Vec2 place, double radius);
    void removeLast();
    void push(size_t ball, Vec2 velocity);
    const std::vector<Ball>& all() const { return balls; }

    void advance(double seconds);

private:
    struct Wall {
        Vec2 start, side, normal; // the latter two have the length 1; `normal` points inwards
    };

    void step(double seconds);
    void touchWalls(Ball& ball) const;
    void wake();
    void watch(double seconds);

    std::vector<Wall> walls;
    std::vector<Ball> balls;
    Vec2 gravity;
    double pending = 0; // time that was too short for a step

    bool isAtRest = false;        // until something happens to them
    std::vector<Vec2> lastPlaces; // when they were last looked at
    double watched = 0;           // seconds since then
};
