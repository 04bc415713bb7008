// The first gift for new players, opened from its icon on the home screen. Leads on to the second gift.
#pragma once

#include "app/screens/uiBase.h"

class FirstNewbieGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.newbieGift.firstNewbieGiftUI";
    static constexpr auto assetName = "ui/shop/newPlayerGift1.csb";
    static constexpr Transition transition = Transition::CLIPS;

    void onCreated() override;

private:
    void claim();
    void leadOn();
};
