// Everything that is drawn in one frame, in order.
#pragma once

#include "engine/graphics/canvas.h"

#include <vector>

class Node;

class DisplayList {
public:
    // Lists the tree below the root.
    explicit DisplayList(const Node& root);

    // Adds a node for its `draw`, or for its `drawAfterChildren`.
    void add(const Node& node, const DrawState& state) { addItem(node, state, false); }
    void addAfterChildren(const Node& node, const DrawState& state) { addItem(node, state, true); }
    // Adds a node with everything below it.
    void addTree(const Node& node, const DrawState& inherited);

    void draw(Canvas& canvas);

private:
    struct Item {
        const Node* node;
        DrawState state;
        double globalOrder;
        bool isAfterChildren;
    };

    void addItem(const Node& node, const DrawState& state, bool isAfterChildren);

    std::vector<Item> items;
    double globalOrder = 0; // of the subtree that is being added
    bool needsSorting = false;
};
