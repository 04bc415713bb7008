// Draws the player's attention to an element: it turns to either side a few times, and then rests.
#pragma once

#include "engine/stage/action.h"

inline Action wobble(double restSeconds) {
    return sequence(rotateTo(0.1, 10), rotateTo(0.15, -10), rotateTo(0.15, 10), rotateTo(0.15, -10),
                    rotateTo(0.15, 10), rotateTo(0.15, -10), rotateTo(0.1, 0), delay(restSeconds));
}
