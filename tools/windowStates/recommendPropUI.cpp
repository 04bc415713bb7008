/*
 * Shows the window that recommends an item for level 26, with none or two of the item given to the
 * bag. Level 25 is recorded as won and the bag is filled before the window is pushed.
 */
#include "app/ui/game/recommendPropUI.h"
#include "app/attempt/gameArgs.h"

#include "app/config/itemConfig.h"
#include "app/models/levels/levelInfo.h"
#include "app/screens/uiManager.h"
#include "tools/windowStates/windowStates.h"

WindowStates recommendPropStates() {
    const auto open = [](int inBag) {
        levelInfo().win(25, 3, 20000);
        receiveItems(
            newBagItem({{itemConfig().idEnum("shengChengZhaDan"), inBag}}, ItemEvent::LEVEL_SUCCESS));
        uiManager().pushUi<RecommendPropUI>({makeLevelArgs(26)});
    };
    return {{"for silver", [=] { open(0); }}, {"from the bag", [=] { open(2); }}};
}
