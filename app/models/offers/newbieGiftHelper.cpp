/*
 * Keeps the state of the two newbie gifts in the player's record and counts their times down by
 * the clock. The record holds the seconds that were left at the last update and the moment of that
 * update, and what is left now is worked out on each call. Server replies and the first gift given
 * on the phone both pass through `initNewbieGiftInfo`, which renews the two together.
 */
#include "app/models/offers/newbieGiftHelper.h"

#include "app/config/awardList.h"
#include "app/config/dataTable.h"
#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/account/playerInfo.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using clientToServerMsg::GetNewbieGiftInfoRequest;
using clientToServerMsg::GetNewbieGiftInfoResponse;

namespace {

NewbieGiftState& state() {
    return playerInfo().record.newbieGift;
}

// Seconds since the state was last renewed: with 1000 stored and 4600 now, 3600. Zero stands for a
// state that was never renewed, for which no time passes. This can also write to the record.
int secondsPassed() {
    const int64_t now = engine().clock->seconds();
    int64_t& last = state().lastSyncTime;
    // With 5000 stored and 4000 now, counting starts afresh from 4000 and gives 0, not -1000.
    last = std::min(last, now); // the player may have set the clock back
    return last == 0 ? 0 : static_cast<int>(now - last);
}

// Serves both replies that carry `info`. The values go by position, the wait for the second gift
// before the energy time, so swapping the two would still compile.
template <typename Reply>
NewbieGiftState stateOf(const Reply& reply) {
    const auto& info = reply.info();
    return {info.isgetfirst(), info.isgetsecond(), info.remainsecondtime(), info.remainstrengthtime()};
}

} // namespace

void newbieGiftHelper::listenToServer() {
    rpcService().registerModelHandler(
        rpc::getNewbieGiftRequest,
        [](const auto&, const clientToServerMsg::GetNewbieGiftResponse& reply) {
            initNewbieGiftInfo(stateOf(reply));
            receiveOrder(reply.orderid(), recordsOf(reply.items()));
        },
        sync);
}

void newbieGiftHelper::sync() {
    GetNewbieGiftInfoRequest request;
    request.mutable_info()->set_isgetfirst(state().isGetFirst);
    request.mutable_info()->set_isgetsecond(state().isGetSecond);
    // The server gets what is left now, not what was stored. Unlike in the getters below, it may
    // be negative.
    request.mutable_info()->set_remainstrengthtime(state().remainStrengthTime - secondsPassed());
    request.mutable_info()->set_remainsecondtime(state().remainSecondTime - secondsPassed());
    rpcService().ask(rpc::getNewbieGiftInfoRequest, request, [](const GetNewbieGiftInfoResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::SUCCESS)
            initNewbieGiftInfo(stateOf(reply));
    });
}

void newbieGiftHelper::initNewbieGiftInfo(const NewbieGiftState& told) {
    state() = told;
    // Must change together with the remaining times, or seconds that have already been deducted
    // would be deducted again.
    state().lastSyncTime = engine().clock->seconds();
    eventBus().dispatch(eventType::newbie_gift_change);
}

void newbieGiftHelper::getFirstNewbieGift() {
    constexpr int STRENGTH_TIME = 3600, SECOND_TIME = 86400; // seconds
    initNewbieGiftInfo(
        {.isGetFirst = true, .remainSecondTime = SECOND_TIME, .remainStrengthTime = STRENGTH_TIME});
    // Comes after the state, so the gift already counts as taken when its goods arrive.
    receiveOrder(FIRST_GIFT_ORDER,
                 newBagItem(giftAwards("newbieFirstGift"), ItemEvent::LEVEL_SUCCESS, FIRST_GIFT_ORDER));
}

bool newbieGiftHelper::wasGetFirstNewbieGift() {
    return state().isGetFirst;
}

bool newbieGiftHelper::wasGetSecondNewbieGift() {
    return state().isGetSecond;
}

int newbieGiftHelper::getSecondNewbieGiftRemainTime() {
    // With 86400 stored and 3600 seconds passed, 82800 are left. Once the wait is over it stays at
    // 0.
    return std::max(state().remainSecondTime - secondsPassed(), 0);
}

int newbieGiftHelper::getUnlimitedStrengthTime() {
    return std::max(state().remainStrengthTime - secondsPassed(), 0);
}

std::vector<AwardItem> giftAwards(std::string_view codename) {
    std::vector<AwardItem> awards;
    readTable("config/giftConfig.json", [&](const SourceValue& table, Faults& faults) {
        Properties gifts(table, faults);
        // The table holds other gifts too, and only the one asked for is read here.
        gifts.ignoreRest();
        awards = readAwards(gifts, codename);
    });
    return awards;
}
