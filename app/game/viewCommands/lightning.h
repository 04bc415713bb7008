// The lightning of ghost bombs: where it strikes, what it holds, and the arcs between.
#pragma once

#include "app/game/define/entityPtr.h"
#include "base/geometry.h"

#include <vector>

class EntityView;
class LevelView;
class Node;

// What a struck element stands at, above all else of the board, and the ghosts above that.
struct GhostOrder {
    static constexpr int TARGET = 258;
    static constexpr int OTHER_GHOST = 259;
    static constexpr int GHOST = 260;
};

// Lifts a view out of the board, until somebody puts it back. A bounce that is still going on doesn't do
// that.
void lift(LevelView& levelView, EntityView& view, int order);

class Lightning {
public:
    explicit Lightning(LevelView& board);

    // An arc that grows from one point to the other; `seconds` tells when it gets there.
    struct Arc {
        Node* node;
        double seconds;
    };
    Arc sendArc(Vec2 from, Vec2 to, double speed); // points a second

    Node* flash(Vec2 position);
    // Lasts until somebody removes it, or all is removed.
    Node* addSpark(Vec2 position, double scale = 1, int order = -1);

    // Lifts the view above the board. Both shine from now on.
    Node* hold(EntityView& view);
    // Puts back what it has held and not killed.
    void release();

    void remove();
    bool isRemoved() const { return !arcs; }

private:
    LevelView& levelView;
    Node* arcs;   // and flashes
    Node* sparks; // above them
    std::vector<int> heldIds;
};

// The end of a ghost, with all that it tells the game.
void burstGhost(LevelView& levelView, const ElementPtr& ghost);
