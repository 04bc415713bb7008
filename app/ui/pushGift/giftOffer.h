// Shared by the windows that offer gifts.
#pragma once

#include "app/models/offers/shopHelper.h"
#include "engine/stage/node.h"

#include <vector>

void showPrice(Node& payButton, const SellConfig& offer);
// Reports that the offer was shown. `isAutoShow` says that it opened by itself.
void reportShowing(const SellConfig& offer, bool isAutoShow);

// Shows the gift in the parts "1", "2" and so on of `row`, centred, and hides the parts that are left over.
// While the player presses one, and shortly after, a tip in `window` explains it.
void showGift(Node& row, const std::vector<AwardItem>& awards, Node& window);
