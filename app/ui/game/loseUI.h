// Shown when a level is lost or nearly lost. It says why, and offers one way to go on.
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
    void refresh() override;

private:
    void showTitle();
    void showReason();
    void askForRank();
    void offerRescue();
    void offerFilm();
    void endFilm();
    void decline();
    Node& showTip(std::string_view layout); // replaces the tip that was shown before

    GameArgsPtr args; // the record of the level below
    NodePtr tip;
    bool goesBack = false;      // two moves back may save the level; otherwise more moves
    bool isFilmOffered = false; // a film earns them
};
