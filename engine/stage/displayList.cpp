/*
 * Flattens the tree into a list, then plays it back to the canvas. `addTree` and a node's `list`
 * call each other down the tree. Items hold plain pointers, so the nodes must outlive the list.
 */
#include "engine/stage/displayList.h"

#include "base/errors.h"
#include "engine/stage/node.h"

#include <algorithm>

DisplayList::DisplayList(const Node& root) {
    items.reserve(1024);
    addTree(root, DrawState{});
}

void DisplayList::addItem(const Node& node, const DrawState& state, bool isAfterChildren) {
    items.push_back({&node, state, globalOrder, isAfterChildren});
}

void DisplayList::addTree(const Node& node, const DrawState& inherited) {
    // A node with order 0 takes the order of the subtree around it: 0 below 5 is listed with 5.
    const double outerOrder = globalOrder;
    if (node.globalOrder != 0) {
        globalOrder = node.globalOrder;
        needsSorting = true;
    }
    node.list(*this, inherited);
    globalOrder = outerOrder;
}

void DisplayList::draw(Canvas& canvas) {
    // A stable sort, so equal orders stay as the tree listed them.
    if (needsSorting)
        std::stable_sort(items.begin(), items.end(),
                         [](const Item& a, const Item& b) { return a.globalOrder < b.globalOrder; });
    for (const Item& item : items) {
        canvas.setState(item.state);
        guarded(
            [&] { item.isAfterChildren ? item.node->drawAfterChildren(canvas) : item.node->draw(canvas); });
    }
}
