// Says which of several fingers moves a list, a map or a ring.
//
// The finger that moves leads: once one has gone 12 points, it does so until it lifts, or rests while another
// goes as far. So neither the ball of a thumb nor the hand that holds the phone stops what the player
// scrolls. Before any has gone so far, the newest one leads. What follows takes only the leader's steps, and
// never jumps when the lead passes.
//
// What scrolls moves away from below the other fingers, too. So none of them taps what it lay on.
#pragma once

#include "base/geometry.h"

#include <vector>

class TouchListening;

class LeadingFinger {
public:
    // `usedListening` gets the touches, and keeps those of all fingers to itself when one goes 12 points.
    explicit LeadingFinger(const TouchListening& usedListening) : listening(usedListening) {}

    // In a place, `x` is along the way on which things move, and `y` across it.
    void begin(int finger, Vec2 place);
    // Returns by how many points things follow this finger.
    double move(int finger, Vec2 place);
    // Returns whether it has led.
    bool end(int finger);
    void forget(); // all fingers

    // Whether a finger has gone 12 points, and still leads.
    bool isDrag() const { return hasGone; }
    // Whether it also moves at the moment. Another finger that comes down meanwhile hardly means to tap.
    bool isMoving() const;

private:
    struct Finger {
        int number;
        Vec2 place;
        Vec2 from; // where it was when a finger last went 12 points, or when it came down
    };
    static constexpr int NONE = -1;

    const TouchListening& listening;
    std::vector<Finger> fingers;
    int leader = NONE;
    bool hasGone = false;
    double lastStep = 0; // when the leader last moved, in seconds of the game's time
};
