/*
 * Gives the one state of ExitGameUI, which is pushed without arguments.
 */
#include "app/ui/panels/exitGameUI.h"

#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates exitGameStates() {
    return {{"asks", [] { uiManager().pushUi<ExitGameUI>(); }}};
}
