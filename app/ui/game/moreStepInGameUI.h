// Offers five more steps in a level that has run out of them. No screen opens it yet.
#pragma once

#include "app/ui/game/rescueUI.h"

class MoreStepInGameUI final : public RescueUI {
public:
    static constexpr auto modulePath = "app.ui.game.moreStepInGameUI";
    static constexpr auto assetName = "ui/game/moreStepUI.csb";

    MoreStepInGameUI() : RescueUI(assetName) {}
    void onCreated() override { showSmallOffer(Rescue::MORE_STEPS, "buyMoreStepTip"); }
};
