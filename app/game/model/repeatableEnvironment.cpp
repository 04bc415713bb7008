#include "app/game/model/repeatableEnvironment.h"

#include <fmt/format.h>

#include <cstdint>
#include <stdexcept>
#include <utility>

int RepeatableEnvironment::random(int low, int high) {
    if (high < low)
        throw std::invalid_argument(fmt::format("random: nothing from {} to {}", low, high));
    // The library's own distributions differ between systems.
    const auto range = static_cast<uint64_t>(high - low) + 1;
    return low + static_cast<int>(chance() * range >> 32);
}

bool RepeatableEnvironment::runFrame() {
    for (auto& step : std::exchange(steps, {}))
        if (step(frameInterval))
            steps.push_back(std::move(step));
    return !steps.empty();
}

void RepeatableEnvironment::runFrames() {
    while (runFrame()) {
    }
}
