// A short tap on the running game, for the programs and tests that play it.
#pragma once

#include "engine/engine.h"

inline void tap(Vec2 place) {
    engine().touches.begin(*engine().stage.running(), 1, place);
    engine().touches.end(1, place);
}
inline void tap(const Node& node) {
    tap(node.worldMiddle());
}
