// The commands of leveltool, one file each. A command gets the words that follow its name, and answers the
// program's exit code.
#pragma once

#include <string>
#include <vector>

using Words = std::vector<std::string>;

int checkLevels(const Words& files);
int showLevel(const Words& files);
int playLevel(const Words& words);
int measureLevels(const Words& words);

// Throws std::invalid_argument.
int toNumber(std::string_view text);
