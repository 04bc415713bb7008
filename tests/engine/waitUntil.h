// Waits for what other threads and the network do. They need real time, and nobody knows how much.
#pragma once

#include <chrono>
#include <functional>
#include <thread>

// Only ends a test that would wait forever. A very busy machine may need a minute for what else takes a
// moment.
constexpr std::chrono::seconds LONGEST_WAIT{300};

// Repeats `step` until `isDone`, and returns whether it is.
inline bool waitUntil(const std::function<bool()>& isDone, const std::function<void()>& step) {
    const auto end = std::chrono::steady_clock::now() + LONGEST_WAIT;
    while (!isDone() && std::chrono::steady_clock::now() < end) {
        step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return isDone();
}
