/*
 * Shows how far a building stage has come and lets the player pay to finish it at once. A timer
 * keeps calling showRest(), which reads the time and the price anew from the city's records and
 * closes the window when no time is left. pay() sends the request and closes the window on
 * success.
 */
#include "app/ui/city/buildSpeedUpUI.h"

#include "app/config/cityConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/citySync.h"
#include "app/screens/utils.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/percentBar.h"
#include "engine/text/label.h"

#include <algorithm>

void BuildSpeedUpUI::onCreated() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("okBtn"), [this] { pay(); });
    countdownTimer = life.createTimer(0, [this](double) { showRest(); });
    showRest();
}

void BuildSpeedUpUI::showRest() {
    CityBuildInfoHelper& cities = cityBuildInfoHelper();
    const double rest = std::max(cities.onCountDown(place.mapId, place.buildingId), 0.0);
    // `process` counts the finished stages, so the one under construction is the next.
    const int stage = cities.onGetBuildingInfo(place.mapId, place.buildingId).process + 1;
    // With a costTime of 600 and 150 left, the bar stands at 75 percent.
    if (const BuildingStage* const costs = cityConfig().getStage(place.mapId, place.buildingId, stage))
        child<PercentBar>("loadingbar").setPercent(100 - 100 * rest / costs->costTime);
    child<Label>("time").setText(getCountDownStr(static_cast<int>(rest)));
    child<Label>("cost").setText(std::to_string(cities.speedUpPrice(place.mapId, place.buildingId)));
    if (rest > 0)
        return;
    // Stopped before closing, so that the timer doesn't ask for a second close.
    countdownTimer.stop();
    close();
}

void BuildSpeedUpUI::pay() {
    // The callback owns `waiting`, so the button's waiting state is held for as long as the
    // request keeps the callback.
    const auto onResult = [this, waiting = showWaiting(child("okBtn"))](ErrorCode code) {
        if (code == ErrorCode::SUCCESS)
            close();
        else if (code == ErrorCode::IO_ERROR)
            showTextTip(getStr("noNetwork"));
        else if (code == ErrorCode::BUILD_NOT_ENOUGH_GOLD)
            showTextTip(getStr("not_enough_diamond"));
    };
    CitySync::speedUp(place.mapId, place.buildingId, life.whileOpen(onResult));
}
