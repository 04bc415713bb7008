#include "app/ui/onlineWindow.h"

#include "app/network/rpcService.h"
#include "app/screens/life.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/friend/friendUI.h"
#include "app/utils/commonUtil.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

namespace {

template <typename Request, typename Response>
void openAfter(const RpcMethod<Request, Response>& method, const Request& message, Life& life,
               const std::string& modulePath) {
    life.ask(method, message,
             uiManager().unlessLeft([modulePath, waiting = showWaiting()](const Response& reply) {
                 if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
                     showTextTip(getStr("noNetwork"));
                 else
                     uiManager().pushUi(modulePath);
             }));
}

} // namespace

void openOnlineWindow(Life& life, const std::string& modulePath) {
    clientToServerMsg::PingRequest message;
    message.set_clienttime(engine().clock->seconds());
    openAfter(rpc::ping, message, life, modulePath);
}

void openFriends(Life& life) {
    openAfter(rpc::getFriendInfo, plainRequest(), life, std::string(FriendUI::modulePath));
}
