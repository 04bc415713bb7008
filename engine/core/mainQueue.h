// Work that other threads hand to the main thread. It is done between frames, in the order in which it came.
#pragma once

#include <functional>
#include <mutex>
#include <vector>

class MainQueue {
public:
    // May be called from any thread.
    void post(std::function<void()> work);

    // Does what has been posted so far; what is posted meanwhile waits for the next call.
    void run();

private:
    std::mutex mutex;
    std::vector<std::function<void()>> waiting;
};
