// How to turn the pictures of guns, cannons and what they shoot. The pictures point to the right or up; for
// the other two directions they are mirrored.
#pragma once

#include "app/game/define/direction.h"
#include "base/geometry.h"

constexpr bool isLevel(HeadingType heading) {
    return heading == HeadingType::RIGHT || heading == HeadingType::LEFT;
}

constexpr Vec2 mirrorSkew(HeadingType heading) {
    return {heading == HeadingType::DOWN ? 180.0 : 0, heading == HeadingType::LEFT ? 180.0 : 0};
}
