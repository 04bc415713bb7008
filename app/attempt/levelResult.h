// How an attempt at a level is kept: in the player's progress, and in the log of levels.
#pragma once

#include "app/messages/rpcEnum.h"

struct ExitArgs;
struct GameArgs;

// By the exit record. Nothing for an infinite run or a design as such.
void logExitLevel(const GameArgs& args, GameResult result);
// A lost attempt: by the window that offers a rescue when the player declines, otherwise by the level itself.
void recordLoss(const GameArgs& args);
// Tells the server how far an infinite run has come.
void reportFinishedMaps(int maps, int score);
// And that the player has left it.
void reportLeftRun(const ExitArgs& exit, GameResult result);
