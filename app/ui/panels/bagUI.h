// Shows the player's items. A tap on one explains it.
#pragma once

#include "app/config/awardItem.h"
#include "app/screens/uiBase.h"

#include <functional>
#include <vector>

class BagUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.panels.bagUI";
    static constexpr auto assetName = "ui/bag/bagUI.csb";
    static constexpr bool showsBanner = true;

    void onCreated() override;
    void onAdded() override;
    void onRemoved() override;
    void refresh() override;

private:
    void fill();
    void addSlot(int itemId, int count);
    void removeTips();

    std::vector<AwardItem> items;
    std::vector<std::function<void()>> tipCleaners;
};
