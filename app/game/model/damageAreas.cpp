/*
 * Predicts the cells of a blast by reading the board alone. testClear says what kind of clear a
 * tap would start and which cells form its group, and findLevelTwoClearGrids turns that kind into
 * the cells of the blast. Single bombs go through getBombDamagedGrids, which also serves the bombs
 * that lie in an ordinary group.
 */
#include "app/game/model/damageAreas.h"

#include "app/game/model/bombs.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/levelModel.h"

#include <algorithm>
#include <utility>

namespace {

GridList onlyDamagable(const ElementGrids& grids, GridList list) {
    std::erase_if(list, [&grids](GridPos grid) { return !isDamagable(grids.at(grid)); });
    return list;
}

} // namespace

bool isDamagable(const ElementGrid& grid) {
    return std::ranges::any_of(
        grid.getElements(), [](const ElementPtr& element) { return element->getType() != ElementType::AIR; });
}

GridList getBombDamagedGrids(const ElementGrids& grids, const BaseElement& bomb) {
    if (bomb.getType() == ElementType::SURROUND_BOMB)
        return onlyDamagable(grids, getSquareGrids(grids, bomb.getGrid(), 1));
    return onlyDamagable(grids, getBombArea(grids, bomb));
}

GridList getBombDamagedGrids(const ElementGrids& grids, GridPos grid) {
    // A position without a cell is allowed here and gives an empty list, just like a cell without
    // a bomb.
    const ElementGrid* cell = grids.find(grid);
    const ElementPtr bomb = cell ? cell->getBomb() : nullptr;
    return bomb ? getBombDamagedGrids(grids, *bomb) : GridList{};
}

GridList findLevelTwoClearGrids(const ElementGrids& grids, GridPos tapped, const ClearTest& test) {
    using enum ClearInfoType;
    GridList hit;
    switch (test.type.value_or(SINGLE_ROW_BOMB)) {
    case MORE_GHOST_BOMB:
        for (const ElementGrid& grid : grids.all())
            hit.push_back(grid.getGrid());
        return onlyDamagable(grids, std::move(hit));
    case SINGLE_GHOST_BOMB:
    case GHOST_AND_ROW_COLUMN_BOMB:
    case GHOST_AND_SURROUND_BOMB:
        // The first ghost bomb in the group decides the colour.
        for (const GridPos grid : test.grids)
            if (const ElementPtr& ghost = grids.at(grid).getElementByType(ElementType::GHOST_BOMB))
                return getColorGrids(grids, ghost->getColor(), tapped);
        return {};
    case MORE_JEWEL:
        // Only bombs on top of their cells add to the blast, so a group of plain jewels gives an
        // empty list.
        for (const GridPos grid : test.grids)
            if (const ElementPtr& top = grids.at(grid).getTopElement(); top && top->isBomb())
                mergeGrids(hit, getBombDamagedGrids(grids, *top));
        return hit;
    // The type must be set here; both callers make sure of that by testing the ClearTest first.
    default:
        return onlyDamagable(grids, getCombinationArea(grids, *test.type, tapped));
    }
}

GridList getClearDamagedGrids(const ElementGrids& grids, GridPos tapped) {
    const ClearTest test = testClear(grids, tapped);
    return test ? findLevelTwoClearGrids(grids, tapped, test) : GridList{};
}

SelectedGrids selectElements(const ElementGrids& grids, GridPos tapped) {
    ClearTest test = testClear(grids, tapped);
    if (!test)
        return {};
    // This has to be done before test.grids is moved into the result.
    GridList blast = findLevelTwoClearGrids(grids, tapped, test);
    return {std::move(test.grids), std::move(blast)};
}
