// Describes a finished building of a city. For an unfinished one, it leads to the build panel.
#pragma once

#include "app/models/city/cityRecords.h"
#include "app/screens/uiBase.h"

class PhotoTipsUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.photoTipsUI";
    static constexpr auto assetName = "ui/diaryUi/perfectBuildTip.csb";
    using Arguments = BuildingPlace;

    explicit PhotoTipsUI(const Arguments& usedPlace) : place(usedPlace) {}
    void onCreated() override;
    void refresh() override;

private:
    const BuildingPlace place;
};
