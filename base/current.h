// The few services that the whole program reaches without being handed them are ordinary objects that are
// "current" while they live. A test makes its own; when it ends, the one before is current again.
#pragma once

#include <stdexcept>
#include <string>
#include <typeinfo>
#include <utility>

template <typename Service>
class Current {
public:
    Current(const Current&) = delete;
    Current& operator=(const Current&) = delete;

    // The one that is alive, or null.
    static Service* current() { return instance; }
    // The same for those who can't do without it.
    static Service& alive() {
        if (!instance)
            throw std::logic_error(std::string("There is no ") + typeid(Service).name());
        return *instance;
    }

protected:
    Current() : previous(std::exchange(instance, static_cast<Service*>(this))) {}
    ~Current() { instance = previous; }

private:
    static inline constinit Service* instance = nullptr;
    Service* previous;
};
