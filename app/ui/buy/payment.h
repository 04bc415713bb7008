// Starts the payment of an order for real money through the phone's payment services, and handles players who
// don't pay after all. The goods always come from the server, whatever the phone reports here.
#pragma once

#include "app/models/offers/paymentType.h"

#include <string>
#include <string_view>

namespace payment {

// How an order will be paid, as the server must know it.
struct Platform {
    int pfID = 1;
    std::string_view pkID = "00";
    int payID = 1;
    int opID = 0;
    std::string_view appID;
};
// For a channel that this copy of the game doesn't have, the values of its usual channel.
Platform platformOf(Channel chargeType);

// Whether this phone, this copy of the game and the server all let the player pay by text message.
bool isMiguPossible();

// The code by which phone companies know the goods; "000" for goods that they don't sell.
std::string_view getBillingIndex(const BuyRecord& purchase);

void start(const BuyRecord& purchase, const std::string& orderId, const std::string& verifyUrl);

} // namespace payment

// Called by the phone when the player has left its payment screen. The result is "Cancelled" or "Failed", and
// for the first function also "Otherpay", when the player wants to pay in another way. They do nothing when
// this player has no open order.
void onOppoPaymentCallBack(const std::string& result);
void onMiguPaymentCallBack(const std::string& result);
