#include "tools/restlessHand/restlessHand.h"

#include "app/attempt/gameArgs.h"
#include "app/models/models.h"
#include "app/preparedPlayer.h"
#include "app/scenes/game/gameScene.h"
#include "app/scenes/main/mainScene.h"
#include "app/screens/sceneManager.h"
#include "tests/app/gameTest.h"

namespace {

// The program `restless` does the same for hours, and with servers.
TEST_F(GameTest, HoldsWhateverThreeFingersDo) {
    machine.errors.hook = [](const ErrorReport& error) {
        ADD_FAILURE() << error.message << "\n" << error.stack;
    };
    writePreparedPlayer(60);
    models().initFromDisk("");
    RestlessHand hand(1, [this](double seconds) {
        clock->advance(seconds);
        machine.advance(seconds);
    });
    openGameScene(makeLevelArgs(61));
    hand.play(120);
    sceneManager().openScene<MainScene>({});
    hand.play(120);
}

} // namespace
