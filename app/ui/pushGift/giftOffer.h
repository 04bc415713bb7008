// Shared by the windows that offer gifts.
#pragma once

#include "app/models/offers/shopHelper.h"
#include "engine/controls/control.h"

#include <vector>

// In both, `isAutoShow` says that the window opened by itself.
void showPrice(Control& payButton, const SellConfig& offer, bool isAutoShow);
// Reports that the offer was shown.
void reportShowing(const SellConfig& offer, bool isAutoShow);

// Shows the gift in the parts "1", "2" and so on of `row`, centred, and hides the parts that are left over.
// While the player presses one, and shortly after, a tip in `window` explains it.
void showGift(Node& row, const std::vector<AwardItem>& awards, Node& window);
