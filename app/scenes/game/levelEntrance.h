// The ways into a level that ask nothing, and the way out.
#pragma once

#include "app/scenes/game/gameArgs.h"

// A fresh record for an attempt. A design as such is for those who make levels.
GameArgsPtr makeLevelArgs(int levelId);
GameArgsPtr makeDesignArgs(int designId);
GameArgsPtr makeInfiniteArgs();

void openGameScene(const GameArgsPtr& args);
// From a window: over a level in play that level begins again, over anything else the game scene opens.
void launchGame(const GameArgsPtr& args);
// Home. A design as such leads to the next one when it was won, and comes again when it was lost.
void leaveLevel(const GameArgsPtr& ended);
