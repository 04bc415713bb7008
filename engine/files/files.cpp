#include "engine/files/files.h"

#include "engine/core/log.h"
#include "engine/files/lateWriter.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <memory>
#include <utility>

#include <fcntl.h>
#include <unistd.h>

namespace {

using Path = Files::Path;

Path given(char* text) {
    const std::unique_ptr<char, decltype(&SDL_free)> held(text, &SDL_free);
    return held ? Path(held.get()) : std::filesystem::temp_directory_path() / "quorvella";
}

// Without dots and without a slash at the end, so that two paths can be compared part by part.
Path plain(const Path& path) {
    const Path normal = std::filesystem::absolute(path).lexically_normal();
    return normal.has_filename() ? normal : normal.parent_path();
}

bool failed(std::string_view what, const Path& path, const std::string& why) {
    logLine("Can't " + std::string(what) + " " + path.string() + ": " + why);
    return false;
}

// An open file that closes itself.
class OpenFile {
public:
    OpenFile(const Path& path, int flags) : handle(::open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~OpenFile() {
        if (handle >= 0)
            ::close(handle);
    }
    OpenFile(const OpenFile&) = delete;

    bool write(std::string_view content) {
        while (handle >= 0 && !content.empty()) {
            const ssize_t count = ::write(handle, content.data(), content.size());
            if (count < 0 && errno == EINTR)
                continue;
            if (count < 0)
                return false;
            content.remove_prefix(static_cast<size_t>(count));
        }
        return handle >= 0;
    }

    std::optional<std::string> read() {
        std::string content;
        char part[64 * 1024];
        while (handle >= 0) {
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

    // Waits until the disk holds it.
    bool flush() { return handle >= 0 && ::fsync(handle) == 0; }

private:
    int handle;
};

bool replaceFile(const Path& file, std::string_view content) {
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    const Path beside = file.string() + ".new";
    {
        OpenFile fresh(beside, O_WRONLY | O_CREAT | O_TRUNC);
        if (!fresh.write(content) || !fresh.flush()) {
            const int code = errno;
            ::unlink(beside.c_str());
            return failed("write", file, std::strerror(code));
        }
    }
    if (::rename(beside.c_str(), file.c_str()) != 0)
        return failed("write", file, std::strerror(errno));
    OpenFile(file.parent_path(), O_RDONLY | O_DIRECTORY).flush();
    return true;
}

} // namespace

Files::Files(const Path& assetFolder, const Path& writableFolder)
    : assets(plain(assetFolder.empty() ? given(SDL_GetBasePath()) / "assets" : assetFolder)),
      writable(plain(writableFolder.empty() ? given(SDL_GetPrefPath(nullptr, "quorvella")) : writableFolder)),
      folders{assets},
      lateWriter(std::make_unique<LateWriter>(replaceFile)) {}

Files::~Files() = default;

void Files::searchFirst(const Path& folder) {
    folders.insert(folders.begin(), plain(assets / folder));
}

void Files::searchLast(const Path& folder) {
    folders.push_back(plain(assets / folder));
}

std::optional<Path> Files::find(const Path& name) const {
    std::error_code ignored;
    if (name.is_absolute()) {
        lateWriter->finish();
        return std::filesystem::exists(name, ignored) ? std::optional(name) : std::nullopt;
    }
    for (const Path& folder : folders) {
        const auto path = pathInside(folder, name);
        if (path && std::filesystem::exists(*path, ignored))
            return path;
    }
    return {};
}

std::optional<uint64_t> Files::size(const Path& name) const {
    const auto path = find(name);
    std::error_code error;
    const uint64_t bytes = path ? std::filesystem::file_size(*path, error) : 0;
    return path && !error ? std::optional(bytes) : std::nullopt;
}

std::optional<std::string> Files::read(const Path& name) const {
    const auto path = find(name);
    if (!path)
        return {};
    auto content = OpenFile(*path, O_RDONLY).read();
    if (!content)
        failed("read", *path, std::strerror(errno));
    return content;
}

std::vector<std::string> Files::list(const Path& folder) const {
    std::vector<std::string> names;
    std::error_code ignored;
    if (const auto path = find(folder))
        for (const auto& entry : std::filesystem::directory_iterator(*path, ignored))
            names.push_back(entry.path().filename().string());
    std::sort(names.begin(), names.end());
    return names;
}

bool Files::write(const Path& file, std::string_view content) {
    return mayChange(file) && replaceFile(file, content);
}

void Files::writeLater(const Path& file, std::string content) {
    if (isBelowWritable(file))
        lateWriter->add(plain(file), std::move(content));
}

bool Files::append(const Path& file, std::string_view text) {
    if (!mayChange(file) || !makeFolder(file.parent_path()))
        return false;
    return OpenFile(file, O_WRONLY | O_CREAT | O_APPEND).write(text) ||
           failed("write", file, std::strerror(errno));
}

bool Files::makeFolder(const Path& folder) {
    if (plain(folder) != writable && !mayChange(folder))
        return false;
    std::error_code error;
    std::filesystem::create_directories(plain(folder), error);
    return !error || failed("make the folder", folder, error.message());
}

bool Files::move(const Path& from, const Path& to) {
    if (!mayChange(from) || !mayChange(to) || !makeFolder(plain(to).parent_path()))
        return false;
    std::error_code error;
    std::filesystem::rename(plain(from), plain(to), error);
    return !error || failed("move", from, error.message());
}

bool Files::copy(const Path& from, const Path& to) {
    if (!mayChange(to) || !makeFolder(plain(to).parent_path()))
        return false;
    std::error_code error;
    std::filesystem::copy(plain(from), plain(to), std::filesystem::copy_options::recursive, error);
    return !error || failed("copy", from, error.message());
}

bool Files::remove(const Path& fileOrFolder) {
    if (!mayChange(fileOrFolder))
        return false;
    std::error_code error;
    std::filesystem::remove_all(plain(fileOrFolder), error);
    return !error || failed("delete", fileOrFolder, error.message());
}

bool Files::mayChange(const Path& path) const {
    lateWriter->finish();
    return isBelowWritable(path);
}

bool Files::isBelowWritable(const Path& path) const {
    if (path.is_absolute()) {
        const Path whole = plain(path);
        const auto [end, rest] = std::mismatch(writable.begin(), writable.end(), whole.begin(), whole.end());
        if (end == writable.end() && rest != whole.end())
            return true;
    }
    return failed("change", path, "it doesn't lie in the writable folder");
}

std::optional<Path> pathInside(const Path& folder, const Path& name) {
    const Path normal = name.lexically_normal();
    if (name.is_absolute() || (!normal.empty() && *normal.begin() == ".."))
        return {};
    return folder / normal;
}
