#include "app/scenes/game/gameScene.h"

#include "app/boot/bootloader.h"
#include "app/game/levelView.h"
#include "app/game/model/levelControler.h"
#include "app/game/model/levelModel.h"
#include "app/models/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/sceneManager.h"
#include "engine/files/files.h"
#include "engine/layout/part.h"
#include "engine/text/label.h"
#include "tests/app/boot/publishedAssets.h"
#include "tests/app/gameTest.h"

#include <chrono>
#include <thread>

namespace {

// Nine red jewels.
std::string redLevel(int steps, int jewelsToClear) {
    return R"({"id": 1, "size": [3, 3], "steps": )" + std::to_string(steps) +
           R"(, "stars": [1, 2, 3], "colors": ["RED"],
              "goals": [{"type": "JEWEL", "color": "RED", "num": )" +
           std::to_string(jewelsToClear) + R"(}],
              "difficulty": {"expectedFailures": 0, "init": "1", "drop": "1"},
              "legend": {"r": [{"type": "JEWEL", "color": "RED"}]}, "board": ["rrr", "rrr", "rrr"]})";
}

class GameSceneTest : public GameTest {
protected:
    GameSceneTest() {
        models().initFromDisk("");
        machine.files.searchFirst(playerFolder.path);
    }

    void open(int fileId, int levelId = 0) {
        GameScene::Arguments arguments;
        arguments.fileId = fileId;
        arguments.levelId = levelId;
        sceneManager().openScene<GameScene>(arguments);
        ASSERT_NE(scene().getLevel(), nullptr) << testing::PrintToString(logLines);
        seconds(0.5);
    }
    GameScene& scene() { return static_cast<GameScene&>(*sceneManager().getCurrentScene()); }
    std::string shownSteps() {
        return part<Label>(*scene().rootView->children().front(), "stepNumber/count").text();
    }

    void tap(int row, int column) {
        const LevelView& board = *scene().getLevelView();
        const Vec2 point = board.pointToWorld(board.getGridCenter({row, column}));
        machine.touches.begin(*machine.stage.running(), 1, point);
        machine.touches.end(1, point);
    }

    // Until another level is open. Other threads load it; they need real time.
    void waitForNextLevel() {
        const SceneBase* const ended = &scene();
        for (int i = 0; i < 60 * 60 && sceneManager().getCurrentScene() == ended; ++i) {
            frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(i < 60 * 8 ? 0 : 10));
        }
        ASSERT_NE(sceneManager().getCurrentScene(), ended) << "the level never ends";
        seconds(0.5);
    }
};

TEST_F(GameSceneTest, WinsAndLossesAreKeptAndAWonLevelLeadsToTheNext) {
    lay(playerFolder / "levels/9001.json", redLevel(1, 1000));
    lay(playerFolder / "levels/9002.json", redLevel(3, 9));
    lay(playerFolder / "config/levelConfig.json", R"({"levels": [9001, 9002, 9001]})");
    bootloader().rereadAssets();
    open(9002, 2);
    tap(2, 2);
    waitForNextLevel();
    EXPECT_EQ(shownSteps(), "1") << "not level 3";
    tap(2, 2);
    waitForNextLevel();
    models().initFromDisk("");
    EXPECT_EQ(levelInfo().getMaxPassedLevelId(), 2);
    EXPECT_EQ(levelInfo().getLevelDetail(2).star, 3);
    EXPECT_GT(levelInfo().getLevelDetail(2).score, 3 * 500) << "without its bonus";
    EXPECT_EQ(levelInfo().getTotalFailNum(), 1);
}

TEST_F(GameSceneTest, AWonLevelSpendsItsStepsAndTheNextOneOpensALostOneComesAgain) {
    lay(playerFolder / "levels/9001.json", redLevel(3, 9));
    lay(playerFolder / "levels/9002.json", redLevel(1, 1000));
    open(9001);
    EXPECT_EQ(shownSteps(), "3");
    tap(2, 2);
    EXPECT_EQ(shownSteps(), "2");
    waitForNextLevel();
    EXPECT_EQ(shownSteps(), "1") << "not level 9002";

    for (int time = 0; time < 2; ++time) {
        tap(1, 1);
        EXPECT_EQ(shownSteps(), "0");
        waitForNextLevel();
        EXPECT_EQ(shownSteps(), "1");
    }
    EXPECT_EQ(levelInfo().getMaxPassedLevelId() + levelInfo().getTotalFailNum(), 0) << "a maker's try counts";
}

// Nothing in this level may rain purple on a player who hasn't failed it.
TEST_F(GameSceneTest, ALevelIsAsHardAsItsDesignSays) {
    open(144);
    const LevelModel& model = scene().getLevel()->getModel();
    EXPECT_EQ(model.colorDraw.sequence.size(), 4u);
    EXPECT_EQ(model.colorDraw.dropWeight, 3);
}

} // namespace
