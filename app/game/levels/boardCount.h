// Counts what is on a design's board at the start of the level, and finds out what may appear later.
#pragma once

#include "app/game/levels/levelDesign.h"

#include <bitset>
#include <map>
#include <set>
#include <string>

struct BoardCount {
    // By type, and by type with hit points or colour: "SNOW", "SNOW/2", "JEWEL/RED". Elements whose colour is
    // drawn aren't counted by colour.
    std::map<std::string, int> elements;
    int emptyCells = 0; // empty until something falls into them
    // Jewels that are put in at random when the level starts, even on ice and below cages.
    int randomJewels = 0;
};

BoardCount countBoard(const LevelDesign& design);

// All types that may appear in the level, including those that enter the board later, that a boss throws, or
// that a hedgehog carries.
using ElementTypes = std::bitset<ELEMENT_TYPE_COUNT>;
ElementTypes findTypes(const LevelDesign& design);

// All colours in which jewels may appear: those that are drawn, also for a player who often fails, and those
// that the design names.
std::set<ElementColor> findJewelColors(const LevelDesign& design);
