// Where the level buttons are: on the lower half of an ellipse, like a ring that is seen from the front and a
// little from above. One button is in front, at the lowest point. To each side the others follow in steps of
// 30 degrees.
//
// How far the ring is turned is one number: the place, in the row of buttons, that is in front. It is a whole
// number when the ring rests.
#pragma once

#include "base/geometry.h"

struct RingPlace {
    Vec2 position; // from the middle of the front button
    double scale = 1;
    bool isVisible = false;
};
// The place of a button that is so many steps to the right of the front, or to the left when negative.
RingPlace ringPlace(double steps);

// Turns the ring while a finger drags it.
class RingDrag {
public:
    // `last` is the highest place in the row that can come to the front. The lowest is 0.
    RingDrag(double front, int last) : start(front), front(front), last(last) {}

    void move(double points); // the finger's next step
    void restart();           // another finger goes on from here
    double frontNow() const { return front; }
    // The place that should come to the front when the finger lifts: the next one in its direction, however
    // short the drag was.
    int rest() const;

private:
    double start;
    double front;
    int last;
    double way = 0;
};
