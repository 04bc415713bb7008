// The game's tables name assets as its designers know them ("ui/pause.csb"); the files on disk have their own
// forms. This is the one place that turns a name into a file's name.
#pragma once

#include <string>
#include <string_view>

// The name with its last ending replaced: ("ui/pause.csb", ".layout.json") is "ui/pause.layout.json".
std::string assetFile(std::string_view name, std::string_view ending);
