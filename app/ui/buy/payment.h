// How money orders get paid: the phone's payment services, which the server's order is handed to, and what
// follows when the player doesn't pay after all. The goods come from the server, whatever is said here.
#pragma once

#include "app/models/offers/paymentType.h"

#include <string>
#include <string_view>

namespace payment {

// What an order tells the server of the way in which it will be paid.
struct Platform {
    int pfID = 1;
    std::string_view pkID = "00";
    int payID = 1;
    int opID = 0;
    std::string_view appID;
};
// For a channel that this copy of the game can't order over: that of its first one.
Platform platformOf(Channel chargeType);

// Whether this phone, this copy of the game and the server all let the player pay by text message.
bool isMiguPossible();

// The code by which carriers know the goods: "000" for those that they don't.
std::string_view getBillingIndex(const BuyRecord& purchase);

void start(const BuyRecord& purchase, const std::string& orderId, const std::string& verifyUrl);

} // namespace payment

// The phone calls these when the player has left its payment screen: "Cancelled", "Failed", or, for the
// first, "Otherpay" when he wants to pay another way. Without an order of this player they do nothing.
void onOppoPaymentCallBack(const std::string& result);
void onMiguPaymentCallBack(const std::string& result);
