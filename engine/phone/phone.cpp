/*
 * Finds methods by name and runs them with their arguments and callback. Both the method and the
 * answer run inside guarded(), and a method may answer during the call, later or not at all.
 */
#include "engine/phone/phone.h"

#include "base/log.h"
#include "engine/phone/reports.h"

std::string Phone::Call::text(size_t place) const {
    return place < arguments.size() ? arguments[place].text() : "";
}

void Phone::Call::reply(const std::string& text) const {
    // Callers may leave out the callback, and calling an empty std::function would throw.
    if (answer)
        guarded([&] { answer(text); });
}

Phone::Phone()
    : crashReporter(std::make_unique<CrashReporter>()),
      usageAnalytics(std::make_unique<UsageAnalytics>()) {}

Phone::~Phone() = default;

void Phone::define(std::string name, Method method) {
    methods.insert_or_assign(std::move(name), std::move(method));
}

void Phone::call(std::string_view name, std::vector<Json> arguments, Answer answer) const {
    const auto found = methods.find(name);
    if (found == methods.end()) {
        logLine("This phone has no method " + std::string(name));
        return;
    }
    const Method method = found->second; // a copy, since the call may define the method anew
    // This Call lives only until the method returns, hence the copy that later answers need.
    guarded([&] { method({std::move(arguments), std::move(answer)}); });
}

std::string Phone::ask(std::string_view name, std::vector<Json> arguments) const {
    // Shared, since the answer may come after this function has returned.
    const auto answer = std::make_shared<std::string>();
    // A late answer lands in the shared text, which nobody reads any more.
    call(name, std::move(arguments), [answer](const std::string& text) { *answer = text; });
    return *answer;
}
