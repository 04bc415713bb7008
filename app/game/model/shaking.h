// Which jewels and bombs recoil from a blast beside them, and where to.
#pragma once

#include "app/game/define/commands/clearCommands.h"
#include "app/game/model/boardQueries.h"

#include <vector>

std::vector<ShakenInfo> getShakenInfosByBomb(const ElementGrids& grids, const BaseElement& bomb);
std::vector<ShakenInfo> getCombinationShakenInfos(const ElementGrids& grids, ClearInfoType type,
                                                  GridPos tapped);
