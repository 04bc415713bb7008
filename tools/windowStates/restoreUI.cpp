/*
 * Gives the one state of RestoreUI, which is pushed without arguments.
 */
#include "app/ui/restore/restoreUI.h"

#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates restoreStates() {
    return {{"open", [] { uiManager().pushUi<RestoreUI>(); }}};
}
