#include "app/ui/buy/notEnoughGoldUI.h"

#include "app/ui/uiManager.h"
#include "engine/layout/clipPlayer.h"

void NotEnoughGoldUI::onCreated() {
    constexpr auto SHOP = "app.ui.buy.shopUI";
    for (const auto* button : {"close", "no"})
        pairClickEvent(child(button), [this] { close(); });
    if (findWindowClass(SHOP))
        pairClickEvent(child("ok"), [] { uiManager().pushUi(SHOP, {.hideOld = true}); });
    else
        ClipPlayer(view(), assetName).play("withoutShop");
}
