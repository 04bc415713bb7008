// Everything that one frame draws, in order.
#pragma once

#include "engine/graphics/canvas.h"

#include <vector>

class Node;

class DisplayList {
public:
    // Lists the tree below the root.
    explicit DisplayList(const Node& root);

    // Lists a node as it draws itself, or as it closes after its children.
    void add(const Node& node, const DrawState& state) { addItem(node, state, false); }
    void addAfterChildren(const Node& node, const DrawState& state) { addItem(node, state, true); }
    // Lists a node with all below it.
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
    double globalOrder = 0; // of the subtree that is being listed
    bool needsSorting = false;
};
