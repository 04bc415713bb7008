// Where the level buttons stand: on the lower half of an ellipse, like a ring seen from the front and a
// little from above. One stands in front, at the lowest point; to each side the others follow in steps of 30
// degrees.
//
// All that turns is one number, the place in the row of the button in front. It is whole when the ring rests.
#pragma once

#include "base/geometry.h"

struct RingPlace {
    Vec2 position; // from the middle of the front button
    double scale = 1;
    bool isVisible = false;
};
// So many steps to the right of the front; negative ones to the left.
RingPlace ringPlace(double steps);

// A finger that turns the ring, from its start on the glass until it leaves.
class RingDrag {
public:
    // `last` is the highest place in the row that may come to the front; the lowest is 0.
    RingDrag(double front, int last) : start(front), front(front), last(last) {}

    // The way from the finger's start to where it is now.
    void move(double points);
    double frontNow() const { return front; }
    // The place that comes to the front when the finger leaves: the next one on its way, however short.
    int rest() const;

private:
    double start;
    double front;
    int last;
    double way = 0;
};
