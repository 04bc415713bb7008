// A thread that waits for the disk, so that the game needn't. Private to engine/files.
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
    ~LateWriter(); // does what still waits
    LateWriter(const LateWriter&) = delete;

    // Of several works that wait for one file, only the last is done.
    void add(const Path& file, Work work);
    // Waits for the work on this file, or on all files in this folder, which goes before all other then.
    void finish(const Path& fileOrFolder);

private:
    struct Job {
        Path file;
        Work work;
    };
    void run();

    std::mutex mutex; // of all below
    std::condition_variable changed;
    std::vector<Job> waiting;
    Path current; // the file being worked on; empty when there is none
    bool isEnding = false;
    std::thread thread; // from the first job on
};

// Whether a path is this folder or lies in it. Both are absolute and without dots.
bool isAtOrIn(const std::filesystem::path& folder, const std::filesystem::path& path);
