/*
 * Runs the world map screen and the ways into and out of it. `leaveForMap` opens it from the home
 * screen, and `leaveTo` or, after a journey, `arriveAt` opens the home screen again. These ways
 * share one pattern: clouds close, the next screen's pictures load meanwhile, and a delayed call
 * opens that screen. An input guard blocks touches and the exit while the map screen opens,
 * travels or leaves.
 */
#include "app/scenes/main/worldMapScene.h"

#include "app/boot/gameMode.h"
#include "app/models/city/journey.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/main/nextPictures.h"
#include "app/scenes/main/worldMap.h"
#include "app/screens/sceneManager.h"
#include "app/sound/sound.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/graphics/colorLayer.h"
#include "engine/layout/skeleton.h"

namespace {

constexpr Color SEA{92, 200, 242};

} // namespace

// The guard's lifetime is the blocked time: the member keeps the touch block, and the destructor
// allows the exit again.
WorldMapScene::InputGuard::InputGuard() : touches(engine().touches.block()) {
    gameMode().isForbidExit = true;
}

WorldMapScene::InputGuard::~InputGuard() {
    gameMode().isForbidExit = false;
}

void WorldMapScene::onOpened(const Arguments& arguments) {
    guard.emplace();
    rootView->add(std::make_shared<ColorLayer>(SEA));
    map = rootView->add(std::make_shared<WorldMap>(lastOpenCity(), [this](int cityId) { leaveTo(cityId); }));
    map->setScale(0.9);
    map->zoom(1, 1);
    for (const char* drifting : {"cloud1", "cloud2"})
        rootView->add(std::make_shared<Skeleton>("cloud/cloud2"))->loop(drifting);
    constexpr auto picture = "ui/newWorldMap/worldMapIconRes/wordMap_back.png";
    Button& back = *rootView->add(std::make_shared<Button>(picture, picture));
    back.name = "close";
    back.setPosition({80, 1200});
    back.setClickHandler([this, city = arguments.enterMapId] {
        sound().playButtonEffect();
        leaveTo(city);
    });
    playCloud("cloud3");

    // 0 means that there is no journey. During a journey the back button is hidden and the guard
    // stays until the scene is destroyed; otherwise it ends after a second.
    const int next = arguments.changeCityAni ? pendingCity() : 0;
    back.setVisible(next == 0);
    if (next != 0)
        map->unlockNextCityAnimation([this, next] { arriveAt(next); });
    else
        life.delayCall(1, [this] { guard.reset(); });
}

void WorldMapScene::onDestroyed() {
    SceneBase::onDestroyed();
    guard.reset();
}

void WorldMapScene::playCloud(const char* animation) {
    rootView->add(std::make_shared<Skeleton>("cloud/cloud"))->play(animation);
}

void WorldMapScene::leaveTo(int cityId) {
    // Blocks a second tap, which would start another departure during the delay.
    guard.emplace();
    map->zoom(1.2, 0.9);
    playCloud("cloud4");
    // `home` isn't used inside: it keeps the pictures until the screen has opened.
    life.delayCall(0.8, [cityId, home = loadHomePictures(cityId)] {
        sceneManager().openScene<MainScene>({.cmd = MainCommand::WORLD_MAP, .specifiedMapId = cityId});
    });
}

void WorldMapScene::arriveAt(int cityId) {
    playCloud("cloud4");
    life.delayCall(1, [cityId, home = loadHomePictures(cityId)] {
        // Entered only now: if the game is closed during the flight, the flight is shown again.
        enterCity(cityId);
        sceneManager().openScene<MainScene>(
            {.cmd = MainCommand::WORLD_MAP, .specifiedMapId = cityId, .isShowForwardAnimation = true});
    });
}

void leaveForMap(const WorldMapScene::Arguments& arguments) {
    constexpr double SECONDS = 1;
    SceneBase& home = *sceneManager().getCurrentScene();
    home.disableTouchScene();
    engine().touches.cancelAll(); // a button that is being held would open a window that vanishes at once
    home.rootView->add(std::make_shared<Skeleton>("cloud/cloud"))->play("cloud4");
    for (const auto* name : {"cityLayer", "background"})
        if (Node* const content = home.rootView->child(name))
            content->run(scaleTo(SECONDS, 0.9));
    // The arguments are copied, since the reference may be gone after the delay.
    home.life.delayCall(SECONDS, [arguments, map = loadMapPictures()] {
        sceneManager().openScene<WorldMapScene>(arguments);
    });
}
