// Where the game's servers are, and other settings that differ between those who make the game and those who
// play it.
//
// They stand in `version/env.json` of the assets. A developer's own file takes their place: `env.json` in the
// writable folder, or, on an Android phone with a development build, /sdcard/dravo/env.json. Whoever starts
// the game on a desktop can put single settings on top, as JSON in the variable QUORVELLA_ENV; they outlast a
// restart.
#pragma once

#include "base/current.h"
#include "engine/files/json.h"

#include <string>

enum class SystemKind;

struct Environment final : public Current<Environment> {
    Environment(); // reads them

    // Address of the update server, with "/" at its end, even if the settings lack it. Empty when there is
    // none.
    std::string assetsServer;
    std::string verifyUrl; // this and the next one are for the social login
    Json verifyPort;
    std::string fakeMobileCode; // used as the device code where there is no phone to ask
    std::string gsinfoIp;       // address of the login server
    int gsinfoPort = 0;
    int gcExternalWebPort = 5810; // on the login server's host; takes the reports of purchases and the like
    std::string bulletinUrl;
    std::string payCallbackUrl;
    bool showFps = false;
};
inline Environment& environment() {
    return Environment::alive();
}

// Where a developer's own settings may lie on this system; empty where there is no such file.
Files::Path developersFile(SystemKind system, bool isDevelopmentBuild);
