// Claim the two gifts for new players. The callback gets the result; on success, the player already has the
// gift. Returns false, without a callback, while an earlier claim waits for its answer.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/screens/life.h"

#include <functional>

// Without a server, the phone gives the gift by itself. That counts as a success.
bool claimFirstNewbieGift(Life& life, std::function<void(ErrorCode)> callback);
bool claimSecondNewbieGift(Life& life, std::function<void(ErrorCode)> callback);
