// Shows the reward for a city that isn't finished yet.
#pragma once

#include "app/screens/uiBase.h"

class RewardTipsUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.rewardTipsUI";
    static constexpr auto assetName = "ui/diaryUi/perfectBuildGift.csb";
    struct Arguments {
        int mapId = 1;
        std::function<void()> leaveDiary = {}; // closes the diary below before the build panel opens
    };

    explicit RewardTipsUI(Arguments usedArguments) : arguments(std::move(usedArguments)) {}
    void onCreated() override;

private:
    const Arguments arguments;
};
