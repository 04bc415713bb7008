// The one way in which things are bought: the server takes the order. The answer to an order in gold leaves
// brings the goods. One in money has to be paid first; then the server sends them, until a phone has them.
// Windows sell through a WindowSale, which also asks for the price.
#pragma once

#include "app/event/eventBus.h"
#include "app/models/offers/paymentType.h"
#include "engine/core/signal.h"

// Whatever goes wrong is told to the player, and costs nothing. The callback hears each step, also when the
// window that asked has gone. False: the purchase before has yet to be answered; then nothing happens at all.
bool requestGetItem(const BuyRecord& purchase, PurchaseCallback callback = {});

// Takes in what was paid for, from the login on and wherever the player is, and orders once more when he
// wants to pay another way.
class BuyBusiness final : public Current<BuyBusiness> {
public:
    BuyBusiness();

private:
    EventBindings events{eventBus()};
    Connection phoneCalls;
};
