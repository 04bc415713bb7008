// The energy counter of the home screen: how much the player has, or for how long it is unlimited. Then it
// glows.
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <vector>

class Label;
class Life;

class EnergyCounter {
public:
    EnergyCounter(Node& display, Life& life);

    // An award that flies in counts up on its own; a second later the counter shows what is there.
    void show(int strength);

private:
    void startEffects();

    Node& display;
    Node& counter;
    Node& icon;
    Label& text;
    std::vector<Node*> effects; // while energy is unlimited
    Timer redrawing;
};
