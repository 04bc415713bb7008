/*
 * Shows the pause window over level 1, once with sound effects and music on and once with both
 * off. The settings are made before the level opens.
 */
#include "app/ui/game/pauseInGameUI.h"
#include "app/attempt/gameArgs.h"
#include "app/models/account/playerInfo.h"
#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates pauseInGameStates() {
    const auto pause = [](bool hasSound) {
        playerInfo().setEffectState(hasSound);
        playerInfo().setMusicState(hasSound);
        openLevelBelow(makeLevelArgs(1));
        uiManager().pushUi<PauseInGameUI>();
    };
    return {{"with sound", [=] { pause(true); }}, {"silent", [=] { pause(false); }}};
}
