// Unpacks zip files that came from outside.
#pragma once

#include "engine/files/files.h"

struct UnzipLimits {
    uint64_t bytes = uint64_t(1) << 30; // of all files together, unpacked
    int64_t entries = 100'000;
};

// Unpacks all of `archive` into `folder`, over what is there. Answers why it can't, or nothing when all went
// well.
//
// An archive is taken whole or not at all: one that is damaged, too large, or that holds a name or a link
// which would leave the folder, changes nothing. May run on any thread.
std::string unzip(Files& files, const Files::Path& archive, const Files::Path& folder,
                  UnzipLimits limits = {});
