// A file whose loss would hurt the player: progress, purchases, settings.
//
//     KeptFile record(engine().files, folder / "playerInfo", isWhole);
//     player = record.content() ? decode(*record.content()) : newPlayer();
//     …
//     record.save(encode(player)); // as often as you like
//
// There is always a complete state. After a crash during a save, the file has its old or its new content, and
// the state before that is kept beside it. Files that were saved in the same frame all change together.
// `isWhole` says whether content is undamaged, for example by a checksum at its end. A damaged file is
// renamed ("playerInfo.damaged"), and the state before is used instead. When that is damaged as well, the
// player begins anew. A file that exists but can't be read is never overwritten: the game goes on, but saves
// nothing until the file is opened again.
//
// The game never waits for the disk. When the disk is full or can't be written, the game goes on, and the
// next save tries again, with all files that were refused. Each problem is logged once.
#pragma once

#include "engine/files/files.h"

#include <atomic>

class KeptFile {
public:
    using Check = std::function<bool(std::string_view content)>;

    // Reads the file. `isWhole` isn't called later.
    KeptFile(Files& usedFiles, const Files::Path& file, const Check& isWhole);

    // The content that was read, or that was saved last. Empty when there was no undamaged file.
    const std::optional<std::string>& content() const { return latest; }

    // Writes the content soon, if it has changed. The last content is written even if this object is
    // destroyed.
    void save(std::string content);
    // Waits for the disk. Returns whether the content was written.
    bool flush();
    // Saves are numbered.
    int lastSave() const { return saves; }
    // Whether the disk holds this save or a later one. Empty as long as that isn't known.
    std::optional<bool> wasWritten(int save) const;
    // Whether the last save could not be written, also not when it was tried again.
    bool hasFailed() const {
        return isLocked || (saves > 0 && writing->failed == saves && writing->written != saves);
    }

private:
    // Shared with the thread that writes: the numbers of the last saves that succeeded and failed.
    struct Writing {
        std::atomic<int> written = -1, failed = -1;
        bool isTroubleTold = false;
    };

    Files& files;
    const Files::Path path;
    std::optional<std::string> latest;
    bool isLocked = false; // the file exists, but can't be read
    int saves = 0;         // the number of the last save; 0 stands for what was read
    const std::shared_ptr<Writing> writing = std::make_shared<Writing>();
};
