/*
 * Splits times, draws random numbers from the engine's generator, searches node trees and moves
 * nodes between parents. The two searches by tag and by name share `findNearest`, and `putBack`
 * undoes `changeToParent` with the place that it returned.
 */
#include "app/utils/helper.h"

#include "engine/engine.h"

#include <algorithm>

TimeSplit secondsToDate(double seconds) {
    // Fractions are cut off, not rounded: 59.9 seconds count as 59.
    const auto whole = static_cast<int>(seconds);
    return {whole / 3600, whole / 60 % 60, whole % 60};
}

double randomFloat(double low, double high) {
    return low + engine().random.real() * (high - low);
}

int ScreenChance::random(int low, int high) const {
    return engine().random.integer(low, high);
}

Node* findNearest(Node& root, SiblingOrder order, const std::function<Node*(const Node& parent)>& ask) {
    std::vector<Node*> level{&root};
    while (!level.empty()) {
        std::vector<Node*> next;
        for (Node* parent : level) {
            if (Node* found = ask(*parent))
                return found;
            // Just the children of this parent are reversed, not the whole level. Parents with
            // children a, b and c, d give b, a, d, c.
            const size_t known = next.size();
            for (const NodePtr& child : parent->children())
                next.push_back(child.get());
            if (order == SiblingOrder::REVERSED)
                std::reverse(next.begin() + static_cast<std::ptrdiff_t>(known), next.end());
        }
        level = std::move(next);
    }
    return nullptr;
}

Node* getChildByTag(Node& root, int tag) {
    return findNearest(root, SiblingOrder::REVERSED,
                       [=](const Node& parent) { return parent.childByTag(tag); });
}

Node* getChildByName(Node& root, std::string_view name) {
    return findNearest(root, SiblingOrder::REVERSED, [=](const Node& parent) { return parent.child(name); });
}

FormerPlace changeToParent(Node& newParent, Node& node) {
    // Has to be read before the move, which changes the parent.
    const FormerPlace place{node.parent(), node.position(), node.order()};
    node.changeParent(newParent);
    return place;
}

void putBack(Node& node, const FormerPlace& place) {
    // The parent must still exist. The position is relative to it, so it is set after the move.
    node.changeParent(*place.parent, place.localZOrder);
    node.setPosition(place.position);
}
