// What the board needs from the display around it. The game's scene implements this. A board without a
// display can use this class as it is.
#pragma once

#include "app/game/define/giftType.h"
#include "base/geometry.h"

#include <memory>

class Node;
class Sprite;

class LevelHud {
public:
    virtual ~LevelHud() = default;

    // The node for effects that fly across the display. When it is null, they stay on the board.
    virtual Node* getUiNode() { return nullptr; }

    // The label with the steps left: its place in the world, and its number.
    virtual Vec2 getLimitStepPosition() const { return {}; }
    virtual void updateLimitStep(int) {}
    // Called at the start of each clear: the bombs of a move are counted from 0 again.
    virtual void resetComboBombsData() {}

    // Gifts that the player gets from a place in the world: steps, and items for this level.
    virtual void addSteps(int, Vec2) {}
    virtual void playAddTempItemAnimation(GiftType, Vec2) {}
    // Called when the water has reached the exit, and so the map is won.
    virtual void onThrougthExit() {}
    // Collects a box that is opened only at the end of the level.
    virtual void collecteGiftBox(const std::shared_ptr<Sprite>&, Vec2) {}
};
