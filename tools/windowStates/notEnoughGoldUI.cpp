/*
 * Gives the one state of NotEnoughGoldUI, which is pushed without arguments.
 */
#include "app/ui/buy/notEnoughGoldUI.h"

#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates notEnoughGoldStates() {
    return {{"", [] { uiManager().pushUi<NotEnoughGoldUI>(); }}};
}
