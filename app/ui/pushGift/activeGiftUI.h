// Offers energy or more steps for a limited time. After closing it, the player goes on with what he was about
// to do.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/screens/uiBase.h"
#include "app/ui/buy/windowSale.h"

class ActiveGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.pushGift.activeGiftUI";
    static constexpr auto assetName = "ui/pushGift/timeLimitGiftUI.csb";
    static constexpr Transition transition = Transition::CLIPS;

    struct Arguments {
        PushGiftType type = PushGiftType::STRONGTH_GIFT;
        bool isAutoShow = true; // opened by itself, not by the player
    };
    explicit ActiveGiftUI(const Arguments& usedArguments);
    void onCreated() override;

private:
    void countDown();
    void onBought();
    void onGiftUIFinish(); // called when the window closes without a purchase

    const Arguments arguments;
    const SellConfig offer; // a copy, so that the price can't change while the player looks at it
    Timer countingDown;
    WindowSale sale{life, [](const BuyRecord&) {}}; // an event closes the window after a purchase
};
