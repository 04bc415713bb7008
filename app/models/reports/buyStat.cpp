/*
 * Tells two receivers how an offer fares: an HTTP service, through report(), and the phone's
 * analytics, if it has them. Events carry a payment point, a number found from the store, the item
 * and the discount. orderSuccess() keeps the accepted order, so that endOrder() can later say
 * which one ended without a purchase. Requests and such endings go to analytics only.
 */
#include "app/models/reports/buyStat.h"

#include "app/boot/bootloader.h"
#include "app/config/buyitemConfig.h"
#include "app/models/account/accountInfo.h"
#include "app/network/httpService.h"
#include "app/network/platformConfig.h"
#include "app/sdk/bridge.h"
#include "engine/engine.h"
#include "engine/phone/phone.h"
#include "engine/phone/reports.h"

namespace {

enum class Status { AUTO_SHOW = 1, ORDER_SUCCESS = 2, BUY_SUCCESS = 3, MANUAL_SHOW = 4 };
constexpr int PAYMENT_SOURCE = 21; // the number that the analytics service has for the game's own payments

void report(Status status, int paymentPoint) {
    httpService::report("/buy_event", {{"accountId", std::to_string(accountInfo().getAccountId())},
                                       {"pfId", std::to_string(platformConfig().pfID)},
                                       {"version", bootloader().getVersion().text()},
                                       {"sceneId", std::to_string(paymentPoint)},
                                       {"status", std::to_string(static_cast<int>(status))},
                                       {"payId", std::to_string(platformConfig().payID)}});
}

// Must be true before usageAnalytics is dereferenced, so both places that use the pointer ask this
// first.
bool hasAnalytics() {
    return bridge().hasFeature("usageAnalytics");
}

} // namespace

int BuyStat::paymentPoint(const BuyRecord& record) const {
    const std::string codename = paymentPointOf ? paymentPointOf(record.storeType, record.itemId) : "";
    const BuyitemConfig& points = buyitemConfig();
    // At 10 or 50 percent of the price, some things have a payment point of their own.
    const std::string ending = record.discount == 10 ? "1zhe" : record.discount == 50 ? "5zhe" : "";
    // A discount of 10 first looks up the codename with "1zhe" added, and 50 the one with "5zhe".
    // When that gives 0, or at another discount such as 80, the plain codename decides.
    const int reduced = ending.empty() ? 0 : points.idEnum(codename + ending);
    return reduced ? reduced : points.idEnum(codename);
}

void BuyStat::tellAnalytics(const char* event, const BuyRecord& record) const {
    if (hasAnalytics())
        engine().phone.usageAnalytics->event(event, std::to_string(paymentPoint(record)));
}

void BuyStat::autoShow(const BuyRecord& offer) {
    report(Status::AUTO_SHOW, paymentPoint(offer));
    tellAnalytics("autoShow", offer);
}

void BuyStat::manualShow(const BuyRecord& offer) {
    report(Status::MANUAL_SHOW, paymentPoint(offer));
    tellAnalytics("manualShow", offer);
}

void BuyStat::orderRequest(const BuyRecord& wanted) {
    tellAnalytics("orderRequest", wanted);
}

void BuyStat::orderSuccess(const BuyRecord& placed) {
    report(Status::ORDER_SUCCESS, paymentPoint(placed));
    tellAnalytics("orderSuccess", placed);
    order = placed;
}

void BuyStat::buySuccess(const BuyRecord& purchase) {
    report(Status::BUY_SUCCESS, paymentPoint(purchase));
    if (hasAnalytics()) {
        UsageAnalytics& analytics = *engine().phone.usageAnalytics;
        const std::string point = std::to_string(paymentPoint(purchase));
        // RMB purchases are reported with the total price, all others with realPrice beside the
        // count.
        if (purchase.buyType == BuyType::RMB)
            analytics.payment(purchase.totalPrice, PAYMENT_SOURCE, point, purchase.buyCount, 0);
        else
            analytics.purchase(point, purchase.buyCount, purchase.realPrice);
    }
    tellAnalytics("buySuccess", purchase);
}

void BuyStat::endOrder(const char* event) {
    // The exchange empties the order before reporting, so a second cancel or failure for the same
    // order reports nothing. Without an accepted order nothing is sent either.
    if (const auto ended = std::exchange(order, {}))
        tellAnalytics(event, *ended);
}
