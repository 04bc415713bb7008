/*
 * Takes the game from launch to the login scene and sets the hook for errors. The features are
 * asked for first, because the steps after that and the hook itself depend on `hasFeature`. An
 * error goes to the log in any case, and to the crash reporter only on Android with "fendo".
 */
#include "app/startUp.h"

#include "app/boot/bootloader.h"
#include "app/fendo/tags.h"
#include "app/models/account/accountInfo.h"
#include "app/models/account/playerInfo.h"
#include "app/models/levels/levelInfo.h"
#include "app/scenes/login/loginScene.h"
#include "app/screens/sceneManager.h"
#include "app/sdk/bridge.h"
#include "engine/engine.h"
#include "engine/phone/reports.h"

namespace {

void tellWhoPlays(CrashReporter& reporter) {
    // An error can come before there is a player; the report then goes out without these values.
    if (!PlayerInfo::current())
        return;
    const PlayerRecord& player = playerInfo().record;
    reporter.setUserId(std::to_string(accountInfo().getAccountId()));
    const std::pair<const char*, int> values[] = {
        {"gold", player.gold},
        {"silver", player.silver},
        {"strength", player.strength},
        {"maxPassedLevelId", levelInfo().getMaxPassedLevelId()},
        {"totalStar", levelInfo().getTotalStar()},
    };
    for (const auto& [name, value] : values)
        reporter.setUserValue(name, std::to_string(value));
}

void reportError(const ErrorReport& error) {
    const std::string text = error.message + "\n" + error.stack;
    logLine(text);
    // The order matters: `bridge()` may be used only once `Bridge::current()` has shown that there
    // is one.
    if (!Bridge::current() || !bridge().isAndroid() || !bridge().hasFeature("fendo"))
        return;
    CrashReporter& reporter = *engine().phone.crashReporter;
    tellWhoPlays(reporter);
    reporter.reportScriptError(error.message, text);
}

} // namespace

void startUp() {
    bridge().askFeatures();
    engine().errors.hook = reportError;
    if (bridge().hasFeature("fendoex"))
        bridge().call("fendoSetAppVersion", {bootloader().getVersion().text()});
    fendoSetTag("main");
    bridge().askRuntimeVersion();
    sceneManager().openScene<LoginScene>({});
}
