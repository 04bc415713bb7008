// Covers the scene while a level is loaded, and on the way out of it: a tip for the level, and dots that fill
// one by one.
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <vector>

// The tips that may come before a level, from 1 to 8; 0 stands for an infinite run.
std::vector<int> getLoadingTips(int levelId);

class Loading {
public:
    explicit Loading(int id) : levelId(id) {}

    void show(Node& parent);
    void hide(); // it fades, and may be let go meanwhile

private:
    void showDots();

    const int levelId;
    NodePtr view;
    Timer timer;
    size_t dots = 0; // lit
    double sum = 0;
};
