/*
 * Defines the single state of this window, which opens above a running level 1.
 */
#include "app/ui/game/captionForItemUI.h"

#include "app/attempt/gameArgs.h"
#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates captionForItemStates() {
    return {{"open", [] {
                 openLevelBelow(makeLevelArgs(1));
                 uiManager().pushUi<CaptionForItemUI>();
             }}};
}
