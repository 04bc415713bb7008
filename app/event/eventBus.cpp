#include "app/event/eventBus.h"

#include "base/errors.h"

#include <algorithm>

// While handlers are being called, a removed one leaves an empty entry. Otherwise the next one would move
// into its place and be passed over.
struct EventBus::List {
    std::vector<Handler> handlers;
    int walks = 0;
};

namespace {

struct WalkCount {
    explicit WalkCount(int& countOfWalks) : walks(countOfWalks) { ++walks; }
    ~WalkCount() { --walks; }
    int& walks;
};

} // namespace

EventBus::EventBus() : lists(static_cast<size_t>(eventType::Id::END)) {
    for (auto& list : lists)
        list = std::make_shared<List>();
}

EventBus::~EventBus() = default;

void EventBus::add(int eventId, Handler handler) {
    auto& handlers = lists.at(eventId)->handlers;
    const bool isKnown = std::any_of(handlers.begin(), handlers.end(), [&](const Handler& other) {
        return other.identity == handler.identity;
    });
    require(!isKnown, std::to_string(eventId) + " event has been registered!");
    handlers.push_back(std::move(handler));
}

void EventBus::remove(int eventId, const void* identity) {
    List& list = *lists.at(eventId);
    const auto found = std::find_if(list.handlers.begin(), list.handlers.end(),
                                    [=](const Handler& handler) { return handler.identity == identity; });
    require(found != list.handlers.end(), std::to_string(eventId) + " event hasn't been registered!");
    if (list.walks > 0)
        *found = {};
    else
        list.handlers.erase(found);
}

void EventBus::walk(int eventId, const void* payload) {
    // Keeps the list alive, since a handler may end the whole game.
    const std::shared_ptr<List> list = lists.at(eventId);
    {
        const WalkCount count(list->walks);
        for (size_t i = 0; i < list->handlers.size(); ++i)
            if (const auto call = list->handlers[i].call)
                call(payload);
    }
    if (list->walks == 0)
        std::erase_if(list->handlers, [](const Handler& handler) { return !handler.identity; });
}
