// Shows the next award for the stars of all levels, and how many stars are still missing.
#pragma once

#include "app/screens/uiBase.h"

class GetStarAwardUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.star.getStarAwardUI";
    static constexpr auto assetName = "ui/starAward/starAwardUI.csb";

    void onCreated() override;
    void onRemoved() override;
    void refresh() override;

private:
    void updateStarAwardUI();
    void press();
    void claim();
    void ask();

    std::function<void()> removeTip;
    int shownStars = 0, shownAward = 0; // an open tip stays open until one of them changes
};
