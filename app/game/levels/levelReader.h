// Reads the files of level designs. An update may replace them, so they can't be trusted: a wrong file leads
// to a list of faults, and never to a design or a crash.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct LevelReading {
    std::shared_ptr<const LevelDesign> design; // null when there are faults
    // Each fault is one line, such as "111.json: board, row 4: 'x' is not in the legend".
    std::vector<std::string> faults;
};

LevelReading readLevelDesign(std::string_view text, const std::string& fileName);
