#include "app/game/elementModels/wideElement.h"

#include "app/game/elementModels/elementGrids.h"

void WideElement::setElementGrid(GridPos grid) {
    if (!isPlaced_)
        setGrid(grid);
}

// Each cell that takes it in or lets it go calls back here, so only the first call acts.
void WideElement::onAdd(ElementGrid& grid) {
    if (isPlaced_)
        return;
    isPlaced_ = true;
    const ElementPtr self = grid.getElementById(getId());
    for (const GridPos pos : getGrids())
        if (pos != grid.getGrid())
            grid.getBoard().at(pos).addElement(self);
}

void WideElement::onRemove(ElementGrid& grid) {
    if (!isPlaced_)
        return;
    isPlaced_ = false;
    for (const GridPos pos : getGrids())
        grid.getBoard().at(pos).removeElement(*this);
}
