// The stream of a map with water. It spreads through every cell that doesn't block it, starts machines on its
// way (see waterMachines.h), and wins the map when it reaches the exit.
//
// In the rules, the water is ahead of what the view shows. Whoever changes the board calls `checkWaterFlow`
// with the command that shows the change. The new water flows when that command has been played.
#pragma once

#include "app/game/define/commands/baseCommand.h"
#include "app/game/define/gridPos.h"

#include <optional>
#include <vector>

class LevelModel;
struct FlowDurations;

void initStream(LevelModel& model, const FlowDurations& durations);

// Whether the water has reached the exit, so that the map is won.
bool isFindWaterExit(const LevelModel& model);
// From the exit back to the source. Empty when the water hasn't reached the exit.
std::vector<GridPos> getPathToExit(const LevelModel& model);
std::vector<GridPos> getWaters(const LevelModel& model);

// The steps that the player gets for winning the map. The special steps are for players who are fast.
int getStreamLevelRewardSteps(const LevelModel& model);
int getStreamLevelSpecialRewardSteps(const LevelModel& model);
// The id of the next map's design.
std::optional<int> getNextLevelMapId(const LevelModel& model);

// Shows the water at the start of the level. It flows when the queue is opened, and starts no machines.
CommandPtr makeWaterFlowCommand(LevelModel& model, int queueId);
// Looks for new water after a change. Returns the command that it was given.
CommandPtr checkWaterFlow(LevelModel& model, CommandPtr change);
// Adds the new water since the last call to the commands of the move or item, with everything that it causes.
void flushWaterFlows(LevelModel& model);
// Shows the cells that have run dry since the last call.
CommandPtr makeCutWatersCommand(LevelModel& model);
