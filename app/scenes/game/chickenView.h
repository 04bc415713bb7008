// The mascot: a chick that stands above the board of a normal level and lives with what happens there. It
// hears of all that on the event bus, and changes nothing.
#pragma once

#include "app/screens/life.h"
#include "engine/layout/armature.h"
#include "engine/stage/node.h"

#include <functional>
#include <string>
#include <vector>

class ChickenView final : public Node {
public:
    explicit ChickenView(::Life& sceneLife);

    // It waits off the screen until the goals of a level have been shown.
    bool isDisappear() const { return state == State::DISAPPEAR; }

private:
    enum class State { DISAPPEAR, APPEAR, IDLE, ANGRY, PRAISE, MOVE, FAILURE, VICTORY, SCARE, SHOW_HEART };
    using Callback = std::function<void()>;

    // False when it is in that state already; a move starts anew.
    bool change(State newState);
    void appear();
    void idle();
    void look();
    void angry();
    void praise(int level);
    void move(int column);
    void scare(int remainStep);
    void showHeart();
    void victory();
    // Idle, angry or on its way: what happens on the board may draw it away.
    bool isFree() const { return state == State::IDLE || state == State::ANGRY || state == State::MOVE; }

    // The list plays again and again; the callback hears of the first time, while the state lasts.
    void play(std::vector<std::string> movements, Callback finished = {});
    void goTo(double x, double speed, const std::string& movement, Callback arrived);
    void runTo(double x, Callback arrived);

    Armature* chicken;
    State state = State::DISAPPEAR;
    int changes = 0; // of state: tells a late callback that its state is over
    int currentColumn = 7;
    int touchCount = 0;
    TouchListening touching;
};
