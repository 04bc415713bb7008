// A belt that carries what stands in its cells on by one cell a round.
#pragma once

#include "app/game/define/direction.h"
#include "app/game/elementModels/baseEntity.h"

#include <optional>
#include <utility>

class Conveyor final : public BaseEntity {
public:
    // The cells in the order in which elements travel; the last passes on to the first. Where these two don't
    // touch, the directions tell how elements leave the tail and enter the head.
    Conveyor(int itsId, std::vector<GridPos> itsGrids, std::optional<Direction> headMove,
             std::optional<Direction> tailMove)
        : BaseEntity(ElementType::CONVEYOR, itsId, 1),
          grids(std::move(itsGrids)),
          headMoveDirection(headMove),
          tailMoveDirection(tailMove) {}

    std::vector<GridPos> getGrids() const override { return grids; }
    std::optional<Direction> getHeadMoveDirection() const { return headMoveDirection; }
    std::optional<Direction> getTailMoveDirection() const { return tailMoveDirection; }
    bool isHeadTailAdjacent() const { return !headMoveDirection && !tailMoveDirection; }

private:
    std::vector<GridPos> grids;
    std::optional<Direction> headMoveDirection;
    std::optional<Direction> tailMoveDirection;
};
