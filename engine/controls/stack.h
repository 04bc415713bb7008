// Puts things side by side, or one below the other, with a margin between them.
#pragma once

#include "engine/stage/node.h"

enum class Axis { HORIZONTAL, VERTICAL };

// Places the nodes from the left, or from the top, of an area that begins at the origin, each centred across
// it. Hidden ones take no room. Answers the room that they take.
Size lineUp(const std::vector<NodePtr>& nodes, Axis axis, double margin, Size area);

// Lines up its children when it comes on the stage, and whenever it is told to.
class Stack : public Node {
public:
    explicit Stack(Axis axis = Axis::HORIZONTAL, double margin = 0) : axis(axis), margin(margin) {}
    NodePtr copy() const override;

    Axis axis;
    double margin;

    void arrange() { lineUp(children(), axis, margin, size()); }

protected:
    Stack(const Stack& other) = default;
    void onEnter() override { arrange(); }
};
