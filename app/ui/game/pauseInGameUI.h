// Pauses a level. The player can go on, start again or leave, and switch music and effects.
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
    bool ignoresBackKey() const override { return true; }

private:
    void showSwitches();
    void replay();
    void quit();

    GameArgsPtr args; // the record of the level below, filled in for leaving it
};
