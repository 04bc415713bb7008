#include "engine/files/files.h"

#include "base/log.h"
#include "engine/files/disk.h"
#include "engine/files/lateWriter.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <memory>
#include <utility>

#include <fcntl.h>

namespace {

using Path = Files::Path;

Path given(char* text) {
    const std::unique_ptr<char, decltype(&SDL_free)> held(text, &SDL_free);
    return held ? Path(held.get()) : std::filesystem::temp_directory_path() / "quorvella";
}

// Removes dots and a slash at the end, so that two paths can be compared part by part.
Path plain(const Path& path) {
    const Path normal = std::filesystem::absolute(path).lexically_normal();
    return normal.has_filename() ? normal : normal.parent_path();
}

bool failed(const std::string& what, const std::string& why) {
    logLine("Can't " + what + ": " + why);
    return false;
}

// Doesn't log the names of folders below the writable one: a player's folder is named after his ids, which
// must stay secret.
bool failed(const std::string& what, const Path& path, const std::string& why) {
    std::error_code ignored;
    const std::string name = path.is_relative()                             ? path.string()
                             : std::filesystem::is_directory(path, ignored) ? "a folder"
                                                                            : path.filename().string();
    return failed(what + " " + name, why);
}

bool replaceFile(const Path& file, std::string_view content) {
    const Path beside = file.string() + ".new";
    if (!writeAndFlush(beside, content) || !renameFile(beside, file))
        return failed("write", file, std::strerror(errno));
    flushFolder(file.parent_path());
    return true;
}

} // namespace

Path Files::userFolder(const std::string& program) {
    return given(SDL_GetPrefPath(nullptr, program.c_str()));
}

Files::Files(const Path& assetFolder, const Path& writableFolder)
    : assets(plain(assetFolder.empty() ? given(SDL_GetBasePath()) / "assets" : assetFolder)),
      writable(plain(writableFolder.empty() ? userFolder("quorvella") : writableFolder)),
      folders{assets},
      lateWriter(std::make_unique<LateWriter>(writable)) {}

Files::~Files() = default;

// Each folder is listed only once, since every search goes through all of them on the disk.
void Files::searchFirst(const Path& folder) {
    const Path wanted = plain(assets / folder);
    std::erase(folders, wanted);
    folders.insert(folders.begin(), wanted);
}

void Files::searchLast(const Path& folder) {
    const Path wanted = plain(assets / folder);
    std::erase(folders, wanted);
    folders.push_back(wanted);
}

std::optional<Path> Files::find(const Path& name) const {
    std::error_code ignored;
    if (name.is_absolute()) {
        finish(name);
        return std::filesystem::exists(name, ignored) ? std::optional(name) : std::nullopt;
    }
    const auto inside = pathInside({}, name);
    if (!inside)
        return {};
    for (const Path& folder : folders)
        if (Path path = folder / *inside; std::filesystem::exists(path, ignored))
            return path;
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
        failed("read", name, std::strerror(errno));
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

void Files::later(const Path& file, std::string content, std::function<void(int error)> onEnd) {
    if (isBelowWritable(file))
        lateWriter->add({plain(file), std::move(content), std::move(onEnd)});
}

void Files::finish(const Path& fileOrFolder) const {
    lateWriter->finish(plain(fileOrFolder));
}

bool Files::isFinished(const Path& fileOrFolder) const {
    return lateWriter->isFinished(plain(fileOrFolder));
}

void Files::endFrame() {
    lateWriter->endFrame();
}

bool Files::append(const Path& file, std::string_view text) {
    if (!mayChange(file) || !makeFolder(file.parent_path()))
        return false;
    return OpenFile(file, O_WRONLY | O_CREAT | O_APPEND).write(text) ||
           failed("write", file, std::strerror(errno));
}

bool Files::makeFolder(const Path& folder) {
    if (plain(folder) != writable && !isBelowWritable(folder))
        return false;
    std::error_code error;
    std::filesystem::create_directories(plain(folder), error);
    return !error || failed("make a folder", error.message());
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
    finish(path);
    return isBelowWritable(path);
}

bool Files::isBelowWritable(const Path& path) const {
    if (path.is_absolute()) {
        const Path whole = plain(path);
        if (whole != writable && isAtOrIn(writable, whole))
            return true;
    }
    return failed("change " + path.lexically_normal().string(), "it doesn't lie in the writable folder");
}

std::optional<Path> pathInside(const Path& folder, const Path& name) {
    const Path normal = name.lexically_normal();
    if (name.is_absolute() || (!normal.empty() && *normal.begin() == ".."))
        return {};
    return folder / normal;
}
