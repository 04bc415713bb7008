// The log of one kind of event. Records are kept in numbered files of about 10 KB until they are uploaded.
//
// A record is written as its length in decimal digits, a line end, and its bytes.
#pragma once

#include "engine/files/keptFile.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class StatLogger {
public:
    explicit StatLogger(Files::Path usedFolder);

    // Returns without waiting for the disk. The record is safe even if the game crashes right after.
    void log(std::string_view record);

    // The number of the file that is being written.
    int getLatestIndex() const { return index; }
    // Returns a file's records without the first `skipped`. Reading stops at damage; a damaged file without
    // any further records is deleted.
    std::vector<std::string> readAllMsg(int fileIndex, int skipped);

private:
    Files::Path file(int fileIndex) const { return folder / std::to_string(fileIndex); }

    const Files::Path folder;
    KeptFile info; // holds `index`
    int index = 1;
    // Size of the current file; empty until the next record is written. The first record after that stays in
    // the same file, however full it is.
    std::optional<uint64_t> fileSize;
};
