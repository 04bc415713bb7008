/*
 * Defines the phone's methods by name with fixed answers, log lines or small actions. Some answer
 * within the call; others post their answer to the main queue, so the caller gets it after the
 * call has returned. The methods outlive this function and therefore copy what they need, but they
 * refer to the store and the queue, which must exist as long as they can be called.
 */
#include "engine/phone/desktop.h"

#include "base/log.h"
#include "engine/core/mainQueue.h"
#include "engine/files/store.h"
#include "engine/phone/phone.h"

#include <SDL_platform.h>

#include <cstdlib>
#include <random>

#include <unistd.h>

namespace {

// Registered to run at the very end of the program.
void startAgain() {
    // This link leads to the running program, wherever it was started from. The new process gets
    // the same process id but none of the earlier arguments. If execv fails, it returns and the
    // program simply ends.
    std::string program = "/proc/self/exe";
    char* const arguments[] = {program.data(), nullptr};
    ::execv(program.c_str(), arguments);
}

// Draws 16 hexadecimal digits on the first call and stores them, so later calls return the same
// id.
std::string deviceId(Store& store) {
    if (!store.has("deviceId")) {
        std::random_device device;
        std::string id = "desktop-";
        for (int i = 0; i < 16; ++i)
            id += "0123456789abcdef"[device() % 16];
        store.set("deviceId", id);
    }
    return store["deviceId"].text();
}

} // namespace

void defineDesktopMethods(Phone& phone, Store& deviceStore, MainQueue& mainQueue,
                          const std::function<void()>& quit) {
    const auto answers = [&](const char* name, const std::string& text) {
        phone.define(name, [text](const Phone::Call& call) { call.reply(text); });
    };
    const auto answersLater = [&](const char* name, const std::string& text) {
        phone.define(name, [text, &mainQueue](const Phone::Call& call) {
            // Copies the call, because the original is gone by the time the queue runs this.
            mainQueue.post([call, text] { call.reply(text); });
        });
    };
    const auto logs = [&](const char* name) {
        // Keeps only the pointer to the name, so `logs` must be given literals.
        phone.define(name, [name](const Phone::Call& call) {
            logLine(std::string("Phone: ") + name + " " + writeJson(call.arguments));
        });
    };

    phone.define("exitGame", [quit](const Phone::Call&) { quit(); });
    phone.define("restartApplication", [quit](const Phone::Call&) {
        // Registered before quitting, so the new start comes only after the normal shutdown.
        std::atexit(startAgain);
        quit();
    });

    phone.define("getDevicesID",
                 [&deviceStore](const Phone::Call& call) { call.reply(deviceId(deviceStore)); });
    answers("getDeviceInfo", writeJson(Json{{"model", SDL_GetPlatform()}, {"sdk", "0"}}));
    answers("getDeviceIccid", "");
    answersLater("registerNetworkStatusHandler",
                 writeJson(Json{{"type", 1}, {"typeName", "WIFI"}, {"subtype", 0}, {"subtypeName", ""}}));

    answers("getRuntimeFeature", "{}");
    answers("getRuntimeVersion", "desktop");
    answers("getPlatformConfig", "0");
    for (const char* name : {"fendoSetAppVersion", "onLogicInitFinished", "initSku", "adsSetLevel"})
        logs(name);

    // There is no login service, no advertising and no payment.
    answersLater("login", writeJson(Json{{"result", 0}}));
    answers("hasAds", "false");
    answersLater("showAds", "onAdClosed");
    for (const char* name : {"logout", "hideAds", "pay", "doBilling", "MiGuDoBilling"})
        logs(name);
}
