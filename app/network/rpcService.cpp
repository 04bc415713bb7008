#include "app/network/rpcService.h"

#include "app/boot/environment.h"
#include "app/network/replyCheck.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>
#include <google/protobuf/message.h>

#include <algorithm>

namespace {

constexpr double LONGEST_WAIT = 5; // seconds from the sending to the reply
constexpr int RETRIES = 3;         // further attempts to log in

bool hasServers() {
    return !environment().gsinfoIp.empty();
}

ErrorCode errorCodeIn(const google::protobuf::Message& reply) {
    const auto* const field = reply.GetDescriptor()->FindFieldByName("errorCode");
    return static_cast<ErrorCode>(reply.GetReflection()->GetInt32(reply, field));
}

} // namespace

RpcService::RpcService() {
    msgService.loginHandler = [this](bool isLogined) { onLogin(isLogined); };
    msgService.recvHandler = [this](const WireMessage& message) { onMessage(message); };
    msgService.lossHandler = [this] { onLoss(); };
}

void RpcService::init() {
    msgService.init();
    isLoggingIn = false;
    reconnectNums = 0;
    Calls ended = std::exchange(waiting, {});
    for (auto& [number, lost] : std::exchange(pending, {}))
        ended.push_back(std::move(lost.call));
    for (const Call& call : ended)
        fail(call);
}

void RpcService::logIn(std::function<void(bool)> callback) {
    if (standIn || msgService.isLogined())
        return callback(true);
    start({.method = {.name = "login"},
           .reply = std::make_shared<clientToServerMsg::PlainResponse>(),
           .callback = [callback = std::move(callback)](const Message& reply) {
               callback(errorCodeIn(reply) == ErrorCode::SUCCESS);
           }});
}

bool RpcService::start(Call call) {
    if (standIn) {
        call.request = call.make();
        standIn({call.method, call.request, call.reply, [this, call] { finish(call); }});
        return true;
    }
    if (!hasServers()) {
        refuse(std::move(call));
        return true;
    }
    if (call.make && call.reply && isOutstanding(call.method)) {
        logLine(fmt::format("还没有收到回应:{}", call.method.name));
        return false;
    }
    if (msgService.isLogined()) {
        send(std::move(call));
        return true;
    }
    logLine(fmt::format("{}{}", isLoggingIn ? "---正在登陆" : "---开始登陆", call.method.name));
    waiting.push_back(std::move(call));
    if (!std::exchange(isLoggingIn, true))
        msgService.login();
    return true;
}

void RpcService::refuse(Call call) {
    if (!call.reply)
        return;
    refused.push_back(std::move(call));
    refusing = engine().timers.nextFrame([this] {
        for (const Call& ended : std::exchange(refused, {}))
            fail(ended);
    });
}

bool RpcService::isOutstanding(const RpcName& method) const {
    const auto isSame = [&](const Call& call) { return call.method.requestMsgId == method.requestMsgId; };
    return std::ranges::any_of(waiting, isSame) ||
           std::ranges::any_of(pending, [&](const auto& entry) { return isSame(entry.second.call); });
}

void RpcService::send(Call call) {
    if (!call.make)
        return call.callback(*call.reply);
    call.request = call.make();
    const uint32_t number = call.reply ? ++lastNumber : 0;
    msgService.sendMsg(call.method.requestMsgId, number, *call.request);
    if (!call.reply)
        return;
    Timer timeout = engine().timers.after(LONGEST_WAIT, [this, number] {
        const Call late = std::move(pending.extract(number).mapped().call);
        logLine(fmt::format("请求服务器超时{}", late.method.name));
        fail(late);
    });
    pending.emplace(number, PendingCall{std::move(call), std::move(timeout)});
}

void RpcService::onLogin(bool isLogined) {
    if (!isLogined && reconnectNums < RETRIES) {
        logLine(fmt::format("---登陆失败 reconnectNums:{}", ++reconnectNums));
        return msgService.login();
    }
    isLoggingIn = false;
    reconnectNums = 0;
    for (Call& call : std::exchange(waiting, {}))
        if (isLogined) {
            guarded([&] { send(std::move(call)); });
        } else {
            logLine(fmt::format("---登陆失败msg:{}", call.method.name));
            fail(call);
        }
}

void RpcService::onMessage(const WireMessage& message) {
    if (const auto notify = notifyHandlers.find(message.id); notify != notifyHandlers.end()) {
        logLine(fmt::format("收到推送 {}", message.id));
        const NotifyHandler heard = notify->second; // a copy, since the handler may be replaced while it runs
        if (heard.message->ParseFromString(message.content) && settleReply(*heard.message).empty())
            heard.handler(*heard.message);
        return;
    }
    const auto call = pending.find(message.request);
    // The reply to a request that was given up earlier is ignored.
    if (call != pending.end() && call->second.call.method.responseMsgId() == message.id)
        onReply(std::move(pending.extract(call).mapped().call), message);
}

void RpcService::onReply(const Call& call, const WireMessage& message) {
    const std::string fault =
        call.reply->ParseFromString(message.content) ? settleReply(*call.reply) : "no such message";
    if (!fault.empty()) {
        logLine(fmt::format("An impossible reply to {}: {}", call.method.name, fault));
        return fail(call);
    }
    finish(call);
}

void RpcService::finish(const Call& call) const {
    const auto handler = modelHandlers.find(call.method.responseMsgId());
    if (handler != modelHandlers.end() && errorCodeIn(*call.reply) == ErrorCode::SUCCESS)
        guarded([&] { handler->second(*call.request, *call.reply); });
    call.callback(*call.reply);
}

void RpcService::onLoss() {
    for (const auto& [number, lost] : std::exchange(pending, {})) {
        logLine(fmt::format("---网络中途断开{}", lost.call.method.name));
        fail(lost.call);
    }
}

void RpcService::fail(const Call& call) {
    if (!call.reply)
        return;
    google::protobuf::Message& reply = *call.reply;
    reply.Clear();
    reply.GetReflection()->SetInt32(&reply, reply.GetDescriptor()->FindFieldByName("errorCode"),
                                    static_cast<int>(ErrorCode::IO_ERROR));
    guarded([&] { call.callback(reply); });
}
