#include "engine/stage/hastyTaps.h"

#include "engine/engine.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace {

constexpr double SECOND_TAP = 0.3 - 1e-9; // seconds in which it comes; a sum of frames is never exact

// Not the clock's time: a tap from a slow frame is still recognised.
double now() {
    return engine().frame.time;
}

bool isNear(Vec2 one, Vec2 other) {
    constexpr double NEAR = 30; // points
    return std::hypot(one.x - other.x, one.y - other.y) < NEAR;
}

// Whoever taps steadily on a button may go on when another one with the same tag has taken its place.
bool isSameThing(const std::weak_ptr<const Node>& earlier, const std::shared_ptr<const Node>& later) {
    if (const auto before = earlier.lock(); before && later && before->tag != Node::NO_TAG)
        return before->tag == later->tag;
    return !earlier.owner_before(later) && !later.owner_before(earlier);
}

} // namespace

// Whether a tap at the same place would now be meant for what this one has changed.
bool HastyTaps::isLeft(const Tap& tap, const WhatLiesAt& whatLiesAt) {
    return now() < tap.last + SECOND_TAP && (tap.isOver || !isSameThing(tap.meant, whatLiesAt(tap.place)));
}

// A third one may come as late after the second. But this has an end, or hasty players would never be heard.
void HastyTaps::follow(Tap& tap) {
    if (now() < std::min(tap.last + SECOND_TAP, tap.begun + TAPPING))
        tap.last = now();
}

bool HastyTaps::isSecond(Vec2 place, const WhatLiesAt& whatLiesAt) {
    const auto isMeant = [&](const Tap& tap) { return isNear(place, tap.place); };
    const bool isFound =
        std::ranges::any_of(taps, [&](const Tap& tap) { return isMeant(tap) && isLeft(tap, whatLiesAt); });
    if (isFound)
        std::ranges::for_each(taps | std::views::filter(isMeant), follow);
    return isFound;
}

void HastyTaps::begin(int finger, Vec2 place, const WhatLiesAt& whatLiesAt) {
    // What changes from here on is this one's doing.
    std::erase_if(taps, [&](const Tap& tap) { return !tap.isDown && !isLeft(tap, whatLiesAt); });
    taps.push_back({finger, place, whatLiesAt(place), now()});
}

void HastyTaps::end(int finger, Vec2 place, bool isDrag) {
    const auto tap = std::ranges::find(taps.rbegin(), taps.rend(), finger, &Tap::finger);
    if (tap == taps.rend())
        return;
    const bool isFirst = std::exchange(tap->isDown, false);
    if (!isNear(place, tap->place))
        return;
    if (!isFirst)
        follow(*tap);
    else if (!isDrag)
        tap->last = now();
}

void HastyTaps::forget() {
    for (Tap& tap : taps) {
        tap.isOver = true;
        tap.last = now();
    }
}

void HastyTaps::cancel() {
    forget();
    for (Tap& tap : taps)
        tap.isDown = false;
}
