// Closes the side between two cells: no group, no collision and no fall goes across. It is cut when a cell
// beside it is cleared.
#pragma once

#include "app/game/define/direction.h"
#include "app/game/elementModels/baseEntity.h"

class ElementGrids;

class Rope final : public BaseEntity {
public:
    // PORTRAIT: between the cell and the one to its right; else between the cell and the one below.
    Rope(int id, GridPos grid, DoorHeading heading);

    DoorHeading getHeading() const { return heading; }
    std::vector<GridPos> getGrids() const override { return {getGrid(), getOtherGrid()}; }

    // Closes and opens the sides that lie on the board.
    void addToElementGrids(ElementGrids& board) const;
    void removeFromElementGrids(ElementGrids& board) const;

private:
    GridPos getOtherGrid() const;

    DoorHeading heading;
};
