// Unpacks zip files that come from outside and can't be trusted.
#pragma once

#include "engine/files/files.h"

struct UnzipLimits {
    uint64_t bytes = uint64_t(1) << 30; // the most bytes that all files may have together
    int64_t entries = 100'000;
};

// Unpacks `archive` into `folder`, and replaces files that are already there. Returns the reason when this
// fails, and an empty text otherwise.
//
// An archive is unpacked completely or not at all. When it is damaged or too large, or contains a name or a
// link that leads out of the folder, nothing is changed. Can be called on any thread.
std::string unzip(Files& files, const Files::Path& archive, const Files::Path& folder,
                  UnzipLimits limits = {});
