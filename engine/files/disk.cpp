#include "engine/files/disk.h"

#include <cerrno>
#include <cstdio>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

OpenFile::OpenFile(const std::filesystem::path& path, int flags)
    : handle(::open(path.c_str(), flags | O_CLOEXEC, 0644)) {}

OpenFile::~OpenFile() {
    if (isOpen())
        ::close(handle);
}

bool OpenFile::write(std::string_view content) {
    while (isOpen() && !content.empty()) {
        const ssize_t count = ::write(handle, content.data(), content.size());
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return false;
        content.remove_prefix(static_cast<size_t>(count));
    }
    return isOpen();
}

std::optional<std::string> OpenFile::read() {
    std::string content;
    if (struct stat about{}; isOpen() && ::fstat(handle, &about) == 0)
        content.reserve(static_cast<size_t>(about.st_size)); // large pictures needn't move while they grow
    char part[64 * 1024];
    while (isOpen()) {
        const ssize_t count = ::read(handle, part, sizeof part);
        if (count == 0)
            return content;
        if (count > 0)
            content.append(part, static_cast<size_t>(count));
        else if (errno != EINTR)
            break;
    }
    return {};
}

bool OpenFile::flush() {
    return isOpen() && ::fsync(handle) == 0;
}

bool writeAndFlush(const std::filesystem::path& file, std::string_view content) {
    std::error_code ignored; // if this fails, opening the file fails as well
    std::filesystem::create_directories(file.parent_path(), ignored);
    OpenFile output(file, O_WRONLY | O_CREAT | O_TRUNC);
    if (output.write(content) && output.flush())
        return true;
    const int reason = errno;
    ::unlink(file.c_str());
    errno = reason;
    return false;
}

bool renameFile(const std::filesystem::path& from, const std::filesystem::path& to) {
    return ::rename(from.c_str(), to.c_str()) == 0;
}

void flushFolder(const std::filesystem::path& folder) {
    OpenFile(folder, O_RDONLY | O_DIRECTORY).flush();
}
