#include "engine/files/lateWriter.h"

LateWriter::~LateWriter() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    changed.notify_all();
    if (thread.joinable())
        thread.join();
}

void LateWriter::add(const std::filesystem::path& file, std::string content) {
    const std::lock_guard lock(mutex);
    std::erase_if(waiting, [&](const Job& job) { return job.file == file; });
    waiting.push_back({file, std::move(content)});
    if (!thread.joinable())
        thread = std::thread([this] { run(); });
    changed.notify_all();
}

void LateWriter::finish() {
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return waiting.empty() && !isWriting; });
}

void LateWriter::run() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return isEnding || !waiting.empty(); });
        if (waiting.empty())
            return;
        const Job job = std::move(waiting.front());
        waiting.erase(waiting.begin());
        isWriting = true;
        lock.unlock();
        write(job.file, job.content);
        lock.lock();
        isWriting = false;
        changed.notify_all();
    }
}
