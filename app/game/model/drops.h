// Elements fall into empty cells, new ones come in at the supply points, and peapods leave at the collection
// points, until nothing moves any more.
#pragma once

#include "app/game/define/commands/baseCommand.h"

#include <functional>

class ElementGrids;
class LevelModel;

// Nothing can fall, slide or come in.
bool isSettled(const ElementGrids& grids);

// Settles the board at once. The command holds every step, for the view to play.
CommandPtr computeDrop(LevelModel& model);
// The same, spread over the coming frames, so that a large blast doesn't hold up a frame.
void computeDropOverFrames(LevelModel& model, std::function<void(CommandPtr)> done);
