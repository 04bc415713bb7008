// What a file of particles says.
#pragma once

#include "base/color.h"
#include "engine/graphics/canvas.h"

#include <limits>
#include <string>

class Faults;

struct ParticleStyle {
    // Each particle takes a value in between.
    struct Range {
        double low = 0;
        double high = 0;
    };

    std::string picture;
    int count = 20;                                         // in the air at the same time
    double lasts = std::numeric_limits<double>::infinity(); // seconds; at 0 all leave at once
    Range life{1, 1};                                       // seconds
    Range speed{0, 0};                                      // points a second
    Range angle{0, 360};                                    // degrees, from the right, counterclockwise
    Vec2 gravity;                                           // points a second, each second
    Vec2 area;                                              // where they start: a rectangle around the point
    Range size{20, 20};                                     // points
    double endSize = 1;                                     // factor
    Range rotation{0, 0};                                   // degrees, clockwise
    Range spin{0, 0};                                       // degrees a second
    Color color = WHITE;
    Color endColor = WHITE;
    Vec2 opacity{255, 0}; // at the start and at the end
    Blend blend;
    bool trails = false; // they stay behind when the emitter moves
};

ParticleStyle readParticles(const std::string& text, Faults& faults);
