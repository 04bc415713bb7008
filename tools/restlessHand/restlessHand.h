// Plays like a child who was given the phone: puts up to three fingers anywhere at any moment, taps twice,
// drags, leaves a finger where it is, and presses the back key. Whatever it does, the game must hold.
// `build/test/restless` plays for hours with the sanitizers; the tests play for a moment.
#pragma once

#include "base/random.h"
#include "engine/stage/node.h"

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

class Control;

// Runs one frame, and waits while a level is being loaded: that needs real time, but none in the game.
void runFrame(const std::function<void(double seconds)>& frame);

class RestlessHand {
public:
    // `passFrame` runs one frame of so many seconds. The same seed does the same.
    RestlessHand(uint64_t seed, std::function<void(double seconds)> passFrame)
        : chance(seed),
          frame(std::move(passFrame)) {}

    void play(double seconds);

private:
    struct Finger {
        Vec2 place;
        Vec2 pace;            // points a frame
        int lifting = 0;      // frames until it lifts; it isn't down when this is 0
        int tappingAgain = 0; // frames until it taps the same place again
    };

    void moveFinger(size_t number);
    void putDown(size_t number, Vec2 place);
    bool isLikely(double percent) { return chance.real() * 100 < percent; }
    Vec2 choosePlace();
    const Control& chooseControl(const std::vector<const Control*>& controls);

    Random chance;
    const std::function<void(double)> frame;
    std::array<Finger, 3> fingers;
    std::map<std::string, int> known; // how often it has tapped controls of that name
};
