// Sells the privilege pack, which also raises the limit of energy for good. Each player can buy it once.
#pragma once

#include "app/screens/uiBase.h"
#include "app/ui/buy/windowSale.h"

class SaleGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.pushGift.saleGiftUI";
    static constexpr auto assetName = "ui/pushGift/saleGiftUI.csb";
    static constexpr Transition transition = Transition::CLIPS;

    struct Arguments {
        bool isAutoShow = true; // opened by itself, not by the player
    };
    explicit SaleGiftUI(const Arguments& usedArguments) : arguments(usedArguments) {}
    void onCreated() override;
    void refresh() override;

private:
    const Arguments arguments;
    Timer counting;
    WindowSale sale{life, [](const BuyRecord&) {}}; // an event closes the window after a purchase
};
