// The states in which players can see a window. `tools/show app.ui.game.pauseInGameUI` draws all of them in
// one picture, and the tests open the same ones.
//
// The states of a window are defined by a function in a file of this folder, and listed in windowStates.cpp.
#pragma once

#include "app/attempt/gameArgs.h"
#include "base/geometry.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct WindowState {
    std::string name;
    // Prepares the player, and opens the window. There is a new player and an empty scene each time.
    std::function<void()> open;
    double rest = 1.5;        // seconds until the window has appeared and doesn't move any more
    double longestFrame = 16; // the most milliseconds that a frame may take
};
using WindowStates = std::vector<WindowState>;

struct WindowStatesOf {
    std::string_view modulePath;
    WindowStates (*make)();
};
const std::vector<WindowStatesOf>& allWindowStates();
std::vector<std::string_view> allWindows(); // their module paths

// Lets both lists of tasks arrive, with a task of each chain and eight tasks for the day.
void tellTasks();

// A film that saves a lost level is only offered at random. After this call, the next loss offers one, if the
// phone has any.
void letChanceOfferFilm();

// Sells an item for money, at a discount, and lets the player choose between two ways to pay.
void offerTwoWaysToPay(std::string_view codename);

// For windows above a level: opens the level. If it can be seen, it is loaded and played until the first
// round begins.
void openLevelBelow(const GameArgsPtr& args);

// Taps a place of the screen, `delay` seconds from now.
void tapLater(double delay, Vec2 place);
