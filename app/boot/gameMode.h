// Switches of the whole program that no player sets.
#pragma once

#include "base/current.h"

#include <string>
#include <string_view>

struct GameMode final : public Current<GameMode> {
    // Aids for those who make the game. All are off in a release.
    bool unlimitedStrength = false; // levels can be started without energy
    bool unlimitedLevel = false;    // every level can be entered
    bool unlimitedProp = false;     // items used in a level don't leave the bag
    bool recordingEnabled = false;  // levels are recorded
    bool debug = false;             // what normally happens only the first time happens every time

    bool firstIsInfinite = false;       // the login leads to an infinite run
    int firstDesign = 0;                // the login opens this level design, and nothing is recorded there
    std::string levelFolder = "levels"; // folder of the level designs

    bool guideEnabled = true; // the tutorial and the opening story run

    // Set by the screen that is open, and read by the rest of the game.
    bool isForbidExit = false; // the back key does nothing

    // The box of each newcomers' gift opens once in a run of the program, whoever plays.
    bool isFirstGiftOpened = false, isSecondGiftOpened = false;

    // Sets the aids for "dev" or "release"; any other text changes nothing.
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
