// Shows the reward for the first stage of all buildings of a city, and which of these are finished.
#pragma once

#include "app/screens/uiBase.h"

class FiveLevelOneTipsUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.fiveLevelOneTipsUI";
    static constexpr auto assetName = "ui/mainUi/mainUi_fiveLevel1Award.csb";
    struct Arguments {
        int mapId = 1;
    };

    explicit FiveLevelOneTipsUI(const Arguments& usedArguments) : arguments(usedArguments) {}
    void onCreated() override;
    void refresh() override;

private:
    void press();
    void claim();

    const Arguments arguments;
    bool isFinished = false;
};
