/*
 * Opens the window of an unlocked item above the very level that unlocks it. The places 0, 1 and 2
 * index the list of item locks, which therefore needs at least three rows.
 */
#include "app/ui/game/itemUnlockUI.h"
#include "app/attempt/gameArgs.h"

#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates itemUnlockStates() {
    const auto open = [](size_t place) {
        return [place] {
            const ItemLock& item = itemConfig().getItemLockConfig()[place];
            openLevelBelow(makeLevelArgs(item.unlockLevelId));
            uiManager().pushUi<ItemUnlockUI>({item});
        };
    };
    return {{"more steps", open(0)}, {"rearrange", open(1)}, {"bomb maker", open(2)}};
}
