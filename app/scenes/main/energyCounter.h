// The energy counter of the home screen. It shows how much energy the player has, or how long it is
// unlimited; meanwhile it glows.
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <vector>

class Label;
class Life;

class EnergyCounter {
public:
    EnergyCounter(Node& display, Life& life);

    void show();

private:
    void startEffects();

    Node& display;
    Node& counter;
    Node& icon;
    Label& text;
    std::vector<Node*> effects; // while energy is unlimited
    Timer redrawing;
};
