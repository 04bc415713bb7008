/*
 * Passes calls and questions on to the phone's own side, on Android only, except that ending and
 * restarting the app also work on one further kind of system. Features and version are asked for
 * once and kept, so `hasFeature` answers from memory and needs `askFeatures` before it.
 */
#include "app/sdk/bridge.h"

#include "base/log.h"
#include "engine/engine.h"

namespace {

// On other systems an app can't end itself, and the player has to do it.
void callWherePossible(std::string_view method) {
    if (engine().system == SystemKind::ANDROID || engine().system == SystemKind::OTHER)
        engine().phone.call(method);
}

} // namespace

bool Bridge::isAndroid() const {
    return engine().system == SystemKind::ANDROID;
}

// Elsewhere than on Android, `answer` is dropped uncalled, so nothing may depend on it there.
void Bridge::call(std::string_view method, std::vector<Json> arguments, Phone::Answer answer) const {
    if (isAndroid())
        engine().phone.call(method, std::move(arguments), std::move(answer));
}

std::string Bridge::ask(std::string_view method, std::vector<Json> arguments) const {
    return isAndroid() ? engine().phone.ask(method, std::move(arguments)) : "";
}

void Bridge::endApp() const {
    callWherePossible("exitGame");
}

void Bridge::restartApplication() const {
    callWherePossible("restartApplication");
}

bool Bridge::hasFeature(std::string_view flag) const {
    const Json& value = runtimeFeature[flag];
    // A flag needn't be true to count: a text or an object will do.
    return !value.isNull() && value != Json(false);
}

void Bridge::askFeatures() {
    runtimeFeature = {};
    if (!isAndroid())
        return;
    const std::string answer = ask("getRuntimeFeature");
    logLine("runtimeFeature " + answer);
    runtimeFeature = parseJson(answer).value;
}

void Bridge::askRuntimeVersion() {
    // An empty answer, as on other systems, leaves the former version in place.
    if (const std::string answer = ask("getRuntimeVersion"); !answer.empty())
        version = answer;
    logLine("runtimeVersion " + version);
}
