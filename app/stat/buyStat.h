// Reports what is offered to players, and what they buy.
#pragma once

#include "app/models/paymentType.h"
#include "base/current.h"

#include <functional>
#include <optional>
#include <string>

enum class BuyType { RMB = 1, GOLD = 2, DOLLAR = 3 };

// An offer or a purchase.
struct BuyRecord {
    StoreType storeType = StoreType::ITEM;
    int itemId = 0;
    int discount = 100; // percent of the full price
    BuyType buyType = BuyType::GOLD;
    int totalPrice = 0; // money in cents
    int realPrice = 0;
    int buyCount = 1;
};

class BuyStat final : public Current<BuyStat> {
public:
    void autoShow(const BuyRecord& offer);
    void manualShow(const BuyRecord& offer); // the player opened it
    void orderRequest(const BuyRecord& order);
    void orderSuccess(const BuyRecord& order);
    void buySuccess(const BuyRecord& purchase); // the goods are there
    // How the last order ended that succeeded.
    void payCancel() { endOrder("payCancel"); }
    void payFail() { endOrder("payFail"); }

    // The codename of the payment point for what a store sells; the store's table answers it.
    std::function<std::string(StoreType storeType, int itemId)> paymentPointOf;

private:
    int paymentPoint(const BuyRecord& record) const;
    void tellAnalytics(const char* event, const BuyRecord& record) const;
    void endOrder(const char* event);

    std::optional<BuyRecord> order;
};
inline BuyStat& buyStat() {
    return BuyStat::alive();
}
