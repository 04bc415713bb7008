// Makes the files that the update server holds for one step from a version of the assets to a newer one.
#pragma once

#include <filesystem>
#include <string>

struct BundleOrder {
    std::filesystem::path oldAssets; // folders as they lie beside the program of each version
    std::filesystem::path newAssets;
    std::filesystem::path server; // the folder whose files the server gives out
    std::string secretKey;
};

// Writes the bundle and its manifest for both ways in which the game asks for them. Throws std::runtime_error
// with a line for people when something is wrong.
void makeBundle(const BundleOrder& order);
