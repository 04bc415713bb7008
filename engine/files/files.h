// Where the game finds what it shows, and keeps what a player would miss.
//
// A relative name is looked up in the search paths, and the first folder that holds it wins: an update that
// is put in front replaces what came with the program. An absolute path stands for itself.
//
// Whatever changes a file takes a whole path below the writable folder (`files.writable / "config/shop"`) and
// refuses every other, so that a name from a server can't reach the rest of the phone. What fails answers
// false or nothing, and says why in one line of the log.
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

    // Where the system keeps the user's data of a program.
    static Path userFolder(const std::string& program);

    // An empty folder stands for the system's custom: `assets` beside the program, and the user's own data.
    Files(const Path& assetFolder, const Path& writableFolder);
    ~Files(); // all that was written later is on the disk then

    const Path assets;
    const Path writable;

    // A relative folder lies below `assets`. It need not exist yet.
    void searchFirst(const Path& folder);
    void searchLast(const Path& folder);

    // The file or folder that a name stands for.
    std::optional<Path> find(const Path& name) const;
    bool exists(const Path& name) const { return find(name).has_value(); }
    std::optional<uint64_t> size(const Path& name) const;
    std::optional<std::string> read(const Path& name) const;
    // The names in a folder, sorted.
    std::vector<std::string> list(const Path& folder) const;

    // Replaces the whole file. A crash at any moment leaves the old one or the new one.
    bool write(const Path& file, std::string_view content);
    // Waits for no disk. The text outlives a crash of the game right after the call.
    bool append(const Path& file, std::string_view text);
    // All of these make the folders that are missing on the way, and are content when nothing is left to do.
    bool makeFolder(const Path& folder);
    bool move(const Path& from, const Path& to); // a file, or a folder with all that is in it
    bool copy(const Path& from, const Path& to); // the same; `from` may lie anywhere
    bool remove(const Path& fileOrFolder);       // a folder with all that is in it

    // For KeptFile: a thread does this work, as the disk can take longer than a frame. Whoever reads or
    // changes the file meanwhile waits for it; work on other files holds up nobody.
    void later(const Path& file, std::function<void()> work);
    void finish(const Path& fileOrFolder) const;

    // Whether a path lies below the writable folder. Writes a line to the log when it doesn't.
    bool mayChange(const Path& path) const;

private:
    bool isBelowWritable(const Path& path) const;

    std::vector<Path> folders;
    const std::unique_ptr<LateWriter> lateWriter;
};

// The path of `name` below `folder`; nothing when the name would leave it.
std::optional<std::filesystem::path> pathInside(const std::filesystem::path& folder,
                                                const std::filesystem::path& name);
