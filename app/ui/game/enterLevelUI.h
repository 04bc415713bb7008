// The last window before a level: what waits there, which items can come along, how friends have done.
//
// Silver for an item leaves the player only when the level starts; until then this window merely counts it as
// spent. So every other end gives it back by itself.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/uiBase.h"
#include "app/ui/game/levelItems.h"

#include <optional>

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

private:
    void showTitle();
    void showGoal();
    void leave();

    // ---- Start ----
    void showStart();
    void start();
    void launch();

    // ---- Items ----
    void showEnterLevelItem();
    void touchItem(size_t slot);
    int silverToPay() const;

    // ---- The gift for watching a film ----
    void offerGift();
    void takeGift();

    // ---- Friends ----
    void showFriends();
    void askForRanking();
    void showRanking(const clientToServerMsg::GetFriendLevelRankResponse& reply);

    // ---- The panel slides up to show them ----
    void drag(TouchPhase phase, const Touch& touch);
    void glide(double height, bool staysThere);
    double height() const; // of the panel on the screen
    static Vec2 placeAt(double height);

    const GameArgsPtr args; // shared with whoever opened the window, and with the level
    Vec2 startPlace;        // of the button, which bounces around it
    bool isStarting = false;
    bool isClosing = false;

    OfferedItems items;
    std::array<Node*, NUM_SELECTED_PROPS> places{}; // of the items; the tutorial lifts them out of the layout
    std::array<bool, NUM_SELECTED_PROPS> isBought{}; // with silver
    bool isGiftAsked = false;                        // the first item is taken care of
    Skeleton* present = nullptr;

    struct Drag {
        double from; // height
        bool hasMoved = false;
    };
    std::optional<Drag> dragging;
    bool isExpanded = false;
    bool isGliding = false;
};
