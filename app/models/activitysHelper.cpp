#include "app/models/activitysHelper.h"

#include "app/event/eventBus.h"
#include "app/models/levelInfo.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

using clientToServerMsg::Day2ActivityInfoResponse;

void ActivitysHelper::sync() {
    constexpr int LAST_LEVEL_WITHOUT = 13;
    if (levelInfo().getMaxPlayableLevelId() <= LAST_LEVEL_WITHOUT)
        return;
    rpcService().request(rpc::day2ActiviityInfoRequest, [](const Day2ActivityInfoResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
            return;
        auto& activity = activitysHelper().activity;
        const bool isReceived = activity && activity->isReceived;
        activity.reset();
        if (errorCodeOf(reply) == ErrorCode::SUCCESS)
            activity = {OfferTime(reply.remaintime()), reply.canreceive(), isReceived};
        eventBus().dispatch(eventType::seconday_getsucc_handle);
    });
}
