/*
 * Prepares the arguments for a level, a packaged design or an infinite run, starts play with them,
 * and chooses what opens when it ends. A running game scene is given the new arguments, otherwise
 * a new scene is opened. The design number in the arguments decides the way out: 0 leads home,
 * while another number goes on with designs unless the player escaped.
 */
#include "app/scenes/game/levelEntrance.h"

#include "app/config/infiniteModeConfig.h"
#include "app/gameMode.h"
#include "app/models/levelInfo.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/sceneManager.h"
#include "app/scenes/story/storyScene.h"
#include "engine/engine.h"
#include "engine/files/files.h"

#include <algorithm>
#include <cstdlib>

namespace {

// The packaged design with the next higher number; after the last comes the first.
int designAfter(int id) {
    // Scans the whole list, so the order of the files does not matter. With files 1, 2 and 5, the
    // design after 2 is 5; after 5, next stays 0 and the smallest number, 1, is returned. For an
    // empty folder, id itself comes back.
    int next = 0, first = id;
    for (const std::string& file : engine().files.list(gameMode().levelFolder)) {
        const int other = std::atoi(file.c_str());
        first = std::min(first, other);
        if (other > id && (next == 0 || other < next))
            next = other;
    }
    return next != 0 ? next : first;
}

} // namespace

GameArgsPtr makeLevelArgs(int levelId) {
    const LevelDetail& detail = levelInfo().getLevelDetail(levelId);
    auto args = std::make_shared<GameArgs>();
    args->enterArgs.levelId = levelId;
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

void openGameScene(const GameArgsPtr& args) {
    GameScene::Arguments arguments;
    arguments.isForceReenter = true;
    arguments.args = args;
    sceneManager().openScene<GameScene>(arguments);
}

void launchGame(const GameArgsPtr& args) {
    if (GameScene* const level = GameScene::running())
        level->launchGame(args);
    else
        openGameScene(args);
}

void leaveLevel(const GameArgsPtr& ended) {
    const int design = ended->enterArgs.designId;
    if (design == 0) {
        const auto goHome = [&] {
            sceneManager().openScene<MainScene>({.cmd = MainCommand::EXIT_GAME, .gameArgs = ended});
        };
        // The story check comes only after a win.
        return ended->exitArgs.status == ExitStatus::VICTORY
                   ? checkStory(StoryTime::gameScene_exitGame, goHome)
                   : goHome();
    }
    if (ended->exitArgs.status == ExitStatus::ESCAPE)
        return sceneManager().openScene<MainScene>({});
    const bool isWon = ended->exitArgs.status == ExitStatus::VICTORY;
    // A win moves on to the next design, and any other result except escape plays the same one
    // again.
    openGameScene(makeDesignArgs(isWon ? designAfter(design) : design));
}
