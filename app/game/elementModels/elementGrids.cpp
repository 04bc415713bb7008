/*
 * Builds, copies and moves boards. Each cell points back to its board, so both a copy and a move
 * must redirect the cells to the new owner. A copy also replaces the elements by clones with the
 * same ids, and findCopyOf later relies on those ids.
 */
#include "app/game/elementModels/elementGrids.h"

#include "app/game/elementModels/baseElement.h"

#include <stdexcept>
#include <string>
#include <utility>

ElementGrids::ElementGrids(int rows, int columns) : maxRow(rows), maxColumn(columns) {
    if (rows < 1 || columns < 1 || rows * columns > MAX_GRIDS)
        throw std::invalid_argument("a board of " + std::to_string(rows) + " by " + std::to_string(columns));
    // Cells are stored row by row, as indexOf expects: with 9 columns, row 2 and column 3 give
    // index 11.
    grids.reserve(static_cast<size_t>(rows) * columns);
    for (int row = 1; row <= rows; ++row)
        for (int column = 1; column <= columns; ++column)
            grids.emplace_back(*this, GridPos{row, column});
}

ElementGrids::ElementGrids(const ElementGrids& other)
    : maxRow(other.maxRow),
      maxColumn(other.maxColumn),
      roped(other.roped),
      rules(other.rules),
      grids(other.grids),
      elementCounts(other.elementCounts) {
    adoptGrids();
    // Until this loop, the copied cells share their elements with the other board. The slots are
    // written directly, so the copied counts and listeners stay as they are.
    for (ElementGrid& grid : grids) {
        for (ElementPtr& element : grid.elements) {
            // An element that covers several cells was already copied with its first cell.
            const GridPos home = element->getGrid();
            element = home == grid.pos ? element->clone() : at(home).getElementById(element->getId());
        }
    }
}

ElementGrids::ElementGrids(ElementGrids&& other) noexcept {
    *this = std::move(other);
}

ElementGrids& ElementGrids::operator=(ElementGrids&& other) noexcept {
    maxRow = other.maxRow;
    maxColumn = other.maxColumn;
    roped = other.roped;
    rules = other.rules;
    grids = std::move(other.grids);
    elementCounts = other.elementCounts;
    adoptGrids();
    return *this;
}

void ElementGrids::adoptGrids() {
    for (ElementGrid& grid : grids)
        grid.board = this;
}

void ElementGrids::exchangeElements(const ElementPtr& a, const ElementPtr& b) {
    ElementGrid& gridOfA = at(a->getGrid());
    ElementGrid& gridOfB = at(b->getGrid());
    // Both elements leave before either one enters. Within a single cell there is nothing to
    // exchange.
    if (&gridOfA != &gridOfB) {
        gridOfA.removeElement(*a);
        gridOfB.removeElement(*b);
        gridOfB.addElement(a);
        gridOfA.addElement(b);
    }
}

// Looks only in the cell where the element stands now. If no element there has its id, the
// argument itself comes back, and null gives null.
ElementPtr ElementGrids::findCopyOf(const ElementPtr& element) const {
    if (element && isValidGrid(element->getGrid())) {
        if (const ElementPtr& copy = at(element->getGrid()).getElementById(element->getId()))
            return copy;
    }
    return element;
}
