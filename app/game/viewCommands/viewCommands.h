// How the board's view plays the commands of the rules, by topic. What no topic plays is played at once (see
// instantPlayers.h).
//
// A player finishes its command once, whatever becomes of the views: it times that on the level view
// (`scheduleOnce`), never on an entity's view, which may go before its time.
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
