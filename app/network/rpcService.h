// The one door to the game's servers: a method and a message go out, a reply comes back.
//
//     clientToServerMsg::PingRequest message;
//     message.set_clienttime(engine().clock->seconds());
//     rpcService().request(rpc::ping, message, [](const clientToServerMsg::PlainResponse& reply) {
//         if (errorCodeOf(reply) == ErrorCode::IO_ERROR)
//             showTextTip(getStr("noNetwork"));
//     });
//
// The first call logs in; what is called meanwhile waits for it. Without an answer the reply says IO_ERROR
// and nothing else. Scenes and windows ask through their `life`, which ends with them.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/network/msgService.h"
#include "app/network/rpcDefine.h"
#include "base/current.h"

#include <map>
#include <string>
#include <type_traits>
#include <vector>

template <typename Response>
ErrorCode errorCodeOf(const Response& reply) {
    return static_cast<ErrorCode>(reply.errorcode());
}

class RpcService final : public Current<RpcService> {
    using Message = google::protobuf::Message;
    using MessagePtr = std::shared_ptr<Message>;

public:
    RpcService();

    // The player's data stand above the network, so they say here who logs in, and hear what comes of it.
    void setPlayer(decltype(MsgService::askPlayer) ask, decltype(MsgService::accountHandler) onAccount) {
        msgService.askPlayer = std::move(ask);
        msgService.accountHandler = std::move(onAccount);
    }

    // For another player: ends what is under way with IO_ERROR, and logs in anew at the next call.
    void init();

    // The callback runs once, and never inside this call. False: the request was dropped, since another one
    // of its method waits for its answer; then no callback comes.
    template <typename Request, typename Response>
    bool request(const RpcMethod<Request, Response>& method, const std::type_identity_t<Request>& message,
                 std::type_identity_t<std::function<void(const Response&)>> callback) {
        return requestFresh(
            method, [message] { return message; }, std::move(callback));
    }
    // For methods that have nothing to say.
    template <typename Request, typename Response>
    bool request(const RpcMethod<Request, Response>& method,
                 std::type_identity_t<std::function<void(const Response&)>> callback) {
        Request message;
        message.set_placeholder(1);
        return request(method, message, std::move(callback));
    }
    // The message is made when it really leaves, which can be seconds later, after a login.
    template <typename Request, typename Response>
    bool requestFresh(const RpcMethod<Request, Response>& method,
                      std::type_identity_t<std::function<Request()>> make,
                      std::type_identity_t<std::function<void(const Response&)>> callback) {
        return start(
            {.method = method,
             .make = [make = std::move(make)] { return std::make_shared<Request>(make()); },
             .reply = std::make_shared<Response>(),
             .callback = [callback = std::move(callback)](
                             const Message& reply) { callback(static_cast<const Response&>(reply)); }});
    }

    // Nothing comes back, and nobody hears when it is lost.
    template <typename Report>
    void report(const RpcReport<Report>& method, const std::type_identity_t<Report>& message) {
        start({.method = method, .make = [message] { return std::make_shared<Report>(message); }});
    }

    // Hears each successful reply of the method before the one who asked: the player's data change first.
    template <typename Request, typename Response>
    void
    registerModelHandler(const RpcMethod<Request, Response>& method,
                         std::type_identity_t<std::function<void(const Request&, const Response&)>> handler) {
        modelHandlers[method.responseMsgId()] = [handler = std::move(handler)](const Message& request,
                                                                               const Message& reply) {
            handler(static_cast<const Request&>(request), static_cast<const Response&>(reply));
        };
    }
    // Answers in the servers' place, for tests: fills the reply, and calls `answer` now or later.
    struct Question {
        RpcName method;
        MessagePtr request;
        MessagePtr reply; // nothing for a report
        std::function<void()> answer;
    };
    std::function<void(const Question&)> standIn;

    // Hears what the server sends unasked.
    template <typename Notice>
    void registerNotifyHandler(const RpcNotify<Notice>& notify,
                               std::type_identity_t<std::function<void(const Notice&)>> handler) {
        notifyHandlers[notify.requestMsgId] = {std::make_shared<Notice>(),
                                               [handler = std::move(handler)](const Message& message) {
                                                   handler(static_cast<const Notice&>(message));
                                               }};
    }

private:
    struct Call {
        RpcName method;
        std::function<MessagePtr()> make;
        MessagePtr reply; // to be filled; a report has none
        std::function<void(const Message&)> callback;

        MessagePtr request; // as it was sent
    };
    struct PendingCall {
        Call call;
        Timer timeout;
    };
    struct NotifyHandler {
        MessagePtr message; // to be filled
        std::function<void(const Message&)> handler;
    };
    using Calls = std::vector<Call>;

    bool start(Call call); // false: it is dropped
    void refuse(Call call);
    bool isOutstanding(const RpcName& method) const;
    void send(Call call);
    void onLogin(bool isLogined);
    void onMessage(const WireMessage& message);
    void onReply(const Call& call, const WireMessage& message);
    void finish(const Call& call) const;
    void onLoss();
    static void fail(const Call& call);

    MsgService msgService;
    std::map<uint32_t, PendingCall> pending; // by the request's number
    Calls waiting;                           // for the login, in their order
    uint32_t lastNumber = 0;
    Calls refused; // as there is no server; they end on the next frame
    Timer refusing;
    int reconnectNums = 0; // failed logins in a row
    bool isLoggingIn = false;
    std::map<uint32_t, std::function<void(const Message&, const Message&)>>
        modelHandlers;                                // by the reply's id
    std::map<uint32_t, NotifyHandler> notifyHandlers; // by its id
};

inline RpcService& rpcService() {
    return RpcService::alive();
}
