// Finds mistakes in the game's levels before a player does: in each design, in the table that assigns designs
// to levels, and between the two.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <filesystem>
#include <string>
#include <vector>

// Checks one design file. Also finds levels that the game would play, but that nobody could win.
std::vector<std::string> checkLevelFile(const std::filesystem::path& file);

// Checks all levels of a `res` folder, with their tables. Returns one line for each fault.
std::vector<std::string> checkLevelAssets(const std::filesystem::path& assets);
