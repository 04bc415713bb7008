// A belt that moves the elements on it by one cell after each round.
#pragma once

#include "app/game/define/direction.h"
#include "app/game/elementModels/baseEntity.h"

#include <optional>
#include <utility>

class Conveyor final : public BaseEntity {
public:
    // `itsGrids` is in the order in which elements travel; from the last cell they go to the first. If these
    // two don't touch, `tailMove` and `headMove` say in which direction elements leave the last cell and
    // enter the first.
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
