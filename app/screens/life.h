// What a screen has under way, and what may still come to it: event handlers, timers, delayed calls, answers
// of the server. Every scene and every window has one as its member `life`; all of it ends with the owner.
//
//     life.on(eventType::mail_change, [this] { showBadge(); });
//     life.request(rpc::getMailRequest, message, [this](const GetMailResponse& reply) { showMail(reply); });
//     counting = life.createTimer(1, [this](double) { countDown(); });
#pragma once

#include "app/event/eventBus.h"
#include "base/log.h"
#include "engine/core/timers.h"

#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

class RpcService;
template <typename Request, typename Response>
struct RpcMethod;

class Life {
public:
    // What the log says of an answer that comes too late, behind the name of its method.
    explicit Life(std::string lateAnswerLine);
    Life(const Life&) = delete;

    template <typename Payload, typename Callback>
    void on(const EventType<Payload>& event, Callback callback) {
        events.bind(event, std::move(callback));
    }

    // Calls back every `interval` seconds, 0 is every frame, until the handle is let go.
    [[nodiscard]] Timer createTimer(double interval, Timers::Tick callback);
    void delayCall(double delay, std::function<void()> callback);

    // Asks the server. The callback hears the reply. False: an earlier question of this kind still waits for
    // its answer, and this one is dropped. Who calls this includes app/network/rpcService.h.
    template <typename Request, typename Response, typename Service = RpcService>
    bool request(const RpcMethod<Request, Response>& method, const std::type_identity_t<Request>& message,
                 std::type_identity_t<std::function<void(const Response&)>> callback) {
        return Service::alive().request(
            method, message,
            [open = std::weak_ptr(openMark), callback = std::move(callback),
             line = "收到消息" + std::string(method.name) + lateLine](const Response& reply) {
                if (open.expired())
                    logLine(line);
                else
                    callback(reply);
            });
    }
    // For other answers that may come too late: the same call, which then does nothing.
    template <typename Callback>
    auto whileOpen(Callback callback) const {
        return [open = std::weak_ptr(openMark), callback = std::move(callback)](const auto&... arguments) {
            if (!open.expired())
                callback(arguments...);
        };
    }

    // A window that begins to go wants no answers any more, though the rest goes on until it is gone.
    void refuseAnswers() { openMark.reset(); }
    void stopAllTimers() { timers.stopAll(); } // delayed calls go on
    void end();

private:
    const std::string lateLine;
    EventBindings events{eventBus()};
    Timers timers, delays;
    Timer advancing;
    std::shared_ptr<void> openMark = std::make_shared<char>();
};
