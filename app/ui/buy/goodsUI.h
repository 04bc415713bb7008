// The common part of all windows that sell one kind of goods: its picture, what it does, and the button with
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
        int itemCount = 1;                        // how many items each one contains
        std::function<void()> inShopHandler = {}; // shows the gold leaves in the shop below this window
    };

    void onCreated() override;
    void refresh() override; // closes the window when these goods aren't sold any more

protected:
    GoodsUI(Arguments usedArguments, std::string_view layout);

    // Shows the price for this number. The buttons then buy that many.
    void showPrice(int newCount);

    const Arguments arguments;
    const std::string_view layoutName;
    SellConfig row; // as the player sees it
    int count = 1;

private:
    void showOffer();

    WindowSale sale{life, [this](const BuyRecord&) { close(); }};
};

// Whether these goods are sold. If not, the player is told so.
bool isSold(const GoodsUI::Arguments& goods);

template <typename Window>
void offerGoods(const GoodsUI::Arguments& goods) {
    if (isSold(goods))
        uiManager().pushUi<Window>(goods);
}
