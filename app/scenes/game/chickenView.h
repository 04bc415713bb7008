// The mascot: a chick that stands above the board of a normal level and reacts to what happens there. It only
// listens to the event bus, and changes nothing in the game.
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

    // The chick waits off the screen until the goals of the level have been shown.
    bool isDisappear() const { return state == State::DISAPPEAR; }

private:
    enum class State { DISAPPEAR, APPEAR, IDLE, ANGRY, PRAISE, MOVE, FAILURE, VICTORY, SCARE, SHOW_HEART };
    using Callback = std::function<void()>;

    // Returns false when the chick is already in that state. Only MOVE can begin anew.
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
    // Whether the chick can be called away, since it isn't busy with something that must be played to the
    // end.
    bool isFree() const { return state == State::IDLE || state == State::ANGRY || state == State::MOVE; }

    // Plays the movements one after another, in a loop. `finished` is called after the first time, unless the
    // state has changed by then.
    void play(std::vector<std::string> movements, Callback finished = {});
    void goTo(double x, double speed, const std::string& movement, Callback arrived);
    void runTo(double x, Callback arrived);

    Armature* chicken;
    State state = State::DISAPPEAR;
    int changes = 0; // counts the changes of `state`, so that a late callback can see that its state is over
    int currentColumn = 7;
    int touchCount = 0;
    TouchListening touching;
};
