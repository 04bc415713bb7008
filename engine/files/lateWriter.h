// A thread that writes files, so that the game doesn't have to wait for the disk. Private to engine/files.
//
// All that was saved in one frame is written in one step: after a crash, either all of these files are new or
// none is. So the files of a player always fit together, in whatever order they were saved.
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
    using Path = std::filesystem::path;
    struct Change {
        Path file;
        std::string content;
        std::function<void(int error)> onEnd; // called on the thread, with 0 or an `errno`
    };

    // All files must be below this folder. Finishes a step there that a crash has interrupted.
    explicit LateWriter(Path writableFolder);
    ~LateWriter(); // writes what is still waiting
    LateWriter(const LateWriter&) = delete;

    // Nothing is written before `endFrame` is called, or `finish` for one of the files. Replaces another
    // change of the same file, if one is still waiting.
    void add(Change change);
    void endFrame();
    // Whether nothing is left to be written to this file, or to any file in this folder.
    bool isFinished(const Path& fileOrFolder);
    // Waits for that. What the disk has refused isn't tried again, so that others can use the file.
    void finish(const Path& fileOrFolder);

private:
    // These expect that the mutex is locked.
    bool hasWork(const Path& fileOrFolder) const;
    void release();

    void run();

    const Path folder;
    std::mutex mutex; // protects everything below
    std::condition_variable changed;
    std::vector<Change> fresh;   // of the current frame
    std::vector<Change> waiting; // of the frames before
    std::vector<Change> refused; // by a full disk; tried again with the next step, since all belong together
    std::vector<Path> writing;   // the files of the current step
    bool isEnding = false;
    std::thread thread; // started with the first change
};

// Whether a path is this folder or is inside of it. Both paths must be absolute and without dots.
bool isAtOrIn(const std::filesystem::path& folder, const std::filesystem::path& path);
