// How the board's view plays the rules' commands, sorted by topic. Commands without an animation are played
// at once (see instantPlayers.h).
//
// Each function must finish its command exactly once, whatever happens to the views. So it uses the timer of
// the level view (`scheduleOnce`), and never that of an entity's view, which may be removed earlier.
#pragma once

#include "app/game/define/commands/viewCommand.h"

class LevelView;

void addBoardPlayers(CommandPlayers& players, LevelView& levelView);
void addMovementPlayers(CommandPlayers& players, LevelView& levelView);
void addClearPlayers(CommandPlayers& players, LevelView& levelView);
void addBombPlayers(CommandPlayers& players, LevelView& levelView);
void addGhostPlayers(CommandPlayers& players, LevelView& levelView);
void addGhostGroupPlayers(CommandPlayers& players, LevelView& levelView);
void addConvertPlayers(CommandPlayers& players, LevelView& levelView);
void addPiecePlayers(CommandPlayers& players, LevelView& levelView);
void addWaterPlayers(CommandPlayers& players, LevelView& levelView);
void addMachinePlayers(CommandPlayers& players, LevelView& levelView);
void addScorePlayers(CommandPlayers& players, LevelView& levelView);
