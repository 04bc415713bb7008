// What a window sells. Whoever hasn't enough gold leaves is told so; money is asked for by whoever takes it.
//
//     WindowSale sale{life, [this](const BuyRecord& bought) { close(); }};
//     ...
//     pairClickEvent(button, [this] { sale.buy(*row); });
//
// When the player wants to pay the last purchase another way, the window that sold it orders once more, and
// no other does.
#pragma once

#include "app/models/shopHelper.h"
#include "app/utils/life.h"

#include <functional>
#include <vector>

class Control;

class WindowSale {
public:
    // `onBought` hears of goods that come while the window is open. Later they are just there.
    WindowSale(Life& windowLife, std::function<void(const BuyRecord& bought)> onBought);
    ~WindowSale();
    WindowSale(const WindowSale&) = delete;

    std::vector<Control*> buttons; // they rest while a purchase is at work

    void buy(const SellConfig& row, int count = 1, Channel chargeType = getChargeType());

private:
    void order(const BuyRecord& purchase);
    void orderAgain(Channel chargeType);
    void setButtonsEnabled(bool isEnabled) const;

    Life& life;
    const std::function<void(const BuyRecord&)> boughtHandler;
};
