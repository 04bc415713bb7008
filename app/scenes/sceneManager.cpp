#include "app/scenes/sceneManager.h"

#include "engine/core/log.h"

#include <string>

SceneManager::~SceneManager() {
    destroyCurrentScene();
}

void SceneManager::setCurrentScene(std::unique_ptr<SceneBase> scene, std::string_view path) {
    modulePath = path;
    logLine("打开场景" + std::string(path));
    currentScene = std::move(scene);
    endedScene.reset();
}

void SceneManager::destroyCurrentScene() {
    if (!currentScene)
        return;
    // Forgotten only afterwards: what ends with the scene may still ask for it.
    currentScene->onDestroyed();
    endedScene = std::move(currentScene);
    modulePath = {};
}
