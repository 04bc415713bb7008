// What happens to an error: it is reported with its stack, and the game goes on.
//
// The game's loop runs every callback through `guarded`. An exception that leaves a callback is passed to the
// error hook of the running Engine, and then the next callback runs.
#pragma once

#include "base/current.h"

#include <functional>
#include <string>
#include <string_view>

struct ErrorReport {
    std::string message;
    std::string stack; // one call a line, the innermost first
};

// Receives errors while it exists. Without such an object, or without a hook, errors are written to the log.
class Errors final : public Current<Errors> {
public:
    using Hook = std::function<void(const ErrorReport&)>;

    Hook hook;
};

// The exception that is being handled.
ErrorReport describeCurrentException();

// Reports the exception that is being handled. For the few places that can't use `guarded`.
void reportCurrentException();

template <typename Callback>
void guarded(Callback&& callback) {
    try {
        callback();
    } catch (...) {
        reportCurrentException();
    }
}

// Checks something that must always be true unless the code has a mistake. Throws std::logic_error otherwise.
void require(bool condition, std::string_view message);
