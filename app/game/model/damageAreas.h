// Finds the cells that a tap or a bomb would hit, without changing anything. Used for the preview under a
// resting finger, for the tutorial and for hints. Only cells that contain something are listed, while the
// real blasts visit every cell.
#pragma once

#include "app/game/model/boardQueries.h"
#include "app/game/model/clearTest.h"

// Whether the cell contains anything but a hole.
bool isDamagable(const ElementGrid& grid);

GridList getBombDamagedGrids(const ElementGrids& grids, const BaseElement& bomb);
// For the lowest bomb in this cell.
GridList getBombDamagedGrids(const ElementGrids& grids, GridPos grid);

// The cells that the blast of a tap would hit. `test` is the result of `testClear` for the same cell.
GridList findLevelTwoClearGrids(const ElementGrids& grids, GridPos tapped, const ClearTest& test);
GridList getClearDamagedGrids(const ElementGrids& grids, GridPos tapped);

struct SelectedGrids {
    GridList group;
    GridList blast;
};

SelectedGrids selectElements(const ElementGrids& grids, GridPos tapped);
