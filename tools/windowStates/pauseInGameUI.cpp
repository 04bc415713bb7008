#include "app/ui/game/pauseInGameUI.h"
#include "app/models/playerInfo.h"
#include "app/scenes/game/levelEntrance.h"
#include "app/ui/uiManager.h"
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
