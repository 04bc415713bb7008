// Gives free energy at certain hours, which the servers set.
#pragma once

#include "app/screens/uiBase.h"

class ReceiveStrengthUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.strength.receiveStrengthUI";
    static constexpr auto assetName = "ui/receiveStrength/receiveStrengthUi.csb";

    void onCreated() override;
    void onRemoved() override;

private:
    void update();
    void claim();

    Timer refreshing;
};
