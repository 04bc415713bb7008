/*
 * Reports how an attempt ended and books a loss in the player's progress. Both steps apply to
 * numbered levels only, so an attempt with levelId 0 leaves no trace here.
 */
#include "app/scenes/game/levelResult.h"

#include "app/models/difficultyConfig.h"
#include "app/models/levelInfo.h"
#include "app/scenes/game/gameArgs.h"

void logExitLevel(const GameArgs& args, GameResult result) {
    const int levelId = args.enterArgs.levelId;
    // The figures are taken from the record as it stands, so exitArgs must be filled in before a
    // result is logged.
    const ExitArgs& exit = args.exitArgs;
    if (levelId != 0)
        statService().log(LogExitLevel{.levelId = levelId,
                                       .failNumBefore = exit.numLevelFailAndEscape,
                                       .gameResult = result,
                                       .score = exit.score,
                                       .star = exit.star,
                                       .remainStep = exit.remainStep,
                                       .remainGoal = exit.remainGoal,
                                       .skillValue = getSkillValue(levelId)});
}

void recordLoss(const GameArgs& args) {
    logExitLevel(args, GameResult::LOSE);
    if (args.enterArgs.levelId != 0)
        levelInfo().lose(args.enterArgs.levelId);
}
