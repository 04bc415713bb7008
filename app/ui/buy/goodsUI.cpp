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
    wire(child<Button>("button"), getChargeType());
    wire(child<Button>("otherWay"), Channel::MIGU);
    if (hasTwoWaysToPay(row)) {
        part<Label>(child<Button>("button"), "Text_1").setText(getStr("sdkpaylabel"));
        part<Label>(child<Button>("otherWay"), "Text_1").setText(getStr("smspaylabel"));
        ClipPlayer(view(), layoutName).play("twoWaysToPay");
    }
    showPrice(1);
}

void GoodsUI::wire(Button& button, Channel chargeType) {
    part(button, "currency").setVisible(!row.isForMoney());
    part(button, "discount").setVisible(row.discount < 100);
    part<Label>(button, "discount/text").setText(std::to_string(row.discount) + "%");
    pairClickEvent(button, [this, chargeType] { sale.buy(row, count, chargeType); });
    sale.addButton(button);
}

void GoodsUI::showPrice(int newCount) {
    count = newCount;
    for (const auto* button : {"button", "otherWay"})
        part<Label>(child<Button>(button), "price").setText(shownPrice(row, count));
}
