// Finds the jewels and bombs that jump away from a blast beside them, and in which direction.
#pragma once

#include "app/game/define/commands/clearCommands.h"
#include "app/game/model/boardQueries.h"

#include <vector>

std::vector<ShakenInfo> getShakenInfosByBomb(const ElementGrids& grids, const BaseElement& bomb);
std::vector<ShakenInfo> getCombinationShakenInfos(const ElementGrids& grids, ClearInfoType type,
                                                  GridPos tapped);
