// An offer for this player alone, for real money or gold leaves, for a limited time.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/buy/windowSale.h"

class PushPrivateGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.pushGift.pushPrivateGiftUI";
    static constexpr auto assetName = "ui/pushGift/privateGiftUI.csb";

    struct Arguments {
        bool isAutoShow = true;           // opened by itself, not by the player
        bool comeFromHongbaoPage = false; // the player found it in a red envelope
    };
    explicit PushPrivateGiftUI(const Arguments& usedArguments);
    void onCreated() override;
    void onRemoved() override;

private:
    void showPrices();
    void countDown();

    const Arguments arguments;
    const SellConfig offer; // a copy, so that the price can't change while the player looks at it
    Timer countingDown;
    WindowSale sale{life, [](const BuyRecord&) {}}; // an event closes the window after a purchase
};
