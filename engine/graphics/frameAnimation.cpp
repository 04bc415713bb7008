#include "engine/graphics/frameAnimation.h"

#include "base/errors.h"
#include "engine/graphics/sprite.h"

#include <algorithm>

namespace {

// The sum of several steps of 1/60 second is slightly less than the time of a frame.
constexpr double ROUNDING = 1e-9;

class Playing final : public ActionWork {
public:
    Playing(FrameAnimationPtr played, bool backwards)
        : animation(std::move(played)),
          isBackwards(backwards) {}

    std::optional<double> advance(ActionTarget& target, double seconds) override {
        const size_t count = animation->frames.size();
        if (count == 0 || animation->frameTime <= 0)
            return seconds;
        place += seconds / animation->frameTime;
        const auto passed = static_cast<size_t>(place + ROUNDING);
        const size_t shown = std::min(passed, count - 1);
        auto* const sprite = dynamic_cast<Sprite*>(&target.node);
        require(sprite != nullptr, "Only a sprite can play a frame animation");
        sprite->setPicture(animation->frames[isBackwards ? count - 1 - shown : shown]);
        if (passed < count)
            return std::nullopt;
        return std::max(place - static_cast<double>(count), 0.0) * animation->frameTime;
    }

private:
    FrameAnimationPtr animation;
    bool isBackwards;
    double place = 0; // in frames
};

} // namespace

Action animate(FrameAnimationPtr animation, bool isBackwards) {
    require(animation != nullptr, "There is no frame animation to play");
    const double duration = animation->duration();
    return {duration, [animation = std::move(animation), isBackwards] {
                return std::make_unique<Playing>(animation, isBackwards);
            }};
}

FrameAnimationPtr FrameAnimations::get(const std::string& name) const {
    const auto known = byName.find(name);
    return known == byName.end() ? nullptr : known->second;
}
