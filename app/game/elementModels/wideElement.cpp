#include "app/game/elementModels/wideElement.h"

#include "app/game/elementModels/elementGrids.h"

void WideElement::setElementGrid(GridPos cell) {
    if (!isPlaced)
        setGrid(cell);
}

// Every cell that takes the element in calls this function, but only the first call has an effect.
void WideElement::onAdd(ElementGrid& cell) {
    if (isPlaced)
        return;
    isPlaced = true;
    const ElementPtr self = cell.getElementById(getId());
    for (const GridPos pos : getGrids())
        if (pos != cell.getGrid())
            cell.getBoard().at(pos).addElement(self);
}

void WideElement::onRemove(ElementGrid& cell) {
    if (!isPlaced)
        return;
    isPlaced = false;
    for (const GridPos pos : getGrids())
        cell.getBoard().at(pos).removeElement(*this);
}
