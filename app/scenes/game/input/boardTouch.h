// A finger on the board: while it rests, the group that it would clear is shown, and when it lifts, the cell
// under it is tapped.
#pragma once

#include "app/game/boardHints.h"
#include "engine/core/timers.h"
#include "engine/stage/touch.h"

#include <functional>
#include <optional>

class LevelModel;
class LevelView;

class BoardTouch {
public:
    using OnTap = std::function<void(GridPos)>;

    // Listens on the node as long as this object lives. Whatever lies on the node gets touches first. `onTap`
    // is only called for cells that can be cleared.
    BoardTouch(Node& listeningNode, LevelModel& model, LevelView& view, OnTap onTap);
    ~BoardTouch();
    BoardTouch(const BoardTouch&) = delete;

private:
    void follow(const Touch& touch);
    void lift(const Touch& touch);
    void select(GridPos grid);
    void unselect();
    void cancelPreview();

    LevelModel& levelModel;
    LevelView& levelView;
    const OnTap tap;
    Node& node;
    TouchListening listening;

    std::optional<GridPos> touched;
    std::optional<PressedGroup> preview;
    bool showsTargets = false;
    Timer selecting;
    Timer targeting;
};
