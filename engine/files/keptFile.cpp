#include "engine/files/keptFile.h"

#include "base/log.h"
#include "engine/files/disk.h"

#include <fmt/format.h>

#include <cerrno>
#include <cstring>
#include <utility>

#include <fcntl.h>

namespace {

using Path = Files::Path;

Path with(const Path& file, std::string_view ending) {
    return file.string().append(ending);
}

// Without the folder, which is named after the player's ids. These must stay secret.
std::string nameInLog(const Path& file) {
    return file.filename().string();
}

Path stateBefore(const Path& file) {
    return with(file, ".before");
}

// After the first rename, only the file ".before" exists, and it will be read if the game crashes now. (A
// second link to the old file would avoid that, but Android doesn't allow links.)
bool replaceAndKeep(const Path& file, std::string_view content) {
    const Path fresh = with(file, ".new");
    const bool isReplaced = writeAndFlush(fresh, content) &&
                            (renameFile(file, stateBefore(file)) || errno == ENOENT) &&
                            renameFile(fresh, file);
    if (isReplaced)
        flushFolder(file.parent_path());
    return isReplaced;
}

} // namespace

KeptFile::KeptFile(Files& usedFiles, const Path& file, const Check& isWhole) : files(usedFiles), path(file) {
    files.finish(path);
    std::string trouble;
    for (const Path& place : {path, stateBefore(path)}) {
        OpenFile input(place, O_RDONLY);
        if (!input.isOpen() && errno == ENOENT)
            continue;
        auto found = input.read();
        if (!found) {
            isLocked = true;
            trouble += fmt::format(" Can't read {}: {}.", nameInLog(place), std::strerror(errno));
        } else if (isWhole(*found)) {
            latest = std::move(found);
            writing->isDone = place == path;
            break;
        } else {
            renameFile(place, with(place, ".damaged"));
            trouble += fmt::format(" Set aside the damaged {}.", nameInLog(place));
        }
    }
    if (!trouble.empty())
        logLine(trouble.substr(1) + (latest ? " Went on with the state before." : " Began anew.") +
                (isLocked ? " Nothing will be saved." : ""));
}

void KeptFile::save(std::string content) {
    if (isLocked || (writing->isDone && latest == content))
        return;
    latest = std::move(content);
    writing->isDone = true; // set before writing, so that the same content isn't written twice
    files.later(path, [file = path, text = *latest, state = writing] {
        state->isDone = replaceAndKeep(file, text);
        if (!state->isDone && !state->isTroubleTold)
            logLine(fmt::format("Can't write {}: {}", nameInLog(file), std::strerror(errno)));
        state->isTroubleTold = !state->isDone;
    });
}

bool KeptFile::flush() {
    files.finish(path);
    return !isLocked && writing->isDone;
}
