// What a tap would do.
#pragma once

#include "app/game/define/clearInfoType.h"
#include "app/game/define/gridPos.h"

#include <optional>
#include <vector>

struct ClearTest {
    std::optional<ClearInfoType> type; // absent: nothing
    std::vector<GridPos> grids;        // what would be cleared first; of bombs that combine, the bombs lead

    explicit operator bool() const { return type.has_value(); }
};
