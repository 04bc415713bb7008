// How long the loop waits between frames, and how much time each frame stands for.
#pragma once

#include <algorithm>
#include <utility>

class FramePace {
public:
    // After a long pause (slow loading, a debugger, a sleeping phone), animations continue from where they
    // were.
    static constexpr double LONGEST_FRAME = 0.1; // seconds

    // Begins a frame. Returns the seconds that have passed for the game since the last one. `now` must come
    // from a steady clock.
    double start(double now) {
        if (!hasStarted)
            lastStart = due = now;
        hasStarted = true;
        return std::clamp(now - std::exchange(lastStart, now), 0.0, LONGEST_FRAME);
    }

    // The seconds to wait, so that frames begin `interval` apart, however long each one takes. Time that a
    // slow frame has lost isn't made up for.
    double rest(double now, double interval) {
        due = std::max(due + interval, now);
        return due - now;
    }

private:
    bool hasStarted = false;
    double lastStart = 0;
    double due = 0; // when the next frame should begin
};
