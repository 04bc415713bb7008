#include "tools/leveltool/commands.h"
#include "tools/leveltool/levelFiles.h"

#include <iostream>

int checkLevels(const Words& files) {
    const auto packaged = files.empty() ? findPackagedLevels() : std::vector<std::filesystem::path>{};
    if (files.empty() && packaged.empty()) {
        std::cout << "assets/res/levels: no level designs found\n";
        return 1;
    }
    bool sound = true;
    const auto report = [&](const std::string& fault) {
        sound = false;
        std::cout << fault << "\n";
    };
    for (const auto& file : files)
        for (const auto& fault : readLevelFile(file).faults)
            report(fault);
    for (const auto& path : packaged) {
        const auto level = readLevelFile(path);
        for (const auto& fault : level.faults)
            report(fault);
        // The game finds a design by its file's name.
        if (level.design && std::to_string(level.design->id) != path.stem())
            report(path.string() + ": id: must be the file's name");
    }
    return sound ? 0 : 1;
}
