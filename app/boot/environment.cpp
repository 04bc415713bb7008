/*
 * Gathers the settings once, in the constructor. One file forms the base, either the developer's
 * or the packaged one, and on a desktop a variable can then replace single names in it. The
 * members are filled last, from the merged JSON, so they need not know where a value came from.
 */
#include "app/boot/environment.h"

#include "engine/engine.h"

#include <cstdlib>

namespace {

#ifdef NDEBUG
constexpr bool IS_DEVELOPMENT_BUILD = false;
#else
constexpr bool IS_DEVELOPMENT_BUILD = true;
#endif

} // namespace

Files::Path developersFile(SystemKind system, bool isDevelopmentBuild) {
    switch (system) {
    case SystemKind::ANDROID:
        // Any other app can put a file there and so send players to its own servers: only development builds
        // read it.
        return isDevelopmentBuild ? "/sdcard/dravo/env.json" : "";
    case SystemKind::IOS:
        return {};
    default:
        return engine().files.writable / "env.json";
    }
}

Environment::Environment() {
    const Files& files = engine().files;
    Json settings;
    if (const Files::Path own = developersFile(engine().system, IS_DEVELOPMENT_BUILD);
        !own.empty() && files.exists(own)) {
        settings = readJson(files, own);
        if (!settings.isObject())
            logLine(own.string() + " holds no settings; the packaged ones are used");
    }
    // True when there was no developer's file, or when it held no JSON object. The two files are
    // not mixed: names that a developer's file lacks aren't filled in from the packaged one.
    if (!settings.isObject())
        settings = readJson(files, "version/env.json");

    const bool isDesktop = engine().system == SystemKind::WINDOWS || engine().system == SystemKind::OTHER;
    if (const char* const given = isDesktop ? std::getenv("QUORVELLA_ENV") : nullptr) {
        const Json own = parseJson(given).value;
        // Replaces name by name: {"gsinfoPort": 6000} changes the port and leaves gsinfoIp as the
        // file had it.
        for (const auto& [name, value] : own.members())
            settings.set(name, value);
    }

    assetsServer = settings["assetsServer"].text();
    if (!assetsServer.empty() && !assetsServer.ends_with('/'))
        assetsServer += '/'; // a game that looks in the wrong place can't get a better address by an update
    verifyUrl = settings["verifyUrl"].text();
    verifyPort = settings["verifyPort"];
    fakeMobileCode = settings["fakeMobileCode"].text();
    gsinfoIp = settings["gsinfoIp"].text();
    gsinfoPort = settings["gsinfoPort"].integer();
    // Hands in the member's initial value, 5810, as the fallback.
    gcExternalWebPort = settings["gcExternalWebPort"].integer(gcExternalWebPort);
    bulletinUrl = settings["bulletinUrl"].text();
    payCallbackUrl = settings["payCallbackUrl"].text();
    showFps = settings["showFps"].boolean();
}
