// Finds the game's assets, and keeps the player's files.
//
// A relative name is searched for in several folders, and the first folder that contains it is used. So an
// update, which is searched first, replaces files that came with the program. Absolute paths are used as they
// are.
//
// Functions that change a file need an absolute path below the writable folder (`files.writable /
// "config/shop"`), and refuse any other. So a name from a server can't reach the rest of the phone. When
// something fails, the functions return false or an empty value, and log the reason.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class LateWriter;

class Files {
public:
    using Path = std::filesystem::path;

    // The system's folder for the user's data of this program.
    static Path userFolder(const std::string& program);

    // When a folder is empty, the default is used: `assets` beside the program, and the system's folder for
    // the user's data.
    Files(const Path& assetFolder, const Path& writableFolder);
    ~Files(); // waits until everything has been written to the disk

    const Path assets;
    const Path writable;

    // A relative folder is below `assets`. It may be created later.
    void searchFirst(const Path& folder);
    void searchLast(const Path& folder);

    // The file or folder for a name.
    std::optional<Path> find(const Path& name) const;
    bool exists(const Path& name) const { return find(name).has_value(); }
    std::optional<uint64_t> size(const Path& name) const;
    std::optional<std::string> read(const Path& name) const;
    // The names in a folder, sorted.
    std::vector<std::string> list(const Path& folder) const;

    // Replaces the whole file. After a crash at any moment, the file has either its old or its new content.
    bool write(const Path& file, std::string_view content);
    // Returns without waiting for the disk. The text is safe even if the game crashes right after.
    bool append(const Path& file, std::string_view text);
    // These create missing folders. It isn't an error when there is nothing left to do.
    bool makeFolder(const Path& folder);
    bool move(const Path& from, const Path& to); // also moves folders with their contents
    // Also copies folders; `from` may be outside of the writable folder.
    bool copy(const Path& from, const Path& to);
    bool remove(const Path& fileOrFolder); // also removes folders with their contents

    // For KeptFile: replaces the file on another thread, since the disk may need longer than a frame. `onEnd`
    // gets 0 or an `errno`. Anyone who reads or changes this file meanwhile has to wait.
    void later(const Path& file, std::string content, std::function<void(int error)> onEnd);
    void finish(const Path& fileOrFolder) const;
    bool isFinished(const Path& fileOrFolder) const; // whether `finish` wouldn't wait
    // Lets the other thread write what was saved in this frame. Unless somebody waits for it, it doesn't
    // begin earlier, so that files which belong together change together.
    void endFrame();

    // Whether a path is below the writable folder. If it isn't, that is logged.
    bool mayChange(const Path& path) const;

private:
    bool isBelowWritable(const Path& path) const;

    std::vector<Path> folders;
    const std::unique_ptr<LateWriter> lateWriter;
};

// The path of `name` below `folder`. Empty when `name` leads out of the folder.
std::optional<std::filesystem::path> pathInside(const std::filesystem::path& folder,
                                                const std::filesystem::path& name);
