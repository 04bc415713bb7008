// The ways into a level that ask nothing, and the way out as long as the game has no main scene.
#pragma once

#include "app/scenes/game/gameArgs.h"

// A fresh record for an attempt. A design as such is for those who make levels.
GameArgsPtr makeLevelArgs(int levelId);
GameArgsPtr makeDesignArgs(int designId);
GameArgsPtr makeInfiniteArgs();

void openGameScene(const GameArgsPtr& args);
// What the login leads to.
void openFirstLevel();
// The next level after a won one, and the same after any other end.
void leaveLevel(const GameArgs& ended);
