// The functions of the disk that Files needs. They check nothing, and are private to engine/files. Errors are
// in `errno`.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// An open file that is closed by the destructor.
class OpenFile {
public:
    OpenFile(const std::filesystem::path& path, int flags);
    ~OpenFile();
    OpenFile(const OpenFile&) = delete;

    bool isOpen() const { return handle >= 0; }
    bool write(std::string_view content);
    std::optional<std::string> read();
    // Waits until the content is on the disk.
    bool flush();

private:
    int handle;
};

// Writes a new file, creates missing folders, and waits until all of it is on the disk. When this fails, no
// file is left.
bool writeAndFlush(const std::filesystem::path& file, std::string_view content);

// Replaces any file that already has this name. This is only on the disk after the folder has been flushed.
bool renameFile(const std::filesystem::path& from, const std::filesystem::path& to);
void flushFolder(const std::filesystem::path& folder);
