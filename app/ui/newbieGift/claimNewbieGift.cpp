#include "app/ui/newbieGift/claimNewbieGift.h"

#include "app/models/offers/newbieGiftHelper.h"
#include "app/network/rpcService.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <utility>

using clientToServerMsg::GetNewbieGiftRequest;
using clientToServerMsg::GetNewbieGiftResponse;

namespace {

GetNewbieGiftRequest requestFor(int index) {
    GetNewbieGiftRequest request;
    request.set_index(index);
    return request;
}

} // namespace

void claimFirstNewbieGift(Life& life, Control& button, std::function<void(ErrorCode)> callback) {
    constexpr double PATIENCE = 5; // seconds; to log in again can take much longer
    using Claim = std::function<void(ErrorCode)>;
    const auto claim = std::make_shared<Claim>([callback = life.whileOpen(std::move(callback)),
                                                waiting = showWaiting(button),
                                                untouched = engine().touches.block()](ErrorCode code) {
        if (code == ErrorCode::IO_ERROR)
            newbieGiftHelper::getFirstNewbieGift();
        callback(code == ErrorCode::IO_ERROR ? ErrorCode::SUCCESS : code);
    });
    // Only the first answer counts, the servers' or the phone's own.
    const auto end = [](Claim& claimed, ErrorCode code) {
        if (const Claim answered = std::exchange(claimed, nullptr))
            answered(code);
    };
    rpcService().act(rpc::getNewbieGiftRequest, requestFor(1),
                     [end, asked = std::weak_ptr(claim)](const GetNewbieGiftResponse& reply) {
                         if (const auto open = asked.lock())
                             end(*open, errorCodeOf(reply));
                     });
    life.delayCall(PATIENCE, [end, claim] { end(*claim, ErrorCode::IO_ERROR); });
}

void claimSecondNewbieGift(Life& life, Control& button, std::function<void(ErrorCode)> callback) {
    life.act(button, rpc::getNewbieGiftRequest, requestFor(2),
             [callback = std::move(callback)](const GetNewbieGiftResponse& reply) {
                 callback(errorCodeOf(reply));
             });
}
