// What the board's creatures and machines do by themselves when a move ends. roundEnd.cpp says when each has
// its turn, and so which branch of the move's commands it adds to.
#pragma once

#include "app/game/define/commands/compositeCommands.h"
#include "app/game/define/entityPtr.h"

#include <memory>

class LevelModel;

// A round's turns also follow an item, which only lets things heal and shrink.
enum class TurnOf { ROUND, ITEM };

void spreadPoison(LevelModel& model);
void updateSlimes(LevelModel& model, TurnOf turn);
void moveHedgehogs(LevelModel& model);
// Into the parent; without one, into the move's `afterClear`.
void updateVines(LevelModel& model, TurnOf turn, const std::shared_ptr<CompositeCommand>& parent = nullptr);
// Bosses cast on jewels that didn't fall, so it is noted where the jewels stood.
void recordJewelGrids(LevelModel& model);
void updateBosses(LevelModel& model);
void changeJewelColors(LevelModel& model);
CommandPtr updateRockDoors(LevelModel& model);
CommandPtr moveConveyors(LevelModel& model);
CommandPtr checkBears(LevelModel& model);
// Doors take the colour of what stands between their posts.
CommandPtr makeDoorColorsCommand(LevelModel& model);

// Each element goes to the other's cell.
CommandPtr exchangeElements(LevelModel& model, const ElementPtr& a, const ElementPtr& b);
