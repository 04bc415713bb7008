// Jewels and bombs that something draws in as it passes: the boat to the next map, the cart at the end of a
// level. They fly to it, shrink and are gone; the level is over, so nothing counts them.
#pragma once

#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "base/geometry.h"
#include "engine/core/timers.h"

#include <functional>
#include <vector>

class LevelView;

// A cell's stack, lowest first.
using GetElements = std::function<ElementList(GridPos)>;

class BoardFollowers {
public:
    struct Pull {
        // Where they fly to, on the board; asked in each frame.
        std::function<Vec2()> target;
        // Whether the cell is close enough to what passes.
        std::function<bool(GridPos cell, GridPos passing)> isReached;
        double speed; // points a second
    };

    explicit BoardFollowers(LevelView& board) : levelView(board) {}

    // All that stand on the board now, one a cell.
    void follow(const GetElements& getElements, Pull drawnBy);

private:
    struct Follower {
        int id;
        GridPos grid;
        double secondsLeft = -1; // below 0: it waits
    };

    void advance(double seconds);
    bool advance(Follower& follower, Vec2 target, GridPos passing, double seconds);

    LevelView& levelView;
    Pull pull;
    std::vector<Follower> followers;
    Timer ticking;
};
