// The one way in which things are bought: the server takes the order, and its answer brings the goods.
// Windows sell through a WindowSale, which also asks for the price.
#pragma once

#include "app/models/paymentType.h"

#include <functional>

// One purchase at a time: while the server has yet to answer, another call does nothing at all. Whatever goes
// wrong is told to the player, and costs nothing. The callback hears whether the goods are there, also when
// the window that asked has gone.
void requestGetItem(const BuyRecord& purchase, std::function<void(bool isBought)> callback = {});
