#pragma once

#include "art/city/ground.h"
#include "art/city/site.h"

#include <filesystem>

// One of the twelve places of the journey. Each has a file of its own beside this one, which makes its
// pictures and the skeleton that moves them.
struct City {
    Ground ground;
    std::vector<std::function<void(const Site&)>> houses; // in the order of the game's tables
};

void makeCity(const std::filesystem::path& folder, const City& city);
