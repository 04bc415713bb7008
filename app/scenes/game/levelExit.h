// Where a level leads when it has ended.
#pragma once

#include "app/attempt/gameArgs.h"

// Home. A design as such leads to the next one when it was won, and comes again when it was lost.
void leaveLevel(const GameArgsPtr& ended);
