/*
 * Gives the one state of SilverHelperUI, which is pushed without arguments.
 */
#include "app/ui/panels/silverHelperUI.h"

#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates silverHelperStates() {
    return {{"open", [] { uiManager().pushUi<SilverHelperUI>(); }}};
}
