/*
 * Answers questions about the board, carries out a tap, and makes independent copies of the model.
 * For a tap, `canClear` only checks and tells the view the reason for a refusal, while `clear`
 * changes the board. `clear` tests the cell again, then runs `beginClear`, `clearGroup` and
 * `endRound` in this order, as the later steps need the command lists that the first one creates.
 * Random numbers and the view are reached through the controler, which the model doesn't own and
 * which must outlive it.
 */
#include "app/game/model/levelModel.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/rulesEnvironment.h"
#include "app/game/elementModels/bear.h"
#include "app/game/model/groupClear.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/roundEnd.h"

#include <algorithm>

namespace {

// `getElements` returns a reference, so its answer for a cell outside of the board must live on
// after the call.
const ElementList NO_ELEMENTS;

// More than any possible distance on a board.
constexpr int NO_WAY = 9;

} // namespace

LevelModel::LevelModel(LevelControler& levelControler) {
    controler = &levelControler;
    // Needs `controler` to be set, because `getEnvironment` goes through it.
    getEnvironment().reseed();
}

// The cells have copied their elements. All other lists must then contain these copies, too.
LevelModel::LevelModel(const LevelModel& other) : LevelState(other), ClearRules() {
    // The copied cells must report clears to this model and not to the one they were copied from.
    grids.setClearRules(*this);
    const auto adopt = [this](ElementList& list) {
        for (ElementPtr& element : list)
            element = grids.findCopyOf(element);
    };
    std::ranges::for_each(elementTables, adopt);
    adopt(allBombs);
    // Copying the state copied only the shared pointers. Without new objects, a change to a rope,
    // vine or conveyor on one board would show up on the other.
    const auto copyEach = [](auto& entities) {
        for (auto& entity : entities)
            entity = std::make_shared<std::remove_reference_t<decltype(*entity)>>(*entity);
    };
    copyEach(ropes);
    copyEach(vines);
    copyEach(conveyors);
}

RulesEnvironment& LevelModel::getEnvironment() const {
    return controler->getEnvironment();
}

void LevelModel::pushViewCommand(const CommandPtr& command) const {
    controler->pushViewCommand(command);
}

ClearTest LevelModel::testClear(GridPos grid) const {
    // The `::` is needed, since inside the class the plain name means this method and hides the
    // free function.
    return ::testClear(grids, grid);
}

// A stopped model, an empty cell and air refuse without a word. The other two refusals send the
// view a command, so this isn't a mere query.
bool LevelModel::canClear(GridPos grid) {
    const ElementPtr top = getTopElement(grid);
    if (isStop || !top || top->getType() == ElementType::AIR)
        return false;
    if (!top->isClickable()) {
        pushViewCommand(makeCommand(NotClickable{grid.row, grid.column}));
        return false;
    }
    if (!isClearable(grids, grid)) {
        pushViewCommand(makeCommand(NotClearable{top->getId()}));
        return false;
    }
    return true;
}

void LevelModel::clear(GridPos grid) {
    // A cell without a group ends here, before `beginClear` replaces the commands of the last
    // move.
    if (const ClearTest test = testClear(grid)) {
        beginClear(*this);
        clearGroup(*this, grid, test);
        endRound(*this, *test.type);
    }
}

const ElementList& LevelModel::getElements(GridPos grid) const {
    const ElementGrid* cell = grids.find(grid);
    return cell ? cell->getElements() : NO_ELEMENTS;
}

ElementPtr LevelModel::getTopElement(GridPos grid) const {
    const ElementList& elements = getElements(grid);
    return elements.empty() ? nullptr : elements.back();
}

bool LevelModel::isAirGrid(GridPos grid) const {
    return !isValidGrid(grid) || grids.at(grid).isAirGrid();
}

bool LevelModel::isNullGrid(GridPos grid) const {
    // `at` needs a cell on the board, so validity is checked first. Outside of the board the
    // answer is false, unlike in `isAirGrid`.
    return isValidGrid(grid) && grids.at(grid).isNull();
}

bool LevelModel::isEmptyGrid(GridPos grid) const {
    return isValidGrid(grid) && grids.at(grid).isEmpty();
}

std::vector<GridPos> LevelModel::getNotNullGrids() const {
    return ::getNotNullGrids(grids);
}

ElementList LevelModel::getElementsByType(ElementType type) const {
    return ::getElementsByType(grids, type);
}

// Follows the way down from the element's cell, through gates, and counts the steps. On a
// collection point the result is 0, and two cells above one it is 2. The walk ends without a way
// at the bottom, or at a cell that it has already seen.
int LevelModel::getDistanceToCollectionGrid(const BaseElement& element) const {
    const ElementGrid* grid = grids.find(element.getGrid());
    GridMarks seen; // gates may form a ring
    for (int distance = 0; grid && !seen[grids.indexOf(grid->getGrid())]; ++distance) {
        if (grid->isCollectionPoint())
            return distance;
        seen.set(grids.indexOf(grid->getGrid()));
        grid = grid->getDownConnectedElementGrid();
    }
    return NO_WAY;
}

// Adds up the covered cells of each bear. The cast relies on this table holding nothing but bears.
int LevelModel::getNumOfBearCoveredGrids() const {
    int count = 0;
    for (const ElementPtr& element : elementTables[static_cast<size_t>(ElementType::BEAR)]) {
        const auto& bear = static_cast<const Bear&>(*element);
        count += static_cast<int>(std::ranges::count_if(
            bear.getGrids(), [&](GridPos grid) { return bear.isCoveredByGrid(grids, grid); }));
    }
    return count;
}
