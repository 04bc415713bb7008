#include "app/ui/rollNumber.h"

#include "engine/engine.h"
#include "engine/text/label.h"

#include <cmath>

namespace {

constexpr auto NAME = "rollingNumber";
constexpr double ROUNDING = 1e-6; // the sum of several frames isn't exact

// A child of the label, so that it pauses and ends with it.
class NumberRoll final : public Node {
public:
    NumberRoll(int from, int to, double duration, std::function<void(int)> callback)
        : from(from),
          to(to),
          duration(duration),
          updateCallback(std::move(callback)) {
        name = NAME;
    }

    // The number follows from the time, so that a roll takes as long on a slow phone as on a fast one.
    void start(int first) {
        rolling.stop();
        show(duration > 0 ? first : to);
        const int way = to - current;
        if (way == 0)
            return;
        // A long way ends a little early, so that each frame adds the same whole number.
        const double frame = engine().frameInterval, frames = std::ceil(duration / frame - ROUNDING);
        const double step = std::ceil(std::abs(way) / frames);
        const double seconds = std::abs(way) < frames ? duration : std::abs(way) / step * frame;
        rolling = run(Action(seconds, [=, this](Node&) -> Action::Move {
            return [=, this](double progress) {
                advance(first + static_cast<int>(way * progress + std::copysign(ROUNDING, way)));
            };
        }));
    }

    bool isRolling() const { return rolling.isRunning(); }
    int shown() const { return current; }

protected:
    void onEnter() override {
        if (!isRolling())
            start(from);
    }
    void onLeave() override { rolling.stop(); }

private:
    void show(int number) {
        current = number;
        static_cast<Label*>(parent())->setText(std::to_string(current));
    }

    void advance(int number) {
        if (number == current)
            return;
        show(number);
        if (const auto callback = updateCallback)
            callback(current);
    }

    const int from, to;
    const double duration;
    const std::function<void(int)> updateCallback;
    int current = 0;
    RunningAction rolling;
};

} // namespace

void rollNumber(Label& label, int from, int to, double duration, std::function<void(int)> updateCallback) {
    int first = from;
    if (auto* running = dynamic_cast<NumberRoll*>(label.child(NAME))) {
        if (running->isRolling())
            first = running->shown();
        running->removeFromParent();
    }
    auto* roll = label.add(std::make_shared<NumberRoll>(from, to, duration, std::move(updateCallback)));
    if (label.parent())
        roll->start(first);
}
