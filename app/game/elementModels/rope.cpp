#include "app/game/elementModels/rope.h"

#include "app/game/elementModels/elementGrids.h"

Rope::Rope(int id, GridPos grid, DoorHeading heading)
    : BaseEntity(ElementType::ROPE, id, 1),
      heading_(heading) {
    setGrid(grid);
}

GridPos Rope::getOtherGrid() const {
    return neighbour(getGrid(), heading_ == DoorHeading::PORTRAIT ? Direction::RIGHT : Direction::DOWN);
}

void Rope::addToElementGrids(ElementGrids& board) const {
    const bool isPortrait = heading_ == DoorHeading::PORTRAIT;
    if (ElementGrid* first = board.find(getGrid()))
        first->addRope(isPortrait ? Direction::RIGHT : Direction::DOWN, getId());
    if (ElementGrid* second = board.find(getOtherGrid()))
        second->addRope(isPortrait ? Direction::LEFT : Direction::UP, getId());
}

void Rope::removeFromElementGrids(ElementGrids& board) const {
    for (const GridPos grid : getGrids())
        if (ElementGrid* cell = board.find(grid))
            cell->removeRope(getId());
}
