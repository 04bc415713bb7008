// The time that is left for an offer. The server says it once; from then on it passes by the clock, even
// while the phone sleeps.
#pragma once

#include "engine/engine.h"

class OfferTime {
public:
    explicit OfferTime(int seconds) : end(engine().clock->seconds() + seconds) {}

    int left() const { return static_cast<int>(end - engine().clock->seconds()); } // whole seconds
    bool isOver() const { return left() < 0; }

private:
    int64_t end;
};
