/*
 * Draws repeatable random numbers and runs the waiting steps frame by frame.
 */
#include "app/game/model/repeatableEnvironment.h"

#include <fmt/format.h>

#include <cstdint>
#include <stdexcept>
#include <utility>

int RepeatableEnvironment::random(int low, int high) {
    if (high < low)
        throw std::invalid_argument(fmt::format("random: nothing from {} to {}", low, high));
    // The distributions of the standard library give different numbers on different systems.
    const auto range = static_cast<uint64_t>(high - low) + 1;
    // Scales 32 random bits to the range. From 1 to 6, a draw of 2^31 gives 3, so 4.
    return low + static_cast<int>(chance() * range >> 32);
}

bool RepeatableEnvironment::runFrame() {
    // The list is emptied first, so steps added meanwhile wait for the next frame.
    for (auto& step : std::exchange(steps, {}))
        if (step(frameInterval))
            steps.push_back(std::move(step));
    return !steps.empty();
}

void RepeatableEnvironment::runFrames() {
    while (runFrame()) {
    }
}
