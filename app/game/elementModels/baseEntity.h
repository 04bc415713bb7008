// Everything that stands on the board, in a cell or beside the cells: it has an id for life, hit points, a
// place and a colour, and it notes each hit for the view.
#pragma once

#include "app/game/define/elementColor.h"
#include "app/game/define/elementType.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "app/game/elementModels/entityStatus.h"

#include <vector>

class BaseEntity {
public:
    BaseEntity(ElementType type, int id, int hp) : type_(type), id_(id), hp_(hp), maxHp_(hp) {}
    virtual ~BaseEntity() = default;
    BaseEntity& operator=(const BaseEntity&) = delete;

    int getId() const { return id_; }
    ElementType getType() const { return type_; }
    bool isSelf(const BaseEntity& other) const { return id_ == other.id_; }

    GridPos getGrid() const { return grid_; }
    void setGrid(GridPos grid) { grid_ = grid; }
    int getRow() const { return grid_.row; }
    int getColumn() const { return grid_.column; }
    // All cells that it covers.
    virtual std::vector<GridPos> getGrids() const { return {grid_}; }

    ElementColor getColor() const { return color_; }
    void setColor(ElementColor color) { color_ = color; }

    int getHp() const { return hp_; }
    int getMaxHp() const { return maxHp_; }
    void setHp(int hp) { hp_ = hp > 0 ? hp : 0; }
    bool isDead() const { return hp_ <= 0; }

    virtual EntityStatus getStatus() const;
    void markStatus() { statusQueue_.push_back(getStatus()); }
    void clearStatus() { statusQueue_.clear(); }
    // The oldest status that nobody has taken yet; the present one when there is none.
    EntityStatus getLastStatus();
    std::vector<EntityStatus>& getStatusQueue() { return statusQueue_; }

    // The position, from 1, of the goal that the entity counts for.
    void markGoal(int goalIndex) { goalIndex_ = goalIndex; }
    int getGoalIndex() const { return goalIndex_; }
    // It makes room for something else; that counts for no goal.
    void markPassiveClear() { passiveClear_ = true; }
    bool isGoal() const { return goalIndex_ != -1 && !passiveClear_; }

protected:
    BaseEntity(const BaseEntity&) = default;

private:
    ElementType type_;
    ElementColor color_ = ElementColor::NONE;
    bool passiveClear_ = false;
    int id_;
    int hp_;
    int maxHp_;
    int goalIndex_ = -1;
    GridPos grid_{1, 1};
    std::vector<EntityStatus> statusQueue_;
};
