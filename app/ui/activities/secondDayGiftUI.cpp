/*
 * Shows the second day's offer with its remaining time. The "ok" button closes the window and then
 * either fetches the gift, if the player has paid, or leads to a purchase. The countdown looks the
 * offer up again at each tick and closes the window once there is none to show.
 */
#include "app/ui/activities/secondDayGiftUI.h"

#include "app/models/offers/activitysHelper.h"
#include "app/models/offers/pushGiftHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/buy/shopUI.h"
#include "app/ui/pushGift/pushPrivateGiftUI.h"
#include "app/ui/pushGift/saleGiftUI.h"
#include "app/utils/commonUtil.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"

namespace {

// This window has closed when the answer comes, so nothing of it is used here.
void takeGift() {
    const auto onReply = [](const clientToServerMsg::AwardResponse& reply) {
        const ErrorCode code = errorCodeOf(reply);
        showTextTip(getStr(code == ErrorCode::SUCCESS    ? "receive_success"
                           : code == ErrorCode::IO_ERROR ? "noNetwork"
                                                         : "can_not_receive"));
    };
    rpcService().act(rpc::day2ActivityAwardRequest, plainRequest(), onReply);
}

// Tries the pack on sale first, then the private gift if it may pop up, and otherwise opens the
// shop.
void leadToPurchase() {
    PushGiftHelper& gifts = pushGiftHelper();
    if (gifts.isPackOnSale())
        return uiManager().pushUi<SaleGiftUI>();
    if (gifts.isPrivateAlone() && gifts.isPopupGiftUI(PushGiftType::PRIVATE_GIFT)) {
        // Noted before the window opens, as the record that this gift has popped up.
        gifts.hasPopupGift.insert(PushGiftType::PRIVATE_GIFT);
        return uiManager().pushUi<PushPrivateGiftUI>();
    }
    activitysHelper().hasLedToShop = true;
    uiManager().pushUi<ShopUI>();
}

} // namespace

void SecondDayGiftUI::onCreated() {
    // Read once: the texts, the button and the countdown all keep to this value while the window
    // is open. Without an activity it counts as not paid.
    isPaid = activitysHelper().activity && activitysHelper().activity->isPaid;
    child<Label>("hint").setText(getStr(isPaid ? "second_day_paid" : "second_day_pay"));
    part<Label>(child("ok"), "text")
        .setText(getStr(isPaid ? "second_day_gift_tips_1" : "second_day_gift_tips_2"));
    pairClickEvent(child("close"), [this] { close(); });
    pairClickEvent(child("ok"), [this] { close(isPaid ? takeGift : leadToPurchase); });
    // Checks at once when the event comes, without waiting for the next tick.
    life.on(eventType::seconday_getsucc_handle, [this] { countDown(); });
    // Fills the time label, or closes the window, before the timer first runs.
    countDown();
    countingDown = life.createTimer(0, [this](double) { countDown(); });
}

void SecondDayGiftUI::countDown() {
    if (const OfferTime* const time = activitysHelper().shown(isPaid))
        child<Label>("time").setText(getCountDownStr(time->left()));
    else
        close(); // the offer is over, or the player has paid
}
