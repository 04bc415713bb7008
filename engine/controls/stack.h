// Arranges nodes side by side, or one below the other, with a margin between them.
#pragma once

#include "engine/stage/node.h"

enum class Axis { HORIZONTAL, VERTICAL };

// Places the nodes from the left, or from the top, of an area that begins at the origin, and centres them in
// the other direction. Hidden nodes take no space. Returns the size that the nodes need.
Size lineUp(const std::vector<NodePtr>& nodes, Axis axis, double margin, Size area);

// Arranges its children when it comes on the stage, and whenever `arrange` is called.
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
