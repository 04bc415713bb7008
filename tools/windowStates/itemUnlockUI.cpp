#include "app/ui/game/itemUnlockUI.h"

#include "app/scenes/game/levelEntrance.h"
#include "app/ui/uiManager.h"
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
