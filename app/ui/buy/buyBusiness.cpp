/*
 * Turns a purchase into an order for the server and hands out what comes back. requestGetItem
 * sends the order and takeAnswer splits the ways: goods for gold leaves are stored at once by
 * buyForGold, while placeOrder starts a payment, whose goods arrive later in deliver. Both ways
 * end in celebrate, which refreshes the shop, sends the events and shows the rewards. PaymentType
 * holds the shared state: the requests that wait for an answer, the buyers by order id, and the
 * last order for money, which orderAgain can repeat over another channel.
 */
#include "app/ui/buy/buyBusiness.h"

#include "app/attempt/runningLevel.h"
#include "app/config/itemConfig.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/models/offers/shopHelper.h"
#include "app/models/reports/buyStat.h"
#include "app/models/reports/hongBaoclientEvent.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/models/syncHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/sceneManager.h"
#include "app/screens/utils.h"
#include "app/sound/sound.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/buy/payment.h"
#include "app/utils/commonUtil.h"
#include "base/log.h"
#include "engine/engine.h"
#include "engine/phone/phone.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <tuple>

using clientToServerMsg::BuyItemRequest;
using clientToServerMsg::BuyItemResponse;
using clientToServerMsg::DeliverItemNotify;

namespace {

BuyItemRequest orderOf(const BuyRecord& purchase) {
    const payment::Platform platform = payment::platformOf(purchase.chargeType);
    BuyItemRequest order;
    order.set_pfid(platform.pfID);
    order.set_pkid(std::string(platform.pkID));
    order.set_payid(platform.payID);
    order.set_opid(platform.opID);
    order.set_appid(std::string(platform.appID));
    order.set_itemid(purchase.itemId);
    order.set_buytype(static_cast<int>(purchase.buyType));
    order.set_storetype(static_cast<int>(purchase.storeType));
    order.set_paycurrency(purchase.buyType == BuyType::DOLLAR ? "dollar" : "Gold");
    order.set_buycount(purchase.buyCount);
    order.set_realprice(purchase.realPrice);
    order.set_totalprice(purchase.totalPrice);
    const int levelId = playerInfo().getCurrentLevelId();
    // Outside a level the current id is 0, and the order names the highest level that the player
    // can play.
    order.set_levelid(levelId != 0 ? levelId : levelInfo().getMaxPlayableLevelId());
    for (const int cdkey : playerInfo().record.clientGold)
        order.mutable_goldsync()->add_clientgold()->set_cdkey(cdkey);
    order.set_phone(playerInfo().record.phone);
    return order;
}

// Removes just the claims that went out with the order. If 7 and 9 were sent and 12 was added
// while the answer was under way, 12 stays for the next message.
void forgetClaims(const commonMessage::GoldSync& told) {
    for (const auto& claim : told.clientgold())
        std::erase(playerInfo().record.clientGold, claim.cdkey());
}

std::string explain(ErrorCode code) {
    if (code == ErrorCode::IO_ERROR)
        return getStr("noNetwork");
    const std::string text = getStr("buyErrorCode" + std::to_string(static_cast<int>(code)));
    // getStr answers "nil" for a key it doesn't know, and then the general text is used.
    return text != "nil" ? text : getStr("buyErrorCode"); // only a newer server knows this error code
}

// Whether the player is in the game. Whoever has logged out is neither told of his purchases nor shown them.
bool isPlaying() {
    const std::string_view scene = sceneManager().currentModulePath();
    return !scene.empty() && scene != "app.scenes.login.loginScene";
}

// ---- The goods are there ----

// The privilege pack also raises the limit of energy for good.
bool isPrivilegePack(const BuyRecord& purchase) {
    return purchase.itemId == itemConfig().idEnum("chaoZhibao");
}

void fly(const BuyRecord& purchase, const std::vector<AwardItem>& awards) {
    // During a level, this one item is left out of the animation.
    const bool isForThisLevel = runningLevel() && purchase.itemId == itemConfig().idEnum("jia5bulibao1");
    if (!isPlaying() || isForThisLevel || awards.empty())
        return;
    playAwardAnimation(awards, {Scene::SIZE.width / 2, Scene::SIZE.height / 2});
}

void markOffers(const BuyRecord& purchase) {
    if (purchase.isForMoney()) {
        if (auto& activity = activitysHelper().activity)
            activity->isPaid = true;
        eventBus().dispatch(eventType::seconday_getsucc_handle);
    }
    const bool isPack = isPrivilegePack(purchase);
    if (!isPack && purchase.storeType != StoreType::PUSH_GIFT)
        return;
    // The limit has been raised before celebrate is called, so listeners can read the new one.
    if (isPack)
        eventBus().dispatch(eventType::update_max_strength);
    (isPack ? pushGiftHelper().isPackBought : pushGiftHelper().isGiftBought) = true;
    eventBus().dispatch(eventType::pushgift_buysucc_handle);
}

// Asks how many of the goods the player may still buy. The servers count a purchase for gold leaves once a
// synchronisation has told them that this phone has paid.
void refreshStore(const BuyRecord& purchase) {
    // An item without a row or without a limit has nothing to count, so the shop is asked
    // directly. Otherwise the shop is asked after syncAll, whether or not that succeeded.
    const SellConfig* const row = shopHelper().getSellConfig(purchase.itemId, purchase.storeType);
    if (purchase.isForMoney() || !row || row->limitCount == SellConfig::NO_LIMIT)
        return shopHelper().sync();
    syncHelper().syncAll([](ErrorCode) { shopHelper().sync(); });
}

void celebrate(const BuyRecord& purchase, const std::vector<AwardItem>& awards) {
    refreshStore(purchase);
    activitysHelper().sync();
    sound().playGetItemEffect();
    if (!purchase.isForMoney())
        eventBus().dispatch(eventType::update_gold_value, getGold());
    eventBus().dispatch(eventType::update_strength_value, strengthHelper().getStrength());
    markOffers(purchase);
    fly(purchase, awards);
    taskInfoStatistics().setGoodsStatistics(purchase, awards);
    buyStat().buySuccess(purchase);
}

void tell(const PurchaseCallback& callback, PurchaseStep step) {
    if (callback)
        guarded([&] { callback(step); });
}

// Adds the energy that a refill brings. Whatever energy was paid for may exceed the limit.
std::vector<ItemRecord> withEnergy(const BuyRecord& purchase, std::vector<ItemRecord> goods) {
    // Works on its own copy, so the caller's list stays as the server sent it, and that list is
    // the one shown to the player. A refill with a buyCount of 5 and no other goods stores 5
    // energy, but its list of awards is empty and nothing flies.
    const int energy = itemConfig().idEnum("tiLi");
    if (purchase.storeType == StoreType::USE)
        goods.push_back({.itemId = energy, .count = purchase.buyCount});
    // Goods other than energy keep the mark they came with.
    for (ItemRecord& each : goods)
        each.isUnlimited |= each.itemId == energy;
    return goods;
}

void buyForGold(const BuyRecord& purchase, const BuyItemResponse& reply) {
    const std::vector<ItemRecord> goods = recordsOf(reply.awarditems());
    int& gold = playerInfo().record.gold;
    // The phone's number may be lower than the price: 30 leaves and a price of 50 give 0, not -20.
    gold = std::max(gold - purchase.totalPrice, 0); // done first, so that one save holds everything
    if (isPrivilegePack(purchase))
        strengthHelper().increaseMaxStrength();
    // The goods are stored before celebrate runs, because the events and statistics there read
    // what the player has now.
    receiveOrder(reply.orderid(), withEnergy(purchase, goods));
    celebrate(purchase, countAwards(goods));
}

// ---- Money ----

void placeOrder(const BuyRecord& purchase, const BuyItemResponse& reply, const PurchaseCallback& callback) {
    PaymentType& orders = paymentType();
    orders.goodsType = purchase.storeType;
    // Kept for two uses: goodsConfigBak lets orderAgain repeat the order over another channel, and
    // `buyers` lets deliver find the callback by order id. Both are filled before the payment
    // starts, so that whatever it sets off finds them.
    orders.goodsConfigBak = {purchase, callback};
    orders.buyers[reply.orderid()] = callback;
    payment::start(purchase, reply.orderid(), reply.ip());
    buyStat().orderSuccess(purchase);
}

void countDeed(const DeliverItemNotify& order) {
    switch (order.deed()) {
    case DeliverItemNotify::SIGN_IN:
        return taskInfoStatistics().setTotalSignStatistics();
    case DeliverItemNotify::FREE_STRENGTH:
        return taskInfoStatistics().setTotalStrengthStatistics();
    case DeliverItemNotify::FRIENDS_STRENGTH:
        // Counts the entries in the message, not the energy in them.
        return taskInfoStatistics().setRecvStrengthStatistics(order.awarditems_size());
    default:
        break;
    }
}

void deliver(const DeliverItemNotify& order) {
    const std::vector<ItemRecord> goods = recordsOf(order.awarditems());
    const clientToServerMsg::Purchase& told = order.purchase();
    // Rebuilt from the message and not from memory, since the order may have been placed before
    // the game was last started. The chargeType isn't told and keeps its default.
    const BuyRecord purchase{.storeType = static_cast<StoreType>(told.storetype()),
                             .itemId = told.itemid(),
                             .discount = told.discount(),
                             .buyType = static_cast<BuyType>(told.buytype()),
                             .totalPrice = told.totalprice(),
                             .realPrice = told.realprice(),
                             .buyCount = told.buycount()};
    if (isPrivilegePack(purchase))
        strengthHelper().increaseMaxStrength(); // done first, so that one save holds everything
    // When receiveOrder returns false, the delivery ends here: nothing is counted or celebrated,
    // and no buyer is told.
    if (!receiveOrder(order.orderid(), order.has_purchase() ? withEnergy(purchase, goods) : goods))
        return;
    countDeed(order);
    // Gifts such as the one for signing in come the same way but without a purchase. They are
    // stored and counted, and need no celebration here.
    if (!order.has_purchase())
        return;
    paymentType().secondChargeFlag = false;
    if (auto& last = paymentType().goodsConfigBak; last && last->purchase.itemId == purchase.itemId)
        last.reset(); // it can't be paid for again
    // Takes the entry out, so a buyer is told of an order only once. For an order that isn't in
    // the map, the result is empty and nobody is told.
    const auto buyer = paymentType().buyers.extract(order.orderid());
    celebrate(purchase, countAwards(goods));
    if (buyer)
        tell(buyer.mapped(), PurchaseStep::BOUGHT);
}

// Orders again over another channel. This is possible only once: a second failure ends the order.
void orderAgain(Channel chargeType) {
    // Taken out before ordering, so a second switch event finds nothing to repeat until a new
    // order has been placed. The callback goes along, so whoever bought first also hears about the
    // new order.
    auto order = std::exchange(paymentType().goodsConfigBak, std::nullopt);
    if (!order)
        return;
    order->purchase.chargeType = chargeType;
    paymentType().secondChargeFlag = true;
    requestGetItem(order->purchase, {.tell = order->callback});
}

// ---- The order ----

// Whichever way it is paid.
bool isForSameGoods(const BuyRecord& first, const BuyRecord& second) {
    const auto goodsOf = [](const BuyRecord& purchase) {
        // The channel is left out on purpose: the same item, count and total price over MIGU and
        // over OPPO are the same goods. A different count makes it another order.
        return std::tuple(purchase.storeType, purchase.itemId, purchase.buyCount, purchase.totalPrice);
    };
    return goodsOf(first) == goodsOf(second);
}

// Doesn't keep what waits for the answer, since a payment may take minutes.
PurchaseCallback tellAll(const std::vector<Buyer>& buyers) {
    std::vector<PurchaseCallback> callbacks;
    // Copies only the `tell` functions. This runs when the answer is there, so buyers who joined
    // during the wait are included.
    for (const Buyer& buyer : buyers)
        callbacks.push_back(buyer.tell);
    return [callbacks = std::move(callbacks)](PurchaseStep step) {
        for (const PurchaseCallback& callback : callbacks)
            tell(callback, step);
    };
}

void takeAnswer(const BuyRecord& purchase, const BuyItemResponse& reply, const PurchaseCallback& callback) {
    const ErrorCode code = errorCodeOf(reply);
    if (code != ErrorCode::SUCCESS) {
        if (isPlaying())
            showTextTip(explain(code));
        // After a network failure, asking the shop would hardly work either, so only a refusal by
        // the server leads to it.
        if (code != ErrorCode::IO_ERROR)
            shopHelper().sync(); // the phone's prices may be out of date
        paymentType().secondChargeFlag = false;
        return callback(PurchaseStep::REFUSED);
    }
    if (purchase.isForMoney()) {
        placeOrder(purchase, reply, callback);
        // Here the buyer hears only that the order stands. BOUGHT follows from deliver once the
        // goods have come, whereas a purchase for gold leaves reports it right away.
        return callback(PurchaseStep::ORDERED);
    }
    buyForGold(purchase, reply);
    callback(PurchaseStep::BOUGHT);
}

} // namespace

void requestGetItem(const BuyRecord& purchase, Buyer buyer) {
    auto& requests = paymentType().requests;
    // Must come before the search, which uses the result of lock() without a check. An expired
    // entry would give a null pointer there.
    std::erase_if(requests, [](const auto& request) { return request.expired(); });
    const auto same = std::ranges::find_if(
        requests, [&](const auto& request) { return isForSameGoods(request.lock()->purchase, purchase); });
    // Joins the order under way instead of sending another. The new buyer gets the same answer,
    // and can keep a waiting order alive through isWanted.
    if (same != requests.end())
        return same->lock()->buyers.push_back(std::move(buyer));

    // The list holds this only weakly. The two functions given to the service own it, so the entry
    // expires once the service lets go of them, and the same goods can then be ordered anew.
    const auto request = std::make_shared<PaymentType::Request>(purchase, std::vector{std::move(buyer)});
    requests.push_back(request);
    const BuyItemRequest order = orderOf(purchase);
    logLine("buyItem " + order.ShortDebugString());
    if (purchase.isForMoney())
        buyStat().orderRequest(purchase);
    // The claims are copied from the order as it was sent, because the player's own list may grow
    // before the answer comes.
    rpcService().act(
        rpc::buyItem, order,
        [request, claims = order.goldsync()](const BuyItemResponse& reply) {
            if (errorCodeOf(reply) == ErrorCode::SUCCESS)
                forgetClaims(claims);
            takeAnswer(request->purchase, reply, tellAll(request->buyers));
        },
        [request, placed = paymentType().buyers.size()] {
            // The phone's payment screen may just have opened for an earlier order. It shows only one.
            if (request->purchase.isForMoney() && paymentType().buyers.size() > placed)
                return false;
            return std::ranges::any_of(request->buyers, [](const Buyer& each) { return each.isWanted(); });
        });
}

BuyBusiness::BuyBusiness() {
    rpcService().registerNotifyHandler(rpc::deliverItemNotify, deliver);
    const std::pair<EventType<NoPayload>, Channel> switches[] = {
        {eventType::switch_migupay_handle, Channel::MIGU},
        {eventType::switch_oppopay_handle, Channel::OPPO},
        {eventType::switch_meizupay_handle, Channel::MEIZU},
        {eventType::switch_varekpay_handle, Channel::VAREK},
    };
    // Each handler copies its channel, since the array ends with the constructor.
    for (const auto& [event, channel] : switches)
        events.bind(event, [channel = channel] { orderAgain(channel); });
    phoneCalls = engine().phone.callsGame.connect([](const std::string& name, const std::string& result) {
        // The payment state exists only after a login, and the handlers below must not run without
        // it. Such a call is logged and dropped.
        if (!PaymentType::current())
            return logLine(name + " comes before anybody has logged in");
        if (name == "onOppoPaymentCallBack")
            onOppoPaymentCallBack(result);
        else if (name == "onMiguPaymentCallBack")
            onMiguPaymentCallBack(result);
        else if (name == "hongBaoClientEvent")
            onHongBaoClientEvent(result);
    });
}
