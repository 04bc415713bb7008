// The stream of a water map: it spreads through every cell that doesn't hold it back, sets off machines on
// its way (see waterMachines.h), and wins the map when it reaches the exit.
//
// The model's water is ahead of the view's. Whoever changes the board calls `checkWaterFlow` with the command
// that shows the change; the water that it lets through flows when that command has been played.
#pragma once

#include "app/game/define/commands/baseCommand.h"
#include "app/game/define/gridPos.h"

#include <optional>
#include <vector>

class LevelModel;
struct FlowDurations;

void initStream(LevelModel& model, const FlowDurations& durations);

// The way from the source to the exit is open: the map is won.
bool isFindWaterExit(const LevelModel& model);
// From the exit back to the source; empty when the water isn't through.
std::vector<GridPos> getPathToExit(const LevelModel& model);
std::vector<GridPos> getWaters(const LevelModel& model);

// What the map gives when it is won. The special steps are for those who win it early.
int getStreamLevelRewardSteps(const LevelModel& model);
int getStreamLevelSpecialRewardSteps(const LevelModel& model);
// The file id of the map that the stream leads to.
std::optional<int> getNextLevelMapId(const LevelModel& model);

// The water of the level's start. It flows once that queue is open, and sets nothing off.
CommandPtr makeWaterFlowCommand(LevelModel& model, int queueId);
// Answers the command that it is given.
CommandPtr checkWaterFlow(LevelModel& model, CommandPtr change);
// Adds the flows found since the last call to the commands of the move or item, and all that they set off.
void flushWaterFlows(LevelModel& model);
// The cells that have run dry since the last call.
CommandPtr makeCutWatersCommand(LevelModel& model);
