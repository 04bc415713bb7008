// Covers the scene while a level is loaded or left: a tip for the level, and dots that light up one by one.
#pragma once

#include "engine/core/timers.h"
#include "engine/stage/node.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The numbers of the tips that may be shown before a level, from 1 to 8. Level 0 stands for an infinite run.
std::vector<int> getLoadingTips(int levelId);

class Loading {
public:
    explicit Loading(int id) : levelId(id) {}

    void show(Node& parent);
    void hide(); // fades out by itself, even if this object is destroyed meanwhile

private:
    void showPicture(std::string_view place, const std::string& name);
    void showDots();

    const int levelId;
    NodePtr view;
    Timer timer;
    std::shared_ptr<void> picture; // while it is being loaded
    size_t dots = 0;               // how many are lit
    double sum = 0;
};
