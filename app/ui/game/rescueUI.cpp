/*
 * Puts one rescuing item on a button, to be used from the bag or bought, and reports the outcome
 * to the running level. showOffer picks the item, fills the button and sets its click. A click on
 * a stocked item goes to decide, while a purchase goes through the sale and comes back in
 * useBought. Both paths end in tellLevel, and both take the isDecided flag first, so only one of
 * them gets through. useEvent is set when the offer is shown and read when it is taken.
 */
#include "app/ui/game/rescueUI.h"

#include "app/attempt/runningLevel.h"
#include "app/config/itemConfig.h"
#include "app/language/languageConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

namespace {

struct RescueItem {
    std::string_view item, timeLimitedItem; // codenames
    std::string_view useEvent;
    std::string_view buyText;
};
constexpr RescueItem BACK_STEP{"houTui", "houTuiXianShi", "event_use_backstep", "buyBackStep"};
constexpr RescueItem MORE_STEPS{"jia5Bu", "jia5BuXianShi", "event_use_moresteps", "buyMoreStep"};

} // namespace

bool RescueUI::showOffer(Rescue rescue, Button& button, std::string_view useText,
                         std::string_view countFormat) {
    const RescueItem& offer = rescue == Rescue::BACK_STEP ? BACK_STEP : MORE_STEPS;
    const int item = itemConfig().idEnum(offer.item), limited = itemConfig().idEnum(offer.timeLimitedItem);
    // Time-limited items go first. With 1 of them and 5 ordinary ones, the button uses the limited
    // item and the count shows 1, not 6.
    const int stocked = getItemCount(limited) > 0 ? limited : item;
    const int count = getItemCount(stocked);
    useEvent = offer.useEvent;
    ClipPlayer(this->view(), layoutName).reset();

    Node& view = part(this->view(), "panel/pic");
    if (rescue == Rescue::BACK_STEP)
        part<Sprite>(view, "pic").setPicture("icon/item/large/houtui.png");
    part(view, "timeLimit").setVisible(stocked == limited);
    part(view, "countBkg").setVisible(count > 0);
    part<Label>(view, "count").setVisible(count > 0);
    part<Label>(view, "count").setText(fillText(countFormat, {count}));
    if (count > 0) {
        part(button, "pic").setVisible(false);
        part(button, "offer/Image_12").setVisible(false);
        part<Label>(button, "offer/text").setText(useText);
        button.letRead(useText);
        pairClickEvent(button, [this, stocked] { decide(useEvent, stocked); });
        return true;
    }
    // The sale is looked up under the ordinary item, even though a time-limited one would have
    // been used first.
    const SellConfig* const row = shopHelper().getSellConfig(item, StoreType::IN_GAME);
    if (row)
        offerForSale(*row, offer.buyText, button);
    return row != nullptr;
}

void RescueUI::offerForSale(const SellConfig& row, std::string_view textKey, Button& button) {
    // Fills one button for one way to pay. A discount of 80 shows "80%", and 100 means full price,
    // so the tag is hidden.
    const auto offer = [&](Button& payButton, std::string_view key, Channel chargeType) {
        part(payButton, "pic").setVisible(row.discount < 100);
        part<Label>(payButton, "pic/discount").setText(std::to_string(row.discount) + "%");
        const std::string text = languageConfig().getString(key, shownPrice(row));
        part<Label>(payButton, "offer/text").setText(text);
        payButton.letRead(text);
        part(payButton, "offer/Image_12").setVisible(row.buyType == BuyType::GOLD);
        // The click comes after this call has returned, so the handler keeps its own copy of the
        // row.
        pairClickEvent(payButton,
                       [this, &payButton, row, chargeType] { sale.buy(payButton, row, 1, chargeType); });
    };
    if (!hasTwoWaysToPay(row))
        return offer(button, textKey, getChargeType());
    offer(button, "sdkbuyMoreStep", getChargeType());
    offer(child<Button>("otherWay"), "smsbuyMoreStep", Channel::MIGU);
    ClipPlayer(view(), layoutName).play("twoWaysToPay");
}

void RescueUI::showSmallOffer(Rescue rescue, std::string_view reason) {
    pairClickEvent(child("close"), [this] { decide("event_not_use"); });
    child<Label>("tip").setText(getStr(reason));
    child<Label>("tip2").setText(languageConfig().getString("maxUseCountInGame", propUseMaxNum.addStep));
    // refresh reads smallOffer, so it has to be set first.
    smallOffer = rescue;
    refresh();
}

void RescueUI::refresh() {
    auto& button = child<Button>("button");
    button.setVisible(showOffer(smallOffer, button, getStr("use"), "x%d"));
}

void RescueUI::decide(std::string_view event, int itemId) {
    // The callback copies the view of the event, not its characters, so the text must outlive the
    // window, as literals do. tellLevel is static, so the callback doesn't need the window itself.
    if (!std::exchange(isDecided, true))
        close([=] { tellLevel(event, itemId); });
}

void RescueUI::useBought(const BuyRecord& bought) {
    if (std::exchange(isDecided, true))
        return; // already used one, so the bought item stays in the bag
    tellLevel(useEvent, bought.itemId);
    close();
}

void RescueUI::tellLevel(std::string_view event, int itemId) {
    runningLevel()->decide(event, itemId);
}
