// How guns, cannons and all that they shoot are turned. There are pictures that point to the right and up;
// the other two sides are their mirror images.
#pragma once

#include "app/game/define/direction.h"
#include "base/geometry.h"

constexpr bool isLevel(HeadingType heading) {
    return heading == HeadingType::RIGHT || heading == HeadingType::LEFT;
}

constexpr Vec2 mirrorSkew(HeadingType heading) {
    return {heading == HeadingType::DOWN ? 180.0 : 0, heading == HeadingType::LEFT ? 180.0 : 0};
}
