// Where a level leads when it has ended.
#pragma once

#include "app/attempt/gameArgs.h"

// Returns to the home screen. With a directly opened design, the next design follows after a win, and the
// same one again after a loss.
void leaveLevel(const GameArgsPtr& ended);
