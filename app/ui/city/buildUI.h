// Where a city's stars become houses: a row for each building, a picture for each of its stages. The next
// stage is begun with a tap.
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

private:
    void fill();
    void showBuilding(int buildingId);
    void showStage(int buildingId, int stage);
    void press(int buildingId, int stage, Node& icon);
    void begin(int buildingId);
    void showTip(Node& icon, std::string_view title, std::string_view text, bool isAboutStars);
    void hideTip(double after);
    void winStars();

    int mapId;
    NodePtr tip; // one at a time
    Timer tipTimer;
};
