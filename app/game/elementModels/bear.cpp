/*
 * Works out which cells a bear covers and frees it once none of them is blocked. onAdd puts a
 * listener on each covered cell, so a clear in any of them leads to onGridClear, which checks the
 * whole area again through checkClear.
 */
#include "app/game/elementModels/bear.h"

#include "app/game/elementModels/elementGrids.h"
#include "app/game/elementModels/rockDoor.h"

#include <algorithm>
#include <utility>

std::vector<GridPos> Bear::getGrids() const {
    int rows = number == 3 ? 5 : number + 1;
    int columns = number;
    // Number 2 gives 3 rows by 2 columns, and LANDSCAPE turns that into 2 rows by 3 columns.
    if (heading == DoorHeading::LANDSCAPE)
        std::swap(rows, columns);
    std::vector<GridPos> grids;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
            grids.push_back({getRow() + row, getColumn() + column});
    return grids;
}

bool Bear::isCoveredByGrid(const ElementGrids& board, GridPos cell) const {
    return std::ranges::any_of(board.at(cell).getElements(), [this](const ElementPtr& element) {
        const bool isOpenRockDoor =
            element->getType() == ElementType::ROCK_DOOR && static_cast<const RockDoor&>(*element).isOpen();
        return !element->isSelf(*this) && !element->isJewelOrBomb() && !isOpenRockDoor;
    });
}

bool Bear::checkClear(ElementGrids& board) {
    const auto isCovered = [&](GridPos cell) { return isCoveredByGrid(board, cell); };
    if (std::ranges::any_of(getGrids(), isCovered))
        return false;
    takeHit();
    if (isDead())
        board.at(getGrid()).removeElement(*this);
    return true;
}

void Bear::onAdd(ElementGrid& cell) {
    clearedGrid = getGrid();
    for (const GridPos pos : getGrids())
        cell.getBoard().at(pos).addClearListener({ClearListener::Kind::ELEMENT, getId(), getGrid()});
}

void Bear::onRemove(ElementGrid& cell) {
    // Listeners are found by equality, so the bear's own cell must still be the one it had in
    // onAdd.
    for (const GridPos pos : getGrids())
        cell.getBoard().at(pos).removeClearListener({ClearListener::Kind::ELEMENT, getId(), getGrid()});
}

// The cell also reports the bear's own clear to this function. So a bear loses all its hit points at once
// when it is uncovered.
ElementPtr Bear::onGridClear(ElementGrid& cell, const BaseElement&, ElementColor) {
    // Fetched first, because checkClear may take the bear out of its cell, and the search would
    // then find nothing.
    const ElementPtr self = cell.getBoard().at(getGrid()).getElementById(getId());
    if (!checkClear(cell.getBoard()))
        return nullptr;
    clearedGrid = cell.getGrid();
    return self;
}
