/*
 * Reads a file with a fallback to its previous state, and hands new content to the thread that
 * writes. Saves are numbered, and the writing thread reports the number of a save that succeeded
 * or failed through a state it shares with the object. Comparing these numbers with the last save
 * tells whether the disk is up to date.
 */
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

// The ending has to match the one LateWriter gives to the old file, or the fallback wouldn't be
// found.
Path stateBefore(const Path& file) {
    return with(file, ".before");
}

} // namespace

KeptFile::KeptFile(Files& usedFiles, const Path& file, const Check& isWhole) : files(usedFiles), path(file) {
    // An earlier object for the same file may have left content that is still being written.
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
            (place == path ? writing->written : writing->failed) = saves;
            break;
        } else {
            // The damaged file must be out of the way before the next save, which renames the
            // current file to ".before" and would replace the good state there.
            renameFile(place, with(place, ".damaged"));
            trouble += fmt::format(" Set aside the damaged {}.", nameInLog(place));
        }
    }
    if (!trouble.empty())
        logLine(trouble.substr(1) + (latest ? " Went on with the state before." : " Began anew.") +
                (isLocked ? " Nothing will be saved." : ""));
}

void KeptFile::save(std::string content) {
    if (isLocked || (latest == content && writing->failed != saves))
        return;
    latest = std::move(content);
    // The callback holds the shared state and a copy of the name, not `this`, because it may run
    // after the object is gone.
    files.later(path, *latest, [name = nameInLog(path), number = ++saves, state = writing](int error) {
        (error ? state->failed : state->written) = number;
        if (error && !state->isTroubleTold)
            logLine(fmt::format("Can't write {}: {}", name, std::strerror(error)));
        state->isTroubleTold = error != 0;
    });
}

std::optional<bool> KeptFile::wasWritten(int save) const {
    // Success is checked first, because a refused save can succeed later under the same number.
    // Each save holds the whole content, so if 5 was written, 4 counts as written too.
    if (writing->written >= save)
        return true;
    return isLocked || writing->failed >= save ? std::optional(false) : std::nullopt;
}

bool KeptFile::flush() {
    files.finish(path);
    return !isLocked && writing->written == saves;
}
