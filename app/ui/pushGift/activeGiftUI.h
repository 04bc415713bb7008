// An offer of energy or of more steps, as long as it runs. Who closes it goes on to whatever waited for it.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/screens/uiBase.h"
#include "app/ui/buy/windowSale.h"

class ActiveGiftUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.pushGift.activeGiftUI";
    static constexpr auto assetName = "ui/pushGift/timeLimitGiftUI.csb";
    static constexpr Transition transition = Transition::CLIPS;

    struct Arguments {
        PushGiftType type = PushGiftType::STRONGTH_GIFT;
        bool isAutoShow = true; // the player hasn't asked for it
    };
    explicit ActiveGiftUI(const Arguments& usedArguments);
    void onCreated() override;

private:
    void countDown();
    void onBought();
    void onGiftUIFinish(); // without a purchase

    const Arguments arguments;
    const SellConfig offer; // as the player sees it, whatever the server says meanwhile
    Timer countingDown;
    WindowSale sale{life, [](const BuyRecord&) {}}; // the event of it closes the window
};
