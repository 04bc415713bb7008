// The level waits: the player goes on, starts it again or leaves it, and switches the sounds.
#pragma once

#include "app/attempt/gameArgs.h"
#include "app/screens/uiBase.h"

class PauseInGameUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.game.pauseInGameUI";
    static constexpr auto assetName = "ui/game/pauseInGame.csb";

    void onCreated() override;
    void onAdded() override;
    void onRemoved() override;

private:
    void showSwitches();
    void replay();
    void quit();

    GameArgsPtr args; // of the level below, with the exit record of an escape
};
