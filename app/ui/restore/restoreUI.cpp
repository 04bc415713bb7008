/*
 * Starts the restoring when the player agrees, and restarts the game once it has succeeded. After
 * a failure the window stays open for another try.
 */
#include "app/ui/restore/restoreUI.h"

#include "app/models/syncHelper.h"
#include "app/screens/sceneManager.h"
#include "app/screens/utils.h"
#include "app/utils/commonUtil.h"

void RestoreUI::onCreated() {
    pairClickEvent(child("ok"), [this] { restore(); });
}

void RestoreUI::restore() {
    if (!syncHelper().getSyncStatus())
        return close(); // a later synchronisation has found no conflict any more
    // Keeps a second tap from starting another restore before the first has answered.
    child("ok").setEnabled(false);
    isRestoring = true;
    syncHelper().restore(life.whileOpen([this](bool isRestored) {
        isRestoring = false;
        if (!isRestored) {
            child("ok").setEnabled(true);
            return showTextTip(getStr("noNetwork"));
        }
        sceneManager().ways.restart();
    }));
}
