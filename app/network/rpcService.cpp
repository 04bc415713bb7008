#include "app/network/rpcService.h"

#include "engine/engine.h"

ErrorCode errorCodeOf(const Json& reply) {
    return static_cast<ErrorCode>(reply["errorCode"].integer(static_cast<int>(ErrorCode::IO_ERROR)));
}

RpcCallback dropLate(const std::shared_ptr<void>& mark, std::string lateLine, RpcCallback callback) {
    return [owner = std::weak_ptr(mark), lateLine = std::move(lateLine),
            callback = std::move(callback)](const Json& reply) {
        if (owner.expired())
            logLine(lateLine);
        else
            callback(reply);
    };
}

void RpcService::registerModelHandler(std::string_view method, Callback handler) {
    modelHandlers.insert_or_assign(std::string(method), std::move(handler));
}

void RpcService::request(std::string_view method, const Json& message, Callback callback) {
    const auto answer = [this, alive = std::weak_ptr(life), method = std::string(method),
                         callback = std::move(callback)](const Json& reply) {
        if (alive.expired())
            return;
        const auto handler = modelHandlers.find(method);
        if (handler != modelHandlers.end() && errorCodeOf(reply) == ErrorCode::SUCCESS)
            guarded([&] { handler->second(reply); });
        callback(reply);
    };
    if (link)
        link(method, message, answer);
    else
        engine().timers.later(0, [answer] {
            answer(Json{{"errorCode", static_cast<int>(ErrorCode::IO_ERROR)}});
        });
}
