// What the player can buy with which money, and how his orders for real money stand.
#pragma once

#include "app/sdk/channelsDef.h"
#include "base/current.h"
#include "base/enumKeys.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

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

// An offer, or a purchase on its way from the button to the goods.
struct BuyRecord {
    StoreType storeType = StoreType::ITEM;
    int itemId = 0;
    int discount = 100; // percent of the full price
    BuyType buyType = BuyType::GOLD;
    int totalPrice = 0; // in cents, when it costs real money
    int realPrice = 0;
    int buyCount = 1;
    Channel chargeType = Channel::VAREK; // how it is paid, when it costs real money
    bool isSupportedSms = false;

    bool isForMoney() const { return buyType != BuyType::GOLD; }
};

enum class PurchaseStep {
    REFUSED, // the player has seen why, and nothing has changed
    ORDERED, // the player must pay now, and the goods come later
    BOUGHT,  // the player has the goods
};
using PurchaseCallback = std::function<void(PurchaseStep)>;

// Who orders something, mostly the button of a window.
struct Buyer {
    PurchaseCallback tell = {}; // gets each step, even after the window has closed
    // Asked before an order is sent that has waited for another one.
    std::function<bool()> isWanted = [] { return true; };
    std::shared_ptr<void> waiting = {}; // kept until there is an answer, or the order is forgotten
};

// The current player's orders, above all those for real money. They end with the player's other data. Goods
// that were paid for arrive even without them.
struct PaymentType final : public Current<PaymentType> {
    struct Order {
        BuyRecord purchase;
        PurchaseCallback callback;
        bool isKnownUnpaid = false; // the phone has said that the player didn't pay
    };
    // The last order, kept in case the player wants to pay it another way.
    std::optional<Order> goodsConfigBak;
    std::optional<StoreType> goodsType; // where its goods were sold
    bool secondChargeFlag = false;      // the player is paying the last order another way

    // The orders that the servers haven't answered yet. Each ends with its request.
    struct Request {
        BuyRecord purchase;
        std::vector<Buyer> buyers; // several, when the player has ordered the same once more
    };
    std::vector<std::weak_ptr<Request>> requests;

    // By the id of an order: who is told when its goods arrive.
    std::map<std::string, PurchaseCallback> buyers;
};
inline PaymentType& paymentType() {
    return PaymentType::alive();
}

// The payment service that this copy of the game uses.
constexpr Channel getChargeType() {
    return Channel::VAREK;
}
