#include "app/ui/onlineWindow.h"

#include "app/network/rpcService.h"
#include "app/screens/life.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/utils/commonUtil.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

void openOnlineWindow(Life& life, const std::string& modulePath) {
    clientToServerMsg::PingRequest message;
    message.set_clienttime(engine().clock->seconds());
    const auto waiting = showWaiting();
    life.request(rpc::ping, message, [modulePath, waiting](const clientToServerMsg::PlainResponse& reply) {
        if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
            showTextTip(getStr("noNetwork"));
        else
            uiManager().pushUi(modulePath);
    });
}
