// A rope closes the side between two cells: groups, collisions and falling elements can't cross it. It is cut
// when one of the two cells is cleared.
#pragma once

#include "app/game/define/direction.h"
#include "app/game/elementModels/baseEntity.h"

class ElementGrids;

class Rope final : public BaseEntity {
public:
    // PORTRAIT: between the cell and the one to its right. LANDSCAPE: between the cell and the one below.
    Rope(int id, GridPos grid, DoorHeading heading);

    DoorHeading getHeading() const { return heading; }
    std::vector<GridPos> getGrids() const override { return {getGrid(), getOtherGrid()}; }

    // Close and open the sides of both cells, as far as these are on the board.
    void addToElementGrids(ElementGrids& board) const;
    void removeFromElementGrids(ElementGrids& board) const;

private:
    GridPos getOtherGrid() const;

    DoorHeading heading;
};
