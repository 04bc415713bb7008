#include "app/ui/buy/windowSale.h"

#include "app/models/itemModelHelper.h"
#include "app/ui/buy/buyBusiness.h"
#include "app/ui/buy/notEnoughGoldUI.h"
#include "app/ui/uiManager.h"
#include "engine/controls/control.h"

WindowSale::WindowSale(Life& windowLife, std::function<void(const BuyRecord&)> onBought)
    : life(windowLife),
      boughtHandler(std::move(onBought)) {
    const std::pair<EventType<NoPayload>, Channel> switches[] = {
        {eventType::switch_migupay_handle, Channel::MIGU},
        {eventType::switch_oppopay_handle, getChargeType()},
        {eventType::switch_meizupay_handle, Channel::MEIZU},
        {eventType::switch_varekpay_handle, Channel::VAREK},
    };
    for (const auto& [event, channel] : switches)
        life.on(event, [this, channel = channel] { orderAgain(channel); });
}

WindowSale::~WindowSale() {
    if (paymentType().seller == this)
        paymentType().seller = nullptr;
}

void WindowSale::buy(const SellConfig& row, int count, Channel chargeType) {
    const int price = row.realPrice * count;
    if (row.buyType == BuyType::GOLD && getGold() < price)
        return uiManager().pushUi<NotEnoughGoldUI>();
    order({.storeType = row.storeType,
           .itemId = row.itemId,
           .discount = row.discount,
           .buyType = row.buyType,
           .totalPrice = price,
           .realPrice = row.realPrice,
           .buyCount = count,
           .chargeType = chargeType});
}

void WindowSale::order(const BuyRecord& purchase) {
    if (paymentType().isOrdering)
        return;
    paymentType().goodsConfigBak = purchase;
    paymentType().seller = this;
    setButtonsEnabled(false);
    requestGetItem(purchase, life.whileOpen([this, purchase](bool isBought) {
        setButtonsEnabled(true);
        if (isBought)
            boughtHandler(purchase);
    }));
}

void WindowSale::orderAgain(Channel chargeType) {
    if (paymentType().seller != this)
        return;
    BuyRecord purchase = *paymentType().goodsConfigBak;
    purchase.chargeType = chargeType;
    paymentType().secondChargeFlag = true;
    order(purchase);
}

void WindowSale::setButtonsEnabled(bool isEnabled) const {
    for (Control* const button : buttons)
        button->setEnabled(isEnabled);
}
