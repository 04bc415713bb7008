// Plays the first level to its end and returns to the home screen, as on a new phone. It needs no screen, and
// starts its own servers. `.ci/run` runs it in the release build, which is the one that players get.
#include "app/game.h"
#include "app/game/levelView.h"
#include "app/game/model/levelControler.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/login/loginScene.h"
#include "app/scenes/main/mainScene.h"
#include "app/screens/sceneManager.h"
#include "app/startUp.h"
#include "app/ui/guide/guideUI.h"
#include "engine/engine.h"
#include "engine/files/json.h"
#include "engine/graphics/screen.h"
#include "engine/layout/part.h"
#include "tools/guidePlayer/guidePlayer.h"
#include "tools/levelPlayers/levelPlayers.h"
#include "tools/servers/gameServers.h"
#include "tools/tap.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <thread>

namespace {

constexpr int LEVEL = 1;
// Counted in frames and not by the clock: 60 seconds at 60 frames each allow 3600 frames, however
// long the machine takes for them.
constexpr double LONGEST_WAIT = 60; // seconds of the game

// Moves the game on by a sixtieth of a second but sleeps just one millisecond, so the game may run
// faster than real time.
void frame() {
    engine().advance(1.0 / 60);
    engine().screen.draw();
    std::this_thread::sleep_for(std::chrono::milliseconds(1)); // gives time to servers and other threads
}

// Tests before it lets a frame pass, so a condition that already holds costs no time. Throws when
// the limit is passed, which ends the whole run with a failure.
void waitFor(const std::string& what, const std::function<bool()>& isThere) {
    for (int i = 0; !isThere(); ++i) {
        if (i > LONGEST_WAIT * 60)
            throw std::runtime_error("The newcomer waits in vain for " + what + ".");
        frame();
    }
}

bool isOpen(std::string_view scene) {
    return sceneManager().currentModulePath() == scene;
}

void logIn() {
    const auto findButton = [] {
        return &part(*sceneManager().getCurrentScene()->rootView, "loginUI/panel/Node_1/playBtn_guest");
    };
    // The scene is tested first, so the button is looked up only where the login is open.
    waitFor("the login", [&] { return isOpen(LoginScene::modulePath) && findButton()->isVisible(); });
    // Looked up again after the wait, when the button is known to be visible.
    const Node& button = *findButton();
    // Half the size is the middle in the button's own coordinates: 200 by 80 gives (100, 40),
    // which is then turned into a place in the world.
    tap(button.pointToWorld({button.size().width / 2, button.size().height / 2}));
}

// Does what the tutorial says. Without it, makes the moves of a good player.
void playLevel() {
    const auto isPlaying = [] { return GameScene::running() != nullptr; };
    const auto canTap = [] {
        const GameScene* const level = GameScene::running();
        return level && level->gameFsm && level->gameFsm->getStateName() == "waitInputAtBeginGround";
    };
    // Without this wait the loop below would end at once, since no level runs yet right after the
    // login.
    waitFor("the level", isPlaying);
    while (isPlaying()) {
        // The end of the level also ends the wait. Otherwise the winning move would be followed by
        // a wait for a next one that never comes.
        waitFor("the next move", [&] { return !isPlaying() || isGuiding() || canTap(); });
        // The guide goes first, even when the board would take a tap, so the planner moves only
        // when no guide is active.
        if (isGuiding())
            GuidePlayer(frame).play();
        else if (canTap()) {
            LevelBoard& board = GameScene::running()->attempt->level();
            const GridPos choice = Planner({board.design}, 1).chooseTap(board.getModel());
            // The planner's choice is a cell of the grid. The view turns it into the middle of
            // that cell, and then into a place in the world.
            tap(board.getView().pointToWorld(board.getView().getGridCenter(choice)));
        }
        frame();
    }
}

void play(GameServers& servers) {
    logIn();
    playLevel();
    waitFor("the home screen", [] { return isOpen(MainScene::modulePath); });
    // The home screen alone doesn't prove that the win was stored. So frames go on until an
    // account on the servers has at least one star for this level.
    waitFor("the servers to hear of the win", [&] {
        int stars = 0;
        servers.visit([&](Accounts& accounts) {
            for (const serverData::Account& account : accounts.all.accounts())
                if (const auto level = account.levels().find(LEVEL); level != account.levels().end())
                    stars = level->second.star();
        });
        return stars > 0;
    });
}

} // namespace

int main() {
    const std::filesystem::path phone = std::filesystem::temp_directory_path() / "quorvella-newcomer";
    // An earlier run that was cut off may have left its saved data here, and then this would be no
    // new phone.
    remove_all(phone);
    GameServers servers({});
    // The servers are started first, since their ports are needed here. The variable is set before
    // the engine and the game are created.
    const Json environment{{"assetsServer", ""}, // players' updates would hide what is checked here
                           {"gsinfoIp", "127.0.0.1"},
                           {"gsinfoPort", servers.loginPort()},
                           {"gcExternalWebPort", servers.webPort()}};
    ::setenv("QUORVELLA_ENV", writeJson(environment).c_str(), 1);
    int faults = 0;
    try {
        Engine machine({.screen = ScreenKind::HIDDEN, .writableFolder = phone});
        Game game;
        startUp();
        // An error reported here is counted and the run goes on, so one run can show several. The
        // count decides the exit code.
        machine.errors.hook = [&](const ErrorReport& error) {
            std::cerr << error.message << "\n" << error.stack;
            ++faults;
        };
        play(servers);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        ++faults;
    }
    // Engine and game have ended with the block above, so they no longer use the folder.
    remove_all(phone);
    return faults > 0 ? 1 : 0;
}
