// Offers to finish the stage under construction for gold leaves. The price falls with the time that is left.
#pragma once

#include "app/models/city/cityRecords.h"
#include "app/screens/uiBase.h"

class BuildSpeedUpUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.buildSpeedUpUI";
    static constexpr auto assetName = "ui/mainUi_cityMap/buildSpeedUpUi.csb";
    using Arguments = BuildingPlace;

    explicit BuildSpeedUpUI(const Arguments& usedPlace) : place(usedPlace) {}
    void onCreated() override;

private:
    void showRest();
    void pay();

    const BuildingPlace place;
    Timer countdownTimer;
};
