// Carries named notices between parts of the game that don't know each other. Delivery is synchronous:
// `dispatch` returns after every handler has run.
//
// A scene, a window or any other object binds its handlers through EventBindings, which ends them with the
// object:
//
//     bindings.bind(eventType::goto_city, [this](int mapId) { goTo(mapId); });
#pragma once

#include "app/event/eventType.h"
#include "base/current.h"

#include <functional>
#include <memory>
#include <utility>
#include <vector>

template <typename Payload>
using EventHandler = std::shared_ptr<const std::function<void(const Payload&)>>;

class EventBus final : public Current<EventBus> {
public:
    EventBus();
    ~EventBus();

    // Adding the same handler twice for one event throws, as does removing one that isn't there: both are
    // mistakes in the code.
    template <typename Payload>
    void addEventHandler(const EventType<Payload>& event, const EventHandler<Payload>& handler) {
        add(event.id, {handler.get(), [handler](const void* payload) {
                           (*handler)(*static_cast<const Payload*>(payload));
                       }});
    }

    template <typename Payload>
    void removeEventHandler(const EventType<Payload>& event, const EventHandler<Payload>& handler) {
        remove(event.id, handler.get());
    }

    // Calls the handlers in the order in which they were added. One added meanwhile is called too, one
    // removed meanwhile isn't. When a handler throws, the later ones aren't called and the exception reaches
    // the caller.
    template <typename Payload>
    void dispatch(const EventType<Payload>& event, const Payload& payload) {
        walk(event.id, &payload);
    }
    void dispatch(const EventType<NoPayload>& event) { dispatch(event, NoPayload()); }

private:
    struct Handler {
        const void* identity;
        std::function<void(const void* payload)> call;
    };
    struct List;

    void add(int eventId, Handler handler);
    void remove(int eventId, const void* identity);
    void walk(int eventId, const void* payload);

    std::vector<std::shared_ptr<List>> lists; // index: event id
};
inline EventBus& eventBus() {
    return EventBus::alive();
}

// The handlers of one object. They end with it, or with `unbindAll`.
class EventBindings {
public:
    explicit EventBindings(EventBus& eventBus) : bus(eventBus) {}
    ~EventBindings() { unbindAll(); }
    EventBindings(const EventBindings&) = delete;

    template <typename Payload, typename Callback>
    void bind(const EventType<Payload>& event, Callback callback) {
        auto handler = std::make_shared<const std::function<void(const Payload&)>>(
            [callback = std::move(callback)](const Payload& payload) {
                if constexpr (std::is_invocable_v<Callback, const Payload&>)
                    callback(payload);
                else
                    callback();
            });
        bus.addEventHandler(event, handler);
        unbind.push_back([this, event, handler] { bus.removeEventHandler(event, handler); });
    }

    void unbindAll() {
        for (const auto& remove : std::exchange(unbind, {}))
            remove();
    }

private:
    EventBus& bus;
    std::vector<std::function<void()>> unbind;
};
