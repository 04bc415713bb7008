// What the windows at a level's last moment share: they offer the one item that can save it, out of the bag
// or for sale, and hand it to the level, which waits.
#pragma once

#include "app/attempt/rescue.h"
#include "app/screens/uiBase.h"
#include "app/ui/buy/windowSale.h"

#include <string>
#include <string_view>

class Button;

class RescueUI : public UiBase {
protected:
    explicit RescueUI(std::string_view layout) : layoutName(layout) {}

    // `useText` is on the button of those who have the item, `countFormat` tells how many. False when there
    // is neither an item nor a price for one.
    bool showOffer(Rescue rescue, Button& button, std::string_view useText, std::string_view countFormat);
    // The same in a small window, which has a line to say why and a button to decline.
    void showSmallOffer(Rescue rescue, std::string_view reason);
    // Sends the level what the player has decided, once the window has closed. The first decision counts.
    void decide(std::string_view event, int itemId = 0);
    bool isDecided = false;

private:
    void useBought(const BuyRecord& bought);
    void offerForSale(const SellConfig& row, std::string_view textKey, Button& button);
    static void tellLevel(std::string_view event, int itemId);

    const std::string_view layoutName;
    std::string_view useEvent; // of the item on offer
    WindowSale sale{life, [this](const BuyRecord& bought) { useBought(bought); }};
};
