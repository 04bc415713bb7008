// Work that other threads want to be done on the main thread. It runs between frames, in the order in which
// it was posted.
#pragma once

#include <functional>
#include <mutex>
#include <vector>

class MainQueue {
public:
    // May be called from any thread.
    void post(std::function<void()> work);

    // Runs everything that was posted so far. What is posted meanwhile waits for the next call.
    void run();

private:
    std::mutex mutex;
    std::vector<std::function<void()>> waiting;
};
