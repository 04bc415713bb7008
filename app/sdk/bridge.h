// The app's native side on the phone, as the game asks for it: methods that go by a name and take texts,
// numbers and one callback.
//
// They exist on Android only. Elsewhere nothing is called and every question stays unanswered, so whoever
// asks has a way of its own for that.
#pragma once

#include "base/current.h"
#include "engine/files/json.h"
#include "engine/phone/phone.h"

#include <string>
#include <string_view>
#include <vector>

class Bridge final : public Current<Bridge> {
public:
    bool isAndroid() const;

    void call(std::string_view method, std::vector<Json> arguments = {}, Phone::Answer answer = {}) const;
    // For a method that answers before the call returns; "" when it doesn't.
    std::string ask(std::string_view method, std::vector<Json> arguments = {}) const;

    // These two also work on a desktop.
    void exitGame() const;
    void restartApplication() const;

    // Whether the native side has a feature, such as "fendo" for crash reports.
    bool hasFeature(std::string_view flag) const;
    void askFeatures();

    // Of the native shell; "unknown" until it has answered.
    const std::string& runtimeVersion() const { return version; }
    void askRuntimeVersion();

private:
    Json runtimeFeature;
    std::string version = "unknown";
};
inline Bridge& bridge() {
    return Bridge::alive();
}
