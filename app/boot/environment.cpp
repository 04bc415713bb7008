#include "app/boot/environment.h"

#include "engine/engine.h"

namespace {

// Empty where nobody can put one.
Files::Path ownFile() {
    switch (engine().system) {
    case SystemKind::ANDROID:
        return "/sdcard/dravo/env.json";
    case SystemKind::IOS:
        return {};
    default:
        return engine().files.writable / "env.json";
    }
}

} // namespace

Environment::Environment() {
    const Files& files = engine().files;
    Json settings;
    if (const Files::Path own = ownFile(); !own.empty() && files.exists(own)) {
        settings = readJson(files, own);
        if (!settings.isObject())
            logLine(own.string() + " holds no settings; the packaged ones are used");
    }
    if (!settings.isObject())
        settings = readJson(files, "version/env.json");

    assetsServer = settings["assetsServer"].text();
    verifyUrl = settings["verifyUrl"].text();
    verifyPort = settings["verifyPort"];
    fakeMobileCode = settings["fakeMobileCode"].text();
    gsinfoIp = settings["gsinfoIp"].text();
    gsinfoPort = settings["gsinfoPort"].integer();
    gcExternalWebPort = settings["gcExternalWebPort"].integer(gcExternalWebPort);
    bulletinUrl = settings["bulletinUrl"].text();
    payCallbackUrl = settings["payCallbackUrl"].text();
    showFps = settings["showFps"].boolean();
}
