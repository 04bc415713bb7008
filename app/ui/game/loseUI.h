// A level is lost, or nearly: the player sees why, and is offered one way to go on.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/ui/game/rescueUI.h"

class LoseUI final : public RescueUI {
public:
    static constexpr auto modulePath = "app.ui.game.loseUI";
    static constexpr auto assetName = "ui/lose/loseUI_new.csb";

    LoseUI() : RescueUI(assetName) {}
    void onCreated() override;
    void onAdded() override;

private:
    void showTitle();
    void showReason();
    void askForRank();
    void offerRescue();
    void offerVideo(Button& button);
    void decline();
    Node& showTip(std::string_view layout); // in place of the one before

    GameArgsPtr args; // of the level below
    NodePtr tip;
};
