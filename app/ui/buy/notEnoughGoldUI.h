// Tells the player that there aren't enough gold leaves, and leads to the shop.
#pragma once

#include "app/screens/uiBase.h"

#include <functional>

class NotEnoughGoldUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.buy.notEnoughGoldUI";
    static constexpr auto assetName = "ui/shop/notEnoughGold.csb";
    struct Arguments {
        // Shows the gold leaves in the shop below; without it, the shop is opened.
        std::function<void()> inShopHandler;
    };

    explicit NotEnoughGoldUI(Arguments usedArguments) : arguments(std::move(usedArguments)) {}
    void onCreated() override;

private:
    const Arguments arguments;
};
