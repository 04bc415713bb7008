/*
 * Takes a move from the cleared group to the board at rest, and builds the commands that show it.
 * `beginClear` creates an empty tree of commands, and `endRound` lets the special elements act,
 * hands the tree to the view and computes the drop. `finishRound` then adds the rest to the same
 * tree while the view may already be playing it, held back by a gate. At the end, the score is
 * settled and the model checks whether the game is over. A board without a group is rearranged
 * before that check.
 */
#include "app/game/model/roundEnd.h"

#include "app/game/define/commands/boardCommands.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/model/conversions.h"
#include "app/game/model/drops.h"
#include "app/game/model/elementCreation.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/levelModel.h"
#include "app/game/model/specialTurns.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {

// In seconds of processor time.
constexpr double MAX_SHUFFLE_TIME = 1;

// Praise for a strong move.
void checkSpecialScore(LevelModel& model) {
    // The rank is the number of thresholds that the score exceeds. 2400 points give rank 1,
    // because a threshold must be passed and not just reached, and 2401 give rank 2.
    constexpr std::array thresholds{1500, 2400, 3500, 5000};
    const auto rank = static_cast<int>(std::ranges::count_if(
        thresholds, [&model](int threshold) { return threshold < model.stats.roundScore; }));
    if (rank > 0)
        model.move.clearSequence->addCommand(makeCommand(AddSpecialScoreAnimation{rank}));
}

// Runs once the drop is known, either within `endRound` or in a later frame. What it adds to
// `clearSequence` comes behind the gate, so the view can't get there before the gate is opened
// below.
void finishRound(LevelModel& model, const CommandPtr& drop, const CommandPtr& gate) {
    const MoveCommands& move = model.move;
    LevelStats& stats = model.stats;

    updateBosses(model);
    // The falling elements may have opened a way for the water.
    checkWaterFlow(model, drop);
    flushWaterFlows(model);
    if (model.hasRandomJewel)
        changeJewelColors(model);
    // The drop plays together with `beforeDrop` and `afterClear`. Only the cutting of the waters
    // waits, until `afterClear` is over.
    move.clearSequence->addCommand(
        makeParallax(drop, move.beforeDrop, makeSequence(move.afterClear, makeCutWatersCommand(model))));
    move.rootParallax->addCommand(move.flowParallax);

    // Two statements fix the order of the two turns. As arguments of one call, they could be
    // evaluated in either order.
    const CommandPtr rockDoors = updateRockDoors(model);
    const CommandPtr conveyors = moveConveyors(model);
    move.rootSequence->addCommand(makeParallax(rockDoors, conveyors));
    move.rootSequence->addCommand(checkBears(model));
    // Water, conveyors and rock doors have their turn after the first drop, so boards with any of
    // them get a second one.
    if (model.water.hasStream || !model.conveyors.empty() ||
        !model.getElementTable(ElementType::ROCK_DOOR).empty())
        move.rootSequence->addCommand(computeDrop(model));
    // Comes before the door colours, tips and hints, as these must describe the board on which the
    // player will tap next.
    move.rootSequence->addCommand(rearrangeIfDead(model));
    move.rootSequence->addCommand(makeDoorColorsCommand(model));
    move.rootSequence->addCommand(makeBlendableBombTipsCommand(model));
    move.rootSequence->addCommand(makeBombTipsCommand(model, true));
    move.rootSequence->addCommand(makeClearHintCommand(model));
    // Must be made before the round is counted up, so that it carries the same number as the
    // `StartClear` of this move.
    move.rootSequence->addCommand(makeCommand(EndClear{stats.round}));

    ++stats.round;
    settleRoundScore(model);
    checkGameOver(model);

    // The view may be waiting at the gate, or not have reached it yet. Both calls together cover both cases.
    gate->cancel();
    gate->finish();
    // Has to follow `settleRoundScore`, which can still set `clearGoals`. After two moves without
    // help for a goal, a third one makes this 3, and a helpful one sets it back to 0.
    stats.numNotClearGoals = stats.clearGoals ? 0 : stats.numNotClearGoals + 1;
}

// Looks only at the cells where these elements lie now, so it is meant for use after an exchange.
bool hasGroup(const LevelModel& model, const ElementList& elements) {
    return std::ranges::any_of(elements, [&model](const ElementPtr& element) {
        return isClearable(model.grids, element->getGrid());
    });
}

// Taking the element out of the pool keeps it away from the later shuffle. The pointer is copied
// first, because `erase` makes `found` invalid.
ElementPtr takeFromPool(ElementList& pool, GridPos grid) {
    const auto found = std::ranges::find(pool, grid, &BaseElement::getGrid);
    if (found == pool.end())
        return nullptr;
    const ElementPtr element = *found;
    pool.erase(found);
    return element;
}

} // namespace

// Must run before a move or item adds any command, since it replaces all lists of the last one.
void beginClear(LevelModel& model) {
    model.pushViewCommand(makeCommand(StartClear{model.stats.round}));

    MoveCommands& move = model.move;
    move.clearSequence = makeSequence();
    move.otherClear = makeParallax();
    move.flowParallax = makeParallax();
    move.beforeDrop = makeParallax();
    move.afterClear = makeParallax();
    // `otherClear` plays beside the clear of the group. The three remaining lists aren't in the
    // tree yet; `finishRound` attaches them.
    move.rootParallax = makeParallax(move.clearSequence, move.otherClear);
    move.rootSequence = makeSequence(makeCommand(DisableClearHint{}), move.rootParallax);
    move.rootSequence->setName("clear rootSequence");
    move.rootParallax->setName("clear rootParallax");
    move.clearSequence->setName("clear clearSequence");

    model.stats.clearGoals = false;
    model.clearedButterflies.clear();
}

// Needs the lists from `beginClear`. When the drop is computed over several frames, this returns
// before the round is over, so the score and the game-over flags may still be those of the last
// round.
void endRound(LevelModel& model, ClearInfoType type) {
    const MoveCommands& move = model.move;
    placeGeneratedBomb(model);
    spreadPoison(model);
    updateSlimes(model, TurnOf::ROUND);
    moveHedgehogs(model);
    checkClearedSatchelCharges(model);
    checkClearedEgges(model);
    checkClearedButterflies(model);
    updateVines(model, TurnOf::ROUND);
    // Has to come before the drop, which moves the jewels away from the cells that are noted here.
    recordJewelGrids(model);
    checkSpecialScore(model);

    // From here on, the view plays the clears. The gate stops it after these until the rest of the move has
    // been computed.
    const auto gate = std::make_shared<BaseCommand>();
    // `otherClear` isn't part of this sequence, so it has to wait for it explicitly. Otherwise the
    // drop could start while blasts are still playing.
    move.clearSequence->addCommand(
        std::make_shared<WaitCommandsFinish>(std::vector<CommandPtr>{move.otherClear}));
    move.clearSequence->addCommand(gate);
    model.pushViewCommand(move.rootSequence);

    if (type == ClearInfoType::MORE_JEWEL) {
        finishRound(model, computeDrop(model), gate);
    } else {
        // The callback holds a reference to the model, which must still exist when the drop is
        // ready.
        computeDropOverFrames(model,
                              [&model, gate](const CommandPtr& drop) { finishRound(model, drop, gate); });
    }
}

void placeGeneratedBomb(LevelModel& model) {
    // Takes the bomb out of the model, so a second call places nothing.
    if (const ElementPtr bomb = std::exchange(model.generatedBomb, nullptr)) {
        model.grids.at(bomb->getGrid()).addElement(bomb);
        addToBombList(model, bomb);
    }
    model.generatedBombInfo.reset();
}

void settleRoundScore(LevelModel& model) {
    LevelStats& stats = model.stats;
    // Reading and resetting in one step means that a second call adds nothing to the total.
    const int score = std::exchange(stats.roundScore, 0);
    for (Goal& goal : stats.goals)
        if (goal.handleScore(score))
            stats.clearGoals = true;
    stats.totalScore += score;
}

// Works out all three flags anew, so an earlier true doesn't stick. The poison goal fails when
// poison is still to be cleared but none is left on the board.
void checkGameOver(LevelModel& model) {
    const Goal* poisons = model.getPoisonGoal();
    model.stats.poisonGoalFail =
        poisons && poisons->remainNum() > 0 && model.grids.getElementCount(ElementType::POISON) == 0;
    model.stats.hasVinesGrowTop =
        std::ranges::any_of(model.vines, [](const auto& vine) { return vine->isArriveTop(); });
    model.stats.levelDead = isBoardDead(model);
}

bool isBoardDead(const LevelModel& model) {
    return std::ranges::none_of(model.grids.all(), [&model](const ElementGrid& grid) {
        return isClearable(model.grids, grid.getGrid());
    });
}

CommandPtr rearrangeIfDead(LevelModel& model) {
    // The command is sent in any case. An empty list tells the view that nothing moves.
    return makeCommand(Rearrange{isBoardDead(model) ? rearrangeElements(model) : std::vector<MoveInfo>{}});
}

// Carries out the fixed exchanges first, then shuffles the other top jewels and bombs until there
// is a group. The fixed exchanges stay, even if the shuffle finds none.
std::vector<MoveInfo> rearrangeElements(LevelModel& model, const std::vector<FixedExchange>& exchanges) {
    std::vector<MoveInfo> moves;
    const auto addMove = [&moves](const ElementPtr& element) {
        moves.push_back({element->getId(), element->getRow(), element->getColumn()});
    };
    ElementList pool = getTopJewelsAndBombs(model.grids);
    for (const FixedExchange& exchange : exchanges) {
        const ElementPtr from = takeFromPool(pool, exchange.from);
        const ElementPtr to = takeFromPool(pool, exchange.to);
        // If one of the two is missing, nothing is exchanged. The other has already left the pool
        // and so keeps its place.
        if (from && to) {
            model.grids.exchangeElements(from, to);
            addMove(from);
            addMove(to);
        }
    }
    if (pool.size() < 2)
        return moves;

    GridList before;
    for (const ElementPtr& element : pool)
        before.push_back(element->getGrid());
    RulesEnvironment& environment = model.getEnvironment();
    const double start = environment.processorTime();
    do {
        ElementList partners = pool;
        shuffleList(environment, partners);
        // Exchanges the elements where they lie at that moment. With A, B, C in cells 1, 2, 3 and
        // partners B, C, A, the steps lead to B A C, C A B and at last A C B. Any result is again
        // an arrangement of the same cells.
        for (size_t i = 0; i < pool.size(); ++i)
            model.grids.exchangeElements(pool[i], partners[i]);
        if (hasGroup(model, pool)) {
            std::ranges::for_each(pool, addMove);
            return moves;
        }
    } while (environment.processorTime() - start < MAX_SHUFFLE_TIME);

    // No arrangement with a group was found. The view will get no moves, so the board is restored to what the
    // view shows.
    for (const ElementPtr& element : pool)
        model.grids.at(element->getGrid()).removeElement(*element);
    // Starts only when all are off the board, so that no cell holds two of them in between.
    for (size_t i = 0; i < pool.size(); ++i)
        model.grids.at(before[i]).addElement(pool[i]);
    return moves;
}
