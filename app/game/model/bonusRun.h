// Clears without a tap: the remaining steps of a won level become bombs, and reward maps clear themselves.
#pragma once

#include "app/game/model/items.h"

// Lets all bombs go off, and then one new bomb for each remaining step. The score is final when this returns.
void winGame(LevelModel& model, int stepsLeft, ItemCallback callback);

// Hits every cell once. The cleared cells stay empty. A reward map calls this until the water has reached the
// exit.
void clearAll(LevelModel& model, ItemCallback callback);
