// A list of listeners for one kind of event.
//
// A listener is connected as long as the Connection exists that `connect` has returned. While a listener
// runs, it may disconnect itself or others (who then aren't called any more), connect new ones (who are
// called from the next time on), or destroy the signal.
#pragma once

#include "base/errors.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

// Keeps one listener connected until it is destroyed, or until `disconnect` is called.
class [[nodiscard]] Connection {
public:
    Connection() = default;
    explicit Connection(std::shared_ptr<void> heldListener) : listener(std::move(heldListener)) {}

    void disconnect() { listener.reset(); }

private:
    std::shared_ptr<void> listener;
};

template <typename... Arguments>
class Signal {
public:
    using Listener = std::function<void(Arguments...)>;

    Connection connect(Listener listener) {
        auto held = std::make_shared<Listener>(std::move(listener));
        state->listeners.push_back(held);
        return Connection(held);
    }

    bool isHeard() const {
        return std::ranges::any_of(state->listeners,
                                   [](const auto& listener) { return !listener.expired(); });
    }

    // Calls the listeners in the order in which they connected.
    void operator()(Arguments... arguments) const {
        const std::shared_ptr<State> kept = state;
        ++kept->depth;
        for (size_t i = 0, count = kept->listeners.size(); i < count; ++i)
            if (const auto listener = kept->listeners[i].lock())
                guarded([&] { (*listener)(arguments...); });
        if (--kept->depth == 0)
            std::erase_if(kept->listeners, [](const auto& listener) { return listener.expired(); });
    }

private:
    struct State {
        std::vector<std::weak_ptr<Listener>> listeners;
        int depth = 0; // how many calls are running; until all have ended, the list keeps its order
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};
