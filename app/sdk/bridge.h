// Calls the app's native side on the phone: methods that have a name and take texts, numbers and one
// callback.
//
// They exist on Android only. Elsewhere nothing is called and no answer comes, so callers must handle that
// case.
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
    // For methods that answer at once. Returns an empty text when there is no answer.
    std::string ask(std::string_view method, std::vector<Json> arguments = {}) const;

    // This and the next one also work on a desktop.
    void endApp() const;
    void restartApplication() const;

    // Whether the native side has a certain feature, such as "fendo" for crash reports.
    bool hasFeature(std::string_view flag) const;
    void askFeatures();

    // The version of the native app; "unknown" until it has answered.
    const std::string& runtimeVersion() const { return version; }
    void askRuntimeVersion();

private:
    Json runtimeFeature;
    std::string version = "unknown";
};
inline Bridge& bridge() {
    return Bridge::alive();
}
