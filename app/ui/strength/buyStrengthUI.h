// Energy: how much there is, when it is back, and gold leaves and bottles for those who don't want to wait.
// It also stands in the way to a level that the player can't pay, and leads on into it.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/uiBase.h"
#include "app/ui/buy/windowSale.h"

#include <functional>
#include <vector>

class BuyStrengthUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.strength.buyStrengthUI";
    static constexpr auto assetName = "ui/buyStrength/buyStrengthUi.csb";
    static constexpr bool showsBanner = true;
    struct Arguments {
        bool fromEnterLevel = false;      // a level waits, and energy for it is enough
        std::function<void()> enterLevel; // called once the window has closed, when the player goes on
        GameArgsPtr oldArgs;              // of the level in play, which closing the window leaves
    };

    explicit BuyStrengthUI(Arguments usedArguments);
    void onCreated() override;
    void onRemoved() override;

private:
    void leave();
    void updateStrength(int shown);
    void updateCountDown();
    void press();
    void setUpBottles();
    void showBottles();
    void askFriends();

    const Arguments arguments;
    WindowSale sale{life, [this](const BuyRecord&) { close(arguments.enterLevel); }};
    int recoverTo = 0;   // what the count-down runs to
    bool goesOn = false; // what the main button does; otherwise it sells the energy that is missing
    Timer countDownTimer;
    std::vector<std::function<void()>> tipCleaners;
};
