/*
 * Applies the player's items to the model and queues the commands that show the result. Items that
 * hit cells share one path: fresh move commands are set up, the hits are collected, the rules
 * react to them, and then come the drop, the water, a rearrangement if no group is left, and the
 * score. Items that only move, replace or redraw elements skip this path and push their commands
 * directly. The model changes at once, while the view catches up through the commands.
 */
#include "app/game/model/items.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/baseElement.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/bombs.h"
#include "app/game/model/conversions.h"
#include "app/game/model/drops.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/groupClear.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/levelModel.h"
#include "app/game/model/specialTurns.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <utility>

namespace {

// Seconds from one cell of the column to the next one above it.
constexpr double COLUMN_CLEAR_STEP = 0.07;

// Replaces the commands of the last move, so it must run before anything is hit. The root sequence
// first turns off the hint and then plays the clear sequence, the water flows and the other clears
// side by side. What is added to the root sequence later waits for all three.
void beginItem(LevelModel& model) {
    MoveCommands& move = model.move;
    move.clearSequence = makeSequence();
    move.flowParallax = makeParallax();
    move.otherClear = makeParallax();
    move.rootParallax = makeParallax(move.clearSequence, move.flowParallax, move.otherClear);
    move.rootSequence = makeSequence(makeCommand(DisableClearHint{}), move.rootParallax);
    // Butterflies that a cannon killed after the last move's drop have already been shown.
    model.clearedButterflies.clear();
}

// Applies everything that the item's hits cause. The vines shrink at the same time.
void applyHits(LevelModel& model, const std::shared_ptr<CompositeCommand>& hits) {
    // Called once per item, after all its cells have been hit, so a column updates vines and
    // slimes once and not for each row.
    checkClearedSatchelCharges(model);
    checkClearedEgges(model);
    checkClearedButterflies(model);
    updateVines(model, TurnOf::ITEM, hits);
    updateSlimes(model, TurnOf::ITEM);
}

// The commands at the end of every item: they update what the view shows of the board, and then call back.
std::vector<CommandPtr> makeClosingCommands(LevelModel& model, ItemCallback callback) {
    return {makeDoorColorsCommand(model), makeBombTipsCommand(model), makeBlendableBombTipsCommand(model),
            makeClearHintCommand(model), std::make_shared<CallFunc>(std::move(callback))};
}

// What falls together with the top element, such as the animal below a leaf.
ElementList findCarriers(const ElementGrid& grid) {
    ElementList carriers;
    for (const ElementPtr& element : grid.getElements())
        if (element->isDroppable() && element != grid.getTopElement())
            carriers.push_back(element);
    return carriers;
}

// Exchanges the top elements of two cells, together with what carries them.
CommandPtr exchangePieces(LevelModel& model, GridPos first, GridPos second) {
    // Both lists are taken before the exchange, because they leave out the current top element,
    // and the exchange changes which one that is.
    const ElementList firstCarriers = findCarriers(model.grids.at(first));
    const ElementList secondCarriers = findCarriers(model.grids.at(second));
    const CommandPtr exchange =
        exchangeElements(model, model.getTopElement(first), model.getTopElement(second));
    if (firstCarriers.empty() && secondCarriers.empty())
        return exchange;
    const auto moves = makeParallax(exchange);
    const auto carry = [&](const ElementList& carriers, GridPos to) {
        for (const ElementPtr& carrier : carriers) {
            // The carrier's own position names the cell that it is leaving, so it is removed there
            // before it joins the other cell.
            model.grids.at(carrier->getGrid()).removeElement(*carrier);
            model.grids.at(to).addElement(carrier);
            moves->addCommand(makeCommand(MoveElement{carrier->getId(), to.row, to.column}));
        }
    };
    carry(firstCarriers, second);
    // This uses the list taken earlier, so the pieces that have just arrived in the second cell
    // aren't carried back.
    carry(secondCarriers, first);
    return moves;
}

void pushWithClosingCommands(LevelModel& model, const CommandPtr& command, ItemCallback callback) {
    model.pushViewCommand(command);
    for (const CommandPtr& closing : makeClosingCommands(model, std::move(callback)))
        model.pushViewCommand(closing);
}

void finishItem(LevelModel& model, const CommandPtr& hits, ItemCallback callback) {
    const MoveCommands& move = model.move;
    // The drop is computed from the model, so the hits must already have been applied. It is shown
    // later: the clear sequence plays the hits, waits for the other clears, and only then lets the
    // pieces fall.
    const CommandPtr drop = computeDrop(model);
    move.clearSequence->addCommand(hits);
    move.clearSequence->addCommand(
        std::make_shared<WaitCommandsFinish>(std::vector<CommandPtr>{move.otherClear}));
    move.clearSequence->addCommand(drop);

    // The water is checked on the board as it is after the drop. Its flows are flushed before the
    // test below, since the machines they start can empty more cells.
    checkWaterFlow(model, drop);
    flushWaterFlows(model);
    if (!isSettled(model.grids)) {
        // Guns and cannons have cleared more cells.
        move.rootSequence->addCommand(computeDrop(model));
    }
    // Comes after the last drop, because only a settled board shows whether a group is left.
    move.rootSequence->addCommand(rearrangeIfDead(model));
    for (const CommandPtr& closing : makeClosingCommands(model, std::move(callback)))
        move.rootSequence->addCommand(closing);
    // Pushed before the score and the end of the game are settled, so commands that these push
    // would follow the item's own.
    model.pushViewCommand(move.rootSequence);
    settleRoundScore(model);
    checkGameOver(model);
}

} // namespace

bool isCanUseHammer(const LevelModel& model, GridPos grid) {
    const ElementPtr top = model.getTopElement(grid);
    return top && top->isCanForceClear();
}

void useHammer(LevelModel& model, GridPos grid, ItemCallback callback) {
    beginItem(model);
    const auto hit = makeParallax();
    const ElementList cleared = forceClearGrid(model, grid, hit);
    addNormalClears(*hit, cleared);
    // Bombs among the cleared elements go off as part of the same hit.
    igniteBombs(model, findBombs(cleared), *hit);
    applyHits(model, hit);
    finishItem(model, checkWaterFlow(model, hit), std::move(callback));
}

void useColumnClear(LevelModel& model, int column, ItemCallback callback) {
    beginItem(model);
    const auto cells = makeParallax();
    const auto strike = makeSequence(cells);
    double delay = 0;
    // The highest row number is the bottom of the board. With 9 rows, row 9 is hit after 0
    // seconds, row 8 after 0.07 and row 1 after 8 * 0.07 = 0.56. Only the view waits; the model is
    // hit at once.
    for (int row = model.getMaxRow(); row >= 1; --row) {
        const auto hit = makeParallax();
        const ElementList cleared = forceClearGrid(model, {row, column}, hit);
        addNormalClears(*hit, cleared);
        cells->addCommand(makeSequence(std::make_shared<DelayTime>(delay), checkWaterFlow(model, hit)));
        // The hit is already wrapped with its delay here. The wrapper shares it, so bomb effects
        // added now still start with this row.
        igniteBombs(model, findBombs(cleared), *hit);
        delay += COLUMN_CLEAR_STEP;
    }
    applyHits(model, strike);
    finishItem(model, strike, std::move(callback));
}

bool isCanUseSwitch(const LevelModel& model, GridPos grid) {
    const ElementPtr top = model.getTopElement(grid);
    return top && (top->isJewelOrBomb() || top->getType() == ElementType::BOX ||
                   top->getType() == ElementType::GOODS);
}

void useSwitch(LevelModel& model, GridPos first, GridPos second, ItemCallback callback) {
    const auto exchange = makeSequence(exchangePieces(model, first, second));
    // The switch may have broken the last group. The other rules for the end of a round don't apply here.
    if (isBoardDead(model))
        exchange->addCommand(rearrangeIfDead(model));
    // Asked again rather than taken from the test above, because a rearrangement may have brought
    // back a group. It stays true if none could be made.
    model.stats.levelDead = isBoardDead(model);
    pushWithClosingCommands(model, exchange, std::move(callback));
}

void useRearrange(LevelModel& model, const std::vector<FixedExchange>& exchanges, ItemCallback callback) {
    // The elements change places in the model while the command is being built; the command only
    // carries the result to the view.
    const CommandPtr rearrange = makeCommand(Rearrange{rearrangeElements(model, exchanges), true});
    pushWithClosingCommands(model, rearrange, std::move(callback));
}

void useBackStep(LevelModel& model, ItemCallback callback) {
    Reinitialize board;
    // Collects the elements cell by cell, each cell in its stored order. The ropes and then the
    // vines follow as entities, and the waters are filled in only for a board with a stream.
    for (const ElementGrid& grid : model.grids.all())
        board.elements.insert(board.elements.end(), grid.getElements().begin(), grid.getElements().end());
    board.entities.assign(model.ropes.begin(), model.ropes.end());
    board.entities.insert(board.entities.end(), model.vines.begin(), model.vines.end());
    if (model.water.hasStream)
        board.waters = getWaters(model);
    pushWithClosingCommands(model, makeCommand(std::move(board)), std::move(callback));
}

bool isCanUseConvert(const LevelModel& model) {
    return std::ranges::any_of(model.grids.all(), [](const ElementGrid& grid) {
        const ElementPtr& top = grid.getTopElement();
        return top && top->getType() == ElementType::JEWEL;
    });
}

void useConvert(LevelModel& model, ItemCallback callback) {
    RulesEnvironment& environment = model.getEnvironment();
    const ElementList jewels = getTopElementsByType(model.grids, ElementType::JEWEL, environment);
    // Nothing will be shown, so the callback runs before this returns. Without this exit the draw
    // below would get -1 as its upper bound.
    if (jewels.empty()) {
        callback();
        return;
    }
    // The upper bound is the last index: with three jewels the draw is from 0 to 2.
    const ElementPtr jewel = jewels[environment.random(0, static_cast<int>(jewels.size()) - 1)];
    const ElementPtr bomb = replaceByLineBomb(model, *jewel);
    addToBombList(model, bomb);
    model.pushViewCommand(makeCommand(ConvertJewelToBomb{jewel, bomb}));
    model.pushViewCommand(std::make_shared<CallFunc>(std::move(callback)));
}

// The cell gives up the jewel here, so the caller must hold it for as long as it is needed. The
// bomb isn't entered in the bomb list; `useConvert` does that itself.
ElementPtr replaceByLineBomb(LevelModel& model, const BaseElement& jewel) {
    const ElementType type = drawLineBombType(model.getEnvironment());
    const ElementPtr bomb = createElement(model, {.type = type, .color = jewel.getColor()});
    model.grids.at(jewel.getGrid()).replaceElement(jewel, bomb);
    return bomb;
}
