// Offers to take back the last two moves after a vine has reached the top, or after the poison has run out.
// No screen opens this window yet.
#pragma once

#include "app/attempt/runningLevel.h"
#include "app/ui/game/rescueUI.h"

class BackStepInGameUI final : public RescueUI {
public:
    static constexpr auto modulePath = "app.ui.game.backStepInGameUI";
    static constexpr auto assetName = "ui/game/moreStepUI.csb";

    BackStepInGameUI() : RescueUI(assetName) {}
    void onCreated() override {
        showSmallOffer(Rescue::BACK_STEP, runningLevel()->getArgs()->isPoison ? "buyBackStepTip_poison"
                                                                              : "buyBackStepTip_vines");
    }
};
