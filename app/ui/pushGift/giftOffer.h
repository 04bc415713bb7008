// What the windows share that offer a gift.
#pragma once

#include "app/models/offers/shopHelper.h"
#include "engine/stage/node.h"

#include <vector>

void showPrice(Node& payButton, const SellConfig& offer);
// Tells the statistics. `isAutoShow`: the player hasn't asked for it.
void reportShowing(const SellConfig& offer, bool isAutoShow);

// The parts "1", "2" and so on below `row` show the awards, in the middle of the row; those left over are
// hidden. While one is pressed, and for a moment after, a tip in `window` says what it does.
void showGift(Node& row, const std::vector<AwardItem>& awards, Node& window);
