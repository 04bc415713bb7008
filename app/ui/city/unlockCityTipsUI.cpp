/*
 * Shows a city's progress against what it needs to open the next one, as a bar and as numbers,
 * with a way to its build panel.
 */
#include "app/ui/city/unlockCityTipsUI.h"

#include "app/config/cityConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/screens/uiManager.h"
#include "app/ui/city/buildUI.h"
#include "engine/controls/percentBar.h"
#include "engine/text/label.h"

#include <fmt/format.h>

void UnlockCityTipsUI::onCreated() {
    const int progress = cityBuildInfoHelper().getCityProgress(mapId);
    const int need = cityConfig().getCity(mapId)->unlockCityProgress;
    // A need of 0 fills the bar instead of dividing by zero. The 100.0 keeps fractions: 3 of 8
    // gives 37.5.
    child<PercentBar>("loadingbar").setPercent(need == 0 ? 100 : 100.0 * progress / need);
    child<Label>("time").setText(fmt::format("{}/{}", progress, need));
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("goToBuildBtn"),
                   [this] { uiManager().pushUi<BuildUI>({mapId}, {.hideOld = true}); });
}
