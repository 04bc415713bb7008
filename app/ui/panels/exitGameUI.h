// Asks before the app quits.
#pragma once

#include "app/screens/uiBase.h"

class ExitGameUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.panels.exitGameUI";
    static constexpr auto assetName = "ui/mainUi/mainUi_exitGame.csb";

    void onCreated() override;
    bool ignoresBackKey() const override { return true; }
};
