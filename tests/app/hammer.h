// Taps on and on with one finger, as players do on a board.
#pragma once

#include "engine/engine.h"

#include <functional>

// `pass` lets so many seconds pass. The last tap is over at the end, but the next one would come at once.
inline void hammer(Vec2 place, double secondsATap, double time, const std::function<void(double)>& pass) {
    constexpr double PRESSED = 0.08;
    for (double passed = 0; passed < time; passed += secondsATap) {
        pass(secondsATap - PRESSED);
        engine().touches.begin(*engine().stage.running(), 1, place);
        pass(PRESSED);
        engine().touches.end(1, place);
    }
}
