// The glass jar on the home screen, in which the stars of a city lie. They roll when the phone is tilted, and
// jump when another one lands.
#pragma once

#include "engine/core/signal.h"
#include "engine/core/timers.h"
#include "engine/physics/balls.h"
#include "engine/stage/node.h"

#include <vector>

class StarJar final : public Node {
public:
    static constexpr int MOST_STARS = 15; // however many more the city has

    StarJar();

    int stars() const { return static_cast<int>(sprites.size()); }
    void setStars(int count); // those beyond the most that fit don't count
    void jump();

protected:
    void onEnter() override;
    void onLeave() override;

private:
    void tilt(Vec2 down);
    void advance(double seconds);

    Balls balls;
    std::vector<Node*> sprites; // one for each ball
    Connection tilting;         // only while somebody sees it
    Timer rolling;
};
