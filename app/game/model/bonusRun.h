// Clears that need no tap: the steps left of a won level go off as bombs, and reward maps clear themselves.
#pragma once

#include "app/game/model/items.h"

// All bombs go off, then as many new ones as there are steps left. The score is settled when this returns.
void winGame(LevelModel& model, int stepsLeft, ItemCallback callback);

// One hit on every cell. What it clears stays empty; a reward map calls this until the water is through.
void clearAll(LevelModel& model, ItemCallback callback);
