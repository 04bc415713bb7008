// What files need from the disk, below the checks of Files. Private to engine/files; errors are in `errno`.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// An open file that closes itself.
class OpenFile {
public:
    OpenFile(const std::filesystem::path& path, int flags);
    ~OpenFile();
    OpenFile(const OpenFile&) = delete;

    bool isOpen() const { return handle >= 0; }
    bool write(std::string_view content);
    std::optional<std::string> read();
    // Waits until the disk holds it.
    bool flush();

private:
    int handle;
};

// Writes a new file, makes the folders on the way, and waits until the disk holds it. Leaves none when it
// fails.
bool writeAndFlush(const std::filesystem::path& file, std::string_view content);

// Takes the place of what has that name. The disk holds it once the folder has been flushed.
bool renameFile(const std::filesystem::path& from, const std::filesystem::path& to);
void flushFolder(const std::filesystem::path& folder);
