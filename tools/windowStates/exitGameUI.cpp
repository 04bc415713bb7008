#include "app/ui/panels/exitGameUI.h"

#include "app/ui/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates exitGameStates() {
    return {{"asks", [] { uiManager().pushUi<ExitGameUI>(); }}};
}
