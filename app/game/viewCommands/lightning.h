// The lightning of ghost bombs: the flashes, the elements that it holds, and the arcs between them.
#pragma once

#include "app/game/define/entityPtr.h"
#include "base/geometry.h"

#include <vector>

class EntityView;
class LevelView;
class Node;

// The drawing order of elements that are struck, and above them of the ghosts.
struct GhostOrder {
    static constexpr int TARGET = 258;
    static constexpr int OTHER_GHOST = 259;
    static constexpr int GHOST = 260;
};

// Lifts a view above the board until `putBack` is called. A bounce that is still playing doesn't end this.
void lift(LevelView& levelView, EntityView& view, int order);

class Lightning {
public:
    explicit Lightning(LevelView& board);

    // An arc that grows from one point to another. It arrives after `seconds`.
    struct Arc {
        Node* node;
        double seconds;
    };
    Arc sendArc(Vec2 from, Vec2 to, double speed); // points a second

    Node* flash(Vec2 position);
    // Adds a spark that stays until it or the whole lightning is removed.
    Node* addSpark(Vec2 position, double scale = 1, int order = -1);

    // Lifts the view above the board, and lights it up. Returns the spark.
    Node* hold(EntityView& view);
    // Puts back all views that still exist.
    void release();

    void remove();
    bool isRemoved() const { return !arcs; }

private:
    LevelView& levelView;
    Node* arcs;   // also holds the flashes
    Node* sparks; // drawn above the arcs
    std::vector<int> heldIds;
};

// Lets a ghost burst, with its sound and its events.
void burstGhost(LevelView& levelView, const ElementPtr& ghost);
