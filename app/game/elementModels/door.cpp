/*
 * Places a door's two posts and counts what dies between them. A single listener on the middle
 * cell, tied to the first post, brings each clear there to onGridClear.
 */
#include "app/game/elementModels/door.h"

#include "app/game/elementModels/elementGrids.h"

ClearListener Door::getListener() const {
    return {ClearListener::Kind::ELEMENT, getId(), getGrid()};
}

std::vector<GridPos> Door::getGrids() const {
    const auto [row, column] = getGrid();
    // For a PORTRAIT door at row 2, column 3, the other post is at row 4, column 3.
    return {getGrid(),
            heading == DoorHeading::PORTRAIT ? GridPos{row + 2, column} : GridPos{row, column + 2}};
}

GridPos Door::getMiddleGrid() const {
    return neighbour(getGrid(), heading == DoorHeading::PORTRAIT ? Direction::DOWN : Direction::RIGHT);
}

// Both posts are added, but one listener is enough.
void Door::onAdd(ElementGrid& cell) {
    WideElement::onAdd(cell);
    if (cell.getGrid() == getGrid())
        cell.getBoard().at(getMiddleGrid()).addClearListener(getListener());
}

void Door::onRemove(ElementGrid& cell) {
    WideElement::onRemove(cell);
    // Needs no test for the first post, since removing a listener that is already gone does
    // nothing.
    cell.getBoard().at(getMiddleGrid()).removeClearListener(getListener());
}

ElementPtr Door::onGridClear(ElementGrid& cell, const BaseElement& cleared, ElementColor) {
    if (!cleared.isDead() || cleared.getColor() == ElementColor::NONE)
        return nullptr;
    ElementGrid& post = cell.getBoard().at(getGrid());
    // Kept before the removal below, after which the post could no longer find the door.
    const ElementPtr self = post.getElementById(getId());
    setHp(getHp() - 1);
    if (isDead())
        post.removeElement(*this);
    return self;
}
