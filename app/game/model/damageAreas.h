// Which cells a tap or a bomb would hit, without changing anything: for the preview while a finger rests on a
// cell, for the tutorial, and for the idle hint. Only cells that hold something are listed; the blasts
// themselves go over every cell.
#pragma once

#include "app/game/model/boardQueries.h"
#include "app/game/model/clearTest.h"

// Holds at least one element that is no hole.
bool isDamagable(const ElementGrid& grid);

GridList getBombDamagedGrids(const ElementGrids& grids, const BaseElement& bomb);
// The lowest bomb of that cell.
GridList getBombDamagedGrids(const ElementGrids& grids, GridPos grid);

// The blast of a tap, from what `testClear` says of the same cell.
GridList findLevelTwoClearGrids(const ElementGrids& grids, GridPos tapped, const ClearTest& test);
GridList getClearDamagedGrids(const ElementGrids& grids, GridPos tapped);

struct SelectedGrids {
    GridList group;
    GridList blast;
};

SelectedGrids selectElements(const ElementGrids& grids, GridPos tapped);
