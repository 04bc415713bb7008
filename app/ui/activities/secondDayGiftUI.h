// The gift of the second day: takes it, or leads to something to pay for.
#pragma once

#include "app/screens/uiBase.h"

class SecondDayGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.activities.secondDayGiftUI";
    static constexpr auto assetName = "ui/pushGift/rechargeGift.csb";

    void onCreated() override;

private:
    void countDown();

    bool isPaid = false; // as it opened
    Timer countingDown;
};
