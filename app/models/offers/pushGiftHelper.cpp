/*
 * Receives the packs offered to this player, chooses the one to show and decides when a window
 * opens by itself. A reply is checked before it is converted, then stored by type together with
 * its end time. The questions about what is shown all go through `getPushGiftInfo`, which hides
 * offers that have run out, so nothing has to delete them. The reminder times are in the device's
 * store, whereas the offers are only in memory.
 */
#include "app/models/offers/pushGiftHelper.h"

#include "app/config/itemConfig.h"
#include "app/event/eventBus.h"
#include "app/network/rpcService.h"
#include "base/log.h"
#include "engine/files/store.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using clientToServerMsg::GetPushGiftResponse;

namespace {

// Serves twice: as the order in which offers are preferred, and as the list of types that a reply
// may have.
constexpr PushGiftType ORDER[] = {PushGiftType::PRIVATE_GIFT, PushGiftType::STRONGTH_GIFT,
                                  PushGiftType::MORESTEPS_GIFT};
constexpr int POPUP_INTERVAL = 3 * 3600; // seconds
// Keeps how many seconds of the private gift were left when its window last opened by itself.
constexpr auto POPUP_KEY = "privateGiftPopupKey";
// Keeps when the privilege pack was last due, in seconds since the epoch.
constexpr auto PACK_POPUP_KEY = "chaozhiGiftPopupKey";

// Has to come before `fromMessage`, which casts the buy type and copies the ids unchecked. One
// unknown item or a count of 0 among the awards refuses the whole offer, but an empty list of
// awards passes.
bool isPossible(const GetPushGiftResponse& reply) {
    const auto& gift = reply.pushgiftinfo();
    const bool isType =
        std::ranges::find(ORDER, static_cast<PushGiftType>(reply.gifttype())) != std::end(ORDER);
    const bool isBuyType = gift.buytype() >= static_cast<int>(BuyType::RMB) &&
                           gift.buytype() <= static_cast<int>(BuyType::DOLLAR);
    return isType && isBuyType && itemConfig().getById(gift.itemid()) && gift.realprice() > 0 &&
           std::ranges::all_of(gift.award(), [](const commonMessage::AwardItem& award) {
               return itemConfig().getById(award.itemid()) && award.count() > 0;
           });
}

SellConfig fromMessage(const GetPushGiftResponse::PushGift& gift) {
    SellConfig offer{
        .itemId = gift.itemid(),
        .storeType = StoreType::PUSH_GIFT,
        .buyType = static_cast<BuyType>(gift.buytype()),
        .realPrice = gift.realprice(),
        .originalPrice = gift.originalprice(),
        .discount = gift.discount(),
    };
    for (const commonMessage::AwardItem& award : gift.award())
        offer.award.push_back({award.itemid(), award.count()});
    return offer;
}

} // namespace

void PushGiftHelper::sync() {
    clientToServerMsg::GetPushGiftRequest request;
    request.set_gifttype(static_cast<int>(PushGiftType::PRIVATE_GIFT));
    rpcService().ask(rpc::getPushGiftRequest, request, [](const GetPushGiftResponse& reply) {
        // No gift in the reply changes nothing: offers already known run on until their time is
        // over.
        if (!reply.hasgift())
            return;
        if (!isPossible(reply))
            return logLine("There can't be an offer " + reply.ShortDebugString());
        PushGiftHelper& helper = pushGiftHelper();
        // A first request begins a new round. The old offers go, and a purchase from the last
        // round no longer hides the new ones.
        if (reply.isfirstrequest()) {
            helper.gifts.clear();
            helper.isGiftBought = false;
        }
        const auto type = static_cast<PushGiftType>(reply.gifttype());
        // The same type replaces its earlier entry. When a later reply repeats an offer, `isNew`
        // becomes false, and its window no longer opens for being new.
        helper.gifts.insert_or_assign(type, PushGift{fromMessage(reply.pushgiftinfo()),
                                                     OfferTime(reply.remaintime()), reply.isfirstrequest()});
        // The starting point for the three hours in `isPrivateDueAgain`, counted from the
        // beginning of the offer.
        if (type == PushGiftType::PRIVATE_GIFT && reply.isfirstrequest())
            engine().deviceStore.set(POPUP_KEY, reply.remaintime());
        eventBus().dispatch(eventType::pushgift_response_handle);
    });
}

bool PushGiftHelper::isPackOnSale() const {
    return !isPackBought && shopHelper().getSellConfig(itemConfig().idEnum("chaoZhibao"), StoreType::GIFT);
}

const PushGift* PushGiftHelper::getPushGiftInfo(PushGiftType type) const {
    const auto gift = gifts.find(type);
    return gift == gifts.end() || gift->second.time.isOver() ? nullptr : &gift->second;
}

std::optional<PushGiftType> PushGiftHelper::shownType() const {
    const auto* const first =
        std::ranges::find_if(ORDER, [this](PushGiftType type) { return getPushGiftInfo(type) != nullptr; });
    // The purchase hides all offers, even those with time left. They stay in `gifts`.
    return isGiftBought || first == std::end(ORDER) ? std::nullopt : std::optional(*first);
}

const OfferTime* PushGiftHelper::shown(bool isPrivate) const {
    const auto type = shownType();
    // Both arguments of the comparison are about the one shown type, so at most one of
    // `shown(true)` and `shown(false)` gives a time.
    return type && isPrivate == (type == PushGiftType::PRIVATE_GIFT) ? &getPushGiftInfo(*type)->time
                                                                     : nullptr;
}

bool PushGiftHelper::isPrivateAlone() const {
    return shown(true) && !getPushGiftInfo(PushGiftType::STRONGTH_GIFT) &&
           !getPushGiftInfo(PushGiftType::MORESTEPS_GIFT);
}

// ---- Windows that open by themselves ----

bool PushGiftHelper::isPopupGiftUI(PushGiftType type) {
    // Returns the old value and flips it: yes, no, yes, and so on. Whether there is such an offer
    // isn't checked here.
    if (type == PushGiftType::MORESTEPS_GIFT)
        return std::exchange(isTurnOfMoreSteps, !isTurnOfMoreSteps);
    const PushGift* const gift = getPushGiftInfo(type);
    // Worked out first and only once, because a yes moves the reminder on. The set of opened
    // windows is only read here, so a new offer gets a yes until its type is added there.
    const bool isDueAgain = type == PushGiftType::PRIVATE_GIFT && isPrivateDueAgain();
    return isDueAgain || (gift && gift->isNew && !hasPopupGift.contains(type));
}

// Measures by the time left, which shrinks: with 86400 stored, 75600 left is exactly three hours
// and not enough, 75599 is. A yes stores the new value, so asking again at once gives no.
bool PushGiftHelper::isPrivateDueAgain() {
    const PushGift* const gift = getPushGiftInfo(PushGiftType::PRIVATE_GIFT);
    Store& store = engine().deviceStore;
    if (!gift || store[POPUP_KEY].integer() - gift->time.left() <= POPUP_INTERVAL)
        return false;
    store.set(POPUP_KEY, gift->time.left());
    return true;
}

bool PushGiftHelper::isBeyondCoolDownTime() {
    Store& store = engine().deviceStore;
    const int64_t now = engine().clock->seconds();
    // Exactly three hours are still too few. Only a yes stores the time, so refused calls don't
    // prolong the wait.
    if (now - store[PACK_POPUP_KEY].integer<int64_t>() <= POPUP_INTERVAL)
        return false;
    store.set(PACK_POPUP_KEY, now);
    return true;
}

// Any id other than the two named packs counts as the private gift.
PushGiftType PushGiftHelper::getItemId2GiftType(int itemId) {
    return itemId == itemConfig().idEnum("jia5bulibao") ? PushGiftType::MORESTEPS_GIFT
           : itemId == itemConfig().idEnum("tililibao") ? PushGiftType::STRONGTH_GIFT
                                                        : PushGiftType::PRIVATE_GIFT;
}
