// Opens scenes. Exactly one is current; opening another closes every window and destroys the old scene first.
//
// A scene class names its module path and takes one plain record of arguments:
//
//     class WorldMapScene final : public SceneBase {
//     public:
//         static constexpr auto modulePath = "app.scenes.main.worldMapScene";
//         struct Arguments : SceneArguments { int city = 1; };
//         void onOpened(const Arguments& arguments);
//     };
//     sceneManager().openScene<WorldMapScene>({.city = 3});
#pragma once

#include "app/models/city/cityRecords.h"
#include "app/screens/sceneBase.h"
#include "base/current.h"

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

struct GameArgs;

class SceneManager final : public Current<SceneManager> {
public:
    ~SceneManager();

    // Does nothing when a scene of that class is already current, unless the arguments ask for a fresh one.
    template <typename SceneClass>
    void openScene(const typename SceneClass::Arguments& arguments) {
        if (isCurrent(SceneClass::modulePath) && !arguments.isForceReenter)
            return;
        destroyCurrentScene();
        auto scene = std::make_unique<SceneClass>();
        SceneClass& opened = *scene;
        setCurrentScene(std::move(scene), SceneClass::modulePath);
        opened.onCreated();
        opened.onOpened(arguments);
        if (currentScene.get() == &opened) // false when `onOpened` itself has opened another scene
            showBannerOnWorldMap(true);
    }

    SceneBase* getCurrentScene() const { return currentScene.get(); }
    std::string_view currentModulePath() const { return modulePath; }

    // Closes every window at once and ends the current scene. Its picture stays until the next scene replaces
    // it.
    void destroyCurrentScene();

    // Windows can lead to these scenes, but stand below them and can't include them. So the scenes register
    // here how they are opened (see scenes/ways.cpp).
    struct Ways {
        std::function<void(const std::shared_ptr<GameArgs>&)> openLevel;
        std::function<void()> logOut;  // ends the player's session, and returns to the login
        std::function<void()> restart; // starts the game anew, with the assets and the player on the disk
        std::function<void(int maxPassedLevelId, std::vector<CityRecord> cities)> visitFriend;
        std::function<void(int mapId)> flyOn; // over the map, from this city to the next
    };
    Ways ways;

private:
    bool isCurrent(std::string_view path) const { return currentScene && modulePath == path; }
    void setCurrentScene(std::unique_ptr<SceneBase> scene, std::string_view path);
    void showBannerOnWorldMap(bool isShown) const;

    std::unique_ptr<SceneBase> currentScene;
    std::unique_ptr<SceneBase> endedScene; // still on the screen, and its callbacks may still run
    // Scenes that were replaced in this frame. One of them may have opened its successor, and is still needed
    // until that call returns.
    std::vector<std::unique_ptr<SceneBase>> replacedScenes;
    Timer forgetting;
    std::string_view modulePath;
};
inline SceneManager& sceneManager() {
    return SceneManager::alive();
}
