// How an attempt at a level is kept: in the player's progress, and in the log of levels.
#pragma once

#include "app/messages/rpcEnum.h"

struct ExitArgs;
struct GameArgs;

// Writes the end of an attempt to the log. Infinite runs and directly opened designs are left out.
void logExitLevel(const GameArgs& args, GameResult result);
// Records a lost attempt. The window that offers a rescue calls this when the player declines; without such a
// window the level does.
void recordLoss(const GameArgs& args);
// Tells the server how far an infinite run has come.
void reportFinishedMaps(int maps, int score);
// Tells the server that the player has left the infinite run.
void reportLeftRun(const ExitArgs& exit, GameResult result);
