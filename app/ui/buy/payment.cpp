/*
 * Turns an order into a call to a payment service on the phone, and decides what follows when it
 * isn't paid. start() chooses the call by the channel of the purchase. A failure comes back
 * through onOppoPaymentCallBack() or onMiguPaymentCallBack(), which claim the open order in
 * paymentType().goodsConfigBak once and then offer the other channel or end with a tip. While
 * secondChargeFlag is set there, a failed or cancelled payment leads to no further offer;
 * showEnd() clears it.
 */
#include "app/ui/buy/payment.h"

#include "app/boot/environment.h"
#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/models/account/userDefault.h"
#include "app/models/offers/shopHelper.h"
#include "app/models/reports/buyStat.h"
#include "app/screens/utils.h"
#include "app/sdk/bridge.h"
#include "app/ui/commonUI.h"
#include "app/ui/payOption.h"
#include "app/utils/commonUtil.h"
#include "engine/engine.h"
#include "engine/phone/phone.h"

#include <algorithm>
#include <span>

namespace {

// The payment channels of this copy of the game. The first one is its usual one.
std::span<const Channel> channelsOfThisBuild() {
    // The order within a list matters: platformOf() falls back to the first entry, so OPPO has to
    // stand before MIGU.
    static constexpr Channel VAREK[] = {Channel::VAREK}, MEIZU[] = {Channel::MEIZU},
                             OTHER[] = {Channel::OPPO, Channel::MIGU};
    switch (channelsDef().getCurrentChannelId()) {
    case Channel::VAREK:
        return VAREK;
    case Channel::MEIZU:
        return MEIZU;
    default:
        return OTHER;
    }
}

bool hasChannel(Channel chargeType) {
    return std::ranges::count(channelsOfThisBuild(), chargeType) > 0;
}

struct ItemTexts {
    std::string name, description, productId;
};
// An item without a row gives empty texts, so that a payment call can still be put together.
ItemTexts textsOf(int itemId) {
    const ItemRow* const item = itemConfig().getById(itemId);
    return item ? ItemTexts{inPlayersLanguage(item->name), inPlayersLanguage(item->description), item->gpid}
                : ItemTexts();
}

// The order that the phone says wasn't paid. It may say so twice; then this is null, so that nobody is asked
// twice whether he wants to pay another way.
const BuyRecord* takeUnpaidOrder() {
    auto& order = paymentType().goodsConfigBak;
    // The exchange sets the mark and returns the old one: false at the first report, which yields
    // the purchase, and true later, which yields null. Without an order the exchange isn't
    // reached.
    return order && !std::exchange(order->isKnownUnpaid, true) ? &order->purchase : nullptr;
}

// Every result but "Failed" gets the tip for a cancelled payment, "Otherpay" included. Clearing
// the flag lets the next order offer another way again.
void showEnd(std::string_view result) {
    showTextTip(getStr(result == "Failed" ? "payfailedtip" : "cancelpaytip"));
    paymentType().secondChargeFlag = false;
}

// ---- The services ----

void onPayCallback(const std::string& result) {
    logLine("onPayCallback " + result);
    // A "2" is handled like a failure reported by the phone itself. Other answers, such as the "1"
    // of the test payment, are only logged, because the goods come from the server.
    if (result == "2")
        onOppoPaymentCallBack("Failed");
}

void pay(const BuyRecord& purchase, const std::string& orderId, const std::string& verifyUrl) {
    if (engine().system == SystemKind::IOS)
        return;
    const ItemTexts item = textsOf(purchase.itemId);
    if (!bridge().isAndroid())
        logLine("call pay on windows"); // a test payment may answer the call
    // The fields travel as one JSON text with all values as strings. The test payment reads
    // orderId, price, name and callbackurl by these keys and turns the price back into a number.
    engine().phone.call("pay",
                        {writeJson(Json{{"orderId", orderId},
                                        {"productId", item.productId},
                                        {"price", std::to_string(purchase.totalPrice)},
                                        {"name", item.name},
                                        {"desc", item.description},
                                        {"callbackurl", environment().payCallbackUrl},
                                        {"verifyurl", verifyUrl}})},
                        onPayCallback);
}

// The service gets a plain list, so position alone tells the fields apart. The callback address
// goes last, after the fields that start() has chosen for the channel.
void doBilling(std::vector<Json> order) {
    order.push_back(environment().payCallbackUrl);
    bridge().call("doBilling", std::move(order), [](const std::string&) { logLine("pay callback"); });
}

} // namespace

// pfID follows the build and payID the channel really used. A MEIZU build asked for MIGU falls
// back to its own channel and gets payID 3. A build outside the three known ones, asked for MIGU,
// gets OPPO's number as pfID and payID 2.
payment::Platform payment::platformOf(Channel chargeType) {
    const Channel build = channelsDef().getCurrentChannelId();
    const Channel channel = hasChannel(chargeType) ? chargeType : channelsOfThisBuild().front();
    const bool isKnown = build == Channel::MIGU || build == Channel::MEIZU || build == Channel::VAREK;
    constexpr int TEXT_MESSAGE = 2, MEIZU = 3;
    return {.pfID = static_cast<int>(isKnown ? build : Channel::OPPO),
            .payID = channel == Channel::MIGU    ? TEXT_MESSAGE
                     : channel == Channel::MEIZU ? MEIZU
                                                 : static_cast<int>(channel),
            .appID = channel == Channel::VAREK ? "1" : ""};
}

bool payment::isMiguPossible() {
    return bridge().hasFeature("miguPay") && shopHelper().isMiguPossible && hasChannel(Channel::MIGU);
}

// Compares the price of one piece, not the total, so the number bought doesn't change the code.
// "chongPai" at 10 gives "006", at 100 "011", and at 50 it matches no entry and gives "000", like
// an unknown item. ShopUI relies on "000" to choose which gold rows to show.
std::string_view payment::getBillingIndex(const BuyRecord& purchase) {
    constexpr int ANY = 0;
    static constexpr struct {
        std::string_view item, code;
        int price = ANY; // for one, in cents
    } CODES[] = {
        {"chaoZhibao", "001"},  {"changWanbao", "002"},  {"jin63", "003"},         {"jin170", "004"},
        {"jin320", "005"},      {"chongPai", "006", 10}, {"jiaoHuan", "007", 60},  {"muChui", "008", 40},
        {"houTui", "009", 20},  {"jia5Bu", "010", 40},   {"chongPai", "011", 100}, {"jiaoHuan", "012", 600},
        {"muChui", "013", 400}, {"houTui", "014", 200},  {"jia5Bu", "015", 200},   {"jia5Bu", "016", 400}};
    const ItemRow* const item = itemConfig().getById(purchase.itemId);
    for (const auto& [codename, code, price] : CODES)
        if (item && item->codename == codename && (price == ANY || price == purchase.realPrice))
            return code;
    return "000";
}

void payment::start(const BuyRecord& purchase, const std::string& orderId, const std::string& verifyUrl) {
    const ItemTexts item = textsOf(purchase.itemId);
    // The lists differ by channel: the third field is the bare total for OPPO but the item's id
    // for MEIZU, which gets the price as formatted text after it. MIGU gets no price at all, just
    // the billing code and the order.
    switch (purchase.chargeType) {
    case Channel::OPPO:
        return doBilling({orderId, orderId, std::to_string(purchase.totalPrice), item.name, item.name});
    case Channel::MEIZU:
        return doBilling({orderId, orderId, std::to_string(purchase.itemId),
                          priceText(purchase.buyType, purchase.totalPrice), item.name, item.description});
    case Channel::MIGU:
        // Noted when the payment starts, whatever comes of it.
        userDefault().set("isMiguPayEver", true);
        return bridge().call("MiGuDoBilling", {std::string(getBillingIndex(purchase)), orderId});
    case Channel::VAREK:
        return pay(purchase, orderId, verifyUrl);
    default:
        logLine("getOrderResponse error, chargeType =" +
                std::to_string(static_cast<int>(purchase.chargeType)));
    }
}

// ---- What the player has done there ----

static void offerAnotherWay(const BuyRecord& purchase, const std::string& result) {
    using enum StoreType;
    const StoreType store = purchase.storeType;
    // A wish to pay another way counts neither as failed nor as cancelled in buyStat(), and it is
    // granted even while secondChargeFlag is set.
    if (result == "Otherpay") {
        if (!payment::isMiguPossible())
            showEnd(result);
        else if (store == GIFT || store == IN_GAME)
            eventBus().dispatch(eventType::switch_migupay_handle);
        else
            showPayOption(Channel::MIGU, result);
        return;
    }
    result == "Failed" ? buyStat().payFail() : buyStat().payCancel();
    // An unpaid OPPO order from the GIFT store whose row doesn't support text messages ends here.
    // The same order from the ITEM store isn't held back by this test.
    const bool isOnlySoldHere = purchase.chargeType == Channel::OPPO && !purchase.isSupportedSms &&
                                (store == GIFT || store == IN_GAME || store == USE || store == PUSH_GIFT);
    if (paymentType().secondChargeFlag || isOnlySoldHere || !payment::isMiguPossible())
        showEnd(result);
    else
        showPayOption(Channel::MIGU, result);
}

void onOppoPaymentCallBack(const std::string& result) {
    constexpr double TICK = 1.0 / 30;
    // Unknown results are dropped before the order is touched, so they don't use up its one
    // report.
    if (result != "Cancelled" && result != "Failed" && result != "Otherpay")
        return;
    // Waits a moment, since the phone's payment screen still covers the game.
    engine().timers.later(TICK, [result] {
        // The order is claimed when the timer fires, not before the wait, so no pointer into
        // paymentType() is held meanwhile. The result is captured as a copy for the same wait.
        if (const BuyRecord* const purchase = takeUnpaidOrder())
            offerAnotherWay(*purchase, result);
    });
}

void onMiguPaymentCallBack(const std::string& result) {
    // The result has to be tested first: takeUnpaidOrder() marks the order, and after an unknown
    // result a real one would then find nothing to claim.
    if ((result != "Cancelled" && result != "Failed") || !takeUnpaidOrder())
        return;
    if (paymentType().secondChargeFlag || !shopHelper().isOppoPossible || !hasChannel(Channel::OPPO))
        showEnd(result);
    else
        showPayOption(Channel::OPPO, result);
}
