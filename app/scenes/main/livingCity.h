// The player's own city on the home screen. New houses are built here, bubbles above the roofs hold gifts,
// and a finished city is celebrated.
//
// A stage begins with the tap in the build panel (event `delay_building`). Then stars fly to the building
// site (`start_building`), and at the end the house is there. `cityBuildInfoHelper` knows at any time how far
// the stage is, so a city that is shown later goes on from there.
#pragma once

#include "app/game/city.h"
#include "app/scenes/main/buildingSite.h"
#include "app/scenes/main/cityBubbles.h"
#include "app/screens/sceneBase.h"

class LivingCity final : public City {
public:
    LivingCity(int mapId, SceneBase& scene);

private:
    // Handles an event as long as this city exists. The scene listens, since the city may be removed before
    // it.
    template <typename Payload>
    void on(const EventType<Payload>& event, std::function<void(const Payload&)> handler) {
        scene.life.on(event,
                      [handler = std::move(handler), here = std::weak_ptr(mark)](const Payload& payload) {
                          if (!here.expired())
                              handler(payload);
                      });
    }

    void pay(int buildingId);
    void build(int buildingId);
    void addSite(int buildingId, SiteState state);
    void finish(int buildingId, bool isCollected);
    void onStageStands(int buildingId);
    void showCost(int buildingId, int stage);
    void showDiary(int buildingId, int stage);
    void showPhoto(int buildingId);
    void celebrate();
    void sparkle();

    SceneBase& scene;
    const std::shared_ptr<void> mark = std::make_shared<char>(); // ends with this city
    CityBubbles bubbles;
    std::map<int, BuildingSite*> sites; // by building
};
