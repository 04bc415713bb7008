// The stream of a water map: it spreads through every cell that doesn't hold it back, sets off machines on
// its way, and wins the map when it reaches the exit.
#pragma once

#include "app/game/define/commands/baseCommand.h"

class LevelModel;

void initStream(LevelModel& model);
bool isFindWaterExit(const LevelModel& model);

// The water of the level's start. It flows once that queue is open.
CommandPtr makeWaterFlowCommand(LevelModel& model, int queueId);
// Looks for water that a change of the board has let through. It will flow when the command that shows the
// change has played. Answers that command.
CommandPtr checkWaterFlow(LevelModel& model, CommandPtr change);
// Adds the flows found since the last call to the move's commands.
void flushWaterFlows(LevelModel& model);
CommandPtr makeCutWatersCommand(LevelModel& model);
