// The player's own offer, for money or for gold leaves, as long as it runs.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/buy/windowSale.h"

class PushPrivateGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.pushGift.pushPrivateGiftUI";
    static constexpr auto assetName = "ui/pushGift/privateGiftUI.csb";

    struct Arguments {
        bool isAutoShow = true;           // the player hasn't asked for it
        bool comeFromHongbaoPage = false; // but opened an envelope with it in
    };
    explicit PushPrivateGiftUI(const Arguments& usedArguments);
    void onCreated() override;
    void onRemoved() override;

private:
    void showPrices();
    void countDown();

    const Arguments arguments;
    const SellConfig offer; // as the player sees it, whatever the server says meanwhile
    Timer countingDown;
    WindowSale sale{life, [](const BuyRecord&) {}}; // the event of it closes the window
};
