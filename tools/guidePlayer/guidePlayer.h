// Plays the tutorial as a newcomer does who taps where the light is. `tools/show guide 9` draws each step
// that he sees, and the tests go the same way.
#pragma once

#include "app/ui/guide/guideLayer.h"

#include <functional>

class GuidePlayer {
public:
    // Lets a frame pass.
    using Frame = std::function<void()>;
    // Hears of each step that waits for a tap, just before it.
    using OnStep = std::function<void(const GuideLayer&)>;

    explicit GuidePlayer(Frame passFrame) : frame(std::move(passFrame)) {}

    // Opens the level in which the guide plays, up to the guide's own first step; guides that come before it
    // there are played on the way. One of another screen plays over the scene of now. False when there is no
    // such guide.
    bool open(int guideNumber);
    // Taps on until no guide is on the screen.
    void play(const OnStep& onStep = {});

private:
    bool waitFor(const std::function<bool()>& isDone);

    const Frame frame;
};
