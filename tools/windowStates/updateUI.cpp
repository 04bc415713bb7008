#include "app/ui/update/updateUI.h"

#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates updateStates() {
    return {{"its gift", [] { uiManager().pushUi<UpdateUI>(); }}};
}
