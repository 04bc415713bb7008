// Timed actions: what a node does over time.
//
//     icon->run(sequence(delay(0.2), together(moveTo(0.4, counter), scaleTo(0.4, 0.5)), call(onLanded),
//     removeSelf()));
//
// An Action is a value: it can be kept, copied, and run on several nodes. Durations are in seconds. If one
// step of a sequence ends within a frame, the rest of the time is used for the next one. So the duration of a
// sequence doesn't depend on the frame rate.
#pragma once

#include "base/color.h"
#include "base/geometry.h"

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

class Node;

// The node on which an action runs.
struct ActionTarget {
    Node& node;
    bool isStopped = false; // a callback of the action has stopped it, so the remaining steps must not run
};

// An action that is running on one node. Derive from this for an action that the functions below don't offer.
class ActionWork {
public:
    virtual ~ActionWork() = default;

    // Continues for `seconds`. When the action ends within this time, returns the seconds that are left over;
    // otherwise returns an empty value.
    virtual std::optional<double> advance(ActionTarget& target, double seconds) = 0;
};

class Action {
public:
    using Start = std::function<std::unique_ptr<ActionWork>()>;
    // Moves the node to a progress, which goes from 0 to 1. Some easings go beyond these limits.
    using Move = std::function<void(double progress)>;
    // Called when the movement begins. Reads the present state of the node, and returns the function that
    // moves it.
    using StartMove = std::function<Move(Node& node)>;

    static constexpr double FOR_EVER = std::numeric_limits<double>::infinity();

    Action(double seconds, Start start) : length(seconds), startWork(std::move(start)) {}
    Action(double seconds, StartMove start);

    double duration() const { return length; }
    std::unique_ptr<ActionWork> start() const { return startWork(); }

    // The same movement with a different change of speed. Only for a single movement.
    Action eased(double (*easing)(double progress, double rate), double rate) const;

private:
    double length;
    Start startWork;
    StartMove startMove;
};

// ---- Putting together ----
Action sequence(std::vector<Action> steps);
Action together(std::vector<Action> parts);
template <typename... Actions>
Action sequence(Action first, Actions... rest) {
    return sequence(std::vector<Action>{std::move(first), std::move(rest)...});
}
template <typename... Actions>
Action together(Action first, Actions... rest) {
    return together(std::vector<Action>{std::move(first), std::move(rest)...});
}
Action repeat(int times, Action action);
Action repeatForever(Action action);
Action speed(double factor, Action action);

// ---- At once ----
Action delay(double seconds);
Action call(std::function<void()> callback);
Action show();
Action hide();
Action placeAt(Vec2 position);
Action removeSelf(); // ends all other actions and timers; following steps that take no time still run

// ---- Movements; several that are relative add up on one node ----
Action moveTo(double seconds, Vec2 position);
Action moveBy(double seconds, Vec2 way);
Action scaleTo(double seconds, double factor);
Action scaleTo(double seconds, double factorX, double factorY);
Action rotateTo(double seconds, double degrees);
Action rotateBy(double seconds, double degrees);
Action fadeTo(double seconds, double opacity); // 0 to 255
Action fadeIn(double seconds);
Action fadeOut(double seconds);
// Moves along a cubic curve. The control points are places like the target.
Action bezierTo(double seconds, Vec2 control1, Vec2 control2, Vec2 target);
// Moves with `count` jumps of this height.
Action jumpTo(double seconds, Vec2 position, double height, int count);

// ---- Courses of time ----
Action easeSineInOut(Action movement);
Action easeBackOut(Action movement); // goes beyond the target and comes back
Action easeIn(Action movement, double rate);
Action easeOut(Action movement, double rate);

// An action that was started on a node. Destroying this object doesn't stop the action.
class RunningAction {
public:
    RunningAction() = default;

    bool isRunning() const;
    void stop(); // can be called twice; callbacks that haven't run yet are never called
    double elapsed() const;
    double duration() const;

private:
    friend class Node;
    struct Entry;
    explicit RunningAction(std::weak_ptr<Entry> startedEntry) : entry(std::move(startedEntry)) {}

    std::weak_ptr<Entry> entry;
};
