// The servers use the same tables as the game, so that both follow the same rules.
#pragma once

#include "base/dataFile.h"

#include <stdexcept>
#include <string>

// Reads a file of the assets beside the program, such as "config/cityConfig.json".
std::string readAsset(const std::string& file);

// Reads a table from the folder tables/, which only the servers have. `read` converts it.
std::string readServerTable(const std::string& file);
template <typename Read>
auto readRules(const std::string& file, Read read) {
    Faults faults(file);
    const SourceValue source = parseSource(readServerTable(file), faults);
    auto rules = [&] {
        Properties table(source, faults);
        return read(table);
    }();
    if (!faults.lines.empty())
        throw std::runtime_error(faults.lines.front());
    return rules;
}
