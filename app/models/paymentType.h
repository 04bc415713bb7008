// The purchase that is under way, and how it is paid.
#pragma once

#include "app/sdk/channelsDef.h"
#include "base/current.h"

#include <optional>

// Where in the game something is sold.
enum class StoreType { GIFT = 1, ITEM = 2, GOLD = 3, USE = 4, IN_GAME = 5, PUSH_GIFT = 6 };

enum class BuyType { RMB = 1, GOLD = 2, DOLLAR = 3 };

// An offer, or a purchase from the button to the goods.
struct BuyRecord {
    StoreType storeType = StoreType::ITEM;
    int itemId = 0;
    int discount = 100; // percent of the full price
    BuyType buyType = BuyType::GOLD;
    int totalPrice = 0; // money in cents
    int realPrice = 0;
    int buyCount = 1;
    Channel chargeType = Channel::VAREK; // matters only for money
};

struct PaymentType final : public Current<PaymentType> {
    std::optional<StoreType> goodsType; // nothing before the first order
    bool isOrdering = false;            // the server has yet to answer

    // The last purchase of a window, and who sold it: the player may want to pay it another way.
    std::optional<BuyRecord> goodsConfigBak;
    const void* seller = nullptr;
    bool secondChargeFlag = false; // that is what is being tried now
};
inline PaymentType& paymentType() {
    return PaymentType::alive();
}

// How this copy of the game takes money.
constexpr Channel getChargeType() {
    return Channel::VAREK;
}
