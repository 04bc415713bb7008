// Says that the gold leaves don't suffice, and leads to where there are more.
#pragma once

#include "app/screens/uiBase.h"

#include <functional>

class NotEnoughGoldUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.buy.notEnoughGoldUI";
    static constexpr auto assetName = "ui/shop/notEnoughGold.csb";
    struct Arguments {
        std::function<void()> inShopHandler; // turns the shop below to its gold leaves; else one opens
    };

    explicit NotEnoughGoldUI(Arguments usedArguments) : arguments(std::move(usedArguments)) {}
    void onCreated() override;

private:
    const Arguments arguments;
};
