#include "app/scenes/login/loginLogic.h"

#include "app/boot/environment.h"
#include "app/fendo/tags.h"
#include "app/gameMode.h"
#include "app/language/languageConfig.h"
#include "app/models/accountInfo.h"
#include "app/models/levelInfo.h"
#include "app/models/models.h"
#include "app/models/playerInfo.h"
#include "app/scenes/game/levelEntrance.h"
#include "app/scenes/sceneManager.h"
#include "app/sdk/bridge.h"
#include "app/sdk/channelsDef.h"
#include "app/sound/sound.h"
#include "app/ui/panels/exitGameUI.h"
#include "app/ui/uiManager.h"
#include "app/ui/utils.h"
#include "app/utils/commonUtil.h"
#include "engine/engine.h"
#include "engine/graphics/screen.h"

namespace {

void exitFromHere() {
    if (channelsDef().getCurrentChannelId() == Channel::VAREK)
        bridge().exitGame();
    else
        uiManager().pushUi<ExitGameUI>();
}

void onBackKey() {
    UiManager& windows = uiManager();
    const std::string_view top = windows.getTopUI().moduleName;
    if (top == ExitGameUI::modulePath || top == "app.ui.game.pauseInGameUI" || gameMode().isForbidExit)
        return;
    SceneBase* const scene = sceneManager().getCurrentScene();
    if (!scene || !scene->onBackKey())
        windows.checkExit(exitFromHere);
}

} // namespace

LoginLogic::~LoginLogic() {
    starting.stop();
}

void LoginLogic::run(NodePtr, std::string socialId) {
    starting.stop();
    starting = engine().timers.nextFrame([this, socialId = std::move(socialId)] {
        const bool isFirstRun = !std::exchange(isSetUp, true);
        if (isFirstRun)
            setUp();
        models().initFromDisk(socialId);
        if (isFirstRun) {
            sound().initSound();
            sound().playMusic("bkgmusic");
        }
        openFirstLevel();
    });
}

void LoginLogic::setUp() {
    gameMode().setMode("release");
    engine().screen.setStatistics(environment().showFps);
    channelsDef().getCurrentChannelId();
    bridge().askFeatures();
    fendoSetTag("loginLogic_login");
    spaceKey = engine().notices.spaceKey.connect([] {
        LanguageConfig& language = languageConfig();
        language.changeLanguage();
        logLine("## languageConfig.changeLanguage " +
                std::to_string(static_cast<int>(language.getLanguage())));
        showTextTip(getStr("language_name"));
    });
    uiManager().preload();
    backKey = engine().notices.backKey.connect(onBackKey);
    toBackground = engine().notices.wentToBackground.connect([] { sound().pauseMusic(); });
    toForeground = engine().notices.cameToForeground.connect([] { sound().resumeMusic(); });
}
