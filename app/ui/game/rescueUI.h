// The common part of the windows at a level's last moment. They offer the one item that can save the level,
// from the bag or for sale, and pass it to the level, which waits.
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

    // Takes the place of an earlier offer. `useText` is shown on the button when the player has the item, and
    // `countFormat` says how many. Returns false when the player has none and it isn't sold either.
    bool showOffer(Rescue rescue, Button& button, std::string_view useText, std::string_view countFormat);
    // Does the same in a small window, which gives a reason and has a button to decline.
    void showSmallOffer(Rescue rescue, std::string_view reason);
    void refresh() override;
    // Closes the window, and then tells the level what the player has decided. Only the first decision
    // counts.
    void decide(std::string_view event, int itemId = 0);
    bool isDecided = false;

private:
    void useBought(const BuyRecord& bought);
    void offerForSale(const SellConfig& row, std::string_view textKey, Button& button);
    static void tellLevel(std::string_view event, int itemId);

    const std::string_view layoutName;
    Rescue smallOffer = Rescue::NONE;
    std::string_view useEvent; // the event that uses the offered item
    WindowSale sale{life, [this](const BuyRecord& bought) { useBought(bought); }};
};
