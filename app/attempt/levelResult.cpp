/*
 * Turns the end of an attempt into a log entry, a loss in the player's progress or a report to the
 * server. The functions for levels do nothing when the level id is 0.
 */
#include "app/attempt/levelResult.h"

#include "app/attempt/gameArgs.h"
#include "app/models/levels/difficultyConfig.h"
#include "app/models/levels/levelInfo.h"
#include "app/network/rpcDefine.h"
#include "app/network/rpcService.h"
#include "messages/client2server.pb.h"

// The figures come from `exitArgs`, so whoever ends the attempt must have filled it in before this
// call. Only the result is passed separately.
void logExitLevel(const GameArgs& args, GameResult result) {
    const int levelId = args.enterArgs.levelId;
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

void reportFinishedMaps(int maps, int score) {
    clientToServerMsg::InfiniteModeWin progress;
    progress.set_level(maps);
    progress.set_score(score);
    rpcService().report(rpc::infiniteModeWinRequest, progress);
}

// The result travels as its enum number, so renumbering GameResult changes what the server
// receives. The level field carries the number of the map reached, not a level id.
void reportLeftRun(const ExitArgs& exit, GameResult result) {
    clientToServerMsg::ExitInfiniteMode left;
    left.set_gameresult(static_cast<int>(result));
    left.set_score(exit.score);
    left.set_remainstep(exit.remainStep);
    left.set_level(exit.numLevels);
    rpcService().report(rpc::exitInfiniteMode, left);
}
