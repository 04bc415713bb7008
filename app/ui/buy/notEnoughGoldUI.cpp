/*
 * Either refusal just closes the window; "ok" closes it with the caller's handler if there is one,
 * and otherwise opens the shop on its DIAMOND page.
 */
#include "app/ui/buy/notEnoughGoldUI.h"

#include "app/screens/uiManager.h"
#include "app/ui/buy/shopUI.h"

void NotEnoughGoldUI::onCreated() {
    for (const auto* button : {"close", "no"})
        pairClickEvent(child(button), [this] { close(); });
    pairClickEvent(child("ok"), [this] {
        if (arguments.inShopHandler)
            close(arguments.inShopHandler);
        else
            uiManager().pushUi<ShopUI>({.showPage = ShopPage::DIAMOND}, {.hideOld = true});
    });
}
