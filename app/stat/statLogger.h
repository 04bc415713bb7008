// The log of one kind of event: records in numbered files of some 10 KB, which wait there for their upload.
//
// A record is its length in decimal digits, a line end, and its bytes.
#pragma once

#include "engine/files/keptFile.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class StatLogger {
public:
    explicit StatLogger(Files::Path usedFolder);

    // Waits for no disk, and outlives a crash of the game right after.
    void log(std::string_view record);

    // The number of the file that is written to.
    int getLatestIndex() const { return index; }
    // The records of a file after the first `skipped`. In a damaged file they end at the damage; when none
    // are left before it, the file is deleted.
    std::vector<std::string> readAllMsg(int fileIndex, int skipped);

private:
    Files::Path file(int fileIndex) const { return folder / std::to_string(fileIndex); }

    const Files::Path folder;
    KeptFile info; // holds the number
    int index = 1;
    std::optional<uint64_t>
        fileSize; // while the file is written to; the first record after a pause never changes it
};
