// Counts what stands on a design's board when the level starts, and finds what may come.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <bitset>
#include <map>
#include <string>

struct BoardCount {
    // By type, colour and hit points: "SNOW", "SNOW/2", "JEWEL/RED". Drawn colours are left out.
    std::map<std::string, int> elements;
    int emptyCells = 0;   // until something falls into them
    int randomJewels = 0; // put in by the start fill, also on ice and under cages
};

BoardCount countBoard(const LevelDesign& design);

// All that the level may ever hold: also what enters it, what a boss throws and what a hedgehog carries.
using ElementTypes = std::bitset<ELEMENT_TYPE_COUNT>;
ElementTypes findTypes(const LevelDesign& design);
