// Both gifts for newcomers are asked for here; the player has them when the callback hears of success.
// False: an earlier claim still waits for its answer, and this one gets none.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/screens/life.h"

#include <functional>

// Without a server the phone grants it itself, and that is a success, too.
bool claimFirstNewbieGift(Life& life, std::function<void(ErrorCode)> callback);
bool claimSecondNewbieGift(Life& life, std::function<void(ErrorCode)> callback);
