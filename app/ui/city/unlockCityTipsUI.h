// Tells the player how many stars must still be spent in this city before the next one opens.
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
