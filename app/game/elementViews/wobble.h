// How an element asks to be looked at: it turns a few times to either side, and then rests.
#pragma once

#include "engine/stage/action.h"

inline Action wobble(double restSeconds) {
    return sequence(rotateTo(0.1, 10), rotateTo(0.15, -10), rotateTo(0.15, 10), rotateTo(0.15, -10),
                    rotateTo(0.15, 10), rotateTo(0.15, -10), rotateTo(0.1, 0), delay(restSeconds));
}
