// The contents of a file that describes particles.
#pragma once

#include "base/color.h"
#include "engine/graphics/canvas.h"

#include <limits>
#include <string>

class Faults;

struct ParticleStyle {
    // Each particle gets a random value within this range.
    struct Range {
        double low = 0;
        double high = 0;
    };

    std::string picture;
    int count = 20; // how many exist at the same time
    // Seconds in which particles are emitted; with 0, all are emitted at once.
    double lasts = std::numeric_limits<double>::infinity();
    Range life{1, 1};     // seconds
    Range speed{0, 0};    // points a second
    Range angle{0, 360};  // degrees, from the right, counterclockwise
    Vec2 gravity;         // points a second, each second
    Vec2 area;            // width and height of the area in which they start
    Range size{20, 20};   // points, at the start
    double endSize = 1;   // factor for the size at the end
    Range rotation{0, 0}; // degrees, clockwise
    Range spin{0, 0};     // degrees a second
    Color color = WHITE;
    Color endColor = WHITE;
    Vec2 opacity{255, 0}; // at the start and at the end
    Blend blend;
    bool trails = false; // particles don't move with the emitter
};

ParticleStyle readParticles(const std::string& text, Faults& faults);
