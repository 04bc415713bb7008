/*
 * Keeps the second-day offer in step with the server. A sync replaces the offer as a whole, while
 * the reply that brings the gift marks it as received and hands its awards over as an order. Both
 * end with the same event, sent after the offer has changed.
 */
#include "app/models/offers/activitysHelper.h"

#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

using clientToServerMsg::Day2ActivityInfoResponse;

ActivitysHelper::ActivitysHelper() {
    rpcService().registerModelHandler(
        rpc::day2ActivityAwardRequest,
        [this](const auto&, const clientToServerMsg::AwardResponse& reply) {
            if (activity)
                activity->isReceived = true;
            receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
            eventBus().dispatch(eventType::seconday_getsucc_handle);
        },
        [this] { sync(); });
}

void ActivitysHelper::sync() {
    constexpr int LAST_LEVEL_WITHOUT = 13;
    // At level 13 nothing is asked yet, from 14 on it is.
    if (levelInfo().getMaxPlayableLevelId() <= LAST_LEVEL_WITHOUT)
        return;
    rpcService().ask(rpc::day2ActiviityInfoRequest, plainRequest(),
                     [](const Day2ActivityInfoResponse& reply) {
                         // After IO_ERROR the known offer stays untouched. Any other error removes
                         // it below.
                         if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
                             return;
                         auto& activity = activitysHelper().activity;
                         // Carried over by hand, because the offer is rebuilt and a gift already
                         // taken would otherwise be shown again.
                         const bool isReceived = activity && activity->isReceived;
                         activity.reset();
                         if (errorCodeOf(reply) == ErrorCode::SUCCESS)
                             activity = {OfferTime(reply.remaintime()), reply.canreceive(), isReceived};
                         eventBus().dispatch(eventType::seconday_getsucc_handle);
                     });
}
