// The game's tables use the designers' names for assets ("ui/pause.csb"), while the files on disk are of
// other types. This function is the only place that translates the names.
#pragma once

#include <string>
#include <string_view>

// Replaces the last ending of a name: ("ui/pause.csb", ".layout.json") gives "ui/pause.layout.json".
std::string assetFile(std::string_view name, std::string_view ending);
