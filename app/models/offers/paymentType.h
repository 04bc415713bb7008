// What is bought with which money, and how a player's money orders stand.
#pragma once

#include "app/sdk/channelsDef.h"
#include "base/current.h"
#include "base/enumKeys.h"

#include <functional>
#include <map>
#include <optional>
#include <string>

// Where in the game something is sold.
enum class StoreType { GIFT = 1, ITEM = 2, GOLD = 3, USE = 4, IN_GAME = 5, PUSH_GIFT = 6 };
template <>
inline constexpr auto enumKeys<StoreType> = std::to_array<EnumKey<StoreType>>({
    {StoreType::GIFT, "GIFT"},
    {StoreType::ITEM, "ITEM"},
    {StoreType::GOLD, "GOLD"},
    {StoreType::USE, "USE"},
    {StoreType::IN_GAME, "IN_GAME"},
    {StoreType::PUSH_GIFT, "PUSH_GIFT"},
});

enum class BuyType { RMB = 1, GOLD = 2, DOLLAR = 3 };
template <>
inline constexpr auto enumKeys<BuyType> = std::to_array<EnumKey<BuyType>>({
    {BuyType::RMB, "RMB"},
    {BuyType::GOLD, "GOLD"},
    {BuyType::DOLLAR, "DOLLAR"},
});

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
    bool isSupportedSms = false;

    bool isForMoney() const { return buyType != BuyType::GOLD; }
};

enum class PurchaseStep {
    REFUSED, // the player has been told why, and nothing has changed
    ORDERED, // now it has to be paid; the goods come later
    BOUGHT,  // the goods are there
};
using PurchaseCallback = std::function<void(PurchaseStep)>;

// The money orders of the player who is logged in; they end with his data. Nothing here is needed to receive
// what was paid for.
struct PaymentType final : public Current<PaymentType> {
    struct Order {
        BuyRecord purchase;
        PurchaseCallback callback;
    };
    std::optional<Order> goodsConfigBak; // the last one: the player may want to pay it another way
    std::optional<StoreType> goodsType;  // what it was for
    bool secondChargeFlag = false;       // another way is being tried now

    // Who waits for the goods of an order, by its id.
    std::map<std::string, PurchaseCallback> buyers;
};
inline PaymentType& paymentType() {
    return PaymentType::alive();
}

// How this copy of the game takes money.
constexpr Channel getChargeType() {
    return Channel::VAREK;
}
