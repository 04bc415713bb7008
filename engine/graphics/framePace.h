// How long the loop rests between frames, and how much time a frame stands for.
#pragma once

#include <algorithm>
#include <utility>

class FramePace {
public:
    // After a stall (a slow load, a debugger, a sleeping phone) animations go on from where they were.
    static constexpr double LONGEST_FRAME = 0.1; // seconds

    // The seconds that have passed for the game since the last frame. `now` is a steady clock.
    double start(double now) {
        if (!hasStarted)
            lastStart = due = now;
        hasStarted = true;
        return std::clamp(now - std::exchange(lastStart, now), 0.0, LONGEST_FRAME);
    }

    // The seconds to rest, so that frames begin `interval` apart however long each takes. What a slow frame
    // lost is not made up for.
    double rest(double now, double interval) {
        due = std::max(due + interval, now);
        return due - now;
    }

private:
    bool hasStarted = false;
    double lastStart = 0;
    double due = 0; // when the next frame is to begin
};
