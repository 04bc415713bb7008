/*
 * Enters a rope in the two cells it separates, under the same id on facing sides, so that each
 * cell can tell by itself that the side is closed.
 */
#include "app/game/elementModels/rope.h"

#include "app/game/elementModels/elementGrids.h"

Rope::Rope(int itsId, GridPos cell, DoorHeading itsHeading)
    : BaseEntity(ElementType::ROPE, itsId, 1),
      heading(itsHeading) {
    setGrid(cell);
}

GridPos Rope::getOtherGrid() const {
    return neighbour(getGrid(), heading == DoorHeading::PORTRAIT ? Direction::RIGHT : Direction::DOWN);
}

void Rope::addToElementGrids(ElementGrids& board) const {
    // A portrait rope at row 2, column 3 closes the right side of that cell and the left side of
    // column 4. A cell outside the board is skipped.
    const bool isPortrait = heading == DoorHeading::PORTRAIT;
    if (ElementGrid* first = board.find(getGrid()))
        first->addRope(isPortrait ? Direction::RIGHT : Direction::DOWN, getId());
    if (ElementGrid* second = board.find(getOtherGrid()))
        second->addRope(isPortrait ? Direction::LEFT : Direction::UP, getId());
}

void Rope::removeFromElementGrids(ElementGrids& board) const {
    for (const GridPos cell : getGrids())
        if (ElementGrid* found = board.find(cell))
            found->removeRope(getId());
}
