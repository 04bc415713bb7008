/*
 * Ties the buttons of the pause window to the running level, and shows ads when it opens.
 * Quitting, and replaying outside infinite mode, log the exit first and leave the rest to the
 * callback given to close(). Replaying in infinite mode takes another path: it opens the entry
 * window of that mode and logs no exit here.
 */
#include "app/ui/game/pauseInGameUI.h"

#include "app/ads/ads.h"
#include "app/attempt/levelResult.h"
#include "app/attempt/runningLevel.h"
#include "app/models/account/playerInfo.h"
#include "app/screens/uiManager.h"
#include "app/ui/game/enterInfiniteModeUI.h"
#include "app/ui/levelEntrance.h"
#include "app/ui/soundSwitches.h"
#include "engine/layout/part.h"

void PauseInGameUI::onCreated() {
    args = runningLevel()->getArgs();
    for (const auto* goOn : {"continue", "close"})
        pairClickEvent(child(goOn), [this] { close(); });
    pairClickEvent(child("sound"), switchEffects);
    pairClickEvent(child("music"), [] { switchMusic("gamemusic"); });
    pairClickEvent(child("replay"), [this] { replay(); });
    pairClickEvent(child("quit"), [this] { quit(); });
    life.on(eventType::sound_status_change, [this] { showSwitches(); });
    life.on(eventType::music_status_change, [this] { showSwitches(); });
    // The events only report later changes, so the first state has to be shown by hand.
    showSwitches();
}

void PauseInGameUI::onAdded() {
    ads().showNative();
    ads().showInterstitialAfterPause();
}

void PauseInGameUI::onRemoved() {
    ads().hideNative();
}

void PauseInGameUI::showSwitches() {
    const auto show = [this](std::string_view button, std::string_view onSign, bool isOn) {
        part(child(button), onSign).setVisible(isOn);
        part(child(button), "ban").setVisible(!isOn);
    };
    show("sound", "sound1", playerInfo().getEffectState());
    show("music", "music1", playerInfo().getMusicState());
}

void PauseInGameUI::replay() {
    args->isReplay = true;
    if (args->mode == PlayMode::INFINITE)
        return uiManager().pushUi<EnterInfiniteModeUI>({args}, {.hideOld = true});
    logExitLevel(*args, GameResult::ESCAPE);
    // The callback holds its own pointer to the record, so it doesn't need this window to exist
    // any more.
    close([again = args] {
        // With an id of 0 there is no level to look up, so the record is played directly.
        if (const int levelId = again->enterArgs.levelId)
            checkEnterLevel(levelId, again);
        else
            playLevel(again);
    });
}

void PauseInGameUI::quit() {
    logExitLevel(*args, GameResult::ESCAPE);
    close([ended = args] {
        runningLevel()->exitGame(ended);
        if (ended->mode == PlayMode::INFINITE)
            reportLeftRun(ended->exitArgs, GameResult::ESCAPE);
    });
}
