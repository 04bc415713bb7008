#include "engine/files/lateWriter.h"

#include <algorithm>
#include <utility>

LateWriter::~LateWriter() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    changed.notify_all();
    if (thread.joinable())
        thread.join();
}

void LateWriter::add(const Path& file, Work work) {
    const std::lock_guard lock(mutex);
    std::erase_if(waiting, [&](const Job& job) { return job.file == file; });
    waiting.push_back({file, std::move(work)});
    if (!thread.joinable())
        thread = std::thread([this] { run(); });
    changed.notify_all();
}

void LateWriter::finish(const Path& fileOrFolder) {
    const auto isMeant = [&](const Job& job) { return isAtOrIn(fileOrFolder, job.file); };
    std::unique_lock lock(mutex);
    std::stable_partition(waiting.begin(), waiting.end(), isMeant);
    changed.wait(lock, [&] {
        return !isAtOrIn(fileOrFolder, current) && std::none_of(waiting.begin(), waiting.end(), isMeant);
    });
}

void LateWriter::run() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return isEnding || !waiting.empty(); });
        if (waiting.empty())
            return;
        const Job job = std::move(waiting.front());
        waiting.erase(waiting.begin());
        current = job.file;
        lock.unlock();
        job.work();
        lock.lock();
        current.clear();
        changed.notify_all();
    }
}

bool isAtOrIn(const std::filesystem::path& folder, const std::filesystem::path& path) {
    return std::mismatch(folder.begin(), folder.end(), path.begin(), path.end()).first == folder.end();
}
