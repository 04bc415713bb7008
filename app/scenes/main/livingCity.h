// The player's own city on the main scene: houses rise here, bubbles over the roofs give what a growing city
// has to give, and a finished city has its feast.
//
// A stage goes from the tap in the build panel (`delay_building`) over the stars that fly to the building
// site (`start_building`) to the house that stands; the record of cityBuildInfoHelper knows at each moment
// how far it is, so a city that comes on the screen later goes on from there.
#pragma once

#include "app/game/city.h"
#include "app/scenes/main/buildingSite.h"
#include "app/scenes/main/cityBubbles.h"
#include "app/screens/sceneBase.h"

class LivingCity final : public City {
public:
    LivingCity(int mapId, SceneBase& scene);

private:
    // The scene hears for the city, which may go before it.
    template <typename Payload>
    void on(const EventType<Payload>& event, std::function<void(const Payload&)> handler) {
        scene.life.on(
            event,
            [handler = std::move(handler), here = std::weak_ptr(mark)](const Payload& payload) {
                if (!here.expired())
                    handler(payload);
            });
    }

    void pay(int buildingId);
    void build(int buildingId);
    void finish(int buildingId, bool isCollected);
    void onStageStands(int buildingId);
    void showCost(int buildingId, int stage);
    void showDiary(int buildingId, int stage);
    void showPhoto(int buildingId);
    void celebrate();

    SceneBase& scene;
    const std::shared_ptr<void> mark = std::make_shared<char>(); // while this city is there
    CityBubbles bubbles;
    std::map<int, BuildingSite*> sites; // by building
};
