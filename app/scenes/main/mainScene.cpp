#include "app/scenes/main/mainScene.h"

#include "app/config/levelConfig.h"
#include "app/models/cityBuildInfoHelper.h"
#include "app/models/journey.h"
#include "app/models/levelInfo.h"
#include "app/network/syncHelper.h"
#include "app/scenes/game/levelEntrance.h"
#include "app/sound/sound.h"
#include "app/stat/newPlayerLogger.h"
#include "app/ui/restore/restoreUI.h"
#include "app/ui/uiManager.h"
#include "engine/graphics/sprite.h"

#include <algorithm>

namespace {

constexpr Vec2 CENTRE{Scene::SIZE.width / 2, Scene::SIZE.height / 2};
constexpr int LAST_COUNTED_LEVEL = 6;

int starsWon(const GameArgs& ended) {
    return std::max(ended.exitArgs.star - ended.enterArgs.maxStar, 0);
}

// A hidden level leads nowhere, so winning it is no step on the way.
bool isFirstPass(const GameArgs& ended) {
    return ended.mode == PlayMode::NORMAL && isNormalLevel(ended.enterArgs.levelId) &&
           ended.exitArgs.status == ExitStatus::VICTORY && ended.enterArgs.isFirstPlay &&
           ended.exitArgs.star >= ended.enterArgs.maxStar;
}

} // namespace

void MainScene::onOpened(const Arguments& arguments) {
    const PageRecord page = makePageRecord(arguments);
    currentMapId = page.specifiedMapId;
    const auto background = std::make_shared<Sprite>("ui/mainUi/newbkg.jpg");
    background->name = "background";
    background->setPosition(CENTRE);
    rootView->add(background);
    cityLayer = rootView->add(std::make_shared<CityLayer>(*this, page));
    cityLayer->name = "cityLayer";
    cityLayer->setAnchor({0.5, 0.5});
    cityLayer->setPosition(CENTRE);
    mainUi = rootView->add(std::make_shared<MainUi>(page));
    sound().stopMusic();
    sound().playMusic("bkgmusic");

    life.on(
        eventType::change_city, [this](int mapId) { currentMapId = mapId; });
    life.on(eventType::enter_level, [this](const EnteredLevel& entered) { enterLevel(entered); });
    handleCommand(arguments);
    newPlayerLogger().logByName("mainScene");
}

PageRecord MainScene::makePageRecord(const Arguments& arguments) const {
    PageRecord page{.cmd = arguments.cmd,
                    .specifiedMapId =
                        arguments.specifiedMapId != 0 ? arguments.specifiedMapId : lastOpenCity(),
                    .maxPlayableMapId = lastOpenCity()};
    if (arguments.cmd != MainCommand::EXIT_GAME || arguments.gameArgs->mode != PlayMode::NORMAL)
        return page;
    const GameArgs& ended = *arguments.gameArgs;
    page.isFirstPassLevel = isFirstPass(ended);
    page.specifiedLevelId = ended.enterArgs.levelId;
    page.specifiedMapId = levelConfig().getMapIdByLevelId(ended.enterArgs.levelId);
    if (ended.exitArgs.status == ExitStatus::VICTORY)
        page.oldCityStars = cityBuildInfoHelper().getCityStarsNum(page.specifiedMapId) - starsWon(ended);
    return page;
}

// ---- What comes next ----

void MainScene::handleCommand(const Arguments& arguments) {
    if (syncHelper().getSyncStatus())
        return askAboutConflict();
    if (arguments.cmd == MainCommand::EXIT_GAME)
        comeFromLevel(*arguments.gameArgs);
}

void MainScene::comeFromLevel(const GameArgs& ended) {
    const int levelId = ended.enterArgs.levelId;
    if (ended.mode == PlayMode::NORMAL && ended.exitArgs.status == ExitStatus::VICTORY &&
        levelId <= LAST_COUNTED_LEVEL)
        newPlayerLogger().logByName("main_scene_victory_level_" + std::to_string(levelId));
    if (ended.mode == PlayMode::NORMAL && ended.exitArgs.status == ExitStatus::ESCAPE)
        levelInfo().escape(levelId);
    syncHelper().fromGameToMain();
}

void MainScene::askAboutConflict() {
    uiManager().pushUi<RestoreUI>();
}

// ---- The way into a level ----

void MainScene::enterLevel(const EnteredLevel& entered) {
    openGameScene(makeLevelArgs(entered.levelId));
}
