// Sells a pack of several items of one kind, in the middle of a level.
#pragma once

#include "app/ui/buy/goodsUI.h"

class BuyItemInBulkUI final : public GoodsUI {
public:
    static constexpr auto modulePath = "app.ui.buy.buyItemInBulkUI";
    static constexpr auto assetName = "ui/shop/buyItemInBulk.csb";

    explicit BuyItemInBulkUI(Arguments usedArguments) : GoodsUI(std::move(usedArguments), assetName) {}
    void onCreated() override;
};
