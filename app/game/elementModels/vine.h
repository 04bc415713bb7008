// Grows up a column from its root, which may stand below the board, by one cell a round. A clear beside its
// stem shortens it. Once it has left the board at the top, the level is lost.
#pragma once

#include "app/game/elementModels/baseEntity.h"

#include <set>

class ElementGrids;

class Vine final : public BaseEntity {
public:
    // `length` counts the cells from the root to the tip, both included.
    Vine(int id, GridPos root, int length);

    // Something was cleared in that row of its column.
    void hit(int row) { hitRows.insert(row); }
    // Applies the hits. A vine that lost nothing grows, when it may.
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
