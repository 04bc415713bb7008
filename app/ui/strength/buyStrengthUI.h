// Shows how much energy the player has and when it will be full, and sells energy and bottles. It also opens
// when there is too little energy for a level, and then leads on into the level.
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
        bool fromEnterLevel = false; // opened for a level, so that energy for one level is enough
        // Called when the player goes on into the level, after the window has closed.
        std::function<void()> enterLevel;
        GameArgsPtr oldArgs; // the record of the running level, which ends when the player closes the window
    };

    explicit BuyStrengthUI(Arguments usedArguments);
    void onCreated() override;
    void onRemoved() override;
    void refresh() override;

private:
    void leave();
    void updateStrength();
    void updateCountDown();
    void press();
    void setUpBottles();
    void showBottles();
    void askFriends();

    const Arguments arguments;
    WindowSale sale{life, [this](const BuyRecord&) { close(arguments.enterLevel); }};
    int recoverTo = 0; // the energy to which the window counts down the time
    // Whether the main button goes on into the level; otherwise it sells the missing energy.
    bool goesOn = false;
    Timer countDownTimer;
    std::vector<std::function<void()>> tipCleaners;
};
