// Timed actions: what a node does over time, put together like a sentence.
//
//     icon->run(sequence(delay(0.2), together(moveTo(0.4, counter), scaleTo(0.4, 0.5)), call(onLanded),
//     removeSelf()));
//
// An Action is a value: it can be kept, copied and run on many nodes. Durations are seconds. Time that one
// step of a sequence doesn't need goes to the next, so a sequence lasts as long as its parts together,
// whatever the frame rate.
#pragma once

#include "base/color.h"
#include "base/geometry.h"

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

class Node;

// What an action works on.
struct ActionTarget {
    Node& node;
    bool isStopped = false; // by a callback of the action itself; what would follow must not run
};

// An action at work on one node. Derive from it for something that the list below can't say.
class ActionWork {
public:
    virtual ~ActionWork() = default;

    // Goes on for `seconds`. Answers the seconds left over when it ended within them, and nothing while it
    // goes on.
    virtual std::optional<double> advance(ActionTarget& target, double seconds) = 0;
};

class Action {
public:
    using Start = std::function<std::unique_ptr<ActionWork>()>;
    // The step of a movement: receives the progress from 0 to 1, which an easing may carry beyond.
    using Move = std::function<void(double progress)>;
    // Reads where the node stands when the movement begins, and answers its step.
    using StartMove = std::function<Move(Node& node)>;

    static constexpr double FOR_EVER = std::numeric_limits<double>::infinity();

    Action(double seconds, Start start) : length(seconds), startWork(std::move(start)) {}
    Action(double seconds, StartMove start);

    double duration() const { return length; }
    std::unique_ptr<ActionWork> start() const { return startWork(); }

    // The same movement with another course of time. Only a single movement can be eased.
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
Action removeSelf(); // for good; steps behind it that take no time are still done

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
// A cubic curve to the target; the control points are positions like the target.
Action bezierTo(double seconds, Vec2 control1, Vec2 control2, Vec2 target);
// Hops on the way: `count` bows of the given height.
Action jumpTo(double seconds, Vec2 position, double height, int count);
Action jumpBy(double seconds, Vec2 way, double height, int count);

// ---- Courses of time ----
Action easeSineInOut(Action movement);
Action easeBackOut(Action movement); // runs past the target and comes back
Action easeIn(Action movement, double rate);
Action easeOut(Action movement, double rate);

// An action that was started on a node. Letting go of it doesn't stop the action.
class RunningAction {
public:
    RunningAction() = default;

    bool isRunning() const;
    void stop(); // twice does no harm; callbacks that were still to come never run
    double elapsed() const;
    double duration() const;

private:
    friend class Node;
    struct Entry;
    explicit RunningAction(std::weak_ptr<Entry> startedEntry) : entry(std::move(startedEntry)) {}

    std::weak_ptr<Entry> entry;
};
