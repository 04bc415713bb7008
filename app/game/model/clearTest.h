// What a tap would do.
#pragma once

#include "app/game/define/clearInfoType.h"
#include "app/game/define/gridPos.h"

#include <optional>
#include <vector>

struct ClearTest {
    std::optional<ClearInfoType> type; // empty when the tap does nothing
    // The cells that would be cleared first; for a combination of bombs, those of the bombs come first.
    std::vector<GridPos> grids;

    explicit operator bool() const { return type.has_value(); }
};
