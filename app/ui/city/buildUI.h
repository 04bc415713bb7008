// The build panel of a city: a row for each building, with a picture of each stage. A tap begins the next
// stage.
#pragma once

#include "app/screens/uiBase.h"

#include <vector>

class BuildUI final : public UiBase {
public:
    static constexpr auto modulePath = "app.ui.city.buildUI";
    static constexpr auto assetName = "ui/mainUi_cityMap/cityBuildUi.csb";
    static constexpr bool showsBanner = true;
    struct Arguments {
        int mapId = 1;
    };

    explicit BuildUI(const Arguments& arguments) : mapId(arguments.mapId) {}
    void onCreated() override;
    void onAdded() override;
    void refresh() override;

private:
    void fill();
    void showBuilding(int buildingId);
    void showStage(int buildingId, int stage);
    void press(int buildingId, int stage, Node& icon);
    void begin(int buildingId, int stage);
    void showTip(Node& icon, std::string_view title, std::string_view text, bool isAboutStars);
    void hideTip(double after);
    void winStars();

    int mapId;
    NodePtr tip; // only one is shown at a time
    Timer tipTimer;
};
