// The heads-up display of the main scene: what the player has, and the ways to everything else.
//
// What leads only to a window that the game doesn't have yet isn't shown; a counter stays, as a plain number.
#pragma once

#include "app/scenes/main/cityButtons.h"
#include "app/scenes/main/energyCounter.h"
#include "app/scenes/main/functionIcons.h"
#include "app/scenes/main/leftBottomMenu.h"
#include "app/scenes/main/mainArguments.h"
#include "engine/stage/node.h"

class MainUi final : public Node {
public:
    MainUi(const PageRecord& page, SceneBase& mainScene);

private:
    void setUpCounters();
    void listenForIcons();

    SceneBase& scene;
    Node& display;
    EnergyCounter energy;
    CityButtons cityButtons;
    FunctionIcons icons;
    LeftBottomMenu menu;
};
