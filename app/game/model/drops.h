// Lets elements fall into empty cells, brings in new ones at the supply points, and removes peapods at the
// collection points, until nothing moves any more.
#pragma once

#include "app/game/define/commands/baseCommand.h"

#include <functional>

class ElementGrids;
class LevelModel;

// Whether nothing can fall, slide or come in.
bool isSettled(const ElementGrids& grids);

// Computes the whole drop at once. The returned command contains every step, for the view to play.
CommandPtr computeDrop(LevelModel& model);
// Does the same over several frames, so that no frame takes too long after a large blast.
void computeDropOverFrames(LevelModel& model, std::function<void(CommandPtr)> done);
