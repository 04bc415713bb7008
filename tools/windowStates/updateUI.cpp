#include "app/ui/update/updateUI.h"

#include "app/ui/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates updateStates() {
    return {{"its gift", [] { uiManager().pushUi<UpdateUI>(); }}};
}
