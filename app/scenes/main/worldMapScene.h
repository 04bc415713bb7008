// The map of the journey. The player can look around and go to any city reached so far. After a city was
// unlocked, the balloon flies there.
#pragma once

#include "app/screens/sceneBase.h"
#include "engine/stage/touch.h"

#include <optional>

class WorldMap;

class WorldMapScene final : public SceneBase {
public:
    static constexpr auto modulePath = "app.scenes.main.worldMapScene";
    struct Arguments : SceneArguments {
        int enterMapId = 1;         // the city to which the return button leads back
        bool changeCityAni = false; // fly to the unlocked city, if there is one
    };

    void onOpened(const Arguments& arguments);
    void onDestroyed() override;

private:
    // Blocks touches and the back key until it is destroyed, which happens with the scene at the latest.
    struct InputGuard {
        InputGuard();
        ~InputGuard();
        InputGuard(const InputGuard&) = delete;

        TouchBlock touches;
    };

    void playCloud(const char* animation);
    void leaveTo(int cityId);
    void arriveAt(int cityId);

    WorldMap* map = nullptr;
    std::optional<InputGuard> guard;
};

// The way to the map: clouds close over the home screen while the map's pictures load.
void leaveForMap(const WorldMapScene::Arguments& arguments);
