/*
 * Checks the geometry of the ring of level buttons and how a finger turns it, as plain
 * calculations without a scene. ringPlace maps a distance from the front to a place, and RingDrag
 * maps finger movement to the button in front.
 */
#include "app/scenes/main/levelRing.h"

#include <gtest/gtest.h>

#include <cmath>
#include <utility>
#include <vector>

namespace {

// The numbers fit 30 degrees a step around (0, 130) with radii 300 and 130: one step gives x = 300
// * sin 30 = 150 and y = 130 * (1 - cos 30) = 17.4.
TEST(LevelRing, StandsOnTheLowerHalfOfAnEllipse) {
    const struct {
        double steps;
        Vec2 position;
        double scale;
        bool isVisible;
    } cases[] = {
        {0, {0, 0}, 1, true},         {3, {300, 130}, 0.7, true},    {-3, {-300, 130}, 0.7, true},
        {1, {150, 17.4}, 0.96, true}, {4, {259.8, 195}, 0.55, true}, {-4, {-259.8, 195}, 0.55, true},
        {5, {0, 0}, 0, false},        {-5, {0, 0}, 0, false},
    };
    for (const auto& [steps, position, scale, isVisible] : cases) {
        const RingPlace place = ringPlace(steps);
        EXPECT_EQ(place.isVisible, isVisible) << steps;
        if (!isVisible)
            continue;
        EXPECT_NEAR(place.position.x, position.x, 0.1) << steps;
        EXPECT_NEAR(place.position.y, position.y, 0.1) << steps;
        EXPECT_NEAR(place.scale, scale, 0.001) << steps;
    }
}

TEST(LevelRing, AFingerTurnsItByWholeStepsInItsDirectionAndNotBeyondTheEnds) {
    constexpr double STEP = 137.3; // points that a finger moves to turn the ring by one button
    const struct {
        const char* what;
        double front;
        // Distances from where the finger went down, not from its last place; {2, 0} becomes the
        // moves 2 and -2.
        std::vector<double> ways;
        double held;
        int rest;
    } cases[] = {
        {"a point to the right", 5, {1}, 4.99, 4},
        {"a point to the left", 5, {-1}, 5.01, 6},
        {"there and back", 5, {2, 0}, 5, 5},
        {"a little more than two steps", 5, {2.1 * STEP}, 2.9, 2},
        {"right and further left", 5, {STEP, -STEP / 2}, 5.5, 6},
        {"beyond the first", 1, {3 * STEP}, 0, 0},
        {"beyond the last", 15, {-3 * STEP}, 16, 16},
        {"back from beyond the last", 15, {-3 * STEP, -STEP / 2}, 15.5, 16},
        {"caught on its way", 4.6, {0}, 4.6, 5},
    };
    // The whole way decides, not the last move: from 15, three steps on and back to half a step
    // give 15.5, which rests at 16. Only the result is limited to 0 and 16, not the way itself.
    for (const auto& [what, front, ways, held, rest] : cases) {
        RingDrag drag(front, 16);
        double gone = 0;
        for (const double way : ways)
            drag.move(way - std::exchange(gone, way));
        EXPECT_NEAR(drag.frontNow(), held, 0.01) << what;
        EXPECT_EQ(drag.rest(), rest) << what;
    }
}

} // namespace
