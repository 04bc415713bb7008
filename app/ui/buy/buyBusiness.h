// All purchases go through here. The server takes the order. For gold leaves, its answer brings the goods.
// For real money, the player must pay first; then the server sends the goods, and repeats that until a phone
// has them. Windows sell through a WindowSale, which also asks for the price.
#pragma once

#include "app/event/eventBus.h"
#include "app/models/offers/paymentType.h"
#include "engine/core/signal.h"

// Orders something. When that fails, the player is told why and pays nothing.
//
// Only one order is under way at a time. The next one waits for its answer, and is forgotten if nobody wants
// it any more by then. The same goods aren't ordered twice meanwhile: the player who taps again, because he
// sees no answer, gets them once.
void requestGetItem(const BuyRecord& purchase, Buyer buyer = {});

// Receives paid goods, from the login on and in any scene, and repeats an order when the player wants to pay
// in another way.
class BuyBusiness final : public Current<BuyBusiness> {
public:
    BuyBusiness();

private:
    EventBindings events{eventBus()};
    Connection phoneCalls;
};
