// Offers five more steps when a level has run out of steps. No screen opens this window yet.
#pragma once

#include "app/ui/game/rescueUI.h"

class MoreStepInGameUI final : public RescueUI {
public:
    static constexpr auto modulePath = "app.ui.game.moreStepInGameUI";
    static constexpr auto assetName = "ui/game/moreStepUI.csb";

    MoreStepInGameUI() : RescueUI(assetName) {}
    void onCreated() override { showSmallOffer(Rescue::MORE_STEPS, "buyMoreStepTip"); }
};
