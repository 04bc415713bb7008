// Services that only the phone's system can offer: social login, advertising, payment, facts about the
// device, ending and restarting the app, and reports of crashes and usage.
//
// Most of them are methods with a name, which take texts, numbers and one callback. Some answer before the
// call returns, others much later, but always on the main thread. A port to a phone defines these methods
// with the services of its system. On a desktop there are simple replacements, and a test defines its own:
//     engine().phone.define("hasAds", [](const Phone::Call& call) { call.reply("true"); });
//
// The device code ("getDevicesID") is the account of whoever plays without a social login. It must belong to
// this phone alone, and stay the same. A phone that doesn't know it answers with an empty text, never with
// one such as "unknown", which others would answer, too.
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

    // One call of a method. A method that answers later keeps a copy of this.
    struct Call {
        std::vector<Json> arguments;
        Answer answer;

        // The argument with this index; empty when there is none.
        std::string text(size_t place) const;
        void reply(const std::string& text) const;
    };
    using Method = std::function<void(const Call&)>;

    Phone();
    ~Phone();

    // Replaces an earlier method with the same name.
    void define(std::string name, Method method);

    // When the phone doesn't have this method, that is logged, and nothing else happens.
    void call(std::string_view name, std::vector<Json> arguments = {}, Answer answer = {}) const;

    // For methods that answer before the call returns. Returns an empty text when they don't.
    std::string ask(std::string_view name, std::vector<Json> arguments = {}) const;

    // Emitted when the phone calls the game, with the name of a function and a text.
    Signal<const std::string&, const std::string&> callsGame;

    std::unique_ptr<CrashReporter> crashReporter;
    std::unique_ptr<UsageAnalytics> usageAnalytics;

private:
    std::map<std::string, Method, std::less<>> methods;
};
