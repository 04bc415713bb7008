#include "engine/files/lateWriter.h"

#include "engine/files/disk.h"

#include <algorithm>
#include <cerrno>
#include <set>
#include <sstream>
#include <utility>

#include <fcntl.h>

namespace {

using Path = std::filesystem::path;
using Changes = std::vector<LateWriter::Change>;

// Lists the files of the current step, once all new files have been written beside the old ones.
constexpr auto LIST = "unfinished";
constexpr auto LAST_LINE = "all"; // without it, the list is incomplete, and no file has changed yet

Path with(const Path& file, const char* ending) {
    return file.string() + ending;
}

// After the first rename, only the file ".before" exists, and it will be read if the game crashes now. (A
// second link to the old file would avoid that, but Android doesn't allow links.)
bool exchange(const Path& file) {
    return (renameFile(file, with(file, ".before")) || errno == ENOENT) &&
           renameFile(with(file, ".new"), file);
}

void finishStep(const Path& folder) {
    const Path list = folder / LIST;
    std::istringstream lines(OpenFile(list, O_RDONLY).read().value_or(""));
    std::vector<Path> files;
    for (std::string line; std::getline(lines, line);)
        files.push_back(folder / line);
    std::error_code ignored;
    if (!files.empty() && files.back() == folder / LAST_LINE)
        for (const Path& file : files)
            if (std::filesystem::exists(with(file, ".new"), ignored))
                exchange(file);
    std::filesystem::remove(list, ignored);
}

// Whether the error would also prevent writing any other file.
bool isOfWholeDisk(int error) {
    return error == ENOSPC || error == EDQUOT || error == EROFS || error == EIO;
}

// Writes all new files beside the old ones. A file that alone can't be written is left out of the step, so
// that the others are saved. Returns 0, or the `errno` that prevents the whole step.
int prepare(Changes& changes) {
    for (size_t i = 0; i < changes.size();) {
        if (writeAndFlush(with(changes[i].file, ".new"), changes[i].content)) {
            ++i;
            continue;
        }
        if (const int error = errno; isOfWholeDisk(error)) {
            std::error_code ignored;
            for (size_t ready = 0; ready < i; ++ready)
                std::filesystem::remove(with(changes[ready].file, ".new"), ignored);
            return error;
        }
        changes[i].onEnd(errno);
        changes.erase(changes.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return 0;
}

void put(LateWriter::Change change, Changes& changes) {
    const auto same = std::ranges::find(changes, change.file, &LateWriter::Change::file);
    if (same != changes.end())
        *same = std::move(change);
    else
        changes.push_back(std::move(change));
}

int takeStep(const Path& folder, Changes& changes) {
    if (const int error = prepare(changes))
        return error;
    std::set<Path> folders;
    std::string list;
    for (const auto& change : changes) {
        folders.insert(change.file.parent_path());
        list += change.file.lexically_relative(folder).string() + "\n";
    }
    const bool areSeveral = changes.size() > 1;
    if (areSeveral && !writeAndFlush(folder / LIST, list + LAST_LINE + "\n"))
        return errno;
    for (const auto& change : changes)
        if (!exchange(change.file))
            return errno;
    for (const Path& each : folders)
        flushFolder(each);
    if (areSeveral) {
        std::error_code ignored;
        std::filesystem::remove(folder / LIST, ignored);
        flushFolder(folder); // otherwise the list could reappear after a crash during the next step
    }
    return 0;
}

} // namespace

LateWriter::LateWriter(Path writableFolder) : folder(std::move(writableFolder)) {
    finishStep(folder);
}

LateWriter::~LateWriter() {
    {
        const std::lock_guard lock(mutex);
        release();
        isEnding = true;
    }
    changed.notify_all();
    if (thread.joinable())
        thread.join();
}

void LateWriter::add(Change change) {
    const std::lock_guard lock(mutex);
    put(std::move(change), fresh);
}

void LateWriter::endFrame() {
    const std::lock_guard lock(mutex);
    release();
}

void LateWriter::release() {
    if (fresh.empty())
        return;
    for (Change& change : std::exchange(fresh, {}))
        put(std::move(change), waiting);
    if (!thread.joinable())
        thread = std::thread([this] { run(); });
    changed.notify_all();
}

bool LateWriter::hasWork(const Path& fileOrFolder) const {
    const auto isMeant = [&](const Path& file) { return isAtOrIn(fileOrFolder, file); };
    return std::ranges::any_of(fresh, isMeant, &Change::file) ||
           std::ranges::any_of(waiting, isMeant, &Change::file) || std::ranges::any_of(writing, isMeant);
}

bool LateWriter::isFinished(const Path& fileOrFolder) {
    const std::lock_guard lock(mutex);
    return !hasWork(fileOrFolder);
}

void LateWriter::finish(const Path& fileOrFolder) {
    std::unique_lock lock(mutex);
    if (hasWork(fileOrFolder))
        release();
    changed.wait(lock, [&] { return !hasWork(fileOrFolder); });
    std::erase_if(refused, [&](const Change& change) { return isAtOrIn(fileOrFolder, change.file); });
}

void LateWriter::run() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return isEnding || !waiting.empty(); });
        if (waiting.empty())
            return;
        Changes step = std::exchange(refused, {});
        for (Change& change : std::exchange(waiting, {}))
            put(std::move(change), step);
        for (const Change& change : step)
            writing.push_back(change.file);
        lock.unlock();
        const int error = takeStep(folder, step);
        for (const Change& change : step)
            change.onEnd(error);
        lock.lock();
        if (error)
            refused = std::move(step);
        writing.clear();
        changed.notify_all();
    }
}

bool isAtOrIn(const std::filesystem::path& folder, const std::filesystem::path& path) {
    return std::mismatch(folder.begin(), folder.end(), path.begin(), path.end()).first == folder.end();
}
