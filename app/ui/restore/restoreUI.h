// Tells the player that levels from another phone take their place here, and starts the game again with them.
#pragma once

#include "app/screens/uiBase.h"

class RestoreUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.restore.restoreUI";
    static constexpr auto assetName = "ui/restore/restoreUi.csb";

    void onCreated() override;

private:
    void restore();
};
