/*
 * Chooses the scene that follows an ended level. With designId 0 the way leads home; with a
 * design, an escape opens the main scene without any command, and otherwise a fresh record starts
 * the next attempt, whose number comes from designAfter() after a win and stays the same after a
 * loss.
 */
#include "app/scenes/game/levelExit.h"

#include "app/attempt/gameArgs.h"

#include "app/boot/gameMode.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/story/storyScene.h"
#include "app/screens/sceneManager.h"
#include "engine/engine.h"
#include "engine/files/files.h"

#include <algorithm>
#include <cstdlib>

namespace {

// The design with the next higher number; after the last one, the first.
int designAfter(int id) {
    // Works for any order of the listing. With designs 3, 5 and 9, 3 leads to 5, while 9 finds
    // nothing higher and wraps round to 3. An empty folder gives back `id` itself.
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

void leaveLevel(const GameArgsPtr& ended) {
    const int design = ended->enterArgs.designId;
    if (design == 0) {
        const auto goHome = [&] {
            sceneManager().openScene<MainScene>({.cmd = MainCommand::EXIT_GAME, .gameArgs = ended});
        };
        return ended->exitArgs.status == ExitStatus::VICTORY
                   ? checkStory(StoryTime::gameScene_exitGame, goHome)
                   : goHome();
    }
    if (ended->exitArgs.status == ExitStatus::ESCAPE)
        return sceneManager().openScene<MainScene>({});
    const bool isWon = ended->exitArgs.status == ExitStatus::VICTORY;
    openGameScene(makeDesignArgs(isWon ? designAfter(design) : design));
}
