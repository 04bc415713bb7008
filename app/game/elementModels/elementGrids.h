// All cells of a board, and counts over all of them. A copy has its own elements, with the same ids.
#pragma once

#include "app/game/elementModels/elementGrid.h"

#include <array>
#include <vector>

// How the board's own rules react to a clear: for every kind of ClearListener except ELEMENT.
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
    // The index of a cell: row by row, from 0.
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

    // How many elements of this type there are. An element that covers several cells counts once for each.
    int getElementCount(ElementType type) const { return elementCounts[static_cast<size_t>(type)]; }

    // Exchanges the elements of two cells. No listener is called.
    void exchangeElements(const ElementPtr& a, const ElementPtr& b);

    bool hasRope() const { return roped; }
    void setHasRope() { roped = true; }

    // Finds this board's copy of an element from another board. An element that is in no cell is returned
    // unchanged.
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
