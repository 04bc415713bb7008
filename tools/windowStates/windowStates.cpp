/*
 * Ties the states of the windows together in one table and gives them shared helpers. A row of the
 * table pairs a module path with the function that makes the states, and a state brings a name and
 * an action that opens the window. An action may call openLevelBelow to have a real level behind
 * the window, and tapLater to press something on it. The level has to be opened before the window,
 * which lies on top of it.
 */
#include "tools/windowStates/windowStates.h"

#include "app/boot/gameMode.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/sceneManager.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"
#include "tools/tap.h"

#include <chrono>
#include <thread>

// These functions have no header, so they are declared here by hand. A new one needs a declaration
// here and a row in TABLE; a row whose function is defined nowhere fails when the program is
// linked.
WindowStates activeGiftStates();
WindowStates backStepStates();
WindowStates bagStates();
WindowStates buildSpeedUpStates();
WindowStates buildStates();
WindowStates collectionStates();
WindowStates diaryStates();
WindowStates firstNewbieGiftStates();
WindowStates fiveLevelOneStates();
WindowStates photoStates();
WindowStates cityRewardStates();
WindowStates storyRewardStates();
WindowStates storyStates();
WindowStates unlockCityStates();
WindowStates buyItemInBulkStates();
WindowStates buyItemStates();
WindowStates addFriendStates();
WindowStates askForStrengthStates();
WindowStates bulletinStates();
WindowStates changeNameStates();
WindowStates deleteFriendStates();
WindowStates friendListStates();
WindowStates friendStates();
WindowStates mailStates();
WindowStates noFriendStates();
WindowStates receiveStrengthStates();
WindowStates searchFriendStates();
WindowStates settingStates();
WindowStates buyStrengthStates();
WindowStates captionForItemStates();
WindowStates chooseHelperStates();
WindowStates enterInfiniteModeStates();
WindowStates enterLevelStates();
WindowStates exitGameStates();
WindowStates gameOverStates();
WindowStates itemUnlockStates();
WindowStates loseStates();
WindowStates moreStepStates();
WindowStates newbieGiftStates();
WindowStates notEnoughGoldStates();
WindowStates pauseInGameStates();
WindowStates privateGiftStates();
WindowStates recommendPropStates();
WindowStates restoreStates();
WindowStates saleGiftStates();
WindowStates secondDayGiftStates();
WindowStates secondNewbieGiftStates();
WindowStates shopStates();
WindowStates moreStarStates();
WindowStates signInStates();
WindowStates silverHelperStates();
WindowStates starAwardStates();
WindowStates storageFullStates();
WindowStates taskStates();
WindowStates updateStates();
WindowStates victoryStates();

// The table is built at the first call and lives until the program ends, so the reference stays
// valid. The rows name the functions without calling them, so the states of a window are made only
// when somebody asks for them.
const std::vector<WindowStatesOf>& allWindowStates() {
    static const std::vector<WindowStatesOf> TABLE{
        {"app.ui.activities.secondDayGiftUI", secondDayGiftStates},
        {"app.ui.buy.buyItemInBulkUI", buyItemInBulkStates},
        {"app.ui.buy.buyItemUI", buyItemStates},
        {"app.ui.bulletin.bulletinUI", bulletinStates},
        {"app.ui.buy.notEnoughGoldUI", notEnoughGoldStates},
        {"app.ui.buy.shopUI", shopStates},
        {"app.ui.city.buildSpeedUpUI", buildSpeedUpStates},
        {"app.ui.city.buildUI", buildStates},
        {"app.ui.city.collectionUI", collectionStates},
        {"app.ui.city.diaryUI", diaryStates},
        {"app.ui.city.fiveLevelOneTipsUI", fiveLevelOneStates},
        {"app.ui.city.photoTipsUI", photoStates},
        {"app.ui.city.rewardTipsUI", cityRewardStates},
        {"app.ui.city.storyRewardTipsUI", storyRewardStates},
        {"app.ui.city.storyTipsUI", storyStates},
        {"app.ui.city.unlockCityTipsUI", unlockCityStates},
        {"app.ui.friend.addUI", addFriendStates},
        {"app.ui.friend.deleteUI", deleteFriendStates},
        {"app.ui.friend.friendUI", friendStates},
        {"app.ui.friend.listUI", friendListStates},
        {"app.ui.friend.noFriendUI", noFriendStates},
        {"app.ui.friend.searchUI", searchFriendStates},
        {"app.ui.game.backStepInGameUI", backStepStates},
        {"app.ui.game.captionForItemUI", captionForItemStates},
        {"app.ui.game.enterInfiniteModeUI", enterInfiniteModeStates},
        {"app.ui.game.enterLevelUI", enterLevelStates},
        {"app.ui.game.itemUnlockUI", itemUnlockStates},
        {"app.ui.game.loseUI", loseStates},
        {"app.ui.game.moreStepInGameUI", moreStepStates},
        {"app.ui.game.pauseInGameUI", pauseInGameStates},
        {"app.ui.game.recommendPropUI", recommendPropStates},
        {"app.ui.game.victoryUI", victoryStates},
        {"app.ui.infiniteMode.chooseHelperUI", chooseHelperStates},
        {"app.ui.infiniteMode.gameOverUI", gameOverStates},
        {"app.ui.mail.mailUI", mailStates},
        {"app.ui.newbieGift.firstNewbieGiftUI", firstNewbieGiftStates},
        {"app.ui.newbieGift.newbieGiftUI", newbieGiftStates},
        {"app.ui.newbieGift.secondNewbieGiftUI", secondNewbieGiftStates},
        {"app.ui.panels.bagUI", bagStates},
        {"app.ui.panels.exitGameUI", exitGameStates},
        {"app.ui.panels.silverHelperUI", silverHelperStates},
        {"app.ui.panels.storageFullUI", storageFullStates},
        {"app.ui.pushGift.activeGiftUI", activeGiftStates},
        {"app.ui.pushGift.pushPrivateGiftUI", privateGiftStates},
        {"app.ui.pushGift.saleGiftUI", saleGiftStates},
        {"app.ui.restore.restoreUI", restoreStates},
        {"app.ui.setting.changeNameUI", changeNameStates},
        {"app.ui.setting.settingUI", settingStates},
        {"app.ui.signIn.signInUI", signInStates},
        {"app.ui.star.getMoreStarUI", moreStarStates},
        {"app.ui.star.getStarAwardUI", starAwardStates},
        {"app.ui.strength.askForStrengthUI", askForStrengthStates},
        {"app.ui.strength.buyStrengthUI", buyStrengthStates},
        {"app.ui.strength.receiveStrengthUI", receiveStrengthStates},
        {"app.ui.task.taskUI", taskStates},
        {"app.ui.update.updateUI", updateStates},
    };
    return TABLE;
}

// Lists the paths in the order of the table. The views stay valid because the static table keeps
// the text alive.
std::vector<std::string_view> allWindows() {
    std::vector<std::string_view> windows;
    for (const WindowStatesOf& window : allWindowStates())
        windows.push_back(window.modulePath);
    return windows;
}

// Opens the level and, where the screen is drawn, runs it until its goals are in place, so that
// the window opens over a settled board. The scene is running on return, so a caller can change
// its arguments before pushing the window.
void openLevelBelow(const GameArgsPtr& args) {
    constexpr double FRAME = 1.0 / 60, INTRO = 3; // seconds until the goals have flown to their places
    gameMode().guideEnabled = false;              // so that no guide covers the window
    openGameScene(args);
    // Without a drawn screen nobody sees the level, so its frames are skipped.
    if (!engine().screen.isDrawn())
        return;
    // Waits for the state machine to take the event and not for a fixed time, since the number of
    // frames that loading needs is not known beforehand.
    while (!GameScene::running()->gameFsm->takes("event_clear_element")) {
        engine().advance(FRAME);
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // other threads are loading
    }
    // At 60 frames a second, the 3 seconds of INTRO come to about 180 frames, run without any
    // sleep.
    for (double time = 0; time < INTRO; time += FRAME)
        engine().advance(FRAME);
}

// The delay counts from this call, on the life of the scene that is current now. A state that
// opens a level must therefore do so first, or the tap would hang on the scene that the level
// replaces.
void tapLater(double delay, Vec2 place) {
    sceneManager().getCurrentScene()->life.delayCall(delay, [place] { tap(place); });
}
