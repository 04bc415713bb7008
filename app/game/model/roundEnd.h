// One move, from a tap to the next one: its commands, the actions of everything that lives on the board, the
// drop, and the count of score and goals.
#pragma once

#include "app/game/define/clearInfoType.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/define/entityPtr.h"

#include <vector>

class LevelModel;

void beginClear(LevelModel& model);
// Ends the move. For a plain group, it is complete when this returns. Otherwise the drop is computed over
// several frames, and the move ends after that.
void endRound(LevelModel& model, ClearInfoType type);

// Puts the bomb of a large group onto the board.
void placeGeneratedBomb(LevelModel& model);
// Adds the points of the move or item to the goals and the total.
void settleRoundScore(LevelModel& model);
void checkGameOver(LevelModel& model);

// Whether no tap would clear anything.
bool isBoardDead(const LevelModel& model);
// Shuffles the board if it is dead.
CommandPtr rearrangeIfDead(LevelModel& model);

struct FixedExchange {
    GridPos from;
    GridPos to;
};

// Shuffles the jewels and bombs that are on top of their cells until there is a group. The given exchanges
// are made first. Returns where each element went.
std::vector<MoveInfo> rearrangeElements(LevelModel& model, const std::vector<FixedExchange>& exchanges = {});
