// An element that is in the lists of several cells. Its place is always the first of them, where the level
// design put it. When it dies, it leaves all of them together.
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
