// Some services are used by the whole program, and nobody wants to pass them around. Each is an ordinary
// object that is "current" while it lives. A test makes its own service; when the test ends, the one before
// is current again.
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

    // The current service, or null.
    static Service* current() { return instance; }
    // The current service, for code that can't do without it. Throws when there is none.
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
