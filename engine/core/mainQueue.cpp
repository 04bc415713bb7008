#include "engine/core/mainQueue.h"

#include "base/errors.h"

#include <utility>

void MainQueue::post(std::function<void()> work) {
    const std::lock_guard lock(mutex);
    waiting.push_back(std::move(work));
}

void MainQueue::run() {
    std::vector<std::function<void()>> ready;
    {
        const std::lock_guard lock(mutex);
        ready.swap(waiting);
    }
    for (const auto& work : ready)
        guarded(work);
}
