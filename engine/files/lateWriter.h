// A thread that writes files, so that the game doesn't have to wait for the disk. Private to engine/files.
#pragma once

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

class LateWriter {
public:
    using Path = std::filesystem::path;
    using Work = std::function<void()>;

    LateWriter() = default;
    ~LateWriter(); // finishes all waiting work
    LateWriter(const LateWriter&) = delete;

    // When several pieces of work wait for the same file, only the last one is done.
    void add(const Path& file, Work work);
    // Waits for the work on this file, or on all files in this folder. That work is done before any other.
    void finish(const Path& fileOrFolder);

private:
    struct Job {
        Path file;
        Work work;
    };
    void run();

    std::mutex mutex; // protects everything below
    std::condition_variable changed;
    std::vector<Job> waiting;
    Path current; // the file being worked on; empty when there is none
    bool isEnding = false;
    std::thread thread; // started with the first job
};

// Whether a path is this folder or is inside of it. Both paths must be absolute and without dots.
bool isAtOrIn(const std::filesystem::path& folder, const std::filesystem::path& path);
