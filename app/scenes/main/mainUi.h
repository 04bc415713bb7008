// The display of the main scene: what the player has, and the buttons to everything else.
//
// Buttons to windows that don't exist yet are hidden. Counters without a window only show their number.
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
