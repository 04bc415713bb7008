// Two posts with a cell between them. When something coloured dies in that cell, the door loses a hit point.
#pragma once

#include "app/game/elementModels/elementGrid.h"
#include "app/game/elementModels/wideElement.h"

class Door final : public WideElement {
public:
    Door(const ElementSpec& spec, const ElementOrigin& origin)
        : WideElement(spec, origin),
          heading(spec.doorHeading) {}
    ElementPtr clone() const override { return std::make_shared<Door>(*this); }

    // PORTRAIT: one post is above the other. LANDSCAPE: they are side by side.
    DoorHeading getHeading() const { return heading; }
    std::vector<GridPos> getGrids() const override;
    GridPos getMiddleGrid() const;
    GridPos getClearedGrid() const override { return getMiddleGrid(); }

    void onAdd(ElementGrid& grid) override;
    void onRemove(ElementGrid& grid) override;
    ElementPtr onGridClear(ElementGrid& grid, const BaseElement& cleared, ElementColor color) override;

private:
    ClearListener getListener() const;

    DoorHeading heading;
};
