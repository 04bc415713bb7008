// One move from the tap to the next tap: its command tree, the turns of all that stands on the board, the
// drop, and what is counted at the end.
#pragma once

#include "app/game/define/clearInfoType.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/define/entityPtr.h"

#include <vector>

class LevelModel;

void beginClear(LevelModel& model);
// Complete when this returns for a plain group. For all else the drop is spread over frames, and the move
// ends with it.
void endRound(LevelModel& model, ClearInfoType type);

// The bomb that a large group left comes onto the board.
void placeGeneratedBomb(LevelModel& model);
// Hands the points of the move or item to the goals and the total.
void settleRoundScore(LevelModel& model);
void checkGameOver(LevelModel& model);

// No tap would clear anything.
bool isBoardDead(const LevelModel& model);
// Shuffles a dead board.
CommandPtr rearrangeIfDead(LevelModel& model);

struct FixedExchange {
    GridPos from;
    GridPos to;
};

// Shuffles the jewels and bombs on top until there is a group; the exchanges come first. Answers where each
// one went.
std::vector<MoveInfo> rearrangeElements(LevelModel& model, const std::vector<FixedExchange>& exchanges = {});
