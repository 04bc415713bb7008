/*
 * Sells the privilege pack and shows a number of buyers that grows while the window is open. The
 * pack is looked up anew for each use instead of being copied, and without one the button and the
 * awards are hidden. The window closes when the purchase event finds isPackBought set.
 */
#include "app/ui/pushGift/saleGiftUI.h"

#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/models/offers/pushGiftSellHelper.h"
#include "app/ui/pushGift/giftOffer.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

namespace {

const SellConfig* privilegePack() {
    return shopHelper().getSellConfig(itemConfig().idEnum("chaoZhibao"), StoreType::GIFT);
}

// How many players have bought it. The window asks anew each time, since the guest's record may take the
// place of the player's while it is open.
int& people() {
    constexpr int UNKNOWN = 50'000; // shown until the server has said it
    PushGiftSellHelper& sales = pushGiftSellHelper();
    // Zero means that no number has been chosen yet. The chosen one is kept in the helper, so it
    // outlasts this window.
    if (sales.shownPeopleNum == 0)
        sales.shownPeopleNum = sales.info ? sales.info->buyPlayerNum : UNKNOWN;
    return sales.shownPeopleNum;
}

} // namespace

void SaleGiftUI::onCreated() {
    constexpr double MINUTE = 60;
    const auto showPeople = [this] {
        child<Label>("AtlasLabel_1").setText(languageConfig().getString("sale_gift_people", people()));
    };
    showPeople();
    counting = life.createTimer(MINUTE, [showPeople](double) {
        // Raises the helper's own number through the reference: 1200 becomes 1201 after a minute.
        ++people();
        showPeople();
    });

    pairClickEvent(child("close"), [this] { close(); });
    if (const SellConfig* const pack = privilegePack()) {
        reportShowing(*pack, arguments.isAutoShow);
        showGift(child<Node>("contentBg"), pack->award, view());
    }
    pairClickEvent(child("buy"), [this] {
        // The pack may have gone or changed since the window opened.
        if (const SellConfig* const pack = privilegePack())
            sale.buy(child("buy"), *pack);
    });
    refresh();
    ClipPlayer(view(), assetName).loop("flash");
    life.on(eventType::pushgift_buysucc_handle, [this] {
        if (pushGiftHelper().isPackBought)
            close();
    });
}

// Can run repeatedly, as it only sets visibility and price. showGift stays in onCreated because
// each call would shift the icons further.
void SaleGiftUI::refresh() {
    const SellConfig* const pack = privilegePack();
    child("buy").setVisible(pack != nullptr);
    child<Node>("contentBg").setVisible(pack != nullptr);
    if (pack)
        showPrice(child("buy"), *pack, arguments.isAutoShow);
}
