// What may save a level that is all but lost. The window that then opens offers exactly this.
#pragma once

#include "app/attempt/playStats.h"

enum class Rescue { NONE, BACK_STEP, MORE_STEPS };

struct Loss {
    bool isPoison = false;
    bool isVinesGrowTop = false;
    bool isLevelDead = false;
    int steps = 0; // how many steps are left
    PropUseNum used;
    bool canStepBack = false;
};

inline Rescue findRescue(const Loss& loss) {
    if (loss.isPoison || loss.isVinesGrowTop)
        return loss.canStepBack && loss.used.backstep < propUseMaxNum.backstep ? Rescue::BACK_STEP
                                                                               : Rescue::NONE;
    if (loss.steps > 0 || loss.used.addStep >= propUseMaxNum.addStep)
        return Rescue::NONE;
    if (loss.isLevelDead)
        return loss.canStepBack ? Rescue::BACK_STEP : Rescue::NONE;
    return Rescue::MORE_STEPS;
}
