// What a run of a level has come to so far.
#pragma once

#include "app/game/model/goal.h"

#include <array>
#include <vector>

// A step back brings all of this back.
struct PlayStats {
    int limitStep = 0; // those that the level gave, and all that came on top
    int usedSteps = 0;
    int boughtSteps = 0; // part of the limit; these stay after a step back
    int round = 1;
    int totalScore = 0;
    std::vector<Goal> goals; // as the display counts them, which is behind the board while a move plays
    std::array<int, 3> star{};
    int levelMapId = 0; // the design

    // Of an infinite run
    int levelNo = 1;            // the map, from 1 on
    int currentLevelNumber = 0; // the group of maps that the next one comes from
    bool hasLastTap = false;    // the map was reached without a step
};

// How often each item was used in this run; a step back leaves it alone.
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
