// A list of listeners for one kind of notice.
//
// A listener lives as long as the Connection that `connect` returned. While it runs it may disconnect itself
// or others (who then hear nothing more), connect new ones (who hear the next notice), or destroy the signal.
#pragma once

#include "base/errors.h"

#include <functional>
#include <memory>
#include <utility>
#include <vector>

// Keeps one listener connected, until it is let go or `disconnect` is called.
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
        int depth = 0; // notices under way; the list keeps its places until the outermost has ended
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};
