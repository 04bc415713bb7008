/*
 * Walks over the cells of the board and collects the cells or elements that pass a test. Two
 * templates do the walk for simple tests given as lambdas, and the other queries have loops of
 * their own. The cells and their contents stay as they are; results are new lists, except in
 * mergeGrids, which extends the list it is given. The queries with a random order draw it from the
 * environment.
 */
#include "app/game/model/boardQueries.h"

#include <algorithm>
#include <cstdlib>

namespace {

// Takes at most one element from each cell: what `find` returns, unless that is null.
template <typename Find>
ElementList findInEachGrid(const ElementGrids& grids, Find find) {
    ElementList found;
    for (const ElementGrid& grid : grids.all())
        if (const ElementPtr& element = find(grid))
            found.push_back(element);
    return found;
}

template <typename Fits>
GridList gridsThat(const ElementGrids& grids, Fits fits) {
    GridList found;
    for (const ElementGrid& grid : grids.all())
        if (fits(grid))
            found.push_back(grid.getGrid());
    return found;
}

// Identity is decided by isSelf and not by comparing pointers. The search is linear.
bool contains(const ElementList& elements, const BaseElement& element) {
    return std::ranges::any_of(elements, [&](const ElementPtr& other) { return other->isSelf(element); });
}

} // namespace

GridList getOpenNeighbourGrids(const ElementGrids& grids, GridPos grid) {
    GridList neighbours;
    forEachOpenNeighbour(grids, grid, [&](GridPos next) { neighbours.push_back(next); });
    return neighbours;
}

GridList getLineGrids(const ElementGrids& grids, const std::vector<int>& rows,
                      const std::vector<int>& columns) {
    GridList line;
    GridMarks marks;
    const auto add = [&](GridPos grid) {
        // The test for a valid cell comes first, so that indexOf is only asked about cells on the
        // board. With row 2 and column 3, the cell where they cross is listed with the row and
        // skipped in the column.
        if (grids.isValidGrid(grid) && !marks[grids.indexOf(grid)]) {
            marks.set(grids.indexOf(grid));
            line.push_back(grid);
        }
    };
    for (const int row : rows)
        for (int column = 1; column <= grids.getMaxColumn(); ++column)
            add({row, column});
    for (const int column : columns)
        for (int row = 1; row <= grids.getMaxRow(); ++row)
            add({row, column});
    return line;
}

GridList getSquareGrids(const ElementGrids& grids, GridPos centre, int reach) {
    return gridsThat(grids, [&](const ElementGrid& grid) {
        // A reach of 1 gives 3 by 3 cells, or 2 by 2 around a corner cell.
        return std::abs(grid.getRow() - centre.row) <= reach &&
               std::abs(grid.getColumn() - centre.column) <= reach;
    });
}

GridList getColorGrids(const ElementGrids& grids, ElementColor color, GridPos except) {
    return gridsThat(grids, [&](const ElementGrid& grid) {
        // The cell `except` is left out even if it holds the colour. A ghost bomb uses this to
        // keep its own cell out of its area.
        return grid.getGrid() != except && grid.getJewelOrBombOrBox(color) != nullptr;
    });
}

GridList getNotNullGrids(const ElementGrids& grids) {
    return gridsThat(grids, [](const ElementGrid& grid) { return !grid.isNull(); });
}

void mergeGrids(GridList& grids, const GridList& more) {
    const size_t numBefore = grids.size();
    // Only the cells from before the call are compared, so a cell that `more` names twice is added
    // twice. The iterators are fetched anew for each cell because push_back can move the list's
    // storage.
    for (const GridPos grid : more)
        if (std::find(grids.begin(), grids.begin() + numBefore, grid) == grids.begin() + numBefore)
            grids.push_back(grid);
}

ElementList getColorElements(const ElementGrids& grids, ElementColor color) {
    return findInEachGrid(
        grids, [color](const ElementGrid& grid) -> auto& { return grid.getJewelOrBombOrBox(color); });
}

ElementList getGridBombs(const ElementGrids& grids) {
    return findInEachGrid(grids, [](const ElementGrid& grid) -> auto& { return grid.getBomb(); });
}

ElementList getTopJewelsAndBombs(const ElementGrids& grids) {
    ElementList found;
    for (const ElementGrid& grid : grids.all())
        if (const ElementPtr& top = grid.getTopElement(); top && top->isJewelOrBomb())
            found.push_back(top);
    return found;
}

ElementList getElementsByType(const ElementGrids& grids, ElementType type) {
    ElementList found;
    for (const ElementGrid& grid : grids.all()) {
        for (const ElementPtr& element : grid.getElements()) {
            const bool coversMore = element->getGrid() != grid.getGrid();
            // An element met in its own cell is added without a search. This relies on that cell
            // coming before the others that the element covers; from those, it is then found in
            // the list and skipped.
            if (element->getType() == type && !(coversMore && contains(found, *element)))
                found.push_back(element);
        }
    }
    return found;
}

ElementList getTopElementsByType(const ElementGrids& grids, ElementType type, RulesEnvironment& environment) {
    ElementList found;
    for (const ElementGrid& grid : grids.all()) {
        const ElementPtr& top = grid.getTopElement();
        if (top && top->getType() == type && !(top->getSize() > 1 && contains(found, *top)))
            found.push_back(top);
    }
    // A list of n elements costs n - 1 random numbers, and a list of one or none costs nothing.
    shuffleList(environment, found);
    return found;
}

ElementList getNeighbourJewels(const ElementGrids& grids, GridPos grid, RulesEnvironment& environment) {
    ElementList jewels;
    forEachOpenNeighbour(grids, grid, [&](GridPos next) {
        // A jewel that lies under another element isn't found, because only the top is looked at.
        const ElementPtr& top = grids.at(next).getTopElement();
        if (top && top->getType() == ElementType::JEWEL)
            jewels.push_back(top);
    });
    shuffleList(environment, jewels);
    return jewels;
}

ElementList findBombs(const ElementList& elements) {
    ElementList bombs;
    std::ranges::copy_if(elements, std::back_inserter(bombs),
                         [](const ElementPtr& element) { return element->isBomb(); });
    return bombs;
}

ElementList without(const ElementList& elements, const ElementList& except) {
    ElementList others;
    // Doubles within `elements` are dropped too. The first of them stays, and the order is kept.
    for (const ElementPtr& element : elements)
        if (!contains(except, *element) && !contains(others, *element))
            others.push_back(element);
    return others;
}
