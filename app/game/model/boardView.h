// What the rules need of the side that shows the board. The game's view stands behind it; so does the player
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

    // Items hide the effects of bombs that touch.
    virtual void hideBlendableEffects() {}
    // Null when the entity has no view.
    virtual EntityView* getEntityViewById(int) { return nullptr; }
    // A cell's centre and edge length, in the view's coordinates.
    virtual Vec2 getGridXY(GridPos) { return {}; }
    virtual double getGridSize() { return 0; }
    // Shows how a vine that reached the top poisons the board.
    virtual void polluteVine(int, std::function<void()> done) { done(); }
};
