// Counts what stands on a design's board when the level starts.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <map>
#include <string>

struct BoardCount {
    // By type, colour and hit points: "SNOW", "SNOW/2", "JEWEL/RED". Drawn colours are left out.
    std::map<std::string, int> elements;
    int emptyCells = 0;   // until something falls into them
    int randomJewels = 0; // put in by the start fill, also on ice and under cages
};

BoardCount countBoard(const LevelDesign& design);
