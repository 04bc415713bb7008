// Waits for what other threads and the network do. They need real time, and nobody knows how much.
#pragma once

#include <chrono>
#include <functional>
#include <thread>

// Only ends a test that would wait forever. A very busy machine may need a minute for what else takes a
// moment. Once somebody has waited in vain, something is broken, and all who wait later in the same program
// get a few seconds.
inline std::chrono::seconds longestWait{300};

// Repeats `step` until `isDone`, and returns whether it is.
inline bool waitUntil(const std::function<bool()>& isDone, const std::function<void()>& step) {
    const auto end = std::chrono::steady_clock::now() + longestWait;
    while (!isDone()) {
        if (std::chrono::steady_clock::now() > end) {
            longestWait = std::chrono::seconds(3);
            return false;
        }
        step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
