// Lets a window sell something. When the player hasn't enough gold leaves, he is told so; for real money, the
// phone's payment screen opens.
//
//     WindowSale sale{life, [this](const BuyRecord& bought) { close(); }};
//     ...
//     pairClickEvent(button, [this, &button] { sale.buy(button, *row); });
#pragma once

#include "app/models/offers/shopHelper.h"
#include "app/screens/life.h"

#include <functional>

class Control;

class WindowSale {
public:
    // `onBought` is called when the goods come while the window is open.
    WindowSale(Life& windowLife, std::function<void(const BuyRecord& bought)> onBought);
    WindowSale(const WindowSale&) = delete;

    // The button waits for the answer. While an earlier purchase is unanswered, this one isn't sent yet, and
    // it won't be if the window closes or the first one leaves too little gold.
    void buy(Control& button, const SellConfig& row, int count = 1, Channel chargeType = getChargeType());

    std::function<void()> onTooLittleGold; // by default opens the window that leads to the shop

private:
    // When the gold isn't enough, this also tells the player.
    bool canBuy(const BuyRecord& purchase) const;

    Life& life;
    const std::function<void(const BuyRecord&)> boughtHandler;
};

// Whether the player can choose between the phone's payment service and a text message. Only players who have
// paid by text message before are asked.
bool hasTwoWaysToPay(const SellConfig& row);

// For example "40" for gold leaves, or "$0.99".
std::string shownPrice(const SellConfig& row, int count = 1);
