// The first gift for new players, offered before level 3. Both buttons take it.
#pragma once

#include "app/screens/uiBase.h"

class NewbieGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.newbieGift.newbieGiftUI";
    static constexpr auto assetName = "ui/shop/NewPlayerGift_New.csb";

    void onCreated() override;

private:
    void claim();
    void flyGifts();
};
