// How long an offer lasts. It runs out on the phone; the server only said once how much is left.
#pragma once

#include "engine/engine.h"

class OfferTime {
public:
    explicit OfferTime(double seconds) : end(engine().clock->steady() + seconds) {}

    double left() const { return end - engine().clock->steady(); } // seconds
    bool isOver() const { return left() < 0; }

private:
    double end;
};
