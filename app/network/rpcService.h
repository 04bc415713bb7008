// The one door to the game's servers: a method's name and a message go out, a reply comes back.
#pragma once

#include "base/current.h"
#include "engine/files/json.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

// In `errorCode` of every reply.
enum class ErrorCode {
    IO_ERROR = -1, // no answer; made on this side
    SUCCESS = 0,
    UPDATE_ALREADY_RECEIVED = 601,
};
ErrorCode errorCodeOf(const Json& reply);

using RpcCallback = std::function<void(const Json& reply)>;
// The same call while the owner's mark lives; afterwards only a line in the log.
RpcCallback dropLate(const std::shared_ptr<void>& mark, std::string lateLine, RpcCallback callback);

class RpcService final : public Current<RpcService> {
public:
    using Callback = RpcCallback;

    // The callback runs once, and never inside this call; only when the game ends before, it doesn't.
    void request(std::string_view method, const Json& message, Callback callback);
    // Hears each successful reply of the method before the one who asked: the player's data change first.
    void registerModelHandler(std::string_view method, Callback handler);

    // How messages travel. Without a link each request ends as it does without a network.
    std::function<void(std::string_view method, const Json& message, Callback callback)> link;

private:
    std::map<std::string, Callback, std::less<>> modelHandlers;
    std::shared_ptr<void> life = std::make_shared<char>(); // for answers that come too late
};
inline RpcService& rpcService() {
    return RpcService::alive();
}
