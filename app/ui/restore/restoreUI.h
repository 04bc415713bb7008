// Tells the player that levels from another phone will replace those on this one, and restarts the game with
// them.
#pragma once

#include "app/screens/uiBase.h"

class RestoreUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.restore.restoreUI";
    static constexpr auto assetName = "ui/restore/restoreUi.csb";

    void onCreated() override;
    // The restart would take away the window that the key opens.
    bool ignoresBackKey() const override { return isRestoring; }

private:
    void restore();

    bool isRestoring = false;
};
