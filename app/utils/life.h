// What a screen has under way, and what may still come to it: event handlers, timers, delayed calls, answers
// of the server. Every scene and every window has one as its member `life`; all of it ends with the owner.
//
//     life.on(eventType::mail_change, [this] { showBadge(); });
//     life.request("getMail", Json(), [this](const Json& reply) { showMail(reply); });
//     counting = life.createTimer(1, [this](double) { countDown(); });
#pragma once

#include "app/event/eventBus.h"
#include "engine/core/timers.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

class Json;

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

    // Asks the server. The callback hears the reply.
    void request(std::string_view method, const Json& message,
                 std::function<void(const Json& reply)> callback);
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
