#include "app/ui/onlineWindow.h"

#include "app/models/days/signInHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/life.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/friend/friendUI.h"
#include "app/ui/signIn/signInUI.h"
#include "app/utils/commonUtil.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <functional>

namespace {

template <typename Request, typename Response>
void openAfter(
    const RpcMethod<Request, Response>& method, const Request& message, Life& life,
    const std::string& modulePath, std::function<bool()> isReady = [] { return true; }) {
    life.ask(method, message, uiManager().unlessLeft([=, waiting = showWaiting()](const Response& reply) {
        if (errorCodeOf(reply) == ErrorCode::IO_ERROR || !isReady())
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

void openSignIn(Life& life) {
    const auto isWeekKnown = [] { return signInHelper().getRestTime() > 0; };
    if (isWeekKnown())
        return uiManager().pushUi<SignInUI>();
    openAfter(rpc::getSigninInfo2Requeset, plainRequest(), life, std::string(SignInUI::modulePath),
              isWeekKnown);
}
