// Hidden levels have a name instead of a number. The names are pictures, drawn for each language.
#pragma once

#include "app/game/levels/levelTable.h"

#include <string>

inline std::string hiddenLevelName(int levelId) {
    return "ui/enterLevel/hiddenLevelName/" + std::to_string(levelId - HIDE_LEVEL_ID_START + 1) + ".png";
}
