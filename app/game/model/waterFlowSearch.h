// Times the water: when, and from which side, each cell fills.
#pragma once

#include "app/game/model/search.h"
#include "app/game/model/waterState.h"

// A cell that water can reach from an entry.
struct WaterReach {
    GridPos from;
    GridPos to;
};

// The new cells that old water flows to, row by row. `fresh` are the steps to all cells that didn't hold
// water.
std::vector<WaterEdge> retimeNewWaters(const ElementGrids& grids, const WaterState& water,
                                       const std::vector<WaterReach>& fresh);
