/*
 * Sets the update version on the player before it pushes UpdateUI, which gets no arguments.
 */
#include "app/ui/update/updateUI.h"

#include "app/models/account/playerInfo.h"
#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates updateStates() {
    return {{"its gift", [] {
                 playerInfo().setUpdateVersion("1.3.0");
                 uiManager().pushUi<UpdateUI>();
             }}};
}
