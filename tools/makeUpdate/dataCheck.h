// Finds mistakes in data files before an update brings them to players.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Reads these files of the assets as the game does. Returns one line for each fault.
std::vector<std::string> checkData(const std::filesystem::path& assets,
                                   const std::vector<std::filesystem::path>& files);

// Phones and servers store what a player owns by the ids in `config/itemConfig.json`. Returns one line for
// each id that the new assets no longer have, or that means another item there.
std::vector<std::string> checkItemIds(const std::filesystem::path& oldAssets,
                                      const std::filesystem::path& newAssets);
