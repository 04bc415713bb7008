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
    Conveyor(int id, std::vector<GridPos> grids, std::optional<Direction> headMove,
             std::optional<Direction> tailMove)
        : BaseEntity(ElementType::CONVEYOR, id, 1),
          grids_(std::move(grids)),
          headMoveDirection_(headMove),
          tailMoveDirection_(tailMove) {}

    std::vector<GridPos> getGrids() const override { return grids_; }
    std::optional<Direction> getHeadMoveDirection() const { return headMoveDirection_; }
    std::optional<Direction> getTailMoveDirection() const { return tailMoveDirection_; }
    bool isHeadTailAdjacent() const { return !headMoveDirection_ && !tailMoveDirection_; }

private:
    std::vector<GridPos> grids_;
    std::optional<Direction> headMoveDirection_;
    std::optional<Direction> tailMoveDirection_;
};
