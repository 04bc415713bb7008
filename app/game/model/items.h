// The effects of the player's items on the board. Using one isn't a move: the round stays the same, and the
// board's creatures do nothing. Each function calls back when the view has played the effect.
#pragma once

#include "app/game/define/gridPos.h"
#include "app/game/model/roundEnd.h"

#include <functional>
#include <vector>

class LevelModel;

using ItemCallback = std::function<void()>;

bool isCanUseHammer(const LevelModel& model, GridPos grid);
void useHammer(LevelModel& model, GridPos grid, ItemCallback callback);

// Clears a column from the bottom up.
void useColumnClear(LevelModel& model, int column, ItemCallback callback);

// Whether the element in this cell can be exchanged. Must be asked for both cells, which should be
// neighbours.
bool isCanUseSwitch(const LevelModel& model, GridPos grid);
void useSwitch(LevelModel& model, GridPos first, GridPos second, ItemCallback callback);

// The tutorial can set beforehand where some of the jewels go.
void useRearrange(LevelModel& model, const std::vector<FixedExchange>& exchanges, ItemCallback callback);

// Called after the model was replaced by an earlier copy. Makes the view show that board.
void useBackStep(LevelModel& model, ItemCallback callback);

// Used before the level starts: a jewel becomes a row or a column bomb. Some boards begin without any jewel.
bool isCanUseConvert(const LevelModel& model);
void useConvert(LevelModel& model, ItemCallback callback);

// Replaces the jewel by a row or a column bomb of its colour.
ElementPtr replaceByLineBomb(LevelModel& model, const BaseElement& jewel);
