// A vine grows up a column by one cell after each round. Its root may be one row below the board. A clear
// beside it makes it shorter. When it has grown past the top of the board, the level is lost.
#pragma once

#include "app/game/elementModels/baseEntity.h"

#include <set>

class ElementGrids;

class Vine final : public BaseEntity {
public:
    // `length` counts all cells from the root to the tip.
    Vine(int id, GridPos root, int length);

    // Called when something was cleared in this row of the vine's column.
    void hit(int row) { hitRows.insert(row); }
    // Applies the hits. If there were none and `grows` is true, the vine grows.
    void update(const ElementGrids& board, bool grows);

    int getLength() const { return length; }
    bool isCloseTop() const { return closeTop; }
    bool isArriveTop() const { return arriveTop; }
    EntityStatus getStatus() const override;

private:
    int getTipRow() const { return getRow() - length + 1; }

    int length;
    bool closeTop = false;
    bool arriveTop = false;
    std::set<int> hitRows;
};
