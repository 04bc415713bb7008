// Level designs as files.
#pragma once

#include "app/game/levels/levelReader.h"
#include "app/game/levels/levelTable.h"

#include <filesystem>
#include <vector>

// A file that can't be read is a fault like any other.
LevelReading readLevelFile(const std::filesystem::path& path);

// The `res` folder of the assets in the current folder, else of those beside the program or above it. A copy
// beside a built program may be older than what is being worked on.
std::filesystem::path findAssets();

// The designs of such a folder, by id.
std::vector<std::filesystem::path> findLevelFiles(const std::filesystem::path& assets);

// Which level is which design, by the tables of such a folder.
LevelTable readLevelTables(const std::filesystem::path& assets);
