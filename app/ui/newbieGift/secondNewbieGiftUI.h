// The second gift for new players. Until it can be taken, the window shows the time that is left.
#pragma once

#include "app/screens/uiBase.h"

class SecondNewbieGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.newbieGift.secondNewbieGiftUI";
    static constexpr auto assetName = "ui/shop/newPlayerGift2.csb";
    static constexpr Transition transition = Transition::CLIPS;

    void onCreated() override;

private:
    void countDown();
    void claim();

    Timer countingDown;
};
