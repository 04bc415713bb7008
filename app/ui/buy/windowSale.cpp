/*
 * Checks whether the player can pay for something, then hands the purchase to requestGetItem.
 * buy() makes a record from the row and the count. canBuy() judges that record at the tap and
 * again within isWanted, because gold, energy or the item itself may have changed in between. Both
 * callbacks are tied to the window's Life, so a closed window no longer takes part. The two
 * functions at the end help a window to show the price and the ways to pay.
 */
#include "app/ui/buy/windowSale.h"

#include "app/models/account/userDefault.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/models/bag/strengthHelper.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/buy/buyBusiness.h"
#include "app/ui/buy/notEnoughGoldUI.h"
#include "app/ui/buy/payment.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/control.h"
#include "engine/engine.h"

WindowSale::WindowSale(Life& windowLife, std::function<void(const BuyRecord&)> onBought)
    : onTooLittleGold([] { uiManager().pushUi<NotEnoughGoldUI>(); }),
      life(windowLife),
      boughtHandler(std::move(onBought)) {}

void WindowSale::buy(Control& button, const SellConfig& row, int count, Channel chargeType) {
    engine().touches.ignoreSecondTap(); // whoever taps twice wants one
    const BuyRecord purchase{.storeType = row.storeType,
                             .itemId = row.itemId,
                             .discount = row.discount,
                             .buyType = row.buyType,
                             .totalPrice = row.realPrice * count,
                             .realPrice = row.realPrice,
                             .buyCount = count,
                             .chargeType = chargeType,
                             .isSupportedSms = row.isSupportedSms};
    if (!canBuy(purchase))
        return;
    // The record is captured by value, since the answer can come after buy() has returned and its
    // locals are gone.
    const auto onStep = [this, purchase](PurchaseStep step) {
        if (step == PurchaseStep::BOUGHT)
            boughtHandler(purchase);
    };
    // The purchase before this one may have brought what saves the level.
    const auto isWanted = [this, purchase, owned = getItemCount(purchase.itemId)] {
        // `owned` is the count at the tap. If it was 0 then and is 1 now, an earlier purchase has
        // brought the item and this one is dropped. Goods of other store types skip this test.
        const bool hasCome =
            purchase.storeType == StoreType::IN_GAME && getItemCount(purchase.itemId) > owned;
        return !hasCome && canBuy(purchase);
    };
    requestGetItem(purchase, {.tell = life.whileOpen(onStep),
                              .isWanted = life.whileOpen(isWanted),
                              .waiting = showWaiting(button)});
}

bool WindowSale::canBuy(const BuyRecord& purchase) const {
    if (purchase.storeType == StoreType::USE &&
        strengthHelper().getStrength() >= strengthHelper().getMaxStrength())
        return false; // the purchase before this one has brought the energy
    // Gold is compared with the price of all pieces: 3 at 40 leaves need 120, so 119 are refused.
    // A purchase for money never looks at the gold.
    const bool isEnough = purchase.isForMoney() || getGold() >= purchase.totalPrice;
    if (!isEnough)
        onTooLittleGold();
    return isEnough;
}

bool hasTwoWaysToPay(const SellConfig& row) {
    return row.isForMoney() && row.isSupportedSms && payment::isMiguPossible() &&
           userDefault()["isMiguPayEver"].boolean(false);
}

std::string shownPrice(const SellConfig& row, int count) {
    return (row.isForMoney() ? getStr("currencyToken") : "") + priceText(row.buyType, row.realPrice * count);
}
