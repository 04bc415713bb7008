#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

// These functions turn a time into a movement. The time runs from 0 to 1 over all frames of a run.

// Goes up, down and back once: 0, 1, 0, -1, 0.
inline double wave(double time) {
    return std::sin(time * 2 * std::numbers::pi);
}

// 0 at both ends, 1 in the middle.
inline double hill(double time) {
    return std::sin(time * std::numbers::pi);
}

// 0 before `from`, 1 after `to`, and evenly rising in between.
inline double part(double time, double from, double to) {
    return std::clamp((time - from) / (to - from), 0.0, 1.0);
}
