/*
 * Settles the hits and the growth of a vine that climbs towards row 0. Hits gathered since the
 * last update are counted first, and growth is only tried when none of them touched the stem. The
 * tip isn't stored but follows from `length`, so shrinking and growing just change that number.
 */
#include "app/game/elementModels/vine.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/elementModels/elementGrids.h"

#include <algorithm>

namespace {

bool isHole(const ElementGrids& board, GridPos pos) {
    const ElementGrid* grid = board.find(pos);
    return !grid || grid->isAirGrid();
}

// A cell that isn't on the board doesn't stop the vine, as update() passes it like a hole.
bool stopsVine(const ElementGrids& board, GridPos pos) {
    const ElementGrid* grid = board.find(pos);
    return grid && (grid->isBlocked(Direction::DOWN) ||
                    std::ranges::any_of(grid->getElements(), [](const ElementPtr& element) {
                        return element->getType() != ElementType::AIR && element->isDropBarrier();
                    }));
}

} // namespace

Vine::Vine(int itsId, GridPos root, int itsLength)
    : BaseEntity(ElementType::VINE, itsId, 1),
      length(itsLength) {
    setGrid(root);
}

void Vine::update(const ElementGrids& board, bool grows) {
    const int tip = getTipRow();
    const auto isOnStem = [&](int row) { return tip <= row && row < getRow(); };
    // The root's own row doesn't count, so at least one cell remains. With the root in row 9 and
    // length 4, hits in rows 6 and 9 shorten the vine by one.
    const auto numHits = static_cast<int>(std::ranges::count_if(hitRows, isOnStem));
    hitRows.clear();
    length -= numHits;

    if (numHits > 0) {
        // The tip of a vine is never over a hole, so it shrinks further.
        while (getTipRow() < getRow() && getTipRow() <= board.getMaxRow() &&
               isHole(board, {getTipRow(), getColumn()}))
            --length;
    } else if (grows) {
        // The vine grows by one cell of the board, and passes the holes before that.
        for (int row = tip - 1; row >= 0 && !stopsVine(board, {row, getColumn()}); --row) {
            ++length;
            if (!isHole(board, {row, getColumn()}))
                break;
        }
    }
    // Without `grows`, both flags keep their former values.
    if (grows) {
        closeTop = getTipRow() <= 2;
        arriveTop = getTipRow() < 1;
    }
    markStatus();
}

EntityStatus Vine::getStatus() const {
    EntityStatus status = BaseEntity::getStatus();
    status.length = length;
    status.isCloseTop = closeTop;
    status.isArriveTop = arriveTop;
    return status;
}
