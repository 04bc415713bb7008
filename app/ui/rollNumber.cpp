#include "app/ui/rollNumber.h"

#include "engine/engine.h"
#include "engine/text/label.h"

#include <cmath>

namespace {

constexpr auto NAME = "rollingNumber";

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

    void start(int first) {
        ticking.stop();
        current = duration > 0 ? first : to;
        show();
        const int way = std::abs(to - current);
        if (way == 0)
            return;
        const double frame = engine().frameInterval;
        const double ticks = std::ceil(duration / frame - 1e-6);
        step = static_cast<int>(std::ceil(way / ticks)) * (to > current ? 1 : -1);
        ticking = every(way < ticks ? duration / way : frame, [this](double) { tick(); });
    }

    bool isRolling() const { return ticking.isRunning(); }
    int shown() const { return current; }

protected:
    void onEnter() override {
        if (!isRolling())
            start(from);
    }
    void onLeave() override { ticking.stop(); }

private:
    void show() const { static_cast<Label*>(parent())->setText(std::to_string(current)); }

    void tick() {
        current += step;
        if (step > 0 ? current >= to : current <= to) {
            current = to;
            ticking.stop();
        }
        show();
        if (const auto callback = updateCallback)
            callback(current);
    }

    const int from, to;
    const double duration;
    const std::function<void(int)> updateCallback;
    int current = 0;
    int step = 0;
    Timer ticking;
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
