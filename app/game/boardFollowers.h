// Jewels and bombs that fly after something that passes: the boat that leaves for the next map, or the cart
// at the end of a level. They shrink and disappear. The level is over by then, so they bring no points.
#pragma once

#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "base/geometry.h"
#include "engine/core/timers.h"

#include <functional>
#include <vector>

class LevelView;

// Returns the elements of a cell, lowest first.
using GetElements = std::function<ElementList(GridPos)>;

class BoardFollowers {
public:
    struct Pull {
        // Where they fly to, on the board. Called in each frame.
        std::function<Vec2()> target;
        // Whether this cell is close enough to what passes.
        std::function<bool(GridPos cell, GridPos passing)> isReached;
        double speed; // points a second
    };

    explicit BoardFollowers(LevelView& board) : levelView(board) {}

    // Lets one element of each cell follow.
    void follow(const GetElements& getElements, Pull drawnBy);

private:
    struct Follower {
        int id;
        GridPos grid;
        double secondsLeft = -1; // seconds until it disappears; negative while it still waits
    };

    void advance(double seconds);
    bool advance(Follower& follower, Vec2 target, GridPos passing, double seconds);

    LevelView& levelView;
    Pull pull;
    std::vector<Follower> followers;
    Timer ticking;
};
