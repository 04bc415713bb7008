// Plays the tutorial like a new player who taps whatever is highlighted. `tools/show guide 9` draws each step
// in this way, and the tests use it, too.
#pragma once

#include "app/ui/guide/guideLayer.h"

#include <functional>

class GuidePlayer {
public:
    // Runs one frame.
    using Frame = std::function<void()>;
    // Called before each step that waits for a tap.
    using OnStep = std::function<void(const GuideLayer&)>;

    explicit GuidePlayer(Frame passFrame) : frame(std::move(passFrame)) {}

    // Opens the level in which the guide plays, and plays up to the guide's first step. Earlier guides in the
    // same level are played on the way. A guide of another screen plays above the current scene. Returns
    // false when there is no such guide.
    bool open(int guideNumber);
    // Taps until no guide is on the screen any more.
    void play(const OnStep& onStep = {});
    // Where the next tap belongs while a guide is on the screen. Empty while taps are ignored.
    static std::optional<Vec2> placeToTap();

private:
    bool waitFor(const std::function<bool()>& isDone);

    const Frame frame;
};
