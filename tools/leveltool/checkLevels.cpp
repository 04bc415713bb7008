/*
 * Prints the faults of the given level files, or of all assets when no file is named, and returns
 * 1 if there are any and 0 otherwise.
 */
#include "tools/levelAssets/levelAssetsCheck.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/leveltool/commands.h"

#include <algorithm>
#include <iostream>
#include <iterator>

int checkLevels(const Words& files) {
    std::vector<std::string> faults;
    if (files.empty())
        faults = checkLevelAssets(findAssets());
    for (const auto& file : files)
        std::ranges::copy(checkLevelFile(file), std::back_inserter(faults));
    for (const auto& fault : faults)
        std::cout << fault << "\n";
    return faults.empty() ? 0 : 1;
}
