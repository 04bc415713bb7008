/*
 * Shows the private gift with its reduced and its original price until it is bought, closed or
 * over. The offer is copied at construction, while countDown looks up the gift anew on each tick
 * and closes the window once it is gone. Only the close button dispatches
 * private_gift_close_handle.
 */
#include "app/ui/pushGift/pushPrivateGiftUI.h"

#include "app/language/languageConfig.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/models/reports/hongBaoclientEvent.h"
#include "app/ui/pushGift/giftOffer.h"
#include "app/utils/commonUtil.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

namespace {

const PushGift* running() {
    return pushGiftHelper().getPushGiftInfo(PushGiftType::PRIVATE_GIFT);
}

} // namespace

// With no gift running the offer stays empty, and the countDown in onCreated closes the window.
PushPrivateGiftUI::PushPrivateGiftUI(const Arguments& usedArguments)
    : arguments(usedArguments),
      offer(running() ? running()->offer : SellConfig()) {}

void PushPrivateGiftUI::onCreated() {
    reportShowing(offer, arguments.isAutoShow);
    pairClickEvent(child("close"), [this] {
        close();
        eventBus().dispatch(eventType::private_gift_close_handle);
    });
    pairClickEvent(child("buy"), [this] { sale.buy(child("buy"), offer); });
    showGift(child<Node>("contentBg"), offer.award, view());
    showPrices();
    ClipPlayer(view(), assetName).loop("idle");
    // The same event follows the purchase of the privilege pack, which must leave this offer open.
    life.on(eventType::pushgift_buysucc_handle, [this] {
        if (pushGiftHelper().isGiftBought)
            close();
    });
    countDown();
    countingDown = life.createTimer(0, [this](double) { countDown(); });
}

void PushPrivateGiftUI::showPrices() {
    // A copy whose real price is the original one, so that shownPrice writes both prices in the
    // same way.
    SellConfig fullPrice = offer;
    fullPrice.realPrice = offer.originalPrice;
    showPrice(child("buy"), offer, arguments.isAutoShow);
    child<Label>("originalPrice").setText(shownPrice(fullPrice));
    child<Node>("saving").setVisible(offer.isForMoney());
    // For example, prices of 3000 and 1200 give (3000 - 1200) / 100 = 18.
    child<Label>("voucherCount")
        .setText(languageConfig().getString("gift_saving", (offer.originalPrice - offer.realPrice) / 100));
}

void PushPrivateGiftUI::countDown() {
    if (const PushGift* const gift = running())
        child<Label>("time").setText(getCountDownStr(gift->time.left()));
    else
        close();
}

// Done on removal, so that it covers the end of the time as well as the close button.
void PushPrivateGiftUI::onRemoved() {
    if (arguments.comeFromHongbaoPage && offer.isForMoney())
        hongBaoClientEvent(offer, HONG_BAO_OFFER_CLOSED);
}
