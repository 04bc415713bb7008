/*
 * Pings the server and opens the window named by `modulePath` when that works, or shows a tip that
 * there is no network.
 */
#include "app/scenes/main/onlineWindow.h"

#include "app/network/rpcService.h"
#include "app/ui/uiManager.h"
#include "app/ui/utils.h"
#include "app/utils/commonUtil.h"
#include "app/utils/life.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

void openOnlineWindow(Life& life, const std::string& modulePath) {
    clientToServerMsg::PingRequest message;
    message.set_clienttime(engine().clock->seconds());
    life.request(rpc::ping, message, [modulePath](const clientToServerMsg::PlainResponse& reply) {
        // Only an IO error counts as offline; other error codes still open the window.
        if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
            showTextTip(getStr("noNetwork"));
        else
            uiManager().pushUi(modulePath);
    });
}
