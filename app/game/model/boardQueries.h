// Questions about the board that several rules ask. Lists of cells are sorted by row from the top, and then
// by column from the left, unless a comment says otherwise.
#pragma once

#include "app/game/define/rulesEnvironment.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/elementGrids.h"

#include <bitset>
#include <utility>
#include <vector>

using GridList = std::vector<GridPos>;

// One mark for each cell, at the index from ElementGrids::indexOf.
using GridMarks = std::bitset<MAX_GRIDS>;

// Shuffles the list so that no item keeps its place, unless it is the only one.
template <typename Item>
void shuffleList(RulesEnvironment& environment, std::vector<Item>& list) {
    for (size_t i = list.size(); i > 1; --i)
        std::swap(list[i - 1], list[environment.random(1, static_cast<int>(i) - 1) - 1]);
}

// Visits the neighbours on the board that aren't behind a rope.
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

// All cells of these rows, and then those of these columns, without doubles. Rows and columns outside of the
// board are ignored.
GridList getLineGrids(const ElementGrids& grids, const std::vector<int>& rows,
                      const std::vector<int>& columns);
// All cells that are at most `reach` rows and columns away.
GridList getSquareGrids(const ElementGrids& grids, GridPos centre, int reach);
// All cells with a jewel, a bomb or a box of this colour, without the cell `except`.
GridList getColorGrids(const ElementGrids& grids, ElementColor color, GridPos except);
// Cells whose highest element isn't a hole.
GridList getNotNullGrids(const ElementGrids& grids);
// Adds the cells that the list doesn't contain yet.
void mergeGrids(GridList& grids, const GridList& more);

// From each cell, the lowest jewel, bomb or box of the colour; and from each cell, the lowest bomb.
ElementList getColorElements(const ElementGrids& grids, ElementColor color);
ElementList getGridBombs(const ElementGrids& grids);

ElementList getTopJewelsAndBombs(const ElementGrids& grids);
ElementList getElementsByType(const ElementGrids& grids, ElementType type);
// Only elements that are the highest in their cell, in random order. An element that covers several cells is
// listed once.
ElementList getTopElementsByType(const ElementGrids& grids, ElementType type, RulesEnvironment& environment);
// The neighbouring jewels that are on top of their cells, in random order.
ElementList getNeighbourJewels(const ElementGrids& grids, GridPos grid, RulesEnvironment& environment);
ElementList findBombs(const ElementList& elements);
// The elements that aren't in `except`, without doubles.
ElementList without(const ElementList& elements, const ElementList& except);
