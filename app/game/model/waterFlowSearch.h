// Finds out when each cell fills with water, and from which side.
#pragma once

#include "app/game/model/search.h"
#include "app/game/model/waterState.h"

// A cell that water can reach from an entry.
struct WaterReach {
    GridPos from;
    GridPos to;
};

// The new cells that are filled from old water, row by row. `fresh` are the steps to all cells that held no
// water before.
std::vector<WaterEdge> retimeNewWaters(const ElementGrids& grids, const WaterState& water,
                                       const std::vector<WaterReach>& fresh);
