// The states in which players see a window. `tools/show app.ui.game.pauseInGameUI` draws them all in one
// picture, and the tests open the same ones.
//
// The states of a window are a function in a file of its own here, and a line of the table in
// windowStates.cpp.
#pragma once

#include "app/attempt/gameArgs.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct WindowState {
    std::string name;
    // Makes the player what he has to be, and opens the window. Somebody new plays each time, on an empty
    // scene.
    std::function<void()> open;
    double rest = 1.5;        // seconds until it has come in and is at rest
    double longestFrame = 16; // milliseconds that a frame of it may cost
};
using WindowStates = std::vector<WindowState>;

struct WindowStatesOf {
    std::string_view modulePath;
    WindowStates (*make)();
};
const std::vector<WindowStatesOf>& allWindowStates();

// Both task lists arrive, with a step of each chain and eight tasks of the day.
void tellTasks();

// For windows that stand above a level. Where somebody looks, it loads and plays on until the first turn.
void openLevelBelow(const GameArgsPtr& args);
