// Claim the two gifts for new players, while the button waits. The callback gets the result once; on success,
// the player already has the gift.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/screens/life.h"

#include <functional>

// Without an answer within a few seconds, the phone gives the gift by itself. That counts as a success.
// Touches and the back key do nothing until then, since the gift leads on.
void claimFirstNewbieGift(Life& life, Control& button, std::function<void(ErrorCode)> callback);
void claimSecondNewbieGift(Life& life, Control& button, std::function<void(ErrorCode)> callback);
