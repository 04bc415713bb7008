// What the board asks of the display around it. The game's scene answers; a board that is played without one
// gets along with this.
#pragma once

#include "engine/core/geometry.h"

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
};
