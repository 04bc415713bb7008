#include "app/game/elementModels/cage.h"

#include "app/game/elementModels/elementGrid.h"

// The view plays every clear of a cage as its end, so there is no status to note.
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
