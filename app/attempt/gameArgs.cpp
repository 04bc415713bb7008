/*
 * Makes the shared record of an attempt for each way into a level, setting only what distinguishes
 * that way and leaving the rest at its defaults.
 */
#include "app/attempt/gameArgs.h"

#include "app/config/infiniteModeConfig.h"
#include "app/models/levels/levelInfo.h"

GameArgsPtr makeLevelArgs(int levelId) {
    const LevelDetail& detail = levelInfo().getLevelDetail(levelId);
    auto args = std::make_shared<GameArgs>();
    args->enterArgs.levelId = levelId;
    // Copied now, so a win during the attempt doesn't change it.
    args->enterArgs.isFirstPlay = !LevelInfo::isLevelPassed(detail);
    args->enterArgs.maxStar = detail.star;
    return args;
}

GameArgsPtr makeDesignArgs(int designId) {
    auto args = std::make_shared<GameArgs>();
    args->enterArgs.designId = designId;
    return args;
}

GameArgsPtr makeInfiniteArgs() {
    auto args = std::make_shared<GameArgs>();
    args->mode = PlayMode::INFINITE;
    args->enterArgs.infiniteModeConfig = infiniteModeConfig();
    return args;
}
