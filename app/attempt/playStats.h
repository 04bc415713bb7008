// What the player has reached so far in the running level.
#pragma once

#include "app/game/model/goal.h"

#include <array>
#include <vector>

// A step back restores all of these but the bought steps.
struct PlayStats {
    int limitStep = 0; // all steps so far: the level's own, and those that were added
    int usedSteps = 0;
    int boughtSteps = 0; // the part of `limitStep` that was paid for; a step back doesn't take it away
    int round = 1;
    int totalScore = 0;
    std::vector<Goal> goals; // as the player sees them; the board is ahead of them while a move plays
    std::array<int, 3> star{};
    int levelMapId = 0; // the number of the level design

    // Only in an infinite run
    int levelNo = 1;            // the number of the map, from 1 on
    int currentLevelNumber = 1; // the group of maps that the next one comes from
    bool hasLastTap = false;    // the map was reached with no steps left, so one more tap is free
};

// How often each item was used in this attempt. A step back doesn't change it.
struct PropUseNum {
    int addStep = 0;
    int backstep = 0;
    int hammer = 0;
    int huoJian = 0;
    int rearrange = 0;
    int switchPos = 0;
};
inline constexpr PropUseNum propUseMaxNum{
    .addStep = 5, .backstep = 5, .hammer = 3, .huoJian = 3, .rearrange = 3, .switchPos = 3};
