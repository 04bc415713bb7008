// The map of the journey. The player looks around, and goes to any city reached so far; or the balloon flies
// to the next one, which has just been unlocked.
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
        bool changeCityAni = false; // the player moves on to the city that waits, if there is one
    };

    void onOpened(const Arguments& arguments);
    void onDestroyed() override;

private:
    // Keeps touches and the back key from the game, and ends with the scene at the latest.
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
