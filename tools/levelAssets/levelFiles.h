// Reads level designs from files.
#pragma once

#include "app/game/levels/levelReader.h"
#include "app/game/levels/levelTable.h"

#include <filesystem>
#include <vector>

// A file that can't be read is reported as a fault.
LevelReading readLevelFile(const std::filesystem::path& path);

// Finds the `res` folder of the assets: first in the current folder, then beside the program or above it. The
// assets beside a built program may be older than those that somebody is working on.
std::filesystem::path findAssets();

// The files of all designs in this `res` folder, sorted by id.
std::vector<std::filesystem::path> findLevelFiles(const std::filesystem::path& assets);

// Reads which design each level uses.
LevelTable readLevelTables(const std::filesystem::path& assets);
