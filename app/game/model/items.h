// What the player's tools do to a board. None of them is a move: the round stays the same, and nothing on the
// board has its turn. Each one calls back when the view has played it.
#pragma once

#include "app/game/define/gridPos.h"
#include "app/game/model/roundEnd.h"

#include <functional>
#include <vector>

class LevelModel;

using ItemCallback = std::function<void()>;

bool isCanUseHammer(const LevelModel& model, GridPos grid);
void useHammer(LevelModel& model, GridPos grid, ItemCallback callback);

// From the bottom up.
void useColumnClear(LevelModel& model, int column, ItemCallback callback);

// Either cell of the exchange is asked for by itself. The player picks neighbours.
bool isCanUseSwitch(const LevelModel& model, GridPos grid);
void useSwitch(LevelModel& model, GridPos first, GridPos second, ItemCallback callback);

// The tutorial says beforehand what some of the jewels change places with.
void useRearrange(LevelModel& model, const std::vector<FixedExchange>& exchanges, ItemCallback callback);

// The model is a copy that has just been put back in place; this brings the view in line with it.
void useBackStep(LevelModel& model, ItemCallback callback);

// Before the level starts: a jewel becomes a row or a column bomb.
void useConvert(LevelModel& model, ItemCallback callback);

// The jewel's cell gets a row or a column bomb of its colour.
ElementPtr replaceByLineBomb(LevelModel& model, const BaseElement& jewel);
