/*
 * Hands over from one scene to the next and delays the deletion of the old one. An ended scene
 * rests in `endedScene`, moves to `replacedScenes` once its successor is set, and is deleted in
 * the next frame, before unused pictures are released. The module path changes together with the
 * current scene.
 */
#include "app/screens/sceneManager.h"

#include "app/ads/ads.h"
#include "app/screens/uiManager.h"
#include "engine/engine.h"
#include "engine/graphics/pictures.h"

#include <string>

SceneManager::~SceneManager() {
    destroyCurrentScene();
    forgetting.stop();
}

void SceneManager::setCurrentScene(std::unique_ptr<SceneBase> scene, std::string_view path) {
    modulePath = path;
    logLine("打开场景" + std::string(path));
    currentScene = std::move(scene);
    if (endedScene)
        replacedScenes.push_back(std::move(endedScene));
    forgetting = engine().timers.nextFrame([this] {
        replacedScenes.clear();
        engine().pictures.releaseUnused();
    });
}

void SceneManager::destroyCurrentScene() {
    uiManager().clean();
    if (!currentScene)
        return;
    // The pointer is cleared only after this call, since what ends with the scene may still ask for it.
    currentScene->onDestroyed();
    // This must come before the path is cleared, because the banner is only touched while the path
    // is that of the map.
    showBannerOnWorldMap(false);
    endedScene = std::move(currentScene);
    modulePath = {};
}

void SceneManager::showBannerOnWorldMap(bool isShown) const {
    if (modulePath != "app.scenes.main.worldMapScene")
        return;
    if (isShown)
        ads().showBanner();
    else
        ads().hideBanner();
}
