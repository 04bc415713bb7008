/*
 * Shows which buildings of one city have reached their first stage and offers the award for having
 * them all. refresh counts them and stores the outcome in isFinished, which decides what press
 * does: open the build panel, just close, or claim the award. A claim goes to the server, and its
 * answer either lets the awards fly and closes the panel or explains why there are none.
 */
#include "app/ui/city/fiveLevelOneTipsUI.h"

#include "app/config/cityConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/citySync.h"
#include "app/screens/uiManager.h"
#include "app/screens/utils.h"
#include "app/ui/award/awardAnimation.h"
#include "app/ui/city/awardRow.h"
#include "app/ui/city/buildUI.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/graphics/sprite.h"
#include "engine/text/label.h"

namespace {

constexpr Color ALL{203, 130, 97}, SOME{255, 42, 0}; // colours of the number of finished buildings
constexpr Color NOT_YET{150, 150, 150};

} // namespace

void FiveLevelOneTipsUI::onCreated() {
    showAwards(child<Node>("award"), cityConfig().levelOneAwards());
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("okBtn"), [this] { press(); });
    life.on(eventType::end_building, [this](const BuildingPlace& place) {
        // Buildings of other cities don't affect this list.
        if (place.mapId == arguments.mapId)
            refresh();
    });
    life.on(eventType::click_five_level_one_panel_close_button, [this] { close(); });
    refresh();
}

void FiveLevelOneTipsUI::refresh() {
    const auto& buildings = cityBuildInfoHelper().onGetCityInfo(arguments.mapId).buildings;
    int ready = 0;
    for (size_t i = 0; i < buildings.size(); ++i) {
        // A building counts from its first stage on, however far it has been built since.
        const bool stands = buildings[i].process > 0;
        ready += stands;
        // The places in the layout and the building ids count from 1, the vector from 0, so
        // buildings[0] belongs to place "1".
        Node& place = part(child<Node>("builds"), std::to_string(i + 1));
        auto& icon = part<Sprite>(place, "icon");
        icon.setPicture(stands ? buildingIcon(arguments.mapId, static_cast<int>(i) + 1, 1)
                               : buildingSketch(arguments.mapId, static_cast<int>(i) + 1, 1));
        icon.setColor(stands ? WHITE : NOT_YET);
        part(place, "tag").setVisible(stands);
    }
    // With three of five buildings standing, the label reads "3/5" in the colour SOME, and the
    // button leads to the build panel. This must be set before the colour and title below are
    // chosen.
    isFinished = ready == std::ssize(buildings);
    auto& number = child<Label>("num");
    number.setText(std::to_string(ready) + "/" + std::to_string(buildings.size()));
    number.setTextColor(isFinished ? ALL : SOME);
    child<Button>("okBtn").setTitle(getStr(isFinished ? "five_level_one_tips_1" : "five_level_one_tips_2"));
}

void FiveLevelOneTipsUI::press() {
    // The city is copied, because the build panel is opened from the close callback, when this
    // panel may no longer be usable.
    if (!isFinished)
        return close([mapId = arguments.mapId] { uiManager().pushUi<BuildUI>({mapId}); });
    // The award was already received, so the button only closes the panel and sends no request.
    if (cityBuildInfoHelper().onGetCityInfo(arguments.mapId).isLevelOneAward)
        return close();
    claim();
}

void FiveLevelOneTipsUI::claim() {
    // The callback owns what showWaiting returns, so that it lives until the answer has been dealt
    // with.
    const auto onResult = [this, waiting = showWaiting(child("okBtn"))](ErrorCode code, const auto&) {
        if (code == ErrorCode::SUCCESS) {
            // The panel stays open while the awards fly, and another press in that time would send
            // a second claim.
            child("okBtn").setEnabled(false);
            flyAwards(child<Node>("award"), cityConfig().levelOneAwards(),
                      life.whileOpen([this] { close(); }));
        } else if (code == ErrorCode::IO_ERROR)
            showTextTip(getStr("noNetwork"));
        else if (code == ErrorCode::BUILD_NOT_FULL_CITY)
            showTextTip(getStr("city_tips_4"));
        else if (code == ErrorCode::BUILD_ALREADY_RECEIVED) {
            showTextTip(getStr("city_tips_3"));
            // The server knows of an award that the local record lacks. The record is corrected
            // and saved, so that the next press just closes, and listeners such as the diary are
            // told to update their rewards.
            cityBuildInfoHelper().onGetCityInfo(arguments.mapId).isLevelOneAward = true;
            cityBuildInfoHelper().save();
            eventBus().dispatch(eventType::diary_award_count_change);
            close();
        }
    };
    CitySync::claim(rpc::getCityLevelOneRewardRequest, arguments.mapId, life.whileOpen(onResult));
}
