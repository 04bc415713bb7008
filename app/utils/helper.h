// Small things that many screens need.
#pragma once

#include "engine/stage/node.h"

#include <functional>
#include <optional>
#include <string_view>

struct TimeSplit {
    int hours = 0; // can be more than 24
    int minutes = 0;
    int seconds = 0;
};
TimeSplit secondsToDate(double seconds);

// ---- Chance ----

// At least `low` and less than `high`.
double randomFloat(double low, double high);

// The chance that screens hand to `drawByWeight`.
struct ScreenChance {
    int random(int low, int high) const; // both included
};

// ---- Searching a tree ----

// The order in which a search visits the children of one node.
enum class SiblingOrder { AS_DRAWN, REVERSED };

// Calls `ask` with the root, then with the nodes below it level by level, until it returns a node. Null when
// it never does.
Node* findNearest(Node& root, SiblingOrder order, const std::function<Node*(const Node& parent)>& ask);

// Finds the node nearest to the root, which itself isn't considered. From the second level on, the child that
// was added last comes first.
Node* getChildByTag(Node& root, int tag);
Node* getChildByName(Node& root, std::string_view name);

// ---- Lifting a node out of its place ----

struct FormerPlace {
    Node* parent = nullptr;
    Vec2 position;
    int localZOrder = 0;
};

// Moves the node below another parent. It keeps its place on the screen, and its actions go on.
FormerPlace changeToParent(Node& newParent, Node& node);
void putBack(Node& node, const FormerPlace& place);
