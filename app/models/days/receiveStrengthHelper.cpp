/*
 * Holds what the server said about the free energy and marks it as received once a claim is
 * answered. `setState` takes in the answers to `sync`, and `receive` follows a claim without
 * waiting for another one.
 */
#include "app/models/days/receiveStrengthHelper.h"

#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

ReceiveStrengthHelper::ReceiveStrengthHelper() {
    rpcService().registerModelHandler(
        rpc::receiveStrengthRequest,
        [this](const auto&, const clientToServerMsg::AwardResponse& reply) {
            // An order that isn't new still marks the energy as received, but doesn't enter the
            // statistics a second time.
            const bool isNew = receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
            receive();
            if (isNew)
                taskInfoStatistics().setTotalStrengthStatistics();
        },
        [this] { sync(); });
}

void ReceiveStrengthHelper::sync() {
    rpcService().ask(rpc::receiveStrengthInfoRequest, plainRequest(),
                     [](const clientToServerMsg::ReceiveStrengthInfoResponse& reply) {
                         if (errorCodeOf(reply) == ErrorCode::SUCCESS)
                             receiveStrengthHelper().setState(reply.isvalidtime(), reply.isreceived());
                     });
}

void ReceiveStrengthHelper::setState(bool isItTime, bool wasReceived) {
    // Both flags are set before the event, so that listeners see them together.
    isValidTime = isItTime;
    isReceived = wasReceived;
    eventBus().dispatch(eventType::receive_strength_change);
}
