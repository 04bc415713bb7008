// Level designs as files, for the commands of leveltool.
#pragma once

#include "app/game/levels/levelReader.h"

#include <filesystem>
#include <vector>

// A file that can't be read is a fault like any other.
LevelReading readLevelFile(const std::filesystem::path& path);

// The designs of the assets folder that stands beside the program, above it, or in the current folder; by id.
std::vector<std::filesystem::path> findPackagedLevels();
