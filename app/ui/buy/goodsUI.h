// What the windows have in common that sell one kind of goods: its picture, what it does, and the button with
// the price.
#pragma once

#include "app/screens/uiBase.h"
#include "app/screens/uiManager.h"
#include "app/ui/buy/windowSale.h"

#include <string_view>

class Button;

class GoodsUI : public UiBase {
public:
    struct Arguments {
        int itemId = 0;
        StoreType storeType = StoreType::ITEM;
        int itemCount = 1;                        // how many are in one of it
        std::function<void()> inShopHandler = {}; // turns the shop below to its gold leaves
    };

    void onCreated() override;

protected:
    GoodsUI(Arguments usedArguments, std::string_view layout);

    // Of so many of it; the buttons buy them.
    void showPrice(int newCount);

    const Arguments arguments;
    const std::string_view layoutName;
    const SellConfig row; // as the player sees it, whatever becomes of the store meanwhile
    int count = 1;

private:
    void wire(Button& button, Channel chargeType);

    WindowSale sale{life, [this](const BuyRecord&) { close(); }};
};

// False, and a tip for the player, when these goods aren't sold.
bool isSold(const GoodsUI::Arguments& goods);

template <typename Window>
void offerGoods(const GoodsUI::Arguments& goods) {
    if (isSold(goods))
        uiManager().pushUi<Window>(goods);
}
