/*
 * Shows a completed building with its photo and text, or an uncompleted one as a sketch with a
 * button that leads to building it. That button announces the city, closes this panel and the one
 * below it, and then opens the build panel, each step waiting for the closing before it.
 */
#include "app/ui/city/photoTipsUI.h"

#include "app/config/cityConfig.h"
#include "app/config/diaryConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/screens/uiManager.h"
#include "app/ui/city/buildUI.h"
#include "engine/graphics/sprite.h"
#include "engine/text/label.h"

#include <fmt/format.h>

void PhotoTipsUI::onCreated() {
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("buildBtn"), [this] {
        eventBus().dispatch(eventType::goto_city, place.mapId);
        // The callbacks carry the city themselves, as `place` belongs to the panel being closed.
        close([mapId = place.mapId] {
            // First closes the diary below.
            uiManager().popUi([mapId] { uiManager().pushUi<BuildUI>({mapId}); });
        });
    });
    refresh();
}

void PhotoTipsUI::refresh() {
    const auto& [mapId, buildingId] = place;
    // Building ids count from 1, photos from 0. The city must have a diary entry and a photo for
    // this building; neither is checked here.
    const DiaryPhoto& photo = diaryConfig().getCity(mapId)->photos[static_cast<size_t>(buildingId) - 1];
    const int process = cityBuildInfoHelper().onGetBuildingInfo(mapId, buildingId).process;
    // Complete means that no further stage is configured: at process 3, the building is complete
    // if there is no stage 4.
    const bool isCompleted = !cityConfig().getStage(mapId, buildingId, process + 1);
    child<Label>("title").setText(photo.name.now());
    if (isCompleted)
        child<Label>("text").setText(photo.text.now());
    child<Sprite>("photo").setPicture(isCompleted
                                          ? fmt::format("ui/diaryUi/photos{}/{}.png", mapId, buildingId)
                                          : buildingSketch(mapId, buildingId, 3));
    child("buildBtn").setVisible(!isCompleted);
}
