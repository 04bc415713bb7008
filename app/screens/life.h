// All that a screen has under way: event handlers, timers, delayed calls and answers of the server that it
// still waits for. Every scene and every window has one as its member `life`, and all of it ends with that
// scene or window.
//
//     life.on(eventType::mail_change, [this] { showBadge(); });
//     life.ask(rpc::getMailRequest, plainRequest(), [this](const GetMailResponse& reply) { show(reply); });
//     life.act(button, rpc::procMailRequest, message, [this](const ProcMailResponse& reply) { … });
//     counting = life.createTimer(1, [this](double) { countDown(); });
#pragma once

#include "app/event/eventBus.h"
#include "app/screens/utils.h"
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
    // The text is logged, behind the method's name, when an answer comes too late.
    explicit Life(std::string lateAnswerLine);
    Life(const Life&) = delete;

    template <typename Payload, typename Callback>
    void on(const EventType<Payload>& event, Callback callback) {
        events.bind(event, std::move(callback));
    }

    // Calls back every `interval` seconds, or every frame when it is 0. The timer stops when the returned
    // handle is destroyed.
    [[nodiscard]] Timer createTimer(double interval, Timers::Tick callback);
    void delayCall(double delay, std::function<void()> callback);

    // There are two ways to the servers. Callers include app/network/rpcService.h.
    //
    // `ask` is for what only reads. While an earlier question of the same method is unanswered, this one
    // waits, and is asked after it.
    template <typename Request, typename Response, typename Service = RpcService>
    void ask(const RpcMethod<Request, Response>& method, const std::type_identity_t<Request>& message,
             std::type_identity_t<std::function<void(const Response&)>> callback) {
        Service::alive().ask(method, message, whileHeard(method, std::move(callback)),
                             [open = std::weak_ptr(openMark)] { return !open.expired(); });
    }
    // `act` is for a button that does something. It takes no taps until the answer is there, and a star turns
    // on it when that takes long. What the player has asked for is done even if the screen ends before.
    template <typename Request, typename Response, typename Service = RpcService>
    void act(Control& button, const RpcMethod<Request, Response>& method,
             const std::type_identity_t<Request>& message,
             std::type_identity_t<std::function<void(const Response&)>> callback) {
        Service::alive().act(method, message,
                             [waiting = showWaiting(button), heard = whileHeard(method, std::move(callback))](
                                 const Response& reply) { heard(reply); });
    }
    // Wraps a callback so that it does nothing once the screen has ended, and returns false or another empty
    // value. For answers that don't come from the server.
    template <typename Callback>
    auto whileOpen(Callback callback) const {
        return [open = std::weak_ptr(openMark), callback = std::move(callback)](const auto&... arguments) {
            using Result = decltype(callback(arguments...));
            return open.expired() ? Result() : callback(arguments...);
        };
    }

    // From now on, answers are ignored. A window calls this when it begins to close, while its timers and
    // event handlers go on until it is gone.
    void refuseAnswers() { openMark.reset(); }
    void stopAllTimers() { timers.stopAll(); } // delayed calls aren't stopped
    void end();

private:
    template <typename Request, typename Response>
    std::function<void(const Response&)> whileHeard(const RpcMethod<Request, Response>& method,
                                                    std::function<void(const Response&)> callback) const {
        return [open = std::weak_ptr(openMark), callback = std::move(callback),
                line = "收到消息" + std::string(method.name) + lateLine](const Response& reply) {
            if (open.expired())
                logLine(line);
            else
                callback(reply);
        };
    }

    const std::string lateLine;
    EventBindings events{eventBus()};
    Timers timers, delays;
    Timer advancing;
    std::shared_ptr<void> openMark = std::make_shared<char>();
};
