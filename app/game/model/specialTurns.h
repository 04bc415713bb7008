// What creatures and machines on the board do by themselves at the end of a move. roundEnd.cpp decides when
// each one acts, and so to which part of the move's commands it adds its own.
#pragma once

#include "app/game/define/commands/compositeCommands.h"
#include "app/game/define/entityPtr.h"

#include <memory>

class LevelModel;

// These functions are also called after an item, but then things only heal and shrink.
enum class TurnOf { ROUND, ITEM };

void spreadPoison(LevelModel& model);
void updateSlimes(LevelModel& model, TurnOf turn);
void moveHedgehogs(LevelModel& model);
// Adds the commands to `parent`; without one, to the move's `afterClear`.
void updateVines(LevelModel& model, TurnOf turn, const std::shared_ptr<CompositeCommand>& parent = nullptr);
// Remembers where the jewels are, since bosses only throw things onto jewels that haven't fallen.
void recordJewelGrids(LevelModel& model);
void updateBosses(LevelModel& model);
void changeJewelColors(LevelModel& model);
CommandPtr updateRockDoors(LevelModel& model);
CommandPtr moveConveyors(LevelModel& model);
CommandPtr checkBears(LevelModel& model);
// Doors take the colour of the element between their posts.
CommandPtr makeDoorColorsCommand(LevelModel& model);

// Exchanges the elements of two cells.
CommandPtr exchangeElements(LevelModel& model, const ElementPtr& a, const ElementPtr& b);
