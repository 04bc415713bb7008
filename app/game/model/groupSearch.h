// Reads the board as groups: what a tap would do, which bomb a group would leave, and which group the idle
// hint shows.
#pragma once

#include "app/game/define/commands/boardCommands.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/clearTest.h"

#include <optional>
#include <vector>

class LevelModel;

// From how many pieces on a group leaves which bomb.
constexpr size_t LINE_BOMB_GROUP = 5, SURROUND_BOMB_GROUP = 8, GHOST_BOMB_GROUP = 11;

// Cells with tops of the same colour that touch, past no rope; the given one first. Jewels, bombs and boxes
// form groups.
GridList findColorGroup(const ElementGrids& grids, GridPos grid);
// Bombs that touch, of any colour.
GridList findBombGroup(const ElementGrids& grids, GridPos grid);
// Every group of the board. A jewel that is covered is a group of its own.
std::vector<GridList> findAllGroups(const ElementGrids& grids);
// What touching bombs do together; nothing for a single one that is no ghost.
std::optional<ClearInfoType> getCombinationType(const ElementGrids& grids, const GridList& bombs);

ClearTest testClear(const ElementGrids& grids, GridPos grid);
// Whether a tap would clear anything, without finding out what.
bool isClearable(const ElementGrids& grids, GridPos grid);

// An unfinished goal, other than a score, counts the element.
bool isNeededByGoals(const LevelModel& model, const BaseElement& element);

// Sets each jewel's tip to the bomb that its group would leave. With `flips`, groups that still leave a
// line bomb change between a row and a column bomb.
std::vector<BombTip> findBombTips(LevelModel& model, bool flips);
// Bombs that touch another.
ElementList findBlendableBombs(const LevelModel& model);
// The elements of the group that is worth most.
std::vector<int> findHintElementIds(const LevelModel& model);

CommandPtr makeBombTipsCommand(LevelModel& model, bool flips = false);
CommandPtr makeBlendableBombTipsCommand(LevelModel& model);
CommandPtr makeClearHintCommand(LevelModel& model);
