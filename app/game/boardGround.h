// The ground under the pieces: a tile for each cell, and an outline that follows the board's edge, around
// holes too.
#pragma once

#include "app/game/define/gridPos.h"
#include "base/geometry.h"

#include <functional>
#include <string_view>
#include <vector>

struct GroundPiece {
    std::string_view picture; // in the sheet temp/terrain/terrain
    GridPos grid;
    Vec2 offset; // from the cell's middle
    double rotation = 0;
};

// `isHole` is only called for cells on the board.
std::vector<GroundPiece> layOutGround(int maxRow, int maxColumn, const std::function<bool(GridPos)>& isHole);
