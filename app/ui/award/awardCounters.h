// Shows the player's counters above a window as long as rewards fly to them.
#pragma once

#include "app/models/bag/itemModelHelper.h"
#include "engine/stage/node.h"

#include <vector>

class Life;

class AwardCounters {
public:
    explicit AwardCounters(Life& windowLife);
    ~AwardCounters();
    AwardCounters(const AwardCounters&) = delete;

    // Lets rewards fly to the counters. The player already owns them, so the counters start at the values
    // before. `start` is on the screen.
    void fly(const std::vector<AwardItem>& awards, Vec2 start);
    bool isFlying() const { return flights > 0; }

private:
    void show();

    Life& life;
    NodePtr layer;
    int flights = 0;
    Timer leaving;
};
