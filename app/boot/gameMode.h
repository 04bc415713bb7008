// Switches of the whole program that no player sets.
#pragma once

#include "base/current.h"

#include <string>
#include <string_view>

struct GameMode final : public Current<GameMode> {
    // Aids for those who make the game; all off in a release.
    bool unlimitedStrength = false; // levels start without energy
    bool unlimitedLevel = false;    // every level can be entered
    bool unlimitedProp = false;     // items in a level cost no stock
    bool recordingEnabled = false;  // levels are recorded
    bool debug = false;             // first-time events come again and again

    bool firstIsInfinite = false;       // the login leads to an infinite run
    int firstDesign = 0;                // the login leads to this level design, and nothing there counts
    std::string levelFolder = "levels"; // where the designs are

    bool guideEnabled = true; // the tutorial and the opening story run

    // What the screens of the moment tell the rest of the game.
    bool isForbidExit = false; // the back key does nothing

    // "dev" or "release"; any other text changes nothing.
    void setMode(std::string_view mode) {
        if (mode != "dev" && mode != "release")
            return;
        unlimitedStrength = unlimitedLevel = unlimitedProp = recordingEnabled = mode == "dev";
        guideEnabled = mode == "release";
    }
};
inline GameMode& gameMode() {
    return GameMode::alive();
}
