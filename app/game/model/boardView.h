// What the rules need from the side that shows the board. That is either the game's view, or the player
// without a screen.
#pragma once

#include "app/game/define/commands/baseCommand.h"
#include "app/game/define/gridPos.h"
#include "base/geometry.h"

#include <functional>

class EntityView;

class BoardView {
public:
    virtual ~BoardView() = default;

    virtual void pushViewCommand(const CommandPtr& command) = 0;

    // Called when an item is used: hides the effects of touching bombs.
    virtual void hideBlendableEffects() {}
    // Null when the entity has no view.
    virtual EntityView* getEntityViewById(int) { return nullptr; }
    // The middle of a cell and the length of its sides, in the view's coordinates.
    virtual Vec2 getGridXY(GridPos) { return {}; }
    virtual double getGridSize() { return 0; }
    // Shows how the board is poisoned by a vine that has reached the top.
    virtual void polluteVine(int, std::function<void()> done) { done(); }
};
