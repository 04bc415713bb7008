// Sells an item or a pack: the player chooses how many.
#pragma once

#include "app/ui/buy/goodsUI.h"

class BuyItemUI final : public GoodsUI {
public:
    static constexpr auto modulePath = "app.ui.buy.buyItemUI";
    static constexpr auto assetName = "ui/shop/buyItem.csb";

    explicit BuyItemUI(Arguments usedArguments) : GoodsUI(std::move(usedArguments), assetName) {}
    void onCreated() override;
    void refresh() override;

private:
    void choose(int newCount);
    void showChoice();
};
