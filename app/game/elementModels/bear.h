// A bear lies under the pieces, and leaves when only jewels and bombs cover it. It is in the list of its
// upper left cell only, and listens to its other cells.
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

    // The size: 1 is 2 by 1 cells, 2 is 3 by 2, and 3 is 5 by 3. A LANDSCAPE bear lies on its side.
    int getNumber() const { return number; }
    DoorHeading getHeading() const { return heading; }
    std::vector<GridPos> getGrids() const override;
    // The cell whose clear uncovered the bear.
    GridPos getClearedGrid() const override { return clearedGrid; }

    bool isCoveredByGrid(const ElementGrids& board, GridPos grid) const;
    // Takes a hit point when the bear is uncovered, and returns whether it was.
    bool checkClear(ElementGrids& board);

    void onAdd(ElementGrid& grid) override;
    void onRemove(ElementGrid& grid) override;
    ElementPtr onGridClear(ElementGrid& grid, const BaseElement& cleared, ElementColor color) override;

private:
    int number;
    DoorHeading heading;
    GridPos clearedGrid;
};
