// Recognises taps that weren't meant for what they hit.
//
// Players in a hurry tap twice or more. The later taps were meant for what the first one has closed, opened
// or moved away. So a touch that follows at once, at the same place, does nothing when something else lies
// there now. Only what has the same tag isn't something else, such as the next of several equal buttons.
// Whoever goes on tapping is heard again after a second: by then he means what lies there.
#pragma once

#include "base/geometry.h"

#include <functional>
#include <memory>
#include <vector>

class Node;

class HastyTaps {
public:
    static constexpr double TAPPING = 0.75; // seconds that a tap and hasty ones after it take

    // Tells which node a finger at this place means; null when there is none.
    using WhatLiesAt = std::function<std::shared_ptr<const Node>(Vec2 place)>;

    // Called for each touch. Returns whether it is to be ignored.
    bool isSecond(Vec2 place, const WhatLiesAt& whatLiesAt);
    // Called for each touch that isn't ignored.
    void begin(int finger, Vec2 place, const WhatLiesAt& whatLiesAt);
    // Called for every finger that leaves, also when its touch was ignored.
    void end(int finger, Vec2 place, bool isDrag);

    // From now on, something else lies wherever a finger was or is.
    void forget();
    // The same, and no finger that is down does anything more.
    void cancel();

private:
    struct Tap {
        int finger;
        Vec2 place;
        std::weak_ptr<const Node> meant; // empty when no node was
        double begun;                    // in seconds of the game's time, as all times here
        double last = NEVER;             // when it ended, or a second tap after it
        bool isDown = true;
        bool isOver = false; // whatever lies there now, it is something else
    };
    static constexpr double NEVER = -1;

    static bool isLeft(const Tap& tap, const WhatLiesAt& whatLiesAt);
    static void follow(Tap& tap);

    std::vector<Tap> taps; // the last one, and earlier ones that a second tap may follow
};
