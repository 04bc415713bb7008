// The small windows that offer one item.
#include "app/attempt/gameArgs.h"
#include "app/config/itemConfig.h"
#include "app/models/bag/itemModelHelper.h"
#include "app/scenes/game/gameScene.h"
#include "app/screens/uiManager.h"
#include "app/ui/game/backStepInGameUI.h"
#include "app/ui/game/moreStepInGameUI.h"
#include "tools/windowStates/windowStates.h"

namespace {

// Returns the action of a state. The item goes into the bag before level 12 opens, while isPoison
// can be set only afterwards, because it belongs to the arguments of the scene that is then
// running.
template <typename Window>
auto open(std::string item, int count, bool isPoison = false) {
    return [=] {
        receiveItems(newBagItem({{itemConfig().idEnum(item), count}}, ItemEvent::LEVEL_SUCCESS));
        openLevelBelow(makeLevelArgs(12));
        GameScene::running()->args->isPoison = isPoison;
        uiManager().pushUi<Window>();
    };
}

} // namespace

WindowStates moreStepStates() {
    return {{"for gold", open<MoreStepInGameUI>("jia5Bu", 0)},
            {"from the bag", open<MoreStepInGameUI>("jia5BuXianShi", 2)},
            {"two ways to pay", [] {
                 // The prices are changed first; the last pair of brackets then runs the action
                 // that open only returns.
                 offerTwoWaysToPay("jia5Bu");
                 open<MoreStepInGameUI>("jia5Bu", 0)();
             }}};
}

WindowStates backStepStates() {
    return {{"a vine at the top", open<BackStepInGameUI>("houTui", 0)},
            {"no poison left", open<BackStepInGameUI>("houTui", 3, true)}};
}
