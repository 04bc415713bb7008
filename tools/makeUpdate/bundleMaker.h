// Makes the files on the update server that lead from one version of the assets to a newer one.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

struct BundleOrder {
    std::filesystem::path oldAssets; // this and the next one are folders like the one beside the program
    std::filesystem::path newAssets;
    std::filesystem::path server; // folder with the files of the update server
    std::string secretKey;
};

// The names of files that are new or have changed. The version file is always one of them. A file that is
// missing from the new version stays on the players' phones.
std::vector<std::filesystem::path> changedFiles(const std::filesystem::path& oldAssets,
                                                const std::filesystem::path& newAssets);

// An update brings assets to players, but the program on their phones stays as it is, and doesn't know what
// the assets of another one ask of it. Throws std::runtime_error when the new assets need another program
// than the old ones. `ownAssets` lie beside this tool, which reads files as the program beside it does.
void requireSameProgram(const BundleOrder& order, const std::filesystem::path& ownAssets);

// Writes the bundle and its manifest for both ways in which the game asks for them. Throws std::runtime_error
// with a readable message when something is wrong.
void makeBundle(const BundleOrder& order);
