// What a window sells. Whoever hasn't enough gold leaves is told so; money is asked for by the phone.
//
//     WindowSale sale{life, [this](const BuyRecord& bought) { close(); }};
//     ...
//     pairClickEvent(button, [this] { sale.buy(*row); });
#pragma once

#include "app/models/offers/shopHelper.h"
#include "app/screens/life.h"
#include "engine/stage/node.h"

#include <functional>
#include <memory>
#include <vector>

class Control;

class WindowSale {
public:
    // `onBought` hears of goods that come while the window is open. Later they are just there.
    WindowSale(Life& windowLife, std::function<void(const BuyRecord& bought)> onBought);
    WindowSale(const WindowSale&) = delete;

    // It rests while the server has yet to answer an order.
    void addButton(Control& button);

    void buy(const SellConfig& row, int count = 1, Channel chargeType = getChargeType());

    std::function<void()> onTooLittleGold; // opens the prompt, unless told otherwise

private:
    void setButtonsEnabled(bool isEnabled) const;

    Life& life;
    const std::function<void(const BuyRecord&)> boughtHandler;
    std::vector<std::weak_ptr<Node>> buttons;
};

// Whether the player chooses between the phone's payment service and a text message. Only those do who have
// paid by text message before.
bool hasTwoWaysToPay(const SellConfig& row);

// "40" gold leaves, or "$0.99"
std::string shownPrice(const SellConfig& row, int count = 1);
