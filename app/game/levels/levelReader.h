// Reads design files. They come from outside (an update may replace them), so a bad one yields faults, never
// a design and never a crash.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct LevelReading {
    std::shared_ptr<const LevelDesign> design; // null when there are faults
    // One line each: "111.json: board, row 4: 'x' is not in the legend".
    std::vector<std::string> faults;
};

LevelReading readLevelDesign(std::string_view text, const std::string& fileName);
