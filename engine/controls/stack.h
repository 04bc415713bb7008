// Arranges nodes side by side, or one below the other, with a margin between them.
#pragma once

#include "engine/stage/node.h"

enum class Axis { HORIZONTAL, VERTICAL };

// Places the nodes from the left, or from the top, of an area that begins at the origin, and centres them in
// the other direction. Hidden nodes take no space. Returns the size that the nodes need.
Size lineUp(const std::vector<NodePtr>& nodes, Axis axis, double margin, Size area);

// Arranges its children when it comes on the stage, and whenever `arrange` is called.
//
// With `room`, it is as long as its children in each frame, so that they stay together around its anchor
// while their texts change. Where they need more than this room, all of them become smaller.
class Stack : public Node {
public:
    explicit Stack(Axis axis = Axis::HORIZONTAL, double margin = 0) : axis(axis), margin(margin) {}
    NodePtr copy() const override;

    Axis axis;
    double margin;
    double room = 0;

    void arrange();

protected:
    Stack(const Stack& other);
    void onEnter() override;

private:
    Timer following;
};
