// All purchases go through here. The server takes the order. For gold leaves, its answer brings the goods.
// For real money, the player must pay first; then the server sends the goods, and repeats that until a phone
// has them. Windows sell through a WindowSale, which also asks for the price.
#pragma once

#include "app/event/eventBus.h"
#include "app/models/offers/paymentType.h"
#include "engine/core/signal.h"

// Orders something. When that fails, the player is told why and pays nothing. The callback gets each step,
// even after the window has closed. Returns false when the last order hasn't been answered yet; then nothing
// happens.
bool requestGetItem(const BuyRecord& purchase, PurchaseCallback callback = {});

// Receives paid goods, from the login on and in any scene, and repeats an order when the player wants to pay
// in another way.
class BuyBusiness final : public Current<BuyBusiness> {
public:
    BuyBusiness();

private:
    EventBindings events{eventBus()};
    Connection phoneCalls;
};
