// The glass jar on the home screen with the stars of a city. They roll when the phone is tilted, and jump
// when another star lands.
#pragma once

#include "engine/core/signal.h"
#include "engine/core/timers.h"
#include "engine/physics/balls.h"
#include "engine/stage/node.h"

#include <vector>

class StarJar final : public Node {
public:
    static constexpr int MOST_STARS = 15; // the jar shows no more than these

    StarJar();

    int stars() const { return static_cast<int>(sprites.size()); }
    void setStars(int count); // ignores all above MOST_STARS
    void jump();

protected:
    void onEnter() override;
    void onLeave() override;

private:
    void tilt(Vec2 down);
    void advance(double seconds);

    Balls balls;
    std::vector<Node*> sprites; // one for each ball
    Connection tilting;         // only while the jar is on the screen
    Timer rolling;
};
