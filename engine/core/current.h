// The few services that the whole program reaches without being handed them are ordinary objects that are
// "current" while they live. A test makes its own; when it ends, the one before is current again.
#pragma once

#include <utility>

template <typename Service>
class Current {
public:
    Current(const Current&) = delete;
    Current& operator=(const Current&) = delete;

    // The one that is alive, or nothing.
    static Service* current() { return instance; }

protected:
    Current() : previous(std::exchange(instance, static_cast<Service*>(this))) {}
    ~Current() { instance = previous; }

private:
    static inline constinit Service* instance = nullptr;
    Service* previous;
};
