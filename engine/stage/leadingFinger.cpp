#include "engine/stage/leadingFinger.h"

#include "engine/engine.h"

#include <algorithm>
#include <cmath>

void LeadingFinger::begin(int finger, Vec2 place) {
    fingers.push_back({finger, place, place});
    if (!hasGone)
        leader = finger;
}

double LeadingFinger::move(int finger, Vec2 place) {
    constexpr double GONE = 12;   // points; a finger that taps isn't quite still either
    constexpr double TREMBLE = 1; // points in one step, of a finger that rests
    const auto moved = std::ranges::find(fingers, finger, &Finger::number);
    if (moved == fingers.end())
        return 0;
    const double step = place.x - std::exchange(moved->place, place).x;
    const bool isLeading = finger == leader;
    if (isLeading && std::abs(step) >= TREMBLE)
        lastStep = engine().frame.time;
    const Vec2 way = place - moved->from;
    if (std::abs(way.x) < GONE || std::abs(way.x) < std::abs(way.y))
        return isLeading ? step : 0;
    const auto led = std::ranges::find(fingers, leader, &Finger::number);
    // When two go together, the lead doesn't pass to and fro.
    if (!hasGone || led == fingers.end() || std::abs(led->place.x - led->from.x) < GONE / 2)
        leader = finger;
    hasGone = true;
    for (Finger& each : fingers)
        each.from = each.place;
    const TouchListening owner = listening; // whoever loses a touch may end others, and this object
    for (const Finger& each : std::vector(fingers))
        engine().touches.handOver(each.number, owner);
    return isLeading ? step : 0;
}

bool LeadingFinger::end(int finger) {
    std::erase_if(fingers, [finger](const Finger& each) { return each.number == finger; });
    if (finger != leader)
        return false;
    leader = NONE;
    hasGone = false;
    return true;
}

void LeadingFinger::forget() {
    fingers.clear();
    leader = NONE;
    hasGone = false;
}

bool LeadingFinger::isMoving() const {
    constexpr double PAUSE = 0.3; // seconds
    return hasGone && engine().frame.time < lastStep + PAUSE;
}
