// The servers decide by the same tables as the game, so that the two can't differ.
#pragma once

#include <string>

// A file of the assets beside the program, such as "config/cityConfig.json".
std::string readAsset(const std::string& file);
