#include "app/ui/newbieGift/claimNewbieGift.h"

#include "app/models/newbieGiftHelper.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

namespace {

void claim(int index, Life& life, const std::function<void(ErrorCode)>& callback) {
    clientToServerMsg::GetNewbieGiftRequest request;
    request.set_index(index);
    life.request(
        rpc::getNewbieGiftRequest, request,
        [callback](const clientToServerMsg::GetNewbieGiftResponse& reply) { callback(errorCodeOf(reply)); });
}

} // namespace

void claimFirstNewbieGift(Life& life, std::function<void(ErrorCode)> callback) {
    claim(
        1, life,
        [callback = std::move(callback)](ErrorCode code) {
            if (code == ErrorCode::IO_ERROR)
                newbieGiftHelper::getFirstNewbieGift();
            callback(code == ErrorCode::IO_ERROR ? ErrorCode::SUCCESS : code);
        });
}

void claimSecondNewbieGift(Life& life, std::function<void(ErrorCode)> callback) {
    claim(2, life, callback);
}
