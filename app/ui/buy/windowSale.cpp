#include "app/ui/buy/windowSale.h"

#include "app/models/account/userDefault.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/screens/uiManager.h"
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

void WindowSale::addButton(Control& button) {
    std::erase_if(buttons, [&](const auto& old) { return old.expired() || old.lock().get() == &button; });
    buttons.push_back(button.weak_from_this());
    if (isWaiting)
        button.setEnabled(false);
}

void WindowSale::buy(const SellConfig& row, int count, Channel chargeType) {
    engine().touches.ignoreSecondTap(); // whoever taps twice wants one
    const int price = row.realPrice * count;
    if (!row.isForMoney() && getGold() < price)
        return onTooLittleGold();
    const BuyRecord purchase{.storeType = row.storeType,
                             .itemId = row.itemId,
                             .discount = row.discount,
                             .buyType = row.buyType,
                             .totalPrice = price,
                             .realPrice = row.realPrice,
                             .buyCount = count,
                             .chargeType = chargeType,
                             .isSupportedSms = row.isSupportedSms};
    setWaiting(true);
    const bool isOrdered = requestGetItem(purchase, life.whileOpen([this, purchase](PurchaseStep step) {
        setWaiting(false);
        if (step == PurchaseStep::BOUGHT)
            boughtHandler(purchase);
    }));
    if (!isOrdered)
        setWaiting(false);
}

void WindowSale::setWaiting(bool isOrdered) {
    isWaiting = isOrdered;
    for (const auto& button : buttons)
        if (const NodePtr alive = button.lock())
            static_cast<Control&>(*alive).setEnabled(!isWaiting);
}

bool hasTwoWaysToPay(const SellConfig& row) {
    return row.isForMoney() && row.isSupportedSms && payment::isMiguPossible() &&
           userDefault()["isMiguPayEver"].boolean(false);
}

std::string shownPrice(const SellConfig& row, int count) {
    return (row.isForMoney() ? getStr("currencyToken") : "") + priceText(row.buyType, row.realPrice * count);
}
