#pragma once

#include "art/city/ground.h"
#include "art/city/site.h"

#include <filesystem>
#include <optional>
#include <string>

// One of the twelve places of the journey. Each has a file of its own beside this one, which makes its
// pictures and the skeleton that moves them.
struct City {
    Ground ground;
    std::vector<std::function<void(const Site&)>> houses; // in the order of the game's tables
    std::vector<std::string> traffic;         // the vehicles on the roads, by their names in `travellers`
    std::optional<Point> pond = std::nullopt; // the place where fish jump
};

void makeCity(const std::filesystem::path& folder, const City& city);
