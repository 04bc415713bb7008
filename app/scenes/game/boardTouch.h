// A finger on the board: it sees which group it would clear, and clears the one under it when it lifts.
#pragma once

#include "app/game/boardHints.h"

#include <functional>
#include <optional>

class LevelControler;
class LevelView;

class BoardTouch {
public:
    using OnTap = std::function<void(GridPos)>;

    // Listens on the node as long as this object lives. `onTap` hears of cells that can be cleared.
    BoardTouch(Node& listeningNode, LevelControler& board, LevelView& view, OnTap onTap);
    ~BoardTouch();
    BoardTouch(const BoardTouch&) = delete;

private:
    void follow(const Touch& touch);
    void lift(const Touch& touch);
    void select(GridPos grid);
    void unselect();
    void cancelPreview();

    LevelControler& controler;
    LevelView& levelView;
    OnTap tap;
    TouchListening listening;

    std::optional<GridPos> touched;
    std::optional<PressedGroup> preview;
    bool showsTargets = false;
    Node& node;
    Timer selecting;
    Timer targeting;
};
