// The base of everything on the board, within cells or not. An entity has an id that never changes, hit
// points, a place and a colour, and it records each hit for the view.
#pragma once

#include "app/game/define/elementColor.h"
#include "app/game/define/elementType.h"
#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "app/game/elementModels/entityStatus.h"

#include <vector>

class BaseEntity {
public:
    BaseEntity(ElementType itsType, int itsId, int newHp)
        : type(itsType),
          id(itsId),
          hp(newHp),
          maxHp(newHp) {}
    virtual ~BaseEntity() = default;
    BaseEntity& operator=(const BaseEntity&) = delete;

    int getId() const { return id; }
    ElementType getType() const { return type; }
    bool isSelf(const BaseEntity& other) const { return id == other.id; }

    GridPos getGrid() const { return grid; }
    void setGrid(GridPos cell) { grid = cell; }
    int getRow() const { return grid.row; }
    int getColumn() const { return grid.column; }
    // All cells that the entity covers.
    virtual std::vector<GridPos> getGrids() const { return {grid}; }

    ElementColor getColor() const { return color; }
    void setColor(ElementColor newColor) { color = newColor; }

    int getHp() const { return hp; }
    int getMaxHp() const { return maxHp; }
    void setHp(int newHp) { hp = newHp > 0 ? newHp : 0; }
    bool isDead() const { return hp <= 0; }

    virtual EntityStatus getStatus() const;
    void markStatus() { statusQueue.push_back(getStatus()); }
    void clearStatus() { statusQueue.clear(); }
    // Returns the oldest recorded status and removes it from the list. Without one, returns the present
    // status.
    EntityStatus getLastStatus();
    std::vector<EntityStatus>& getStatusQueue() { return statusQueue; }

    // Stores for which goal of the level the entity counts. Goals count from 1.
    void markGoal(int newGoalIndex) { goalIndex = newGoalIndex; }
    int getGoalIndex() const { return goalIndex; }
    // Called when the entity only makes room for something else. This counts for no goal.
    void markPassiveClear() { passiveClear = true; }
    bool isGoal() const { return goalIndex != -1 && !passiveClear; }

protected:
    BaseEntity(const BaseEntity&) = default;

private:
    ElementType type;
    ElementColor color = ElementColor::NONE;
    bool passiveClear = false;
    int id;
    int hp;
    int maxHp;
    int goalIndex = -1;
    GridPos grid{1, 1};
    std::vector<EntityStatus> statusQueue;
};
