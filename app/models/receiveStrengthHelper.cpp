/*
 * Fetches two flags about an energy gift from the server, keeps them and announces them by an
 * event. A reply with an error changes nothing and sends no event.
 */
#include "app/models/receiveStrengthHelper.h"

#include "app/event/eventBus.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

void ReceiveStrengthHelper::sync() {
    rpcService().request(
        rpc::receiveStrengthInfoRequest,
        [](const clientToServerMsg::ReceiveStrengthInfoResponse& reply) {
            if (errorCodeOf(reply) == ErrorCode::SUCCESS)
                receiveStrengthHelper().setState(reply.isvalidtime(), reply.isreceived());
        });
}

void ReceiveStrengthHelper::setState(bool isItTime, bool wasReceived) {
    isValidTime = isItTime;
    isReceived = wasReceived;
    // Sent last, so that listeners already read the new flags.
    eventBus().dispatch(eventType::receive_strength_change);
}
