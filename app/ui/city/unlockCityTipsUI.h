// The way to the next city is closed: how many stars this one still wants for its houses.
#pragma once

#include "app/screens/uiBase.h"

class UnlockCityTipsUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.unlockCityTipsUI";
    static constexpr auto assetName = "ui/mainUi/nextCityLockedTip.csb";
    struct Arguments {
        int mapId = 1;
    };

    explicit UnlockCityTipsUI(const Arguments& arguments) : mapId(arguments.mapId) {}
    void onCreated() override;

private:
    const int mapId;
};
