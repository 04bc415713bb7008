// The phone's own services, which only its system can offer: the social login, advertising, payment, what the
// device is, ending and restarting the app, reports of crashes and of use.
//
// Most are methods that go by a name and take texts, numbers and one callback. Some answer before the call
// returns, some much later; all on the main thread. A port to a phone defines the methods with what its
// system offers. A desktop has plain stand-ins, and a test defines its own:
//     engine().phone.define("hasAds", [](const Phone::Call& call) { call.reply("true"); });
#pragma once

#include "engine/core/signal.h"
#include "engine/files/json.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class CrashReporter;
class UsageAnalytics;

class Phone {
public:
    using Answer = std::function<void(const std::string& text)>;

    // What a method was asked. A method that answers later keeps a copy.
    struct Call {
        std::vector<Json> arguments;
        Answer answer;

        // The argument at a place, counted from 0; empty when there is none.
        std::string text(size_t place) const;
        void reply(const std::string& text) const;
    };
    using Method = std::function<void(const Call&)>;

    Phone();
    ~Phone();

    // Takes the place of an earlier method of that name.
    void define(std::string name, Method method);

    // A method that this phone doesn't have does nothing but write a line to the log.
    void call(std::string_view name, std::vector<Json> arguments = {}, Answer answer = {}) const;

    // For methods that answer before the call returns: the answer, or nothing when none came in time.
    std::string ask(std::string_view name, std::vector<Json> arguments = {}) const;

    // The phone calls the game: the name of what it calls, and a text.
    Signal<const std::string&, const std::string&> callsGame;

    std::unique_ptr<CrashReporter> crashReporter;
    std::unique_ptr<UsageAnalytics> usageAnalytics;

private:
    std::map<std::string, Method, std::less<>> methods;
};
