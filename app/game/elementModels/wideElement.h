// An element that stands in the stacks of several cells. The first of them, where the level placed it, is its
// place for good. It leaves them all together.
#pragma once

#include "app/game/elementModels/baseElement.h"

class WideElement : public BaseElement {
public:
    using BaseElement::BaseElement;

    std::vector<GridPos> getGrids() const override = 0;

    void setElementGrid(GridPos grid) override;
    void onAdd(ElementGrid& grid) override;
    void onRemove(ElementGrid& grid) override;

private:
    bool isPlaced = false;
};
