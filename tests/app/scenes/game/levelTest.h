// Plays a level that the test has written. The test runs each frame.
#pragma once

#include "app/game/levelView.h"
#include "app/models/account/playerInfo.h"
#include "app/models/models.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/game/states/fsmHelper.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "engine/controls/button.h"
#include "engine/files/files.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"
#include "tests/app/boot/publishedAssets.h"
#include "tests/app/gameTest.h"
#include "tests/engine/waitUntil.h"
#include "tools/tap.h"

#include <gmock/gmock.h>

#include <chrono>
#include <thread>

// Base for tests that play a level. A test lays its files in the player's folder, opens a scene
// with arguments for it, then moves time on itself with step(), on which pass() and waitFor()
// build.
class LevelTest : public GameTest {
protected:
    // The models are loaded first, so that loading can't undo the marks on the guides. The
    // player's folder is searched first, so a level laid there goes before a packaged one of the
    // same name.
    explicit LevelTest(Engine::Settings settings = {}) : GameTest(std::move(settings)) {
        models().initFromDisk("");
        for (size_t guide = 1; guide <= guideConfig().guides().size(); ++guide)
            playerInfo().setShowGuide(static_cast<int>(guide)); // switches the tutorial off
        machine.files.searchFirst(playerFolder.path);
    }

    // `design` contains the entries of a level design. By default, the board has nine red jewels.
    static std::string levelText(int steps, const std::string& goals,
                                 const std::string& board = R"("rrr", "rrr", "rrr")",
                                 const std::string& more = "") {
        // `more` needs a comma at its end, as "board" follows it directly.
        return R"({"id": 1, "size": [3, 3], "steps": )" + std::to_string(steps) +
               R"(, "stars": [1000, 2000, 3000], "colors": ["RED"], "goals": [)" + goals +
               R"(], "difficulty": {"expectedFailures": 0, "init": "1", "drop": "1"},
                  "legend": {"r": [{"type": "JEWEL", "color": "RED"}], "b": [{"type": "JEWEL", "color": "BLUE"}],
                             "s": [{"type": "SNOW", "hp": 1}],
                             "g": [{"type": "JEWEL", "color": "RED"},
                                   {"type": "GOODS", "goods": "GREEN_LEAF", "count": 2}]}, )" +
               more + R"("board": [)" + board + "]}";
    }
    static std::string redGoal(int count) {
        return R"({"type": "JEWEL", "color": "RED", "num": )" + std::to_string(count) + "}";
    }

    void open(const GameArgsPtr& args) {
        openGameScene(args);
        waitForRound();
        pass(3); // the goals have flown to their places
    }
    GameScene& scene() { return *GameScene::running(); }
    // Empty while no game scene runs or its machine isn't set up, so waitFor() can ask during a
    // change of scenes, where scene() would dereference null.
    std::string state() {
        GameScene* const level = GameScene::running();
        return level && level->gameFsm ? std::string(level->gameFsm->getStateName()) : "";
    }
    std::string inputState() { return std::string(scene().gameInputFsm->getStateName()); }

    // Other threads load files as fast as the machine can. No time passes in the game meanwhile.
    template <typename Condition>
    void waitFor(Condition isDone) {
        bool isLoaded = true;
        // Gives up after 7200 frames, two minutes of game time. A condition that already holds
        // takes no step.
        for (int i = 0; i < 60 * 120 && isLoaded && !isDone(); ++i) {
            step();
            isLoaded =
                waitUntil([this] { return state() != "loadResource"; }, [this] { machine.advance(0); });
            // After 1800 frames the wait may be for work outside the game's time, so further
            // frames leave other threads a millisecond.
            if (i > 60 * 30)
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // A failure here ends waitFor() but not the test that called it, which goes on.
        ASSERT_TRUE(isDone()) << "in " << state() << ", log: " << testing::PrintToString(logLines);
    }
    void waitForRound() {
        waitFor([this] { return state() == "waitInputAtBeginGround"; });
    }
    void pass(double seconds) {
        // Rounds up to whole frames: pass(0.5) makes 30 steps, and pass(0.01) still makes one.
        for (int i = 0; i < seconds * 60; ++i)
            step();
    }
    void step() {
        // Clock and machine get the same amount, or times read from the clock would drift from
        // what the game has played.
        clock->advance(1.0 / 60);
        machine.advance(1.0 / 60);
    }

    // Without the colons, the name would find the member tap(int, int) instead.
    void touch(Vec2 point) { ::tap(point); }
    void tap(int row, int column) { touch(placeOf({row, column})); }
    // Grids count from 1, so tap(2, 2) meets the middle of a board of three by three.
    Vec2 placeOf(GridPos grid) {
        const LevelView& board = scene().attempt->level().getView();
        return board.pointToWorld(board.getGridCenter(grid));
    }
    void press(std::string_view button) {
        Node& node = part(scene().display->node(), button);
        touch(node.pointToWorld({node.size().width / 2, node.size().height / 2}));
    }
    // The middle of a part of the top window. Also works while the window is closing.
    Vec2 placeInWindow(std::string_view path) {
        Node& node = part(uiManager().getTopUI().ui->view(), path);
        return node.pointToWorld({node.size().width / 2, node.size().height / 2});
    }
    void touchWindow(std::string_view path) { touch(placeInWindow(path)); }
    std::string shown(std::string_view label) { return part<Label>(scene().display->node(), label).text(); }
};
