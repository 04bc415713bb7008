#include "app/ui/newbieGift/claimNewbieGift.h"

#include "app/models/offers/newbieGiftHelper.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

namespace {

bool claim(int index, Life& life, const std::function<void(ErrorCode)>& callback) {
    clientToServerMsg::GetNewbieGiftRequest request;
    request.set_index(index);
    return life.request(
        rpc::getNewbieGiftRequest, request,
        [callback](const clientToServerMsg::GetNewbieGiftResponse& reply) { callback(errorCodeOf(reply)); });
}

} // namespace

bool claimFirstNewbieGift(Life& life, std::function<void(ErrorCode)> callback) {
    return claim(1, life, [callback = std::move(callback)](ErrorCode code) {
        if (code == ErrorCode::IO_ERROR)
            newbieGiftHelper::getFirstNewbieGift();
        callback(code == ErrorCode::IO_ERROR ? ErrorCode::SUCCESS : code);
    });
}

bool claimSecondNewbieGift(Life& life, std::function<void(ErrorCode)> callback) {
    return claim(2, life, callback);
}
