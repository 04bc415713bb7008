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

constexpr PushGiftType ORDER[] = {PushGiftType::PRIVATE_GIFT, PushGiftType::STRONGTH_GIFT,
                                  PushGiftType::MORESTEPS_GIFT};
constexpr int POPUP_INTERVAL = 3 * 3600; // seconds
// Keeps how many seconds of the private gift were left when its window last opened by itself.
constexpr auto POPUP_KEY = "privateGiftPopupKey";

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
    rpcService().request(rpc::getPushGiftRequest, request, [](const GetPushGiftResponse& reply) {
        if (!reply.hasgift())
            return;
        if (!isPossible(reply))
            return logLine("There can't be an offer " + reply.ShortDebugString());
        PushGiftHelper& helper = pushGiftHelper();
        if (reply.isfirstrequest()) {
            helper.gifts.clear();
            helper.isGiftBought = false;
        }
        const auto type = static_cast<PushGiftType>(reply.gifttype());
        helper.gifts.insert_or_assign(type, PushGift{fromMessage(reply.pushgiftinfo()),
                                                     OfferTime(reply.remaintime()), reply.isfirstrequest()});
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
    return isGiftBought || first == std::end(ORDER) ? std::nullopt : std::optional(*first);
}

const OfferTime* PushGiftHelper::shown(bool isPrivate) const {
    const auto type = shownType();
    return type && isPrivate == (type == PushGiftType::PRIVATE_GIFT) ? &getPushGiftInfo(*type)->time
                                                                     : nullptr;
}

bool PushGiftHelper::isPrivateAlone() const {
    return shown(true) && !getPushGiftInfo(PushGiftType::STRONGTH_GIFT) &&
           !getPushGiftInfo(PushGiftType::MORESTEPS_GIFT);
}

bool PushGiftHelper::isPopupGiftUI() {
    const PushGift* const gift = getPushGiftInfo(PushGiftType::PRIVATE_GIFT);
    if (!gift)
        return false;
    Store& store = engine().deviceStore;
    const int left = gift->time.left();
    const bool isDueAgain = store[POPUP_KEY].integer() - left > POPUP_INTERVAL;
    if (isDueAgain)
        store.set(POPUP_KEY, left);
    return isDueAgain || (gift->isNew && !hasPopupGift);
}
