/*
 * Fills in the functions through which windows reach the scenes; `flyOn` also sets
 * `changeCityAni`, as the map would otherwise open without the flight.
 */
#include "app/scenes/ways.h"

#include "app/scenes/game/gameScene.h"
#include "app/scenes/login/loginScene.h"
#include "app/scenes/main/cityScene.h"
#include "app/scenes/main/worldMapScene.h"

SceneManager::Ways waysToScenes() {
    return {.openLevel = openGameScene,
            .logOut = logOut,
            .restart = restartGame,
            .visitFriend = CityScene::visit,
            .flyOn = [](int mapId) { leaveForMap({.enterMapId = mapId, .changeCityAni = true}); }};
}
