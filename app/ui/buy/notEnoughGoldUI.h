// Says that the gold leaves don't suffice, and leads to where there are more.
#pragma once

#include "app/ui/uiBase.h"

class NotEnoughGoldUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.buy.notEnoughGoldUI";
    static constexpr auto assetName = "ui/shop/notEnoughGold.csb";

    void onCreated() override;
};
