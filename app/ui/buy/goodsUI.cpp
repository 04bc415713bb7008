/*
 * Fills a window from one row of the store and keeps it up to date. onCreated() sets what depends
 * on the item, and showOffer() what depends on the row, so refresh() can repeat the latter with a
 * new row. Both end in showPrice(), which sets the count that the buy buttons read.
 */
#include "app/ui/buy/goodsUI.h"

#include "app/config/itemConfig.h"
#include "app/screens/utils.h"
#include "app/ui/buy/notEnoughGoldUI.h"
#include "app/ui/commonUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/text/label.h"

namespace {

// Goods without a row fail here, while the window is being constructed, so offerGoods() asks
// isSold() before it opens one.
const SellConfig& rowOf(const GoodsUI::Arguments& goods) {
    const SellConfig* const row = shopHelper().getSellConfig(goods.itemId, goods.storeType);
    require(row != nullptr, "These goods aren't sold: " + std::to_string(goods.itemId));
    return *row;
}

} // namespace

bool isSold(const GoodsUI::Arguments& goods) {
    if (shopHelper().getSellConfig(goods.itemId, goods.storeType))
        return true;
    showTextTip(getStr("fail_get_item_info"));
    return false;
}

// The row is looked up through the member, since the parameter has been moved from by then. For
// this, arguments must stay declared before row.
GoodsUI::GoodsUI(Arguments usedArguments, std::string_view layout)
    : arguments(std::move(usedArguments)),
      layoutName(layout),
      row(rowOf(arguments)) {
    sale.onTooLittleGold = [this] {
        uiManager().pushUi<NotEnoughGoldUI>({arguments.inShopHandler}, {.hideOld = true});
    };
}

void GoodsUI::onCreated() {
    pairClickEvent(child("close"), [this] { close(); });
    const ItemRow& item = *itemConfig().getById(row.itemId);
    child<Label>("itemName").setText(inPlayersLanguage(item.name));
    child<Sprite>("item").setPicture(item.icon);
    child<Label>("text").setText(inPlayersLanguage(item.description));
    for (const auto& [name, chargeType] :
         {std::pair("button", getChargeType()), std::pair("otherWay", Channel::MIGU)}) {
        auto& button = child<Button>(name);
        // The handler reads row and count through this window at the click, so it buys what a
        // later refresh or choice has put there. Only the channel is fixed now.
        pairClickEvent(
            button, [this, &button, chargeType = chargeType] { sale.buy(button, row, count, chargeType); });
    }
    showOffer();
}

void GoodsUI::refresh() {
    const SellConfig* const now = shopHelper().getSellConfig(arguments.itemId, arguments.storeType);
    if (!now)
        return close();
    row = *now;
    showOffer();
}

void GoodsUI::showOffer() {
    ClipPlayer clips(view(), layoutName);
    // The reset comes before the clip, as a refresh can replace a row that had two ways to pay
    // with one that has a single way.
    clips.reset();
    const bool isChoice = hasTwoWaysToPay(row);
    if (isChoice)
        clips.play("twoWaysToPay");
    for (const auto& [name, way] : {std::pair("button", "sdkpaylabel"), {"otherWay", "smspaylabel"}}) {
        auto& button = child<Button>(name);
        part<Label>(button, "offer/Text_1").setText(isChoice ? getStr(way) : "");
        part(button, "offer/currency").setVisible(!row.isForMoney());
        // A discount of 80 shows "80%"; 100 hides the badge.
        part(button, "discount").setVisible(row.discount < 100);
        part<Label>(button, "discount/text").setText(std::to_string(row.discount) + "%");
    }
    showPrice(count);
}

void GoodsUI::showPrice(int newCount) {
    // Stored before the price is written, so that the price shown and the number bought belong
    // together.
    count = newCount;
    for (const auto* button : {"button", "otherWay"})
        part<Label>(child<Button>(button), "offer/price").setText(shownPrice(row, count));
}
