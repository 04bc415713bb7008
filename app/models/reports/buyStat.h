// Reports which offers players see and what they buy.
#pragma once

#include "app/models/offers/paymentType.h"
#include "base/current.h"

#include <functional>
#include <optional>
#include <string>

class BuyStat final : public Current<BuyStat> {
public:
    void autoShow(const BuyRecord& offer);
    void manualShow(const BuyRecord& offer); // the player opened the offer
    void orderRequest(const BuyRecord& order);
    void orderSuccess(const BuyRecord& order);
    void buySuccess(const BuyRecord& purchase); // the player has the goods
    // Report that the last accepted order ended without a purchase.
    void payCancel() { endOrder("payCancel"); }
    void payFail() { endOrder("payFail"); }

    // Gives the codename of the payment point for an item sold in a store. Set from above, since the shop's
    // table knows it.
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
