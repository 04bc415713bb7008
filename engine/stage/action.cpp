/*
 * Turns descriptions of what a node should do into objects that do it frame by frame. An Action is
 * only a recipe: each start makes a new ActionWork, which keeps the progress of that one run. Its
 * `advance` gets the seconds to use and returns nothing while it needs more frames, or else the
 * seconds it didn't use. Sequence and Repeat hand these to what comes next, and like Together they
 * give up once `target.isStopped` is set. Movements read the node's state at their first
 * `advance`, so a step of a sequence begins where the one before it ended.
 */
#include "engine/stage/action.h"

#include "base/errors.h"
#include "engine/stage/node.h"

#include <numbers>

namespace {

// The sum of several steps of 1/60 second is slightly less than whole seconds. An action that is this close
// to its end has ended.
constexpr double ROUNDING = 1e-9;

// Calls its Move with the part of the time that has passed. With a length of 0 it goes straight to
// the end and hands back all the seconds.
class Movement final : public ActionWork {
public:
    Movement(double seconds, Action::StartMove startMove)
        : length(seconds),
          startMove(std::move(startMove)) {}

    std::optional<double> advance(ActionTarget& target, double seconds) override {
        // The node is read only now, because other steps may have changed it since this object was
        // made.
        if (!move)
            move = startMove(target.node);
        elapsed += seconds;
        if (elapsed < length - ROUNDING) {
            move(elapsed / length);
            return std::nullopt;
        }
        // The last progress is exactly 1, even if the frame goes past the end. `rotateTo` relies
        // on this.
        move(1);
        // Just before the end, within ROUNDING, the difference is slightly negative, but the next
        // step must not get negative time.
        return std::max(elapsed - length, 0.0);
    }

private:
    double length;
    double elapsed = 0;
    Action::StartMove startMove;
    Action::Move move;
};

// Runs its steps in turn, several in one frame if there is time. If a delay has 0.02 seconds to go
// in a frame of 0.05, the next step gets 0.03.
class Sequence final : public ActionWork {
public:
    explicit Sequence(std::shared_ptr<const std::vector<Action>> sequenceSteps)
        : steps(std::move(sequenceSteps)) {}

    std::optional<double> advance(ActionTarget& target, double seconds) override {
        while (next < steps->size()) {
            if (!current)
                current = (*steps)[next].start();
            const auto left = current->advance(target, seconds);
            // The flag matters even if the step has ended: a callback takes no time, and may have
            // stopped the action.
            if (!left || target.isStopped)
                return std::nullopt;
            seconds = *left;
            current.reset();
            ++next;
        }
        return seconds;
    }

private:
    std::shared_ptr<const std::vector<Action>> steps;
    size_t next = 0;
    std::unique_ptr<ActionWork> current;
};

// Gives all its parts the same seconds in each frame. A part that has ended becomes null and is
// skipped from then on.
class Together final : public ActionWork {
public:
    explicit Together(const std::vector<Action>& parts) {
        for (const Action& part : parts)
            works.push_back(part.start());
    }

    std::optional<double> advance(ActionTarget& target, double seconds) override {
        bool isGoingOn = false;
        double leftOver = seconds;
        for (auto& work : works) {
            if (!work)
                continue;
            const auto left = work->advance(target, seconds);
            if (target.isStopped)
                return std::nullopt;
            if (left) {
                work.reset();
                // The part that ends last decides. If two end in this frame with 0.03 and 0.01
                // seconds left, 0.01 is passed on.
                leftOver = std::min(leftOver, *left);
            } else {
                isGoingOn = true;
            }
        }
        return isGoingOn ? std::nullopt : std::optional(leftOver);
    }

private:
    std::vector<std::unique_ptr<ActionWork>> works;
};

// Starts the action anew for each round, so that a relative movement goes on from the place it has
// reached. With no rounds to do, it hands back all the seconds.
class Repeat final : public ActionWork {
public:
    Repeat(double repeatTimes, Action repeatedAction)
        : times(repeatTimes),
          action(std::move(repeatedAction)) {}

    std::optional<double> advance(ActionTarget& target, double seconds) override {
        while (times > 0) {
            if (!current)
                current = action.start();
            const auto left = current->advance(target, seconds);
            if (!left || target.isStopped)
                return std::nullopt;
            current.reset();
            --times;
            // An endless repetition of something that takes no time runs once in each frame.
            if (times == Action::FOR_EVER && *left >= seconds)
                return std::nullopt;
            seconds = *left;
        }
        return seconds;
    }

private:
    // Rounds still to go. It is a double so that it can hold FOR_EVER: infinity minus 1 is still
    // infinity.
    double times;
    Action action;
    std::unique_ptr<ActionWork> current;
};

class Speed final : public ActionWork {
public:
    Speed(double speedFactor, const Action& action) : factor(speedFactor), work(action.start()) {}

    std::optional<double> advance(ActionTarget& target, double seconds) override {
        const auto left = work->advance(target, seconds * factor);
        return left ? std::optional(*left / factor) : std::nullopt;
    }

private:
    double factor;
    std::unique_ptr<ActionWork> work;
};

class Instant final : public ActionWork {
public:
    using Deed = std::function<void(ActionTarget&)>;
    explicit Instant(Deed instantDeed) : deed(std::move(instantDeed)) {}

    std::optional<double> advance(ActionTarget& target, double seconds) override {
        deed(target);
        return seconds;
    }

private:
    Deed deed;
};

class RemoveSelf final : public ActionWork {
public:
    std::optional<double> advance(ActionTarget& target, double) override {
        target.node.removeFromParent();
        // Without this, the sequence around it would take the action for stopped and skip the
        // steps that follow.
        target.isStopped = false;
        return 0; // no time passes for a node that is off the stage
    }
};

// The work gets a copy of the deed, since the same Action can be started again. `startMove` stays
// empty here, so `eased` refuses such an action.
Action instant(Instant::Deed deed) {
    return {0, [deed = std::move(deed)] { return std::make_unique<Instant>(deed); }};
}

// A progress above 1 goes past `to`, which `backOut` needs. At exactly 1 the result is `to`
// without a rounding error.
Vec2 mix(Vec2 from, Vec2 to, double progress) {
    return {std::lerp(from.x, to.x, progress), std::lerp(from.y, to.y, progress)};
}

// Moves along a path that starts at the node's place. If something else moves the node at the same time, both
// movements add up. Otherwise the node ends exactly at the target; adding up steps would give a small error.
Action::Move travel(Node& node, std::function<Vec2(double progress)> path) {
    // `last` is where this movement put the node. If two movements by (10, 0) and (0, 10) are half
    // done, the first sets (5, 0); the second finds the node moved and adds its own (0, 5).
    return [&node, path = std::move(path), last = node.position()](double progress) mutable {
        const Vec2 now = path(progress);
        node.setPosition(node.position() == last ? now : node.position() + (now - last));
        last = now;
    };
}

Action::Move travelTo(Node& node, Vec2 target) {
    return travel(node,
                  [from = node.position(), target](double progress) { return mix(from, target, progress); });
}

Action::Move hopTo(Node& node, Vec2 target, double height, int count) {
    return travel(node, [=, from = node.position()](double progress) {
        // `hop` runs from 0 to 1 within each jump, and 4 * hop * (1 - hop) is 1 in its middle.
        // With two jumps, progress 0.25 is the top of the first and 0.5 is back on the ground. At
        // 1 it is 0, so the node lands on the target.
        const double hop = std::fmod(progress * count, 1.0);
        return mix(from, target, progress) + Vec2{0, height * 4 * hop * (1 - hop)};
    });
}

// Slow at both ends: a quarter of the time covers about 0.15 of the way. The unused rate is there
// to fit the signature that `eased` takes.
double sineInOut(double progress, double) {
    return (1 - std::cos(std::numbers::pi * progress)) / 2;
}

double backOut(double progress, double) {
    constexpr double OVERSHOOT = 1.70158; // runs a tenth past the target
    const double back = progress - 1;
    return back * back * ((OVERSHOOT + 1) * back + OVERSHOOT) + 1;
}

// With a rate of 2, half the time covers a quarter of the way; `powerOut` covers about 0.71 of it.
// Both reach 1 at the end.
double powerIn(double progress, double rate) {
    return std::pow(progress, rate);
}

double powerOut(double progress, double rate) {
    return std::pow(progress, 1 / rate);
}

} // namespace

// `startWork` copies `start` before `startMove` takes it over. This depends on the order in which
// the members are declared.
Action::Action(double seconds, StartMove start)
    : length(seconds),
      startWork([seconds, start] { return std::make_unique<Movement>(seconds, start); }),
      startMove(std::move(start)) {}

// Only the progress is bent; the duration stays. The result is again a single movement, so it can
// be eased once more.
Action Action::eased(double (*easing)(double, double), double rate) const {
    require(startMove != nullptr, "Only a single movement can be eased");
    return {length, [start = startMove, easing, rate](Node& node) -> Move {
                return [move = start(node), easing, rate](double progress) { move(easing(progress, rate)); };
            }};
}

Action sequence(std::vector<Action> steps) {
    double length = 0;
    for (const Action& step : steps)
        length += step.duration();
    // All runs share one constant list of steps, so starting a sequence doesn't copy them.
    const auto shared = std::make_shared<const std::vector<Action>>(std::move(steps));
    return {length, [shared] { return std::make_unique<Sequence>(shared); }};
}

Action together(std::vector<Action> parts) {
    double length = 0;
    for (const Action& part : parts)
        length = std::max(length, part.duration());
    return {length, [parts = std::move(parts)] { return std::make_unique<Together>(parts); }};
}

Action repeat(int times, Action action) {
    return {times * action.duration(), [times, action] { return std::make_unique<Repeat>(times, action); }};
}

Action repeatForever(Action action) {
    return {Action::FOR_EVER, [action] { return std::make_unique<Repeat>(Action::FOR_EVER, action); }};
}

// The factor must be above 0 because the duration and the leftover time are divided by it.
Action speed(double factor, Action action) {
    require(factor > 0, "An action's speed must be above 0");
    return {action.duration() / factor, [factor, action] { return std::make_unique<Speed>(factor, action); }};
}

// A movement that moves nothing, so that Movement does the counting and hands on the leftover
// time.
Action delay(double seconds) {
    return {seconds, [](Node&) -> Action::Move { return [](double) {}; }};
}

Action call(std::function<void()> callback) {
    return instant([callback = std::move(callback)](ActionTarget&) { guarded(callback); });
}

Action show() {
    return instant([](ActionTarget& target) { target.node.setVisible(true); });
}

Action hide() {
    return instant([](ActionTarget& target) { target.node.setVisible(false); });
}

// A `moveTo` running at the same time notices the jump and goes on from the new place, so it no
// longer ends at its own target.
Action placeAt(Vec2 position) {
    return instant([position](ActionTarget& target) { target.node.setPosition(position); });
}

Action removeSelf() {
    return {0, [] { return std::make_unique<RemoveSelf>(); }};
}

Action moveTo(double seconds, Vec2 position) {
    return {seconds, [position](Node& node) { return travelTo(node, position); }};
}

// The target is worked out when the movement starts. Repeating it therefore goes further each
// time.
Action moveBy(double seconds, Vec2 way) {
    return {seconds, [way](Node& node) { return travelTo(node, node.position() + way); }};
}

Action scaleTo(double seconds, double factor) {
    return scaleTo(seconds, factor, factor);
}

// Sets the scale outright, unlike `travel`. If two of these run at once on a node, the later one
// in each frame wins.
Action scaleTo(double seconds, double factorX, double factorY) {
    return {seconds, [=](Node& node) -> Action::Move {
                return [=, &node, fromX = node.scaleX(), fromY = node.scaleY()](double progress) {
                    node.setScale(std::lerp(fromX, factorX, progress), std::lerp(fromY, factorY, progress));
                };
            }};
}

Action rotateTo(double seconds, double degrees) {
    return {seconds, [=](Node& node) -> Action::Move {
                // Takes the shorter way.
                const double way = std::remainder(degrees - node.rotation(), 360);
                return [=, &node, from = node.rotation()](double progress) {
                    // From 350 to 10 degrees, `way` is 20, which would end at 370. Setting
                    // `degrees` at the end gives 10.
                    node.setRotation(progress == 1 ? degrees : from + way * progress);
                };
            }};
}

// Adds up with other rotations in the way that `travel` does for places. The angle isn't
// shortened, so 720 makes two full turns.
Action rotateBy(double seconds, double degrees) {
    return {seconds, [=](Node& node) -> Action::Move {
                return [=, &node, from = node.rotation(), last = node.rotation()](double progress) mutable {
                    const double now = from + degrees * progress;
                    node.setRotation(node.rotation() == last ? now : node.rotation() + (now - last));
                    last = now;
                };
            }};
}

Action fadeTo(double seconds, double opacity) {
    return {seconds, [=](Node& node) -> Action::Move {
                return [=, &node, from = node.opacity()](double progress) {
                    node.setOpacity(std::lerp(from, opacity, progress));
                };
            }};
}

Action fadeIn(double seconds) {
    return fadeTo(seconds, 255);
}

Action fadeOut(double seconds) {
    return fadeTo(seconds, 0);
}

Action bezierTo(double seconds, Vec2 control1, Vec2 control2, Vec2 target) {
    return {seconds, [=](Node& node) {
                return travel(node, [=, from = node.position()](double t) {
                    const double s = 1 - t;
                    // The four weights add up to 1. Halfway they are 1/8, 3/8, 3/8 and 1/8; at the
                    // ends only the start or the target counts.
                    return from * (s * s * s) + control1 * (3 * s * s * t) + control2 * (3 * s * t * t) +
                           target * (t * t * t);
                });
            }};
}

Action jumpTo(double seconds, Vec2 position, double height, int count) {
    return {seconds, [=](Node& node) { return hopTo(node, position, height, count); }};
}

Action easeSineInOut(Action movement) {
    return movement.eased(sineInOut, 0);
}

Action easeBackOut(Action movement) {
    return movement.eased(backOut, 0);
}

Action easeIn(Action movement, double rate) {
    return movement.eased(powerIn, rate);
}

Action easeOut(Action movement, double rate) {
    return movement.eased(powerOut, rate);
}
