#include "app/game/elementModels/cage.h"

#include "app/game/elementModels/elementGrid.h"

// The view always shows the last hit of a cage, so the status needn't be recorded.
bool Cage::clear(int level, ElementColor) {
    if (level != BLAST_CLEAR)
        return false;
    setHp(getHp() - 1);
    return true;
}

bool Cage::collidedClear(const ElementGrid& grid, ElementColor color) {
    const ElementPtr& held = grid.getBelowElement(*this);
    if (!held || held->getColor() != color)
        return false;
    setHp(getHp() - 1);
    return true;
}
