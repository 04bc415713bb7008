// The gift of the second day. The player takes it here, or is sent to the shop when he hasn't paid for
// anything yet.
#pragma once

#include "app/screens/uiBase.h"

class SecondDayGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.activities.secondDayGiftUI";
    static constexpr auto assetName = "ui/pushGift/rechargeGift.csb";

    void onCreated() override;

private:
    void countDown();

    bool isPaid = false; // whether the player had paid when the window opened
    Timer countingDown;
};
