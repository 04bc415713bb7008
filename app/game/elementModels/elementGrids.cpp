#include "app/game/elementModels/elementGrids.h"

#include "app/game/elementModels/baseElement.h"

#include <stdexcept>
#include <string>
#include <utility>

ElementGrids::ElementGrids(int maxRow, int maxColumn) : maxRow_(maxRow), maxColumn_(maxColumn) {
    if (maxRow < 1 || maxColumn < 1 || maxRow * maxColumn > MAX_GRIDS) {
        throw std::invalid_argument("a board of " + std::to_string(maxRow) + " by " +
                                    std::to_string(maxColumn));
    }
    grids_.reserve(static_cast<size_t>(maxRow) * maxColumn);
    for (int row = 1; row <= maxRow; ++row)
        for (int column = 1; column <= maxColumn; ++column)
            grids_.emplace_back(*this, GridPos{row, column});
}

ElementGrids::ElementGrids(const ElementGrids& other)
    : maxRow_(other.maxRow_),
      maxColumn_(other.maxColumn_),
      hasRope_(other.hasRope_),
      rules_(other.rules_),
      grids_(other.grids_),
      elementCounts_(other.elementCounts_) {
    adoptGrids();
    for (ElementGrid& grid : grids_) {
        for (ElementPtr& element : grid.elements_) {
            // One that covers several cells was copied with its first one, which comes earlier.
            const GridPos home = element->getGrid();
            element = home == grid.pos_ ? element->clone() : at(home).getElementById(element->getId());
        }
    }
}

ElementGrids::ElementGrids(ElementGrids&& other) noexcept {
    *this = std::move(other);
}

ElementGrids& ElementGrids::operator=(ElementGrids&& other) noexcept {
    maxRow_ = other.maxRow_;
    maxColumn_ = other.maxColumn_;
    hasRope_ = other.hasRope_;
    rules_ = other.rules_;
    grids_ = std::move(other.grids_);
    elementCounts_ = other.elementCounts_;
    adoptGrids();
    return *this;
}

void ElementGrids::adoptGrids() {
    for (ElementGrid& grid : grids_)
        grid.board_ = this;
}

void ElementGrids::exchangeElements(const ElementPtr& a, const ElementPtr& b) {
    ElementGrid& gridOfA = at(a->getGrid());
    ElementGrid& gridOfB = at(b->getGrid());
    if (&gridOfA != &gridOfB) {
        gridOfA.removeElement(*a);
        gridOfB.removeElement(*b);
        gridOfB.addElement(a);
        gridOfA.addElement(b);
    }
}

ElementPtr ElementGrids::findCopyOf(const ElementPtr& element) const {
    if (element && isValidGrid(element->getGrid())) {
        if (const ElementPtr& copy = at(element->getGrid()).getElementById(element->getId()))
            return copy;
    }
    return element;
}
