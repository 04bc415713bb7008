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

    std::string assetsServer; // address of the update server, with "/" at its end; empty when there is none
    std::string verifyUrl;    // these two are for the social login
    Json verifyPort;
    std::string fakeMobileCode; // stands for a phone's device code off Android
    std::string gsinfoIp;       // login server
    int gsinfoPort = 0;
    int gcExternalWebPort = 5810; // of the login server's host, for reports of use
    std::string bulletinUrl;
    std::string payCallbackUrl;
    bool showFps = false;
};
inline Environment& environment() {
    return Environment::alive();
}

// Empty where there is none.
Files::Path developersFile(SystemKind system, bool isDevelopmentBuild);
