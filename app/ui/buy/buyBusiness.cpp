#include "app/ui/buy/buyBusiness.h"

#include "app/event/eventBus.h"
#include "app/language/languageConfig.h"
#include "app/models/itemConfig.h"
#include "app/models/itemModelHelper.h"
#include "app/models/levelInfo.h"
#include "app/models/messageRecords.h"
#include "app/models/playerInfo.h"
#include "app/models/strengthHelper.h"
#include "app/network/platformConfig.h"
#include "app/network/rpcService.h"
#include "app/sound/sound.h"
#include "app/stat/buyStat.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/utils.h"
#include "app/utils/commonUtil.h"
#include "base/log.h"
#include "engine/stage/scene.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using clientToServerMsg::BuyItemRequest;
using clientToServerMsg::BuyItemResponse;

namespace {

BuyItemRequest orderOf(const BuyRecord& purchase) {
    const PlatformConfig& platform = platformConfig();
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
    order.set_levelid(levelId != 0 ? levelId : levelInfo().getMaxPlayableLevelId());
    for (const int cdkey : playerInfo().record.clientGold)
        order.mutable_goldsync()->add_clientgold()->set_cdkey(cdkey);
    return order;
}

void forgetClaims(const commonMessage::GoldSync& told) {
    for (const auto& claim : told.clientgold())
        std::erase(playerInfo().record.clientGold, claim.cdkey());
}

void handleBuy(const BuyRecord& purchase, std::vector<ItemRecord> goods) {
    const std::vector<AwardItem> awards = countAwards(goods);
    if (purchase.storeType == StoreType::USE) // energy, which may go above its limit
        goods.push_back(
            {.itemId = itemConfig().idEnum("tiLi"), .count = purchase.buyCount, .isUnlimited = true});
    receiveItems(goods);
    sound().playGetItemEffect();
    minusGold(purchase.totalPrice);
    eventBus().dispatch(eventType::update_gold_value, getGold());
    eventBus().dispatch(eventType::update_strength_value, strengthHelper().getStrength());
    if (!awards.empty())
        playAwardAnimation(awards, {Scene::SIZE.width / 2, Scene::SIZE.height / 2});
    buyStat().buySuccess(purchase);
}

std::string explain(ErrorCode code) {
    if (code == ErrorCode::IO_ERROR)
        return getStr("noNetwork");
    const std::string text = getStr("buyErrorCode" + std::to_string(static_cast<int>(code)));
    return text != "nil" ? text : getStr("buyErrorCode"); // one that only a newer server knows
}

} // namespace

void requestGetItem(const BuyRecord& purchase, std::function<void(bool isBought)> callback) {
    if (std::exchange(paymentType().isOrdering, true))
        return logLine("A purchase is under way");
    const BuyItemRequest order = orderOf(purchase);
    rpcService().request(rpc::buyItem, order, [=, claims = order.goldsync()](const BuyItemResponse& reply) {
        paymentType().isOrdering = false;
        const ErrorCode code = errorCodeOf(reply);
        // Nothing on this side can take money yet.
        const bool isBought = code == ErrorCode::SUCCESS && purchase.buyType == BuyType::GOLD;
        if (isBought) {
            forgetClaims(claims);
            handleBuy(purchase, recordsOf(reply.awarditems()));
        } else {
            showTextTip(code == ErrorCode::SUCCESS ? getStr("payfailedtip") : explain(code));
        }
        paymentType().secondChargeFlag = false;
        if (callback)
            callback(isBought);
    });
}
