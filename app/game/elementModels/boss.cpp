/*
 * Applies hits of different strength to a boss and reports its cells and state to the view.
 */
#include "app/game/elementModels/boss.h"

bool Boss::takeHits(int count) {
    setHp(getHp() - count);
    markStatus();
    return true;
}

bool Boss::clear(int level, ElementColor) {
    // Set before takeHits, which records the status, so that the snapshot already shows the stun.
    if (level == BLAST_CLEAR)
        state = State::STUN;
    return takeHits(level);
}

std::vector<GridPos> Boss::getGrids() const {
    const auto [row, column] = getGrid();
    return {{row, column}, {row, column + 1}, {row + 1, column}, {row + 1, column + 1}};
}

EntityStatus Boss::getStatus() const {
    EntityStatus status = BaseElement::getStatus();
    status.state = static_cast<int>(state);
    return status;
}
