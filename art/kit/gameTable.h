// Reads one of the game's tables, for pictures that follow it. The build must know which source does so: see
// `reads_tables` in art/CMakeLists.txt.
#pragma once

#include <fstream>
#include <nlohmann/json.hpp>
#include <string>

inline nlohmann::json gameTable(const std::string& name) {
    std::ifstream file(TABLES + name);
    return nlohmann::json::parse(file, nullptr, true, true);
}
