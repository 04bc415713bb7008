// The effects of bombs: one by one, in chains, and in combinations.
#pragma once

#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/compositeCommands.h"
#include "app/game/model/boardQueries.h"

#include <vector>

class LevelModel;
struct GroupClear;

// The cells that a bomb hits by itself. For a bomb that was already cleared, its last place counts.
GridList getBombArea(const ElementGrids& grids, const BaseElement& bomb);
// The cells that touching bombs hit together, around the tapped one. Empty for combinations with a ghost
// bomb.
GridList getCombinationArea(const ElementGrids& grids, ClearInfoType type, GridPos tapped);

// Let bombs go off that have been cleared. Other bombs that are hit go off as well.
void igniteBomb(LevelModel& model, const ElementPtr& bomb, CompositeCommand& parent);
void igniteBombs(LevelModel& model, const ElementList& bombs, CompositeCommand& parent);
// For butterflies and firecrackers, whose effect needs some time to arrive. Returns a gate: when somebody
// finishes it, the bombs among these elements go off. Null when there are no bombs.
CommandPtr igniteBehindGate(LevelModel& model, const ElementList& cleared);
// Lets two or three bombs go off at a time, in random order, faster and faster.
void igniteBombsInBatches(LevelModel& model, ElementList bombs, CompositeCommand& parent);

// Sorts the targets of a ghost into chains of jumps, each of which leads away from the ghost.
using GhostTargets = std::vector<GhostTarget>;
std::vector<GhostTargets> buildGhostHopChains(GridPos ghost, GhostTargets targets);

// What happens after a tap on touching bombs. There are three cases.
void combineBombs(LevelModel& model, GroupClear& clear);
void clearGhostAndBombs(LevelModel& model, GroupClear& clear);
void clearMoreGhosts(LevelModel& model, GroupClear& clear);
