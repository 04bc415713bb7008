// Finds mistakes that would break a level, even though each part of its design is correct: a piece that
// reaches over the board's edge, a box without a gift, or a ring of gates that never comes to rest.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <string>
#include <vector>

struct DesignFault {
    std::string place; // "board 3:4"
    std::string reason;
};

std::vector<DesignFault> checkLevelDesign(const LevelDesign& design);
