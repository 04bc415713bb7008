// Makes the files on the update server that lead from one version of the assets to a newer one.
#pragma once

#include <filesystem>
#include <string>

struct BundleOrder {
    std::filesystem::path oldAssets; // this and the next one are folders like the one beside the program
    std::filesystem::path newAssets;
    std::filesystem::path server; // folder with the files of the update server
    std::string secretKey;
};

// Writes the bundle and its manifest for both ways in which the game asks for them. Throws std::runtime_error
// with a readable message when something is wrong.
void makeBundle(const BundleOrder& order);
