// The reward for the first stage of all buildings of a city: what it is, and which of them already stand.
#pragma once

#include "app/screens/uiBase.h"

class FiveLevelOneTipsUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.fiveLevelOneTipsUI";
    static constexpr auto assetName = "ui/mainUi/mainUi_fiveLevel1Award.csb";
    struct Arguments {
        int mapId = 1;
        std::function<void()> getCallback = {}; // at the end, when the reward has been received
    };

    explicit FiveLevelOneTipsUI(Arguments usedArguments) : arguments(std::move(usedArguments)) {}
    void onCreated() override;

private:
    void update();
    void press();
    void claim();
    void leave();

    const Arguments arguments;
    bool isFinished = false;
};
