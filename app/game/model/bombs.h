// What bombs do: alone, in chains, and in combinations.
#pragma once

#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/compositeCommands.h"
#include "app/game/model/boardQueries.h"

#include <vector>

class LevelModel;
struct GroupClear;

// The cells that a bomb's own blast hits. A bomb that has been cleared keeps its last place.
GridList getBombArea(const ElementGrids& grids, const BaseElement& bomb);
// The cells that bombs hit together, around the tapped one. The kinds with a ghost bomb have none.
GridList getCombinationArea(const ElementGrids& grids, ClearInfoType type, GridPos tapped);

// Fires bombs that have been cleared. Bombs that a blast hits fire in turn.
void igniteBomb(LevelModel& model, const ElementPtr& bomb, CompositeCommand& parent);
void igniteBombs(LevelModel& model, const ElementList& bombs, CompositeCommand& parent);
// For a butterfly or a firecracker, whose effect takes time to get there: the bombs among these elements go
// off when somebody finishes the gate that this answers. Null when there are none.
CommandPtr igniteBehindGate(LevelModel& model, const ElementList& cleared);
// Two or three at a time, in random order, ever faster.
void igniteBombsInBatches(LevelModel& model, ElementList bombs, CompositeCommand& parent);

// The order in which a ghost hops to its targets: in chains that lead away from it.
using GhostTargets = std::vector<GhostTarget>;
std::vector<GhostTargets> buildGhostHopChains(GridPos ghost, GhostTargets targets);

// The three ways in which a tap on touching bombs goes on.
void combineBombs(LevelModel& model, GroupClear& clear);
void clearGhostAndBombs(LevelModel& model, GroupClear& clear);
void clearMoreGhosts(LevelModel& model, GroupClear& clear);
