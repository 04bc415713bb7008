// Finds the groups on the board: what a tap would do, which bomb a group would leave, and which group a hint
// should show.
#pragma once

#include "app/game/define/commands/boardCommands.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/clearTest.h"

#include <optional>
#include <vector>

class LevelModel;

// The sizes from which on a group leaves a line bomb, a surround bomb or a ghost bomb.
constexpr size_t LINE_BOMB_GROUP = 5, SURROUND_BOMB_GROUP = 8, GHOST_BOMB_GROUP = 11;

// The cells that are connected to this one, have the same colour on top, and aren't separated by ropes. The
// given cell is the first. Groups consist of jewels, bombs and boxes.
GridList findColorGroup(const ElementGrids& grids, GridPos grid);
// The connected bombs of any colour.
GridList findBombGroup(const ElementGrids& grids, GridPos grid);
// All groups on the board. A jewel below something else is a group by itself.
std::vector<GridList> findAllGroups(const ElementGrids& grids);
// What touching bombs do together. Empty for a single bomb, unless it is a ghost bomb.
std::optional<ClearInfoType> getCombinationType(const ElementGrids& grids, const GridList& bombs);

ClearTest testClear(const ElementGrids& grids, GridPos grid);
// Whether a tap would clear anything. Faster than `testClear`.
bool isClearable(const ElementGrids& grids, GridPos grid);

// Whether the element counts for an unfinished goal. Score goals are ignored.
bool isNeededByGoals(const LevelModel& model, const BaseElement& element);

// Lets each jewel show the bomb that its group would leave. With `flips`, groups that already showed a line
// bomb change between a row bomb and a column bomb.
std::vector<BombTip> findBombTips(LevelModel& model, bool flips);
// Bombs that touch another bomb.
ElementList findBlendableBombs(const LevelModel& model);
// The elements of the best group.
std::vector<int> findHintElementIds(const LevelModel& model);

CommandPtr makeBombTipsCommand(LevelModel& model, bool flips = false);
CommandPtr makeBlendableBombTipsCommand(LevelModel& model);
CommandPtr makeClearHintCommand(LevelModel& model);
