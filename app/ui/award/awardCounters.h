// The player's counters above a window, for as long as rewards fly to them.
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

    // The player has the rewards already; the counters begin without them. `start` is a point of the screen.
    void fly(const std::vector<AwardItem>& awards, Vec2 start);
    bool isFlying() const { return flights > 0; }

private:
    void open(const std::vector<AwardItem>& awards);
    void show(std::string_view counter, int value);

    Life& life;
    NodePtr layer;
    int flights = 0;
};
