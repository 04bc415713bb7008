// The heads-up display of the main scene: what the player has, and the ways to everything else.
//
// What leads only to a window that the game doesn't have yet isn't shown; a counter stays, as a plain number.
#pragma once

#include "app/scenes/main/energyCounter.h"
#include "app/scenes/main/functionIcons.h"
#include "app/scenes/main/leftBottomMenu.h"
#include "app/scenes/main/mainArguments.h"
#include "engine/stage/node.h"

class Label;
class StarJar;

class MainUi final : public Node {
public:
    MainUi(const PageRecord& page, SceneBase& mainScene);

private:
    void setUpCounters();
    void setUpButtons();
    void listen();

    void changeCity(int mapId);
    void addStarToJar();
    void showCityStars();
    void leaveForMap();

    SceneBase& scene;
    int currentMapId;
    Node& display;
    StarJar& jar;
    Label& starsNum;
    EnergyCounter energy;
    FunctionIcons icons;
    LeftBottomMenu menu;
};
