// What the board asks of the display around it. The game's scene answers; a board that is played without one
// gets along with this.
#pragma once

#include "app/game/define/giftType.h"
#include "base/geometry.h"

#include <memory>

class Node;

class LevelHud {
public:
    virtual ~LevelHud() = default;

    // Where effects stand that pass over the display; nothing: they stay on the board.
    virtual Node* getUiNode() { return nullptr; }

    // The label that tells the steps left: where it stands in the world, and what it shows.
    virtual Vec2 getLimitStepPosition() const { return {}; }
    virtual void updateLimitStep(int) {}
    // The count of bombs fired in this move starts again.
    virtual void resetComboBombsData() {}

    // Gifts, which come from a point of the world: steps, and items for this level.
    virtual void addSteps(int, Vec2) {}
    virtual void playAddTempItemAnimation(GiftType, Vec2) {}
    // The water has got through: the map is won.
    virtual void onThrougthExit() {}
    // A box that opens only when the level has ended.
    virtual void collecteGiftBox(const std::shared_ptr<Node>&, Vec2) {}
};
