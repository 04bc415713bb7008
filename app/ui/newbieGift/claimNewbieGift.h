// Claim the two gifts for new players, while the button waits. The callback gets the result; on success, the
// player already has the gift.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/screens/life.h"

#include <functional>

// Without a server, the phone gives the gift by itself. That counts as a success.
void claimFirstNewbieGift(Life& life, Control& button, std::function<void(ErrorCode)> callback);
void claimSecondNewbieGift(Life& life, Control& button, std::function<void(ErrorCode)> callback);
