#include "app/game/elementModels/door.h"

#include "app/game/elementModels/elementGrids.h"

ClearListener Door::getListener() const {
    return {ClearListener::Kind::ELEMENT, getId(), getGrid()};
}

std::vector<GridPos> Door::getGrids() const {
    const auto [row, column] = getGrid();
    return {getGrid(),
            heading_ == DoorHeading::PORTRAIT ? GridPos{row + 2, column} : GridPos{row, column + 2}};
}

GridPos Door::getMiddleGrid() const {
    return neighbour(getGrid(), heading_ == DoorHeading::PORTRAIT ? Direction::DOWN : Direction::RIGHT);
}

// The first post stands for both.
void Door::onAdd(ElementGrid& grid) {
    WideElement::onAdd(grid);
    if (grid.getGrid() == getGrid())
        grid.getBoard().at(getMiddleGrid()).addClearListener(getListener());
}

void Door::onRemove(ElementGrid& grid) {
    WideElement::onRemove(grid);
    grid.getBoard().at(getMiddleGrid()).removeClearListener(getListener());
}

ElementPtr Door::onGridClear(ElementGrid& grid, const BaseElement& cleared, ElementColor) {
    if (!cleared.isDead() || cleared.getColor() == ElementColor::NONE)
        return nullptr;
    ElementGrid& post = grid.getBoard().at(getGrid());
    const ElementPtr self = post.getElementById(getId());
    setHp(getHp() - 1);
    if (isDead())
        post.removeElement(*this);
    return self;
}
