// A thread that waits for the disk, so that the game needn't. Private to Files.
#pragma once

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class LateWriter {
public:
    using Write = std::function<void(const std::filesystem::path& file, const std::string& content)>;

    explicit LateWriter(Write usedWrite) : write(std::move(usedWrite)) {}
    ~LateWriter(); // writes what still waits
    LateWriter(const LateWriter&) = delete;

    // Of several contents for one file that wait, only the last is written.
    void add(const std::filesystem::path& file, std::string content);
    // Waits until all is written.
    void finish();

private:
    struct Job {
        std::filesystem::path file;
        std::string content;
    };
    void run();

    const Write write;
    std::mutex mutex; // of all below
    std::condition_variable changed;
    std::vector<Job> waiting;
    bool isWriting = false;
    bool isEnding = false;
    std::thread thread; // from the first job on
};
