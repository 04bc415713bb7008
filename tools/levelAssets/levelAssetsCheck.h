// Finds what is wrong with the levels of the game before a player does: in each design, in the table that
// says which level is which design, and between the two.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <filesystem>
#include <string>
#include <vector>

// A design returns after this many levels at the earliest.
inline constexpr int LEVELS_BEFORE_RETURN = 110;

// One design file, for the makers of levels: also what the game would play, but nobody could win.
std::vector<std::string> checkLevelFile(const std::filesystem::path& file);

// All levels of a `res` folder, and the tables beside them. One line a fault.
std::vector<std::string> checkLevelAssets(const std::filesystem::path& assets);
