/*
 * Plays the end of a won level, and clears the whole board on request. Both functions change the
 * model straight away, collect the commands for it in one tree, hand that tree to the view, and
 * then settle the round's score. The callback sits at the end of the tree, so it runs when the
 * commands before it have been played. Each also sets a fresh otherClear before igniting bombs,
 * because igniteBehindGate adds its blasts there.
 */
#include "app/game/model/bonusRun.h"

#include "app/game/define/commands/clearCommands.h"
#include "app/game/define/commands/elementCommands.h"
#include "app/game/model/boardQueries.h"
#include "app/game/model/bombs.h"
#include "app/game/model/drops.h"
#include "app/game/model/groupClear.h"
#include "app/game/model/groupSearch.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/specialTurns.h"
#include "app/game/model/water.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int SCORE_PER_STEP = 500;

std::vector<FinalConvert> convertJewels(LevelModel& model, int stepsLeft) {
    ElementList jewels = getTopElementsByType(model.grids, ElementType::JEWEL, model.getEnvironment());
    // The smaller number wins: 5 steps and 3 jewels give 3 bombs. Negative steps are raised to 0
    // before the cast, which would otherwise turn them into a huge size.
    jewels.resize(std::min(jewels.size(), static_cast<size_t>(std::max(stepsLeft, 0))));
    std::vector<FinalConvert> converts;
    for (const ElementPtr& jewel : jewels)
        converts.push_back({jewel, replaceByLineBomb(model, *jewel)});
    return converts;
}

} // namespace

void winGame(LevelModel& model, int stepsLeft, ItemCallback callback) {
    // Bombs play their own end, so only the elements that were cleared with them need a command.
    const auto firstBlast = makeParallax();
    model.move.otherClear = makeParallax();
    const ElementList bombs = getGridBombs(model.grids);
    const ElementList cleared = clearElements(model, bombs, BLAST_CLEAR, ElementColor::NONE);
    igniteBombs(model, bombs, *firstBlast);
    addNormalClears(*firstBlast, without(cleared, bombs));
    addUnlessEmpty(*firstBlast, model.move.otherClear);
    // The drop is computed after all first blasts, so the jewels to convert are chosen from the
    // refilled board.
    const auto run = makeSequence(firstBlast, computeDrop(model));

    const std::vector<FinalConvert> converts = convertJewels(model, stepsLeft);
    ElementList newBombs;
    for (const FinalConvert& convert : converts)
        newBombs.push_back(convert.bomb);
    run->addCommand(makeCommand(FinalConvertBombs{converts, stepsLeft}));
    // Counts the jewels that were converted and not the steps: 3 converts give 1500, even if 5
    // steps were left.
    model.stats.roundScore += SCORE_PER_STEP * static_cast<int>(converts.size());

    const auto secondBlast = makeParallax();
    // The first otherClear may already belong to the first blast, so the second one needs its own.
    model.move.otherClear = makeParallax();
    const ElementList clearedLast = clearElements(model, newBombs, BLAST_CLEAR, ElementColor::NONE);
    addNormalClears(*secondBlast, without(clearedLast, newBombs));
    igniteBombsInBatches(model, newBombs, *secondBlast);
    addUnlessEmpty(*secondBlast, model.move.otherClear);
    run->addCommand(secondBlast);

    run->addCommand(computeDrop(model));
    run->addCommand(makeDoorColorsCommand(model));
    run->addCommand(makeBombTipsCommand(model));
    run->addCommand(makeBlendableBombTipsCommand(model));
    // Captures the controler and not the model, so the elements are looked up when the command
    // asks for them. The controler must live until then.
    run->addCommand(makeCommand(DriveHorse{
        [controler = model.controler](GridPos grid) { return controler->getModel().getElements(grid); }}));
    run->addCommand(std::make_shared<CallFunc>(std::move(callback)));
    model.pushViewCommand(run);
    settleRoundScore(model);
}

void clearAll(LevelModel& model, ItemCallback callback) {
    MoveCommands& move = model.move;
    // The containers are linked before anything is cleared, with the flow first in the root, so
    // that later steps can add to them.
    move.flowParallax = makeParallax();
    move.otherClear = makeParallax();
    move.rootParallax = makeParallax(move.flowParallax);
    move.rootSequence = makeSequence(move.rootParallax);

    const ElementList cleared =
        clearGrids(model, getNotNullGrids(model.grids), BLAST_CLEAR, ElementColor::NONE, move.rootParallax);
    const auto blasts = makeParallax();
    move.rootParallax->addCommand(checkWaterFlow(model, makeCommand(ClearAll{cleared})));
    move.rootParallax->addCommand(makeCentreScoreCommand(model, cleared));
    move.rootParallax->addCommand(blasts);
    igniteBombs(model, findBombs(cleared), *blasts);
    addUnlessEmpty(*move.rootParallax, move.otherClear);
    move.rootSequence->addCommand(std::make_shared<CallFunc>(std::move(callback)));

    // Comes after the last blast, when all calls of checkWaterFlow have been made, and before the
    // tree goes to the view.
    flushWaterFlows(model);
    model.pushViewCommand(move.rootSequence);
    settleRoundScore(model);
}
