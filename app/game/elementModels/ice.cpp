/*
 * Ice listens to its own cell by id, and takes a hit when a dead jewel or bomb has left it on top.
 */
#include "app/game/elementModels/ice.h"

#include "app/game/elementModels/elementGrid.h"

void Ice::onAdd(ElementGrid& grid) {
    grid.addClearListener({ClearListener::Kind::ELEMENT, getId(), grid.getGrid()});
}

void Ice::onRemove(ElementGrid& grid) {
    grid.removeClearListener({ClearListener::Kind::ELEMENT, getId(), grid.getGrid()});
}

ElementPtr Ice::onGridClear(ElementGrid& grid, const BaseElement& cleared, ElementColor) {
    // A copy of the pointer, so that the ice can still be returned after its removal from the
    // cell.
    const ElementPtr top = grid.getTopElement();
    if (!cleared.isDead() || !cleared.isJewelOrBomb() || !top || !top->isSelf(*this))
        return nullptr;
    takeHit();
    if (isDead())
        grid.removeElement(*this);
    return top;
}
