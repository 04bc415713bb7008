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
    void hit(int row) { hitRows_.insert(row); }
    // Applies the hits. A vine that lost nothing grows, when it may.
    void update(const ElementGrids& board, bool grows);

    int getLength() const { return length_; }
    bool isCloseTop() const { return closeTop_; }
    bool isArriveTop() const { return arriveTop_; }
    EntityStatus getStatus() const override;

private:
    int getTipRow() const { return getRow() - length_ + 1; }

    int length_;
    bool closeTop_ = false;
    bool arriveTop_ = false;
    std::set<int> hitRows_;
};
