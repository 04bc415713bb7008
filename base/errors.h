// What becomes of an error: it is reported with its stack, and the game goes on.
//
// The loop runs every callback of the game through `guarded`. An exception that leaves one callback reaches
// the error hook of the running Engine, and the next callback has its turn.
#pragma once

#include "base/current.h"

#include <functional>
#include <string>
#include <string_view>

struct ErrorReport {
    std::string message;
    std::string stack; // one call a line, the innermost first
};

// Hears of errors while it lives. Without one, or without a hook, they go to the log.
class Errors final : public Current<Errors> {
public:
    using Hook = std::function<void(const ErrorReport&)>;

    Hook hook;
};

// Reports the exception that is being handled. For the rare place that can't use `guarded`.
void reportCurrentException();

template <typename Callback>
void guarded(Callback&& callback) {
    try {
        callback();
    } catch (...) {
        reportCurrentException();
    }
}

// A promise in the code that must hold. Throws std::logic_error with the message when it doesn't.
void require(bool condition, std::string_view message);
