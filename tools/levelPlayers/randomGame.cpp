/*
 * Plays random taps and items, and throws as soon as the board or the view ends up in a state that
 * the rules forbid. A single move checks that the view has come to rest, and a whole run also
 * checks the cells and the logged complaints after the moves. The choices of moves come from the
 * same environment that the controler gets, so a seed repeats a failing run.
 */
#include "tools/levelPlayers/randomGame.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/model/boardText.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace {

// Enters the codes of the design's elements as used before the controler gets the environment, so
// the level is set up for a player who has already found them.
RepeatableEnvironment makeEnvironment(unsigned seed, const LevelDesign& design, bool hasFoundLeaves) {
    RepeatableEnvironment environment(seed);
    if (hasFoundLeaves)
        for (const CellDesign& cell : design.cells)
            for (const ElementSpec& element : cell.elements)
                environment.usedCdkeys.insert(element.cdkey);
    return environment;
}

std::string describeCell(const ElementGrid& grid) {
    return std::to_string(grid.getRow()) + "," + std::to_string(grid.getColumn());
}

} // namespace

void requireOnePieceInALayer(const ElementGrids& grids) {
    const auto collide = [](const ElementPtr& a, const ElementPtr& b) {
        // A bear may share its layer with a piece of another type, but not with a second bear.
        const bool isBearBelowDoor = a->getType() != b->getType() &&
                                     (a->getType() == ElementType::BEAR || b->getType() == ElementType::BEAR);
        return a->getLayerIndex() == b->getLayerIndex() && !isBearBelowDoor;
    };
    for (const ElementGrid& grid : grids.all()) {
        const ElementList& elements = grid.getElements(); // sorted by their layers
        // Comparing neighbours is enough, because sorting puts pieces of the same layer next to
        // each other.
        if (std::ranges::adjacent_find(elements, collide) != elements.end())
            throw std::logic_error("Two pieces share the cell " + describeCell(grid) + ": " +
                                   describeGrid(grid));
    }
}

RandomGame::RandomGame(const std::shared_ptr<const LevelDesign>& design, unsigned seed, bool hasFoundLeaves)
    : environment(makeEnvironment(seed, *design, hasFoundLeaves)),
      controler({design}, environment, player) {}

// Tries an item when it draws 1 out of 1 to 6, and otherwise taps a random cell. If that cell
// can't be cleared, nothing is played, but the checks at the end still run.
void RandomGame::play() {
    if (environment.random(1, 6) == 1) {
        playItem();
    } else if (const GridPos grid = pickGrid(); model().canClear(grid)) {
        const int round = model().stats.round;
        controler.clear(grid);
        environment.runFrames();
        // The round must have risen by exactly one once the frames have run.
        require(model().stats.round == round + 1, "A clear never ends");
    }
    require(player.isIdle(), "The view still plays");
    require(*model().numFlyingGoods == 0, "Goods still fly");
}

void RandomGame::playThrough(int moves) {
    // Counts attempts, so a pick that clears nothing uses up one of the moves too.
    for (int move = 0; move < moves && !model().isLevelDead() && !isFindWaterExit(model()); ++move) {
        play();
        if (model().stats.round > 1) // at the start, some designs have pieces above empty cells
            expectSettled();
    }
    use(&LevelControler::winGame, 10);
    expectSettled();
    use(&LevelControler::clearAll); // after this, nothing falls in
    use(&LevelControler::clearAll);
    // Cells may stay empty now, so expectSettled would be the wrong check here.
    expectNoComplaint();
}

void RandomGame::expectSettled() {
    // An empty cell is allowed only if it can't be supplied and no piece above could drop into it.
    for (const ElementGrid& grid : model().grids.all())
        require(!grid.isEmpty() || !(grid.isSuppliable() || grid.isAboveCanDropElement()),
                "Nothing falls into " + describeCell(grid));
    requireOnePieceInALayer(model().grids);
    expectNoComplaint();
}

void RandomGame::expectNoComplaint() const {
    // The message is chosen even when the check passes, so front must not be reached for an empty
    // list.
    for (const auto& complaints : {environment.getLogged(), player.getErrors()})
        require(complaints.empty(), complaints.empty() ? "" : complaints.front());
}

GridPos RandomGame::pickGrid() {
    // Braces fix the order of the two draws, row first, which keeps a seed repeatable.
    return {environment.random(1, model().getMaxRow()), environment.random(1, model().getMaxColumn())};
}

void RandomGame::playItem() {
    const GridPos grid = pickGrid();
    const GridPos below = neighbour(grid, Direction::DOWN);
    // The hammer and the switch are used only where the rules allow them, so this may do nothing.
    // The other items are used without asking.
    switch (environment.random(1, 5)) {
    case 1:
        use(&LevelControler::useColumnClearProp, grid.column);
        break;
    case 2:
        // The type is spelled out because the template can't deduce it from empty braces.
        use(&LevelControler::useRearrangeProp, std::vector<FixedExchange>{});
        break;
    case 3:
        use(&LevelControler::useConvert);
        break;
    case 4:
        if (isCanUseSwitch(model(), grid) && isCanUseSwitch(model(), below))
            use(&LevelControler::useSwitchProp, grid, below);
        break;
    default:
        if (isCanUseHammer(model(), grid))
            use(&LevelControler::useHammerProp, grid);
    }
}
