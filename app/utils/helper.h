// Small things that many screens need.
#pragma once

#include "engine/stage/node.h"

#include <functional>
#include <optional>
#include <string_view>

struct TimeSplit {
    int hours = 0; // may exceed 24
    int minutes = 0;
    int seconds = 0;
};
TimeSplit secondsToDate(double seconds);

// ---- Chance ----

// From `low` up to, but without, `high`.
double randomFloat(double low, double high);

// For drawByWeight(ScreenChance(), offers) and its like.
struct ScreenChance {
    int random(int low, int high) const; // both included
};

// ---- Searching a tree ----

// In which order a search takes the children of the same depth.
enum class SiblingOrder { AS_DRAWN, REVERSED };

// Asks the root, then level by level what lies below it, until `ask` answers with a node. Null when it
// never does.
Node* findNearest(Node& root, SiblingOrder order, const std::function<Node*(const Node& parent)>& ask);

// The one nearest to the root, which is not looked at itself. From the second level on, what was added last
// comes first.
Node* getChildByTag(Node& root, int tag);
Node* getChildByName(Node& root, std::string_view name);

// ---- Lifting a node out of its place ----

struct FormerPlace {
    Node* parent = nullptr;
    Vec2 position;
    int localZOrder = 0;
};

// Moves the node below another one; it stays where it is on the screen, and all that goes on with it goes on.
FormerPlace changeToParent(Node& newParent, Node& node);
void putBack(Node& node, const FormerPlace& place);
