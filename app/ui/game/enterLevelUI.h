// The last window before a level: its goals, the items that the player can take along, and the friends'
// scores.
//
// Silver for items is only taken when the level starts. Until then this window just shows it as spent, so
// nothing has to be given back when the player leaves.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/uiBase.h"
#include "app/ui/award/currencyCounters.h"
#include "app/ui/game/levelItems.h"
#include "engine/stage/leadingFinger.h"
#include "engine/stage/touch.h"
#include "engine/text/textStyle.h"

class Skeleton;

namespace clientToServerMsg {
class GetFriendLevelRankResponse;
}

class EnterLevelUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.game.enterLevelUI";
    static constexpr auto assetName = "ui/enterLevel/enterLevelUI.csb";
    struct Arguments {
        GameArgsPtr args;
    };

    explicit EnterLevelUI(const Arguments& arguments) : args(arguments.args) {}
    void onCreated() override;
    void onAdded() override;
    void onRemoved() override;
    bool ignoresBackKey() const override { return isStarting; }
    void refresh() override;

private:
    void showTitle();
    void showGoal();
    void leave();

    // ---- Start ----
    void showStart();
    void showEnergyPrice();
    void start();
    void launch();

    // ---- Items ----
    void showEnterLevelItem();
    void showItems();
    void touchItem(size_t slot);
    void select(size_t slot, bool isSelected); // also shows the whole place anew
    bool canPay(const OfferedItem& item) const;
    int silverToPay() const;
    void showSilver(); // what is left after paying

    // ---- The gift for watching a film ----
    void offerGift();
    bool takeGift(); // returns false when the player has it already

    // ---- Friends ----
    void showFriends();
    void showInvitation(); // for a level where at most one of them has been
    void askForRanking();
    void showRanking(const clientToServerMsg::GetFriendLevelRankResponse& reply);

    // ---- The panel slides up to show them ----
    void listenToFingers();
    void drag(double way);
    void settle(); // when the finger has lifted
    void glide(double height, bool staysThere);
    double height() const; // height of the panel on the screen
    static Vec2 placeAt(double height);

    const GameArgsPtr args; // shared with whoever opened the window, and with the level
    Vec2 startPlace;        // where the button rests; it bounces around this place
    bool isStarting = false;
    bool isClosing = false;

    OfferedItems items;
    // The tutorial moves them out of the layout, so they are kept here.
    std::array<Node*, NUM_SELECTED_PROPS> places{};
    std::array<bool, NUM_SELECTED_PROPS> isBought{}; // paid with silver
    const std::shared_ptr<CurrencyCounters::LeftOut> promised =
        std::make_shared<CurrencyCounters::LeftOut>(currencyCounters(), Currency::SILVER);
    TextStyle priceStyle;     // of items that the player can pay
    bool isGiftTaken = false; // it is the first item
    Skeleton* present = nullptr;
    RunningAction giftFlight;
    bool isFriendHere = false; // at least one has won this level

    TouchListening dragging;
    LeadingFinger fingers{dragging};
    double dragged = 0; // points since the finger came down
    bool isExpanded = false;
    bool isGliding = false;
};
