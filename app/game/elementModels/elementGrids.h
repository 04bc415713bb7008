// The cells of a board, and the records that they keep together. A copy holds elements of its own, with the
// same ids.
#pragma once

#include "app/game/elementModels/elementGrid.h"

#include <array>
#include <vector>

// The board's own part in a clear (every kind of ClearListener but ELEMENT).
class ClearRules {
public:
    virtual ~ClearRules() = default;
    virtual void onElementCleared(ClearListener::Kind kind, ElementGrid& grid, const ElementPtr& element,
                                  ElementColor color) = 0;
};

// Boards have nine rows and nine columns at most.
inline constexpr int MAX_GRIDS = 81;

class ElementGrids {
public:
    ElementGrids() = default;
    ElementGrids(int maxRow, int maxColumn);
    ElementGrids(const ElementGrids& other);
    ElementGrids& operator=(const ElementGrids&) = delete;
    ElementGrids(ElementGrids&& other) noexcept;
    ElementGrids& operator=(ElementGrids&& other) noexcept;

    void setClearRules(ClearRules& usedRules) { rules = &usedRules; }
    ClearRules* getClearRules() const { return rules; }

    int getMaxRow() const { return maxRow; }
    int getMaxColumn() const { return maxColumn; }
    bool isValidGrid(GridPos pos) const {
        return pos.row >= 1 && pos.row <= maxRow && pos.column >= 1 && pos.column <= maxColumn;
    }
    // Where a cell stands in reading order, from 0.
    int indexOf(GridPos pos) const { return (pos.row - 1) * maxColumn + pos.column - 1; }

    // The cell must be on the board.
    ElementGrid& at(GridPos pos) { return grids[indexOf(pos)]; }
    const ElementGrid& at(GridPos pos) const { return grids[indexOf(pos)]; }
    // Null outside the board.
    ElementGrid* find(GridPos pos) { return isValidGrid(pos) ? &at(pos) : nullptr; }
    const ElementGrid* find(GridPos pos) const { return isValidGrid(pos) ? &at(pos) : nullptr; }

    // All cells, row by row from the top.
    std::vector<ElementGrid>& all() { return grids; }
    const std::vector<ElementGrid>& all() const { return grids; }

    // How many elements of the type stand in cells. One that covers several counts once a cell.
    int getElementCount(ElementType type) const { return elementCounts[static_cast<size_t>(type)]; }

    // Each goes to the other's cell. Nobody hears of it.
    void exchangeElements(const ElementPtr& a, const ElementPtr& b);

    bool hasRope() const { return roped; }
    void setHasRope() { roped = true; }

    // The element of this board that another board's element is a copy of; the same one when it stands in no
    // cell.
    ElementPtr findCopyOf(const ElementPtr& element) const;

private:
    friend class ElementGrid;

    void adoptGrids();

    int maxRow = 0;
    int maxColumn = 0;
    bool roped = false;
    ClearRules* rules = nullptr;
    std::vector<ElementGrid> grids;
    std::array<int, ELEMENT_TYPE_COUNT> elementCounts{};
};
