// Lies under the pieces, and leaves once nothing but jewels and bombs covers it. It stands in the stack of
// its upper left cell only, and listens to the others.
#pragma once

#include "app/game/elementModels/baseElement.h"

class ElementGrids;

class Bear final : public BaseElement {
public:
    Bear(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          number(spec.number),
          heading(spec.doorHeading) {}
    ElementPtr clone() const override { return std::make_shared<Bear>(*this); }

    // Its size: 2 by 1, 3 by 2 or 5 by 3 cells. A LANDSCAPE bear lies on its side.
    int getNumber() const { return number; }
    DoorHeading getHeading() const { return heading; }
    std::vector<GridPos> getGrids() const override;
    // Where the last clear uncovered it.
    GridPos getClearedGrid() const override { return clearedGrid; }

    bool isCoveredByGrid(const ElementGrids& board, GridPos grid) const;
    // Costs a hit point when it is uncovered. Answers whether it was.
    bool checkClear(ElementGrids& board);

    void onAdd(ElementGrid& grid) override;
    void onRemove(ElementGrid& grid) override;
    ElementPtr onGridClear(ElementGrid& grid, const BaseElement& cleared, ElementColor color) override;

private:
    int number;
    DoorHeading heading;
    GridPos clearedGrid;
};
