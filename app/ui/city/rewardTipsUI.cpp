/*
 * Shows the city's name beside the awards from the city table, and its build button leads on to
 * that city's build panel.
 */
#include "app/ui/city/rewardTipsUI.h"

#include "app/config/cityConfig.h"
#include "app/screens/uiManager.h"
#include "app/ui/city/awardRow.h"
#include "app/ui/city/buildUI.h"
#include "engine/text/label.h"

void RewardTipsUI::onCreated() {
    child<Label>("cityName").setText(cityName(arguments.mapId));
    showAwards(child<Node>("itemNode"), cityConfig().awards());
    pairClickEvent(child("closeBtn"), [this] { close(); });
    pairClickEvent(child("buildBtn"), [this] {
        eventBus().dispatch(eventType::goto_city, arguments.mapId);
        // The copy keeps leaveDiary and mapId usable without this window, which is closing when
        // they are needed.
        close([used = arguments] {
            if (used.leaveDiary)
                used.leaveDiary();
            uiManager().pushUi<BuildUI>({used.mapId});
        });
    });
}
