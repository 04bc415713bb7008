/*
 * Gives the one state of StorageFullUI, which is pushed without arguments.
 */
#include "app/ui/panels/storageFullUI.h"

#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates storageFullStates() {
    return {{"open", [] { uiManager().pushUi<StorageFullUI>(); }}};
}
