/*
 * Compares the painted bytes of a screen before a loss of graphics with those after the recovery.
 * One game runs through home, a level and a window above that level, each step building on the
 * state the previous one left, and the last step repeats the loss in a place that has already come
 * back once.
 */
#include "app/attempt/gameArgs.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/main/mainScene.h"
#include "app/screens/sceneManager.h"
#include "app/screens/uiManager.h"
#include "app/ui/game/pauseInGameUI.h"
#include "engine/graphics/recovery.h"
#include "engine/graphics/screen.h"
#include "tests/app/gameTest.h"
#include "tests/engine/waitUntil.h"
#include "tools/windowStates/windowStates.h"

namespace {

// A phone may take the graphics away while the game is in the background.
class LostGraphicsTest : public GameTest {
protected:
    LostGraphicsTest() : GameTest(Engine::Settings{.screen = ScreenKind::HIDDEN}) {
        models().initFromDisk("");
        levelInfo().win(1, 3, 5000);
    }

    // Texts become sharp with the second drawing.
    std::vector<uint8_t> picture() {
        machine.screen.paint(*machine.stage.running());
        return machine.screen.paint(*machine.stage.running()).bytes;
    }

    void expectTheSameAfterALoss(const char* where) {
        const auto before = picture();
        recovery().begin();
        EXPECT_TRUE(machine.screen.isWaiting) << where;
        EXPECT_NE(picture(), before) << where; // nothing has been read yet
        EXPECT_TRUE(waitUntil([this] { return !machine.screen.isWaiting; },
                              [this] {
                                  machine.screen.draw();
                                  // No time passes between the drawings, so animations stand still
                                  // and the picture can come back byte for byte; a real step of
                                  // time would move them on.
                                  machine.advance(0);
                              }));
        EXPECT_EQ(picture(), before) << where;
    }
};

TEST_F(LostGraphicsTest, TheSamePictureComesBackEverywhere) {
    sceneManager().openScene<MainScene>({});
    seconds(4);
    expectTheSameAfterALoss("at home");
    openLevelBelow(makeLevelArgs(2));
    expectTheSameAfterALoss("in a level");
    uiManager().pushUi<PauseInGameUI>();
    seconds(1);
    expectTheSameAfterALoss("in a window");
    expectTheSameAfterALoss("a second time");
}

} // namespace
