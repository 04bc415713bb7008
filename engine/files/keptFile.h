// A file that a player would miss: progress, purchases, settings.
//
//     KeptFile record(engine().files, folder / "playerInfo", isWhole);
//     player = record.content() ? decode(*record.content()) : newPlayer();
//     …
//     record.save(encode(player)); // as often as you like
//
// Whatever happens, a whole state is left. A crash in the middle of a save leaves the old one or the new one,
// and the state before stays beside it. `isWhole` tells a whole content from a damaged one, say by a checksum
// at its end. A damaged file is set aside (as "playerInfo.damaged"), and the state before is taken; when that
// is damaged too, the player begins anew. A file that is there but can't be read is never written over: the
// game goes on, but saves nothing until it is opened again.
//
// No frame waits for the disk. When it is full, or may not be written to, the game goes on, and the next save
// tries again. The log tells of each trouble once.
#pragma once

#include "engine/files/files.h"

#include <atomic>

class KeptFile {
public:
    using Check = std::function<bool(std::string_view content)>;

    // Reads the file. `isWhole` isn't called later.
    KeptFile(Files& usedFiles, const Files::Path& file, const Check& isWhole);

    // What was read, or saved since. Nothing when there is no whole state.
    const std::optional<std::string>& content() const { return latest; }

    // Writes soon, and only what has changed. What was saved last is written even when this object is gone.
    void save(std::string content);
    // Waits for the disk. Answers whether it holds the content.
    bool flush();

private:
    // Shared with the thread that writes.
    struct Writing {
        std::atomic<bool> isDone = false;
        bool isTroubleTold = false;
    };

    Files& files;
    const Files::Path path;
    std::optional<std::string> latest;
    bool isLocked = false; // there is a file that can't be read
    const std::shared_ptr<Writing> writing = std::make_shared<Writing>();
};
