#include "app/ui/newbieGift/claimNewbieGift.h"

#include "app/models/offers/newbieGiftHelper.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

namespace {

void claim(int index, Life& life, Control& button, const std::function<void(ErrorCode)>& callback) {
    clientToServerMsg::GetNewbieGiftRequest request;
    request.set_index(index);
    life.act(
        button, rpc::getNewbieGiftRequest, request,
        [callback](const clientToServerMsg::GetNewbieGiftResponse& reply) { callback(errorCodeOf(reply)); });
}

} // namespace

void claimFirstNewbieGift(Life& life, Control& button, std::function<void(ErrorCode)> callback) {
    claim(1, life, button, [callback = std::move(callback)](ErrorCode code) {
        if (code == ErrorCode::IO_ERROR)
            newbieGiftHelper::getFirstNewbieGift();
        callback(code == ErrorCode::IO_ERROR ? ErrorCode::SUCCESS : code);
    });
}

void claimSecondNewbieGift(Life& life, Control& button, std::function<void(ErrorCode)> callback) {
    claim(2, life, button, callback);
}
