#include "app/scenes/main/levelRing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double STEP = std::numbers::pi / 6;
constexpr double FRONT = std::numbers::pi / 2;
constexpr Vec2 RADII{300, 130};
// Beyond each end of the half ellipse, a little more than one button stays visible.
constexpr double FIRST_SHOWN = -0.6, LAST_SHOWN = 3.7;

constexpr double DRAG = 0.6; // how far the ring turns, compared with the finger
constexpr double ARC = 92.0 * 7 / 6 + 50;

} // namespace

RingPlace ringPlace(double steps) {
    const double angle = FRONT + steps * STEP;
    return {{-RADII.x * std::cos(angle), RADII.y * (1 - std::sin(angle))},
            0.7 + 0.3 * std::sin(angle),
            angle >= FIRST_SHOWN && angle <= LAST_SHOWN};
}

void RingDrag::move(double points) {
    way += points;
    front = std::clamp(start - way * DRAG / ARC / STEP, 0.0, static_cast<double>(last));
}

void RingDrag::restart() {
    start = front;
    way = 0;
}

int RingDrag::rest() const {
    if (way == 0)
        return static_cast<int>(std::round(front));
    return static_cast<int>(way > 0 ? std::floor(front) : std::ceil(front));
}
