// Questions that several rules ask of the board. Lists of cells run row by row from the top, each row from
// the left, unless it says otherwise.
#pragma once

#include "app/game/define/rulesEnvironment.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/elementGrids.h"

#include <bitset>
#include <utility>
#include <vector>

using GridList = std::vector<GridPos>;

// A mark a cell, by ElementGrids::indexOf.
using GridMarks = std::bitset<MAX_GRIDS>;

// Leaves no item in its place; a single one stays.
template <typename Item>
void shuffleList(RulesEnvironment& environment, std::vector<Item>& list) {
    for (size_t i = list.size(); i > 1; --i)
        std::swap(list[i - 1], list[environment.random(1, static_cast<int>(i) - 1) - 1]);
}

// The four neighbours on the board, less those behind a rope.
template <typename Visit>
void forEachOpenNeighbour(const ElementGrids& grids, GridPos grid, Visit visit) {
    const ElementGrid& cell = grids.at(grid);
    for (const Direction direction : NEIGHBOUR_DIRECTIONS) {
        const GridPos next = neighbour(grid, direction);
        if (grids.isValidGrid(next) && !cell.isBlocked(direction))
            visit(next);
    }
}

GridList getOpenNeighbourGrids(const ElementGrids& grids, GridPos grid);

// The listed rows, then the listed columns, each cell once. Lines past the board's edge have no cells.
GridList getLineGrids(const ElementGrids& grids, const std::vector<int>& rows,
                      const std::vector<int>& columns);
// The cells within `reach` rows and columns.
GridList getSquareGrids(const ElementGrids& grids, GridPos centre, int reach);
// Every other cell that holds a jewel, a bomb or a box of the colour.
GridList getColorGrids(const ElementGrids& grids, ElementColor color, GridPos except);
// Cells with something on top that is no hole.
GridList getNotNullGrids(const ElementGrids& grids);
// Appends what the list doesn't hold yet.
void mergeGrids(GridList& grids, const GridList& more);

// Each cell's lowest jewel, bomb or box of the colour; each cell's lowest bomb.
ElementList getColorElements(const ElementGrids& grids, ElementColor color);
ElementList getGridBombs(const ElementGrids& grids);

ElementList getTopJewelsAndBombs(const ElementGrids& grids);
ElementList getElementsByType(const ElementGrids& grids, ElementType type);
// Those on top of their cells, in random order. One that covers several cells comes once.
ElementList getTopElementsByType(const ElementGrids& grids, ElementType type, RulesEnvironment& environment);
// Top jewels beside the cell, in random order.
ElementList getNeighbourJewels(const ElementGrids& grids, GridPos grid, RulesEnvironment& environment);
ElementList findBombs(const ElementList& elements);
// The elements that are not among `except`, each once.
ElementList without(const ElementList& elements, const ElementList& except);
