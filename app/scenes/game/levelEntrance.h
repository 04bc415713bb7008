// The ways into a level that ask nothing, and the way out as long as the game has no main scene.
#pragma once

#include "app/scenes/game/gameArgs.h"

// A fresh record for an attempt. A design as such is for those who make levels.
GameArgsPtr makeLevelArgs(int levelId);
GameArgsPtr makeDesignArgs(int designId);
GameArgsPtr makeInfiniteArgs();

void openGameScene(const GameArgsPtr& args);
// From a window: over a level in play that level begins again, over anything else the game scene opens.
void launchGame(const GameArgsPtr& args);
// What the login leads to.
void openFirstLevel();
// The level in play once more, from its beginning. What the player had brought along is used up.
void restartLevel(const GameArgsPtr& args);
// The next level after a won one, the same after a lost one. Who has left it is asked on the first screen.
void leaveLevel(const GameArgs& ended);
